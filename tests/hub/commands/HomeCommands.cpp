/*
 * Checks the home screen's commands: badges and news, the styles standing there, small scenes, and
 * the stamps that a login brings. The table rows compare the player's data before and after one
 * command. HomeTest logs in during SetUp, and its stamp tests finish the prologue and then move
 * the server's date and log in again, so their results build on each other in order. The badge and
 * news tests work on the answer that the hub keeps, and change it in place to set up their cases.
 */
#include "core/time/TimeUtil.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/chara.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

// Maps a place to a style id. If a place is named twice, the later style replaces the earlier one.
Map<int32_t, int64_t> Places(std::initializer_list<std::pair<int32_t, int64_t>> styles)
{
    auto places = Map<int32_t, int64_t>::Empty();
    for (const auto& [place, style] : styles)
        places[place] = style;
    return places;
}

Map<int64_t, int64_t> Rarities(int64_t layer, int64_t rarity)
{
    auto rarities = Map<int64_t, int64_t>::Empty();
    rarities[layer] = rarity;
    return rarities;
}

// The places sent for the home styles are the whole picture and not an addition: style 1101100
// isn't named and loses place 1 to 1101200, which moves there from place 2. A style whose
// CurJoinStatus is 1 is a guest and can't be placed. Pictures go by stars: 3 at the start and 1
// broken rarity make 4, so 11010004 is allowed where 11010005 asks for a fifth. A scene brings its
// 5 Pearls whether its status was 0 or 1 before, and the further call asks for the same scene
// again.
const std::vector<CommandCase> Cases = {
    {"api/home/getinfo", "badges and news", "{}", [](DataManager& hub) { return hub.SendHomeGetInfo(60); }, ""},
    {"api/home/EventDramaPlay", "somebody has something to tell",
        R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}]}})",
        [](DataManager& hub) { return hub.SendHomeEventDramaPlay(92000001); },
        "BasicItems 20 ItemCount 300 > 305, DramaScenes 2000404 CurStatus 0 > 2, HomeEvents 92000001 new",
        [](DataManager& hub) { return hub.SendHomeEventDramaPlay(92000001); }},
    {"api/home/EventDramaPlay", "the book knew that there is something",
        R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}],
            "DramaScenes": [{"DramaSceneId": 2000404, "CurStatus": 1}]}})",
        [](DataManager& hub) { return hub.SendHomeEventDramaPlay(92000001); },
        "BasicItems 20 ItemCount 300 > 305, DramaScenes 2000404 CurStatus 1 > 2, HomeEvents 92000001 new"},
    {"api/user/SetHomeStyle", "two come in, and nobody who is only a guest",
        R"({"Player": {"PlayerStyles": [{"StyleId": 1101301, "CurJoinStatus": 1}]}})",
        [](DataManager& hub) { return hub.SendHomeStyleSet(Places({{1, 1101200}, {3, 1101000}}), {}); },
        "PlayerStyles 1101000 HomeStyleNo 0 > 3, PlayerStyles 1101100 HomeStyleNo 1 > 0, "
        "PlayerStyles 1101200 HomeStyleNo 2 > 1",
        [](DataManager& hub) { return hub.SendHomeStyleSet(Places({{1, 1101301}}), {}); }},
    {"api/user/SetHomeStyle", "a picture for as many stars as there are",
        R"({"Player": {"PlayerStyles": [{"StyleId": 1101000, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3,
            "RarityBreakCnt": 1, "ImageId": 11010003}]}})",
        [](DataManager& hub) { return hub.SendHomeStyleSet({}, {11010004}); },
        "PlayerStyles 1101000 ImageId 11010003 > 11010004",
        [](DataManager& hub) { return hub.SendHomeStyleSet({}, {11010005}); }},
    {"api/user/SetProfile", "another title", R"({"Player": {"Titles": [{"TitleId": 90003, "CurrentCnt": 1}]}})",
        [](DataManager& hub) { return hub.SendTitleId(90003); }, "Profile TitleId 90001 > 90003",
        [](DataManager& hub) { return hub.SendTitleId(90004); }},
    {"api/weapon/SetWeaponAutoDismantleSetting", "plain things go at once",
        R"({"Player": {"WorldLayers": [{"WorldLayerId": 1000}]}})",
        [](DataManager& hub) { return hub.SendSetWeaponAutoDismantleSetting(Rarities(1000, 1)); },
        "WorldLayers 1000 AutoDismantleWeaponRarityId 0 > 1",
        [](DataManager& hub) { return hub.SendSetWeaponAutoDismantleSetting(Rarities(1000, 99)); }},
    {"Account/GetKolvaneCampaignUrl", "the next harbour", "{}",
        [](DataManager& hub) { return hub.SendKolvaneCampaignEntryInfo(); }, ""},
};

} // namespace

COMMAND_CASES(Home, Cases)

class HomeTest : public CommandTest
{
protected:
    // The requests of the login are taken off the record here, so a test sees only what it has
    // sent itself. Tests that need another player call Begin once more.
    void SetUp() override
    {
        CommandTest::SetUp();
        Begin();
        TakeRequests();
    }
    // While the last answer is fresh enough the hub gives out the same object again and not a
    // copy. Tests rely on this, both to tell a kept answer from a new one and to alter what the
    // hub has kept.
    Ref<ProtocolHomeGetInfoResponse> GetInfo(MstHomeButtonTypeEnum target = {})
    {
        return Fetch(_hub->SendHomeGetInfo(target, 60));
    }
    // The stamp tests call this before their first login that counts.
    void FinishPrologue()
    {
        ProtocolUpdatePrologueStepRequest step;
        step.Step = MstPrologueStepEnum::Finish;
        Finish(_hub->SendPrologueStep(step));
    }
    // Moves the server to the given day, logs in again and lists the stamps as sheet and place, so
    // "2:1 3:1 " is the first stamp on each of two sheets. The date is sent together with either a
    // seed or a fixed luck, as luck can decide which sheet comes.
    std::string StampsOf(Time day, const std::string& chance = R"("Seed": 1)")
    {
        PutServer("{" + chance + R"(, "Today": )" + ToJson(day) + "}");
        ComeBack();
        std::string stamps;
        for (const auto& bonus : _hub->LoginBonusData())
            stamps += std::to_string(bonus->Id) + ":" + std::to_string(bonus->Idx) + " ";
        return stamps;
    }
    int64_t Badge(MstHomeButtonTypeEnum button) const { return _hub->GetHomeButtonInfo(button).BadgeNum; }
};

TEST_F(HomeTest, AsksAgainAfterAMinute)
{
    const auto first = GetInfo();
    ASSERT_TRUE(first);
    EXPECT_EQ(Badge(MstHomeButtonTypeEnum::Friend), 1) << "Pim has heard of the player";
    // Comparing the Refs shows that it is the very same answer, and the record of requests shows
    // that the server was asked once for both calls.
    EXPECT_EQ(GetInfo(), first);
    EXPECT_EQ(TakeRequests(), "api/home/getinfo ");
    for (const int seconds : {-61, 61})
    {
        first->ServerTime = TimeUtil::ServerTime() + Span{seconds * TicksPerSecond};
        EXPECT_NE(GetInfo(), first) << seconds;
    }
    _hub->ClearWorkData();
    EXPECT_EQ(Badge(MstHomeButtonTypeEnum::Friend), 0);
}

TEST_F(HomeTest, ListenersHearOfBadgesOnce)
{
    // Has to come first, as the hub takes numbers only for buttons that the server's answer has
    // named.
    GetInfo();
    int told = 0;
    const Callback<void()> listener = {this, [&told] { ++told; }};
    _hub->AddListenerHomeButtonInfo(listener);
    // Added twice but told once: the same listener isn't kept a second time.
    _hub->AddListenerHomeButtonInfo(listener);
    _hub->SetHomeButtonInfo(MstHomeButtonTypeEnum::PresentBox, 3);
    EXPECT_EQ(Badge(MstHomeButtonTypeEnum::PresentBox), 3);
    _hub->SetHomeButtonInfo(MstHomeButtonTypeEnum::Gacha, 3); // the server never named it
    EXPECT_EQ(told, 1);
    EXPECT_EQ(Badge(MstHomeButtonTypeEnum::Gacha), 0);
    // The listener points to a local counter, so it must be gone before the test ends.
    _hub->RemoveListenerHomeButtonInfo(listener);
    _hub->SetHomeButtonInfo(MstHomeButtonTypeEnum::PresentBox, 0);
    EXPECT_EQ(told, 1);
}

TEST_F(HomeTest, NewsAreNewForSixDaysUntilTheyAreSeen)
{
    const Time now = TimeUtil::ServerTime();
    const auto info = GetInfo();
    ASSERT_TRUE(info && info->WebInfo && !info->WebInfo->Tabs.empty());
    // Puts a single tab of the given age into the answer that the hub keeps, and asks whether it
    // is marked as new. It works only as long as that answer is the one in use.
    const auto isNew = [&](Span age)
    {
        info->WebInfo->Tabs = {MakeRef<WebInfoTab>(WebInfoTab{.LatestStartTime = now - age})};
        return !_hub->GetNewMarkWebInfoTabs().empty();
    };
    EXPECT_TRUE(isNew(Span{5 * TicksPerDay}));
    // The border itself is out: five days are new, exactly six are not. A tab from tomorrow isn't
    // new either.
    EXPECT_FALSE(isNew(Span{6 * TicksPerDay}));
    EXPECT_FALSE(isNew(Span{-TicksPerDay}));
    // Having looked a day ago hides what is as old as that look, while a tab from an hour ago is
    // still marked.
    AppPrefs::SetOperatorInfoLastCheckTime(now - Span{TicksPerDay});
    EXPECT_FALSE(isNew(Span{TicksPerDay}));
    EXPECT_TRUE(isNew(Span{TicksPerHour}));
}

TEST_F(HomeTest, NobodyTellsAndNothingIsPrintedBeforeItsTime)
{
    Finish(_hub->SendHomeEventDramaPlay(92000001));
    EXPECT_EQ(LastResCode(), Server::ResCodeRefused) << "the first town comes before it";
    const auto info = GetInfo();
    for (const auto& tab : info->WebInfo->Tabs)
        EXPECT_LE(tab->LatestStartTime, TimeUtil::ServerTime());
}

TEST_F(HomeTest, EachDayBringsTheNextStamp)
{
    FinishPrologue();
    const auto stampsOfDay = [this](int day) { return StampsOf(MakeTime(2027, 5, 1 + day, 12, 0, 0, 540)); };
    EXPECT_EQ(stampsOfDay(0), "2:1 ");
    EXPECT_EQ(stampsOfDay(0), "") << "the second login of a day";
    EXPECT_EQ(stampsOfDay(1), "2:2 ") << "the first sheet is full";
    EXPECT_EQ(stampsOfDay(9), "2:3 ") << "nobody loses a stamp by staying away";
    EXPECT_EQ(_hub->User().Profile->LoginCountSum, 3) << "which others read";
    // These three logins bring stamps 4, 5 and 6, so day 13 gets the seventh and last one and day
    // 14 starts again at 1.
    for (int day = 10; day < 13; ++day)
        stampsOfDay(day);
    EXPECT_EQ(stampsOfDay(13), "2:7 ");
    EXPECT_EQ(stampsOfDay(14), "2:1 ") << "a new sheet";
    GetInfo();
    EXPECT_EQ(Badge(MstHomeButtonTypeEnum::PresentBox), 9);
}

TEST_F(HomeTest, AClockThatWasADayOffGivesNoStampTwice)
{
    FinishPrologue();
    const auto stampsOfDay = [this](int day) { return StampsOf(MakeTime(2027, 5, 1 + day, 12, 0, 0, 540)); };
    EXPECT_EQ(stampsOfDay(1), "2:1 ");
    // Going back by a day gives nothing, and neither does coming back to a day that already had
    // its stamp. The sheet goes on only with day 2.
    EXPECT_EQ(stampsOfDay(0), "") << "a day too early";
    EXPECT_EQ(stampsOfDay(1), "");
    EXPECT_EQ(stampsOfDay(2), "2:2 ");
    // Moves the last login more than a year ahead. Coming back from there is too far for a clock
    // that is a day off, so day 3 counts as a new day.
    stampsOfDay(400);
    EXPECT_NE(stampsOfDay(3), "") << "nobody waits until a wrong year has come";
}

TEST_F(HomeTest, EachSeasonHasStampsAndWhoeverStayedAwayIsWelcome)
{
    // Starts over with four more in the crew, since the sheet for somebody who stayed away depends
    // on who is there.
    Begin(
        R"({"Player": {"Charas": [{"CharaId": 11013}, {"CharaId": 11015}, {"CharaId": 11017}, {"CharaId": 11018}]}})");
    FinishPrologue();
    EXPECT_EQ(StampsOf(MakeTime(2027, 10, 1, 12, 0, 0, 540)), "2:1 105:1 ");
    EXPECT_EQ(StampsOf(MakeTime(2027, 10, 14, 12, 0, 0, 540)), "2:2 105:2 ") << "not long enough to be missed";
    // 25 days away are enough for a welcome where 13 were not. Luck 99 picks the last of those who
    // can give it, which makes the sheet's number certain.
    EXPECT_EQ(StampsOf(MakeTime(2027, 11, 8, 12, 0, 0, 540), R"("Luck": 99)"), "2:3 13:1 106:1 ")
        << "the last one of the crew, behind whom only guests stand";
    EXPECT_EQ(StampsOf(MakeTime(2027, 11, 9, 12, 0, 0, 540)), "2:4 13:2 106:2 ");
    const auto again = StampsOf(MakeTime(2027, 12, 1, 12, 0, 0, 540));
    // Here luck chooses the sheet, so only the length is compared: one stamp of the daily sheet
    // and one of a sheet with a two-digit number. A second welcome sheet or a season's sheet would
    // make it longer.
    EXPECT_EQ(again.size(), std::string_view("2:5 11:1 ").size())
        << "one sheet, though the last one wasn't full: " << again;
    EXPECT_EQ(StampsOf(MakeTime(2028, 10, 2, 12, 0, 0, 540)).substr(0, 4), "2:6 ");
    EXPECT_NE(StampsOf(MakeTime(2028, 10, 3, 12, 0, 0, 540)).find("115:2"), std::string::npos) << "every year";
}

TEST_F(HomeTest, TheFirstWeekAshoreBeginsOnTheSecondDayAndHasTwo)
{
    const auto day = [](int days) { return MakeTime(2027, 5, 1 + days, 12, 0, 0, 540); };
    // The player has to begin on day 0 itself, as the days of the second sheet are counted from
    // there.
    Begin(ServerAt(day(0), ""));
    FinishPrologue();
    EXPECT_EQ(StampsOf(day(0)), "2:1 ");
    EXPECT_EQ(StampsOf(day(1)), "2:2 3:1 ");
    EXPECT_EQ(StampsOf(day(13)), "2:3 3:2 ");
    EXPECT_EQ(StampsOf(day(15)), "2:4 "); // the fourteenth ends as many seconds late as the player came
}

TEST(HomeStyleSet, HasFourPlaces)
{
    const auto style = [](int64_t id) { return MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = id}); };
    HomeState::HomeStyleSet set;
    // Places run from 1 to 4, so 0 and 5 are dropped. In place 2 style 4 replaces style 3, style
    // id 0 in place 4 doesn't show up in the table, and place 3 is emptied again by the null
    // below. Styles 5 and 4 are left in places 1 and 2.
    for (const auto& [place, id] : {std::pair{0, 1}, {5, 2}, {2, 3}, {2, 4}, {1, 5}, {4, 0}, {3, 6}})
        set.Set(place, style(id));
    set.Set(3, nullptr);
    EXPECT_EQ(set.GetIdTable(), Places({{1, 5}, {2, 4}}));
    EXPECT_FALSE(set.Get(3));
}
