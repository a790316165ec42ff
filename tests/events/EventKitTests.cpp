/*
 * Checks the widgets of events, friends and titles by filling them and comparing the text that can
 * then be seen. The fixture loads the design data before a test starts. A test that needs exact
 * numbers puts rows of its own into the shared master data and plays a user of its own, both
 * before the widget is set up, because the widget draws on them then. Read joins the visible
 * labels with bars in tree order, so an expected string also proves that whatever it leaves out is
 * hidden or empty. Helpers that just format or count are called directly, without a widget.
 */
#include "core/time/TimeUtil.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/user/Clone.hpp"
#include "engine/ui/Canvas.hpp"
#include "events/EventCmnFooter.hpp"
#include "kit/events/EscapeFeatherBonus.hpp"
#include "kit/events/EventCmnAp.hpp"
#include "kit/events/EventCommonReward.hpp"
#include "kit/events/EventTopPeriod.hpp"
#include "kit/events/RankingNumber.hpp"
#include "kit/events/RankingScoreItem.hpp"
#include "kit/marks/DungeonHpGauge.hpp"
#include "kit/players/FriendListItem.hpp"
#include "kit/players/TitleList.hpp"
#include "quest/detail/QuestDetail.hpp"
#include "records/master/item.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/rescue.hpp"
#include "tests/events/EventKitTest.hpp"
#include "tests/Frames.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Texts.hpp"

using namespace App;
using enum MstEventTypeEnum;

TEST_F(EventKitTest, APlaceHasALookOfItsOwn)
{
    using Mode = RankingNumber::DispMode;
    // The pairs sit on both sides of the limits: 4 to 99 is High, 100 to 9999 is Middle, and Low
    // starts at 10000. Zero and negative places count as Outside, so a missing place never gets
    // the look of a good one.
    const std::pair<int64_t, Mode> cases[] = {{1, Mode::First}, {2, Mode::Second}, {3, Mode::Third}, {4, Mode::High},
        {99, Mode::High}, {100, Mode::Middle}, {9999, Mode::Middle}, {10000, Mode::Low}, {0, Mode::Outside},
        {-1, Mode::Outside}};
    for (const auto& [rank, mode] : cases)
        EXPECT_EQ(RankingNumber::GetDispMode(rank), mode) << rank;

    // The same widget is set up three times, so a later Setup must also hide what an earlier one
    // showed.
    const auto number = Make<RankingNumber>("events/RankingNumber");
    number->Setup(12345, {}, Rescue);
    EXPECT_EQ(Read(number), "No. 12,345");
    number->Setup(0, {}, Rescue);
    EXPECT_EQ(Read(number), "-");
    // With a rank type given, place 7 must not be written out. Read sees labels and no pictures,
    // hence the empty string.
    number->Setup(7, MstSeasonChallengeRankTypeEnum::S1Rank, SeasonChallenge);
    EXPECT_EQ(Read(number), ""); // a medal
}

// One item goes through the cases in turn, so labels that one event type shows must be gone again
// for the next. The last case depends on this: a Normal event has to leave nothing visible after
// the season's three labels.
TEST_F(EventKitTest, EachEventCountsInItsOwnWay)
{
    const auto item = Make<RankingScoreItem>("events/RankingScoreItem");
    // Escape scores are milliseconds: 83'456 is 1 minute, 23 seconds and 456. The minutes wrap at
    // the hour, so 3'723'456, which is 62 minutes and 3.456 seconds, reads 2'03"456. For
    // WallDefense the EventId decides between counting hits and adding up damage. For
    // SeasonChallenge a given DayOfWeek, even 0, leaves the bare score, while without it the
    // points for places are shown as well.
    const std::pair<RankingScoreItem::Setting, std::string> cases[] = {
        {{.EventType = Rescue, .Score = 41}, "41 thanks"},
        {{.EventType = Escape, .Score = 83'456}, "1'23\"456"},
        {{.EventType = Escape, .Score = 3'723'456}, "2'03\"456"}, // no hours
        {{.EventType = Escape}, "-"}, // not out yet
        {{.EventType = WallDefense, .EventId = 2, .Score = 12}, "Hardest hits|12×"},
        {{.EventType = WallDefense, .EventId = 3, .Score = 1'234'567}, "Damage in all|1,234,567"},
        {{.EventType = SeasonChallenge, .Score = 38'420, .RankPoint = 1200}, "For places|1,200|38,420"},
        {{.EventType = SeasonChallenge, .Score = 38'420, .DayOfWeek = 0}, "38,420"},
        {{.EventType = Normal, .Score = 5}, ""},
    };
    for (const auto& [setting, text] : cases)
    {
        item->Setup(setting);
        EXPECT_EQ(Read(item), text);
    }
}

TEST_F(EventKitTest, TheFootTellsPlaceAndScore)
{
    // Multiplies before it divides, so that no fraction of a tick count is lost to integer
    // division too early.
    const auto milliseconds = [](int64_t count) { return Span{count * TicksPerSecond / 1000}; };
    // Unlike the score item, the footer does not wrap at the hour: 2 hours and 1.5 seconds are 120
    // minutes, which stop at 99 while the seconds go on as 01'500. Zero means that there is no
    // time yet and gives dashes.
    const std::pair<int64_t, std::string> times[] = {
        {0, "--'--\"--"}, {65'250, "01'05\"250"}, {2 * 3600 * 1000 + 1500, "99'01\"500"}};
    for (const auto& [time, text] : times)
        EXPECT_EQ(EventFooterScore::GetTimeText(milliseconds(time)), text);
    EXPECT_EQ(EventFooterScore::GetPointText(0, "pt"), "-------");
    EXPECT_EQ(EventFooterScore::GetPointText(1500, "pt"), "1,500pt");

    // Parties are numbered from 1, and a step past either end comes out at the other: from 1 back
    // to 10, and from 10 on to 1.
    EXPECT_EQ(EventFooterParty::GetNeighbour(1, -1, 10), 10);
    EXPECT_EQ(EventFooterParty::GetNeighbour(10, 1, 10), 1);
    EXPECT_EQ(EventFooterParty::GetNeighbour(3, 1, 10), 4);
}

// The percentages of the blessing spirits are added up before they become a factor: 1 + 0.20 +
// 0.30 = 1.5. Without spirits the factor is 1, so a score multiplied by it stays as it is.
TEST_F(EventKitTest, SpiritsBlessARescue)
{
    auto& master = MasterdataAccessor::Instance();
    Put<MstRescueSpiritBonusRecord>(
        master, {{.Id = 1, .SpiritId = 40001, .BonusSettingId = 1}, {.Id = 1, .SpiritId = 40002, .BonusSettingId = 2}});
    // LimitBreak starts at 1 here while a spirit's LimitBreakCnt starts at 0. A spirit with a
    // count of 2 therefore takes the row with LimitBreak 3, which gives 30 percent and not 10.
    Put<MstRescueSpiritBonusSettingRecord>(master,
        {{.Id = 1, .LimitBreak = 1, .PointUpPercent = 20}, {.Id = 2, .LimitBreak = 1, .PointUpPercent = 10},
            {.Id = 2, .LimitBreak = 3, .PointUpPercent = 30}});
    const MstRescueRecord rescue{.Id = 1};
    // The third spirit has no bonus row and must change neither number.
    const auto spirits =
        Records<SpiritData>({{.SpiritId = 40001}, {.SpiritId = 40002, .LimitBreakCnt = 2}, {.SpiritId = 40003}});
    const auto blessing = EventCmnFooter::GetBlessing(&rescue, spirits);
    EXPECT_FLOAT_EQ(blessing.Rate, 1.5f);
    // A spirit counts once for itself and once more for each limit break: 1 for the first, 3 for
    // the second, none for the one without a bonus.
    EXPECT_EQ(blessing.SpiritNum, 4);
    EXPECT_FLOAT_EQ(EventCmnFooter::GetBlessing(&rescue, {}).Rate, 1);
}

// While a rescue is being played, the footer has to show the crew stored with the challenge,
// together with the rented member, and must not offer to turn to another party.
TEST_F(EventKitTest, ACrewOnItsWayStaysAsItIs)
{
    constexpr int64_t Tarry = 11010, Gorm = 11011, Friend = 7;
    // The user id tells the members apart: 0 stands for the player's own character, and the
    // friend's id for the rented one. Hp 3 is more than nothing but less than full, so both gauges
    // must stand in between.
    const auto member = [](int64_t chara, int64_t user)
    { return CharaStatusData{.UserId = user, .CharaId = chara, .StyleId = chara * 100, .Hp = 3}; };
    UserData user;
    user.Charas = Records<CharaData>({{.CharaId = Tarry, .Lv = 5}});
    user.PlayerStyles =
        Records<PlayerStyleData>({{.StyleId = Tarry * 100, .CurJoinStatus = PlayerStyleData::JoinStatus::Permanent}});
    const auto challenge = MakeRef<RescueChallengeInfo>();
    challenge->PartyCharaDatas = Records<PartyCharaData>(
        {{.PositionIdx = MstPartyUnitPositionEnum::Main1, .CharaId = Tarry, .StyleId = Tarry * 100}});
    challenge->RescueCharaStatusDatas = Records<CharaStatusData>({member(Tarry, 0), member(Gorm, Friend)});
    challenge->RentalPartyUnitData = MakeRef<RentalPartyUnitData>(RentalPartyUnitData{.UserId = Friend,
        .Chara = MakeRef<CharaData>(CharaData{.CharaId = Gorm, .Lv = 9}),
        .Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = Gorm * 100})});
    user.RescuePlayingData = MakeRef<RescuePlayingData>(RescuePlayingData{.RescueChallengeInfo = challenge});

    const auto look = [&](bool isRequested)
    {
        // Play copies the user but shares what its references point to. Without a fresh clone,
        // changing the flag would also change the data that the hub already holds from the call
        // before.
        user.RescuePlayingData = Clone(user.RescuePlayingData);
        user.RescuePlayingData->RescueRequested = isRequested;
        // Setup is given no more than the event, so the crew has to be in the hub's user data by
        // then.
        Play(user);
        const auto footer = Make<EventCmnFooter>("events/Footer");
        footer->Setup({.EventType = Rescue, .EventId = 201});
        const SceneObject* party = FindObjectInChildren(footer->GetSceneObject(), "Party");
        std::string seen = Read(party);
        for (const auto& hp : party->GetAllInChildren<DungeonHpGauge>())
        {
            // Reads the gauge itself, since a gauge has no label that Read could find.
            const float value = hp->GetSceneObject()->Get<QelUIGauge>()->Value();
            seen += value <= 0 ? " fallen" : value < 1 ? " hurt" : " well";
        }
        // The button is mentioned just when it is active, so the expected strings below also prove
        // that it is not.
        if (FindObjectInChildren(const_cast<SceneObject*>(party), "RightButton")->IsActive())
            seen += " can be turned";
        return seen;
    };
    EXPECT_EQ(look(false), "One crew all the way down|Along hurt hurt");
    // Once rescue has been requested the gauges are empty, although the stored Hp is still 3.
    EXPECT_EQ(look(true), "One crew all the way down|Along fallen fallen");
}

// A style, a spirit or an accessory is enough on its own to light the bonus mark. The first case
// has none of them and guards against a mark that is always on.
TEST_F(EventKitTest, AMembersCardTellsWhoIsStrongerToday)
{
    constexpr int64_t Gorm = 11011, GormsCoat = 1101100, TarrysCoat = 1101000, Harbour = 40004, TwinWhistle = 70003;
    const auto member = MakeRef<ClientPartyUnitData>(
        ClientPartyUnitData{.Chara = MakeRef<CharaData>(CharaData{.CharaId = Gorm, .Lv = 5})});
    const auto card = Make<QuestDetailPartyListItem>("quest/PartyMember");
    // Changes the one shared member and fills the same card again, so the calls differ in nothing
    // but the three ids. An id of 0 stands for an empty slot.
    const auto hasBonus = [&](int64_t style, int64_t spirit, int64_t accessory)
    {
        member->Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = style});
        member->BlessingSpirit = MakeRef<SpiritData>(SpiritData{.SpiritId = spirit});
        member->Accessory = MakeRef<AccessoryData>(AccessoryData{.AccessoryId = accessory});
        // The bonus depends on the day, so the setting is looked up for a fixed Monday. With
        // today's setting the result would change with the date of the run.
        card->Initialize({.UnitData = member,
            .QuestInfo = {.EventType = SeasonChallenge,
                .SeasonChallengeBattleSetting = GetSeasonChallengeBattleSettingRecord(
                    MasterdataAccessor::Instance().Get<MstSeasonChallengeBattleSettingRecord>(), 3001,
                    MstDayOfWeekTypeEnum::MONDAY)}});
        return FindObjectInChildren(card->GetSceneObject(), "EventBonus")->IsActive();
    };
    EXPECT_FALSE(hasBonus(GormsCoat, 0, 0));
    // The character is still Gorm here, so it is the style that brings the bonus and not who wears
    // it.
    EXPECT_TRUE(hasBonus(TarrysCoat, 0, 0));
    EXPECT_TRUE(hasBonus(GormsCoat, Harbour, 0)) << "a Glim brings it, too";
    EXPECT_TRUE(hasBonus(GormsCoat, 0, TwinWhistle)) << "and so does an accessory";
}

// A tap meant for the screen before could land on the button that has just appeared in its place.
// The button must therefore be out of reach in the first frames and within reach soon after.
TEST_F(EventKitTest, NobodySetsOutWithATapThatWasForWhatThePageHasCovered)
{
    Play({});
    const auto page = Make<QuestDetail>("quest/QuestDetail");
    page->GetSceneObject()->SetActive(true);
    const auto button = FindObjectInChildren(page->GetSceneObject(), "ToQuestButton");
    // Asks the canvas what a tap at the button's centre would meet, rather than asking the button
    // for its state, so that anything lying over it counts too. Find may return nothing.
    const auto hits = [&button]
    {
        const SceneObject* top = Canvas::Find(Canvas::ToScreen(button, button->GetRect()->GetRect().Centre())).Object;
        return top && top->IsBelow(button);
    };
    RunFrames(2);
    EXPECT_FALSE(hits());
    RunSeconds(0.4f);
    EXPECT_TRUE(hits());
}

// Follows the rows from the escape to its dungeon set, from there to the feather bonus, and on to
// the steps for speed. The feathers held come from the user's DashCount for dungeon 7.
TEST_F(EventKitTest, FeathersBringWhatTheRunGives)
{
    auto& master = MasterdataAccessor::Instance();
    // Both calls fill the same ids, so the rows of the second have to take the place of those of
    // the first.
    const auto show = [&](int64_t perFeather, int64_t limit, int64_t held)
    {
        Put<MstEscapeFeatherBonusRecord>(master,
            {{.Id = 1, .AddStaminaValue = perFeather, .StaminaLimit = limit, .SpeedUpStep = 5, .SpeedSetId = 6}});
        // The steps are found by SpeedUpStep, which is 5. The row of set 6 needs a single feather
        // and would show up as reached in both texts if SpeedSetId were used.
        Put<MstEscapeFeatherStepSetRecord>(master,
            {{.Id = 5, .Step = 1, .FeatherNum = 3}, {.Id = 5, .Step = 2, .FeatherNum = 9},
                {.Id = 6, .Step = 3, .FeatherNum = 1}});
        Put<MstEscapeDungeonSetRecord>(
            master, {{.Id = 1, .DungeonId = 7, .Level = MstEscapeLayerTypeEnum(1), .FeatherBonusId = 1}});
        Put<MstEscapeRecord>(master, {{.Id = 1, .DungeonSetId = 1}});
        UserData user;
        user.Escapes = Records<EscapeData>({{.EventId = 1, .DungeonId = 7, .DashCount = held}});
        Play(user);
        const auto dialog = Make<EscapeFeatherBonusDialogContent>("events/EscapeFeatherBonusDialogContent");
        // The records are fetched after the tables were filled, so that they come from this call's
        // rows.
        dialog->Initialize({master.Get<MstEscapeRecord>().Get(1), master.Get<MstEscapeDungeonSetRecord>().Get(1)});
        return Read(dialog);
    };
    // 100 stamina at 20 a feather takes 5 feathers, so 7 held still read 5/5 and +100. The step at
    // 3 feathers is reached, the one at 9 is not.
    EXPECT_EQ(show(20, 100, 7), "The Yawn|Full|5/5|Longer breath|+100|Faster feet|Got it|Faster feet|From 9 feathers");
    // With 0 stamina a feather there is nothing to divide the limit by; the dialog must survive
    // that and shows the limit of 30 itself as the number needed.
    EXPECT_EQ(show(0, 30, 2), "The Yawn|0/30|Longer breath|+0|Faster feet|From 3 feathers|Faster feet|From 9 feathers");
}

// Three bonuses at most are shown, the highest priority first. The rows go in with rising
// priorities, so the order cannot simply come from the table.
TEST_F(EventKitTest, TheWallShowsTheGlimsThatMatterMost)
{
    auto& master = MasterdataAccessor::Instance();
    const auto show = [&](std::vector<int32_t> priorities)
    {
        std::vector<MstWdSpiritBonusRecord> bonuses;
        for (const int32_t priority : priorities) // each brings as many shells as its priority
            bonuses.push_back({.Id = 1, .SpiritId = 40001, .BonusSettingId = priority, .Priority = priority});
        Put<MstWdSpiritBonusRecord>(master, bonuses);
        // Setting 4 has a row for LimitBreak 2 but none for 1. Its bonus keeps its place in the
        // box and reads ×0 instead of being dropped.
        Put<MstWdSpiritBonusSettingRecord>(master,
            {{.Id = 3, .LimitBreak = 1, .BonusItemNum = 3}, {.Id = 4, .LimitBreak = 2, .BonusItemNum = 4},
                {.Id = 5, .LimitBreak = 1, .BonusItemNum = 5}});
        const auto box = Make<WallDefenseSpiritBuffInfo>("events/WallDefenseSpiritBuffInfo");
        box->Initialize(1, {});
        return Read(box);
    };
    EXPECT_EQ(show({1, 2, 3, 4, 5}), "×5|×0|×3"); // nobody says what the fourth one brings
    EXPECT_EQ(show({3}), "×3");
    EXPECT_EQ(show({}), "No Glim brings Salt Shells");
}

// The time left is rounded down to its largest unit: 51 hours are 2 days and 3 hours, and read 2
// d. An event that has already ended reads 0 min and never a negative number.
TEST_F(EventKitTest, ThePeriodCountsInItsLargestUnit)
{
    const auto period = Make<EventTopPeriod>("events/EventTopPeriod");
    const std::pair<int64_t, std::string> cases[] = {
        {51 * 60, "On now：2 d"}, {23 * 60 + 10, "On now：23 h"}, {59, "On now：59 min"}, {-5, "On now：0 min"}};
    for (const auto& [minutes, text] : cases)
    {
        // The spare second covers the time that passes between this line and the reading of the
        // clock in Setup. Without it 59 minutes could already read 58.
        period->Setup({.EndTime = TimeUtil::ServerTime() + Span{minutes * TicksPerMinute + TicksPerSecond}});
        EXPECT_EQ(Read(period), text);
    }
}

// A ranking row stores just the first place it is for. The last one follows from the next row, so
// Order 3 before Order 11 becomes 3 to 10. Nothing follows 51, and that range ends at 100.
TEST_F(EventKitTest, ARewardTellsForWhichPlaces)
{
    auto& master = MasterdataAccessor::Instance();
    // The rows are out of order on purpose of the check: a range comes out right only if they are
    // sorted first.
    Put<MstSeasonChallengeRankingRewardRecord>(master,
        {{.Id = 1, .Order = 11}, {.Id = 1, .Order = 1}, {.Id = 1, .Order = 2}, {.Id = 1, .Order = 51},
            {.Id = 1, .Order = 3}});
    Put<MstSeasonChallengeDailyRewardRecord>(
        master, {{.Id = 1, .Score = 500'000}, {.Id = 1, .Score = 100'000}, {.Id = 1, .Score = 1'000'000}});
    Put<MstSeasonChallengeRecord>(master, {{.Id = 1, .DailyRewardId = 1, .RankingRewardId = 1}});
    const auto dialog = Make<EventCommonRewardDialogContent>("events/EventCommonRewardDialogContent");
    const auto season = master.Get<MstSeasonChallengeRecord>().Get(1);
    using Type = EventCommonRewardDialogContent::RewardType;
    dialog->Initialize({.FocusRewardType = Type::Season, .SeasonChallengeRecord = season});
    EXPECT_EQ(ReadRows(dialog), "No. 1 / No. 2 / No. 3 to 10 / No. 11 to 50 / No. 51 to 100");
    // The same dialog is filled a second time, so the rows for the season must give way to those
    // for the day, which run from the highest score down.
    dialog->Initialize({.FocusRewardType = Type::Daily, .SeasonChallengeRecord = season});
    EXPECT_EQ(ReadRows(dialog), "1,000,000 or more / 500,000 or more / 100,000 or more");
}

// ---- other players

TEST_F(EventKitTest, APlayersWordsAreShownAsTheyAre)
{
    // Twelve characters fit, a thirteenth brings the dots, and line breaks are taken out. The crab
    // takes two UTF-16 units, which makes its message 13 long; it is dropped whole rather than cut
    // in half.
    const std::pair<std::string, std::string> cases[] = {{"twelve chars", "twelve chars"},
        {"twelve chars!", "twelve chars..."}, {"two\nlines", "twolines"}, {"eleven char🦀", "eleven char..."}};
    for (const auto& [message, shown] : cases)
        EXPECT_EQ(FriendListItem::ShortenMessage(message), shown);

    Play({});
    const auto profile = MakeRef<ProfileDisplayData>();
    // A name is typed by another player. Drawn as rich text, its tag would change the size of the
    // label, so the label must keep the tag as plain letters.
    profile->UserName = "<size=99>Wren";
    // 25 hours are rounded down to one day.
    profile->LastLoginTime = TimeUtil::ServerTime() - Span{25 * TicksPerHour};
    const auto row = Make<FriendListItem>("friend/FriendListItem");
    row->Initialize(MakeRef<FriendData>(FriendData{.ProfileDisplayData = profile}), FriendListItem::DispMode::List, {});
    const auto name = FindObjectInChildren(row->GetSceneObject(), "NameText")->Get<Label>();
    EXPECT_EQ(name->Text, "<size=99>Wren");
    EXPECT_FALSE(name->IsRich);
    EXPECT_EQ(TextOf(row, "LoginTimeText"), "1 d ago");
}

// Rows can be filled again while a finger is on them, and a tap in that same frame was meant for
// what the row showed before. It must be dropped, and from the next frame on taps must arrive
// again.
TEST_F(EventKitTest, ARowThatWasJustFilledTakesNoTap)
{
    Play({});
    std::vector<FriendListItem::ButtonType> taps;
    const FriendListItem::TapCallback onTap{this, [&](auto type, FriendListItem*) { taps.push_back(type); }};
    const auto row = Make<FriendListItem>("friend/FriendListItem");
    const auto tap = [&](const char* button)
    { FindObjectInChildren(row->GetSceneObject(), button)->Get<AppButton>()->OnClick(); };
    // The friend has no profile here, and filling the row must cope with that.
    row->Initialize(MakeRef<FriendData>(), FriendListItem::DispMode::List, onTap);
    tap("ReleaseButton");
    EXPECT_TRUE(taps.empty());
    FrameLoop::RunFrame();
    tap("ReleaseButton");
    tap("LikeButton");
    EXPECT_EQ(taps, (std::vector{FriendListItem::ButtonType::Release, FriendListItem::ButtonType::Good}));
    // The row remembers the like itself, without being filled again.
    EXPECT_TRUE(row->IsCheckGood());
}

// A title may be worn if it is marked as default or if the user has it with a count above zero.
TEST_F(EventKitTest, TitlesThatMayBeWorn)
{
    Put<MstTitleRecord>(MasterdataAccessor::Instance(),
        {{.Id = 4, .Name = "Held"}, {.Id = 0}, {.Id = 1, .Name = "Everybody's", .DefaultFlag = 1},
            {.Id = 2, .Name = "Lost"}, {.Id = 3, .Name = "Unknown"}});
    UserData user;
    user.Titles = Records<TitleData>({{.TitleId = 2}, {.TitleId = 4, .CurrentCnt = 1}});
    Play(user);
    std::string worn;
    for (const int64_t id : {0, 1, 2, 3, 4, 5})
        worn += TitleListItem::IsEnable(id) ? std::to_string(id) : "-";
    // Title 1 is there by default and 4 is held. The others fail for different reasons: 0 is not a
    // title to wear even though it has a row, 2 has a user entry without a count, 3 has no user
    // entry, and 5 is in no table.
    EXPECT_EQ(worn, "-1--4-");
}

// No frame is run between Setup and Read, so Setup has to write the text itself and cannot leave
// it to a later update.
TEST_F(EventKitTest, WhatIsLeftIsToldAtOnce)
{
    Play({});
    const auto counter = Make<EventCmnAp>("events/Stamina");
    counter->Setup({.EventType = Rescue});
    EXPECT_EQ(Read(counter), "0/5") << "it may be drawn before its next frame";
}
