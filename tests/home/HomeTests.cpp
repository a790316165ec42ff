/*
 * Checks small rules of the home screen that need no scene: which line is spoken next, who stands
 * in which place, which kind a present belongs to, where a looping tune is, and which links are
 * commands. The tests share no state, and most of them run through a table or a row of short
 * cases.
 */
#include "home/HomeStyleSlots.hpp"
#include "home/HomeTalk.hpp"
#include "home/music/MusicTime.hpp"
#include "home/news/OperatorInfoDialogContent.hpp"
#include "home/present/PresentFilter.hpp"
#include "records/master/common.hpp"
#include "records/user/item_model.hpp"

using namespace App;

namespace
{

// "1 2* 3": lines by their priority; those with a star are for a touch.
List<Ref<const MstHomeTalkRecord>> Lines(std::string_view text)
{
    List<Ref<const MstHomeTalkRecord>> lines;
    // Each digit is a line of its own and other characters are passed over. The star is looked up
    // one place ahead, so "2*" gives priority 2 with the touch flag set.
    for (size_t i = 0; i < text.size(); ++i)
        if (text[i] >= '0' && text[i] <= '9')
            lines.push_back(MakeRef<MstHomeTalkRecord>(MstHomeTalkRecord{
                .Priority = text[i] - '0', .TouchPlayFlag = i + 1 < text.size() && text[i + 1] == '*'}));
    return lines;
}

} // namespace

TEST(HomeTalk, GoesRoundAndKeepsSomeLinesForATouch)
{
    // After the last line it begins again at the first. Without a tap, starred lines are skipped,
    // so "1 2* 3" goes from 1 to 3, and "1* 2* 3" stays at 3. If there are starred lines alone,
    // they are used all the same. A last line that is not in the list, such as 9, gives silence.
    const struct
    {
        const char* Lines;
        int64_t Last;
        bool IsTap;
        int64_t Next; // 0 for silence
    } Cases[] = {{"", 0, true, 0}, {"4*", 0, false, 4}, {"1 2 3", 3, true, 1}, {"1 2 3", 1, true, 2},
        {"1 2* 3", 1, true, 2}, {"1 2* 3", 1, false, 3}, {"1* 2* 3", 3, false, 3}, {"1* 2*", 2, false, 1},
        {"1 2", 9, true, 0}};
    for (const auto& line : Cases)
    {
        const auto next = GetNextTalk(Lines(line.Lines), line.Last, line.IsTap);
        EXPECT_EQ(next ? next->Priority : 0, line.Next) << line.Lines << " after " << line.Last << ", " << line.IsTap;
    }
}

TEST(HomeStyleSlots, NobodyStandsInTwoPlaces)
{
    // Every change starts from a fresh {1, 2, 0, 0}, so no expectation depends on another. Place
    // takes a style and then a place, Swap takes two places; putting somebody where they already
    // stand removes them.
    const auto play = [](auto change)
    {
        HomeStyleSlots slots({1, 2, 0, 0});
        change(slots);
        std::string places;
        for (size_t i = 0; i < 4; ++i)
            places += std::to_string(slots.Get(i));
        return places;
    };
    EXPECT_EQ(play([](auto& slots) { slots.Place(3, 2); }), "1230");
    EXPECT_EQ(play([](auto& slots) { slots.Place(2, 3); }), "1002") << "from one place to another";
    EXPECT_EQ(play([](auto& slots) { slots.Place(2, 0); }), "2100") << "two change places";
    EXPECT_EQ(play([](auto& slots) { slots.Place(1, 0); }), "0200") << "whoever is there goes";
    EXPECT_EQ(play([](auto& slots) { slots.Swap(0, 2); }), "0210");
    EXPECT_EQ(play([](auto& slots) { slots.Swap(2, 0); }), "0210") << "an empty place asks somebody over";
    EXPECT_EQ(play([](auto& slots) { slots.Swap(1, 1); }), "1000");
    EXPECT_EQ(play([](auto& slots) { slots.Swap(2, 3); }), "1200");

    // Places are counted from 1 and empty ones are left out: 5 stands in the fourth place but gets
    // number 2.
    HomeStyleSlots slots({0, 7, 0, 5});
    auto sent = Map<int32_t, int64_t>::Empty();
    sent = {{1, 7}, {2, 5}};
    EXPECT_EQ(slots.GetIdTable(), sent) << "without gaps";
}

TEST(PresentFilter, FindsEachPresentUnderOneKind)
{
    using enum PresentFilter::Kind;
    using Type = MstItemTypeEnum;
    const auto present = [](int64_t index, Type type, int64_t id)
    {
        return MakeRef<PresentInfo>(PresentInfo{
            .PresentUniqueIdx = index, .Item = MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id})});
    };
    const std::tuple<Type, int64_t, PresentFilter::Kind> Cases[] = {{Type::BasicItem, 10, Gem},
        {Type::BasicItem, 20, Gem}, {Type::BasicItem, 40, Gold}, {Type::BasicItem, 30, Misc}, {Type::Weapon, 1, Weapon},
        {Type::Spirit, 1, Spirit}, {Type::Accessory, 1, Accessory}, {Type::SpiritMaterial, 1, UpgradeMaterial},
        {Type::Monolith, 1, UpgradeMaterial}};
    // Goes through all kinds for each present, so one that matched a second kind besides All and
    // its own would fail. Basic items are told apart by id, the others by type.
    for (const auto& [type, id, kind] : Cases)
        for (int other = int(All); other < int(Max); ++other)
            EXPECT_EQ(PresentFilter::IsMatch(present(1, type, id), PresentFilter::Kind(other)),
                other == int(All) || other == int(kind))
                << int(type) << " " << id << " " << other;

    // True puts the highest index first, so weapon 5 comes before weapon 2, and false turns that
    // round.
    const List<Ref<PresentInfo>> box{present(2, Type::Weapon, 1), present(3, Type::Spirit, 1),
        present(5, Type::Weapon, 1), MakeRef<PresentInfo>(PresentInfo{.PresentUniqueIdx = 9})};
    EXPECT_EQ(PresentFilter::Arrange(box, Weapon, true).front()->PresentUniqueIdx, 5);
    EXPECT_EQ(PresentFilter::Arrange(box, Weapon, false).front()->PresentUniqueIdx, 2);
    EXPECT_EQ(PresentFilter::Arrange(box, All, true).size(), 3u) << "one without an item is never shown";
}

TEST(MusicTime, LoopsBackIntoTheTune)
{
    // Past the end the tune repeats from 30000, so a round is 90000 long. At 150000 it is 30000
    // into the round, which gives 60000; at 240000 it is 120000 past the end, one round and 30000
    // more, again 60000. The end of one play lies 50 earlier than recorded but not below 0. Where
    // the round would have no length, the time comes back as it is.
    const MstAudioBgmRecord tune{.TrackTime = 120000, .RepeatBackTime = 30000, .OnePlayEndTime = 100000};
    EXPECT_EQ(MusicTime::GetPosition(tune, 60000), 60000);
    EXPECT_EQ(MusicTime::GetPosition(tune, 120000), 120000);
    EXPECT_EQ(MusicTime::GetPosition(tune, 150000), 60000);
    EXPECT_EQ(MusicTime::GetPosition(tune, 240000), 60000);
    EXPECT_EQ(MusicTime::GetOnePlayEndTime(tune), 99950);
    EXPECT_EQ(MusicTime::GetOnePlayEndTime({.TrackTime = 100, .OnePlayEndTime = 40}), 0);
    EXPECT_EQ(MusicTime::GetPosition({.TrackTime = 100, .RepeatBackTime = 100}, 170), 170);
}

TEST(NoticeBoard, OnlyKnownLinksAreCommands)
{
    using Target = WebViewDefine::TranslateTarget;
    const std::string command = "comdrellzirn496://HovraGoGacha?param=";
    EXPECT_EQ(WebViewDefine::CustomSchemeInfo::Parse(command + "2").GachaId, 2);
    // After the right beginning there must be a positive number and nothing else: no number, 0, a
    // letter behind it, or twenty digits, too many for 64 bits, make the link invalid.
    for (const std::string& link : {std::string(), std::string("pages/news.html"), command, command + "0",
             std::string("https://hovra.example/HovraGoGacha?param=2"), command + "2x",
             command + "99999999999999999999"})
        EXPECT_EQ(WebViewDefine::CustomSchemeInfo::Parse(link).Target, Target::Invalid) << link;
}
