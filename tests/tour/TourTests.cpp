/*
 * Checks the rules around a story tour: when a result earns a points screen, who is named for
 * bringing more, which buttons and banners lead onward, and what a lucky box still holds. TourTest
 * loads the design data, sets the server's time and gives the player one tour. The tests then put
 * their own rows into the master data, or hand rows straight to the functions. One test instead
 * walks through two years of the design data itself.
 */
#include "assets/AssetManager.hpp"
#include "box/BoxItem.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/event/EventGachas.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/StoryTours.hpp"
#include "kit/events/StoryTourSlayers.hpp"
#include "records/master/escape.hpp"
#include "records/master/item.hpp"
#include "records/master/wall_defense.hpp"
#include "tests/DesignData.hpp"
#include "tests/hub/HubTest.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/ServerClock.hpp"
#include "tour/StoryTourAssetPathGetter.hpp"
#include "tour/StoryTourAssetSettingLoader.hpp"
#include "tour/TransitionTargets.hpp"

#include <algorithm>
#include <set>

using namespace App;

namespace
{

constexpr int64_t Tour = 2001, Farlamp = 1000, Sevenkilns = 1001;

// The event's type goes into ItemId and its number into EventId. Both have to fit: Lanterns(3,
// Tour, MstEventTypeEnum::Escape) has the tour's number and still isn't worth a screen.
Ref<ItemModel> Lanterns(int64_t count, int64_t eventId = Tour, MstEventTypeEnum event = MstEventTypeEnum::StoryTour)
{
    return MakeRef<ItemModel>(ItemModel{
        .ItemType = MstItemTypeEnum::EventItem, .ItemId = int64_t(event), .ItemCount = count, .EventId = eventId});
}

} // namespace

class TourTest : public HubTest
{
protected:
    void SetUp() override
    {
        HubTest::SetUp();
        TimeUtil::SetServerTime(UsualDay());
        LoadDesignData(MasterdataAccessor::Instance());
        const auto user = MakeRef<UserData>();
        // The player needs records that name the tour; the same reward without them shows no
        // screen, as the end of the first test checks.
        user->StoryTourInfos = Records<StoryTourInfo>({{.EventId = Tour}});
        user->EventItems = Records<EventItemData>({{.EventType = MstEventTypeEnum::StoryTour, .EventId = Tour}});
        _hub->SetDirectUserData(user, {});
    }
};

// ---- what results tell

TEST_F(TourTest, OnlyPointsOfTheTourThatRunsAreWorthAScreen)
{
    using Mode = StoryTourPointResult::ResultMode;
    struct Case
    {
        const char* Name;
        List<Ref<ItemModel>> Rewards;
        Mode ResultMode;
        int64_t WorldLayerId;
        bool IsShown;
    };
    // The last two rows have the same reward and layer and differ in the mode alone: Farlamp hides
    // the screen after a MainStoryDungeon, but not after a WorldQuestBattle.
    for (const Case& each : {Case{"a quest", {Lanterns(3)}, Mode::MainStoryDungeon, Sevenkilns, true},
             {"nothing", {}, Mode::MainStoryDungeon, Sevenkilns, false},
             {"another tour's", {Lanterns(3, Tour + 1)}, Mode::MainStoryDungeon, Sevenkilns, false},
             {"an event with the same number", {Lanterns(3, Tour, MstEventTypeEnum::Escape)}, Mode::MainStoryDungeon,
                 Sevenkilns, false},
             {"the first town, where all is new", {Lanterns(3)}, Mode::MainStoryDungeon, Farlamp, false},
             {"a fight there", {Lanterns(3)}, Mode::WorldQuestBattle, Farlamp, true}})
        EXPECT_EQ(StoryTourPointResult::IsShowStoryTourPointResult(
                      {.ResultMode = each.ResultMode, .WorldLayerId = each.WorldLayerId, .RewardList = each.Rewards}),
            each.IsShown)
            << each.Name;
    _hub->SetDirectUserData(MakeRef<UserData>(), {});
    EXPECT_FALSE(StoryTourPointResult::IsShowStoryTourPointResult({.RewardList = {Lanterns(3)}}))
        << "the player has never been told of the tour";
}

TEST_F(TourTest, ThoseWhoBringMoreAreNamed)
{
    // For event 4 only style 1 counts: style 2 has a row but no item setting, and the row of style
    // 3 belongs to event 5. So the party {1, 2, 3} gives one.
    Put<MstWdStyleBonusRecord>(MasterdataAccessor::Instance(),
        {{.Id = 4, .StyleId = 1, .BonusEventItemSetteingId = 1}, {.Id = 4, .StyleId = 2},
            {.Id = 5, .StyleId = 3, .BonusEventItemSetteingId = 1}});
    // Spirits count in the escape event only. Each party below has spirit 70, yet it adds nothing
    // to the results of WallDefenseBattle.
    Put<MstEscapeSpiritBonusRecord>(MasterdataAccessor::Instance(), {{.Id = 4, .SpiritId = 70}});
    const auto party = [](std::vector<int64_t> styles)
    {
        const auto made = MakeRef<ClientPartyData>();
        for (size_t i = 0; i < styles.size(); ++i)
        {
            const auto unit = MakeRef<ClientPartyUnitData>();
            unit->Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = styles[i]});
            made->Units[MstPartyUnitPositionEnum(i)] = unit;
        }
        made->MainSpirit = MakeRef<SpiritData>(SpiritData{.SpiritId = 70});
        return made;
    };
    using Mode = StoryTourPointResult::ResultMode;
    const auto count = [](StoryTourPointResult::Setting setting) { return GetSlayerUnitList(setting).size(); };
    EXPECT_EQ(count({.ResultMode = Mode::WallDefenseBattle, .CurrentPartyData = party({1, 2, 3}), .EventId = 4}), 1u);
    // Two of the own party and three of each other one make 2 + 3 + 3 = 8, and the list stops at
    // 6.
    EXPECT_EQ(count({.ResultMode = Mode::WallDefenseBattle,
                  .CurrentPartyData = party({1, 1, 2}),
                  .OtherPartyDataList = {party({1, 1, 1}), party({1, 1, 1})},
                  .EventId = 4}),
        6u)
        << "there is room for so many";
    // The other parties count only beside an own one: without CurrentPartyData the list is empty,
    // although style 1 is there.
    EXPECT_EQ(count({.ResultMode = Mode::WallDefenseBattle, .OtherPartyDataList = {party({1})}, .EventId = 4}), 0u)
        << "nobody has played";
    EXPECT_EQ(count({.ResultMode = Mode::EscapeDungeon, .CurrentPartyData = party({1}), .EventId = 4}), 1u);
    // The mode decides which bonus rows are asked, and this one has none, whatever the EventId
    // says.
    EXPECT_EQ(count({.ResultMode = Mode::WorldQuestBattle, .CurrentPartyData = party({1}), .EventId = 4}), 0u);
}

// ---- the screen

TEST_F(TourTest, OneOtherEventAtMostLeadsToMorePoints)
{
    using enum TransitionTarget;
    const Time now = TimeUtil::ServerTime(), soon = now + Span{TicksPerHour}, before = now - Span{TicksPerHour};
    struct Case
    {
        std::vector<TransitionTarget> Open, Shown;
        std::string LastPicture;
    };
    const StoryTourAssetPathGetter pictures({});
    // EventLayer and MainStory come first, then one of the others at most: Rescue and Escape both
    // go before WallDefense. With nothing open MainStory is shown anyway, so targets.back() below
    // has something to give.
    for (const Case& each : {Case{{}, {MainStory}, "StoryTour_MainStory_01"},
             {{EventLayer, MainStory}, {EventLayer, MainStory}, "StoryTour_MainStory_02R"},
             {{MainStory, WallDefense}, {MainStory, WallDefense}, "StoryTour_WallDefense_02"},
             {{Rescue, WallDefense}, {Rescue}, "StoryTour_Rescue_01"},
             {{EventLayer, MainStory, Escape, WallDefense}, {EventLayer, MainStory, Escape}, "StoryTour_Escape_03"}})
    {
        // Every button ends in an hour. An open one began an hour ago, while a closed one begins
        // only when it ends, so its start alone keeps it away.
        const auto start = [&](TransitionTarget target)
        { return std::ranges::count(each.Open, target) ? before : soon; };
        const MstStoryTourDisplayRecord row{.MainStoryButtonDisplayStart = start(MainStory),
            .MainStoryButtonDisplayEnd = soon,
            .EscapeButtonDisplayStart = start(Escape),
            .EscapeButtonDisplayEnd = soon,
            .RescueButtonDisplayStart = start(Rescue),
            .RescueButtonDisplayEnd = soon,
            .WallDefenseButtonDisplayStart = start(WallDefense),
            .WallDefenseButtonDisplayEnd = soon,
            .EventLayerButtonDisplayStart = start(EventLayer),
            .EventLayerButtonDisplayEnd = soon};
        const auto targets = GetTransitionTargets(&row);
        EXPECT_EQ(targets, each.Shown) << each.LastPicture;
        // The number in the name is how many targets are shown. MainStory as one of two also gets
        // its side: R after EventLayer here, L before Rescue below.
        EXPECT_EQ(GetBannerPath(pictures, targets, targets.back()), each.LastPicture);
    }
    EXPECT_EQ(GetBannerPath(pictures, {MainStory, Rescue}, MainStory), "StoryTour_MainStory_02L");
}

TEST_F(TourTest, WhoeverComesMeetsATourThatLeadsToTheEventOfTheDay)
{
    using enum TransitionTarget;
    std::set<int64_t> boxes;
    // Steps of a week from day 0 to day 728 make 105 visits. A gap in the design data that is
    // shorter than a week can slip through between two of them.
    for (int day = 0; day < 2 * 365; day += 7)
    {
        const Time now = MakeTime(2026, 12, 14, 12, 0, 0, 540) + Span{day * TicksPerDay};
        TimeUtil::SetServerTime(now);
        const auto tour = StoryTours::GetOpenStoryTour();
        ASSERT_TRUE(tour) << "day " << day;
        // The way back from the box has to end at the very same tour, since the box knows its tour
        // only through this search.
        EXPECT_EQ(GetStoryTourRecord(Master().Get<MstEventGachaRecord>().Get(tour->EventGachaId), Master()), tour);
        boxes.insert(tour->EventGachaId);
        const EventTimeInfoList events = EventWindows::GetEventTimeInfoList(false);
        const EventTimeInfo* event = events.GetPlayableSerialEvent();
        ASSERT_TRUE(event) << "day " << day;
        // Whatever is neither Rescue nor Escape is taken for WallDefense, so a new type of serial
        // event needs a branch of its own here.
        const auto target = event->EventType == MstEventTypeEnum::Rescue ? Rescue
            : event->EventType == MstEventTypeEnum::Escape               ? Escape
                                                                         : WallDefense;
        EXPECT_EQ(GetTransitionTargets(Master().Get<MstStoryTourDisplayRecord>().Get(tour->StoryTourDisplayId)),
            (std::vector{EventLayer, MainStory, target}))
            << "day " << day;
    }
    // The set drops repeats, so two tours with one box would make it smaller. A change of the
    // tours in the design data changes this number as well.
    EXPECT_EQ(boxes.size(), 18u) << "each tour has its own box";
}

TEST_F(TourTest, ATourBringsSomeOfItsPictures)
{
    StoryTourAssetSettingLoader loader;
    const Answer<StoryTourAssetFolderPathList> first, second;
    // No frame runs between the call and the checks, so for event 0 the answer has to be there
    // when Load returns.
    loader.Load(0, first);
    EXPECT_EQ(first->IconFolderPath, "2D/Event/StoryTour/Default/Icon/") << "at once, without asking for anything";
    EXPECT_EQ(first->StoryTourEventId, 0);
}

// ---- the lucky box

TEST_F(TourTest, EveryKindOfBoxSaysWhatIsLeft)
{
    using enum MstEventGachaTypeEnum;
    const MstEventGachaRecord gacha{.Id = 9, .GachaPattern = 9};
    // Count is the number of the box from which a row holds, and the rows are out of order on
    // purpose of the check: sorted they begin at 1, 2, 4, 10 and 20. Box 12 lies between 10 and
    // 20, which is index 3.
    Put<MstEventGachaBoxPatternRecord>(MasterdataAccessor::Instance(),
        {{.Id = 9, .Count = 10, .Type = Box, .BoxId = 5}, {.Id = 9, .Count = 1, .Type = Box, .BoxId = 5},
            {.Id = 9, .Count = 2, .Type = Box, .BoxId = 5}, {.Id = 9, .Count = 4, .Type = Box, .BoxId = 5},
            {.Id = 9, .Count = 20, .Type = Box, .BoxId = 5}});
    Put<MstEventGachaLotSetRecord>(MasterdataAccessor::Instance(),
        {{.Id = 5, .SubId = 1, .RewardId = 1, .LotCount = 7}, {.Id = 5, .SubId = 2, .RewardId = 1, .LotCount = 3},
            {.Id = 5, .SubId = 3, .RewardId = 1, .LotCount = 1, .PickupFlag = 1}});
    Put<MstRewardRecord>(MasterdataAccessor::Instance(),
        {{.Id = 1, .ItemId = 40, .ItemType = MstItemTypeEnum::BasicItem, .ItemCnt = 1}});

    // Only the first prize has a state. In the current box a prize without one counts as used up,
    // not as untouched, hence the two zeros in left(3).
    const EventGachaData player{
        .EventGachaId = 9, .BoxCount = 12, .BoxStates = Records<BoxStates>({{.BoxSubId = 1, .RemainLotCount = 4}})};
    const BoxPatterns boxes = GetBoxPatterns(&gacha, player.BoxCount);
    EXPECT_EQ(boxes.Current, 3u);
    const auto left = [&](size_t pattern)
    {
        std::vector<int64_t> counts;
        // The prize with PickupFlag goes to the front, so the order is SubId 3, 1, 2. An unopened
        // box shows the full LotCount of each: 1, 7, 3.
        for (const BoxItem& item : GetBoxItems(&gacha, player, *boxes.Patterns[pattern]))
            counts.push_back(item.RemainCount);
        return counts;
    };
    EXPECT_EQ(left(1), (std::vector<int64_t>{0, 0, 0})) << "opened before";
    EXPECT_EQ(left(3), (std::vector<int64_t>{0, 4, 0})) << "the best prize comes first, and is out";
    EXPECT_EQ(left(4), (std::vector<int64_t>{1, 7, 3})) << "still to come";
    // Boxes count from 1. No row begins at or below 0, so Current is 5, one past the last pattern,
    // and must not be used as an index.
    EXPECT_EQ(GetBoxPatterns(&gacha, 0).Current, 5u) << "there is no such box";
}
