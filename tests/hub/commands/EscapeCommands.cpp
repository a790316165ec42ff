/*
 * Tests entering an escape cave and reporting how the run ended, with the rules that turn
 * feathers, time and spirits into bonuses, grades and crystals. The table pairs a command with a
 * server state and the changes expected in the player's data; the fixture starts from a state in
 * which Yawn is cleared, and tests that need another one begin again. An entry has to come before
 * a result: it sets up DungeonExploring, the run is written into that, and the result closes it.
 */
#include "data/rules/common/Find.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/user/GearDataExtensions.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/gear.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

constexpr int64_t Siphon = 301, Yawn = 30101, Gulp = 30102;

// Both strings stand above Cases, which keeps a c_str() pointer into AtTheCave. Within one source
// file such objects are built from top to bottom, so a table placed higher would read a string
// that doesn't exist yet.
const std::string AtTheCave = ServerAt(MakeTime(2026, 12, 30, 12, 0, 0, 540), "");
const std::string AfterTheYawn = ServerAt(MakeTime(2026, 12, 30, 12, 0, 0, 540),
    R"("Escapes": [{"EventId": 301, "DungeonId": 30101, "ClearRank": 6, "DashCount": 7, "ClearTimeIsMillisecond": 400000}])");

Routine Enter(DataManager& hub) { return hub.SendEscapeEntry(Siphon, Yawn); }

// Through the first chest, which is told twice, past two feathers, out.
Routine Come(DataManager& hub, DungeonExploringResultType result)
{
    hub.SetDungeonExploringHoldTreasure(1);
    // Going past the setter puts symbol 1 into the list a second time. The case for a win still
    // expects GetTreasure to rise from 0 to 1.
    hub.DungeonExploring->HoldTreasureSymbols.push_back(1);
    hub.SetDungeonExploringPickedItem(11, MstDungeonItemKindEnum::JadeFeatherBottom);
    hub.SetDungeonExploringPickedItem(12, MstDungeonItemKindEnum::JadeFeatherBottom);
    hub.SetDungeonExploringPickedItem(13, MstDungeonItemKindEnum::CrystalFragment_M);
    // The run is told in seconds and kept in milliseconds: 170.4567 becomes 170456 in the expected
    // changes, cut off and not rounded to 170457.
    return hub.SendEscapeDungeonResult(Siphon, result, 170.4567f, {});
}

// Both results name Enter at the end, since there has to be a run to report. The lost run expects
// no changes at all: the chest, the feathers and the fragment that Come picked up are gone with
// it.
const std::vector<CommandCase> Cases = {
    {"api/Escape/EscapeEntry", "the first cave", AtTheCave.c_str(), Enter,
        R"(Dungeons 30101 WalkedAreaBits null > [0,0,0,0], Dungeons 30101 DisableTreasureBits null > [0,0])",
        [](DataManager& hub) { return hub.SendEscapeEntry(Siphon, Gulp); }},
    {"api/Escape/EscapeResult", "out, with grades for the first time", AtTheCave.c_str(),
        [](DataManager& hub) { return Come(hub, DungeonExploringResultType::Win); },
        "WeaponMaterials 1 CurrentCnt 0 > 3, BasicItems 40 ItemCount 500 > 1100, Missions EscapeGetCrystal 1 Count 0 > "
        "43, Missions EscapeGetCrystal 1 State 0 > 1, Missions EscapeFeatherCount 1 Count 0 > 2, Missions "
        "EscapeFeatherCount 1 State 0 > 1, Missions GetTreasure 1 Count 0 > 1, Missions EscapeTreasureBox 1 Count 0 > "
        "1, Missions ClearEventDungeon 1 Count 0 > 1, Escapes 30101 EventId 0 > 301, Escapes 30101 ClearRank 0 > 3, "
        "Escapes 30101 DashCount 0 > 2, Escapes 30101 ClearTimeIsMillisecond 0 > 170456, EventItems 3 301 ItemCount 0 "
        "> 43, EventItems 20 2001 ItemCount 0 > 20, EscapeMissions EscapeGetCrystal 1 Count 0 > 43, EscapeMissions "
        "EscapeGetCrystal 1 State 0 > 1, StoryTourInfos 2001 TotalEventPoint 0 > 20",
        {}, Enter},
    {"api/Escape/EscapeResult", "caught by the line", AtTheCave.c_str(),
        [](DataManager& hub) { return Come(hub, DungeonExploringResultType::Lose); }, "", {}, Enter},
};

class EscapeTest : public CommandTest
{
protected:
    void SetUp() override
    {
        CommandTest::SetUp();
        Begin(AfterTheYawn);
    }
};

} // namespace

COMMAND_CASES(Escape, Cases)

TEST_F(EscapeTest, FeathersMakeTheNextTryEasier)
{
    EXPECT_EQ(EscapeEvents::GetPlayableEscapeEventId(), Siphon);
    EXPECT_TRUE(_hub->IsClearedEscapeDungeon(Siphon, Yawn));
    // The bonus comes to 13 for a feather: 7 of them in the server state give 91, and the record
    // made by hand with 3 gives 39. As 7 is below the limit of 10, the stamina isn't at its
    // maximum.
    EXPECT_EQ(_hub->GetEscapeDungeonStaminaBonus(Siphon, Yawn, false), 91);
    const EscapeData before{.EventId = Siphon, .DungeonId = Yawn, .DashCount = 3};
    EXPECT_EQ(_hub->GetEscapeDungeonStaminaBonus(&before, false), 39);
    EXPECT_EQ(EscapeEvents::GetDashCountMax(Siphon, Yawn), 10);
    EXPECT_FALSE(_hub->IsEscapeStaminaMax(Siphon, Yawn));
    EXPECT_EQ(_hub->GetEscapeDungeonSpeedBonusStep(Siphon, Yawn, true), 2);
    EXPECT_EQ(_hub->GetEscapeDungeonSpeedBonusRate(Siphon, Yawn), std::pair(int64_t(110), int64_t(100)));
    EXPECT_EQ(_hub->GetEscapeDungeonSpeedBonusRate(Siphon, Gulp), std::pair(int64_t(100), int64_t(100)));
    EXPECT_EQ(_hub->GetEscapeSpiritBonusSum(Siphon, 1, false), std::pair(int64_t(100), int64_t(0)));
    // The limit belongs to the better grade: 210000 ms still earns S, and one more drops to A. An
    // unknown dungeon gets None, however short the time.
    EXPECT_EQ(EscapeEvents::GetEscapeClearRank(Siphon, Yawn, 210000), MstEscapeClearRankTypeEnum::Srank);
    EXPECT_EQ(EscapeEvents::GetEscapeClearRank(Siphon, Yawn, 210001), MstEscapeClearRankTypeEnum::Arank);
    EXPECT_EQ(EscapeEvents::GetEscapeClearRank(Siphon, 1, 1), MstEscapeClearRankTypeEnum::None);
}

TEST_F(EscapeTest, WhoeverIsCutOffInTheCaveHasPaidNothing)
{
    const int64_t nerve = GetCurrentStamina(MstStaminaTypeEnum::Escape);
    Finish(Enter(*_hub));
    EXPECT_EQ(GetCurrentStamina(MstStaminaTypeEnum::Escape), nerve - 1);
    PutServer(AtTheCave); // nothing that the player has
    // The second return shows that the point is given back once. A refund on each return would end
    // at nerve + 1.
    for (int start = 0; start < 2; ++start)
    {
        ComeBack();
        EXPECT_EQ(GetCurrentStamina(MstStaminaTypeEnum::Escape), nerve);
    }
}

TEST_F(EscapeTest, AGradeIsPaidOnceAndASlowerRunSpoilsNothing)
{
    // Nothing is picked up in these runs, so more crystals can only come from the result itself.
    // The first run beats the stored 400 seconds and is paid; another 170 and a slower 250 bring
    // nothing and leave the time at 170000.
    for (const auto& [seconds, isBetter] : {std::pair(170, true), {170, false}, {250, false}})
    {
        const int64_t crystals = _hub->GetEscapeEventItemNum(Siphon);
        Finish(Enter(*_hub));
        Finish(_hub->SendEscapeDungeonResult(Siphon, DungeonExploringResultType::Win, float(seconds), {}));
        EXPECT_EQ(_hub->GetEscapeEventItemNum(Siphon) > crystals, isBetter) << seconds;
        EXPECT_EQ(_hub->GetEscapeData(Siphon, Yawn)->ClearTimeIsMillisecond, 170'000) << seconds;
    }
}

TEST_F(EscapeTest, TheBestRunThroughTheDeepestCaveCounts)
{
    constexpr int64_t Hiccup = 30103;
    // The two caves above have times of 9 ms, yet the expected best is 300000, so they have no
    // part in it. The run of 400 seconds that follows mustn't replace it either.
    Begin(ServerAt(MakeTime(2026, 12, 30, 12, 0, 0, 540), R"("Quests": [{"QuestId": 1001031, "ClearCnt": 1}],
        "Escapes": [{"EventId": 301, "DungeonId": 30101, "ClearTimeIsMillisecond": 9}, {"EventId": 301, "DungeonId": 30102, "ClearTimeIsMillisecond": 9}])"));
    for (const float seconds : {300.f, 400.f})
    {
        Finish(_hub->SendEscapeEntry(Siphon, Hiccup));
        Finish(_hub->SendEscapeDungeonResult(Siphon, DungeonExploringResultType::Win, seconds, {}));
        EXPECT_EQ(_hub->User().EscapeInfos.at(0)->BestTimeIsMillisecond, 300'000) << seconds;
    }
}

TEST_F(EscapeTest, TheTidePutsEveryChestBack)
{
    // The first pass opens all three chests, and the second entry must find three again with the
    // bits at [0,0]. The feathers go from 7 to 8 to 9, which stays under the limit of 10.
    for (int times = 0; times < 2; ++times)
    {
        Finish(Enter(*_hub));
        const int64_t before = _hub->GetEscapeData(Siphon, Yawn)->DashCount;
        const auto& chests = _hub->DungeonExploring->LotteryData->TreasureDataList;
        ASSERT_EQ(chests.size(), 3u);
        EXPECT_EQ(ToJson(_hub->DungeonExploring->DisableTreasureBits), "[0,0]");
        for (const auto& chest : chests)
            _hub->SetDungeonExploringHoldTreasure(chest->SymbolNo);
        Finish(_hub->SendEscapeDungeonResult(Siphon, DungeonExploringResultType::Win, 400, {}));
        EXPECT_EQ(_hub->GetEscapeData(Siphon, Yawn)->DashCount, before + 1) << "there is a feather in one";
    }
}

TEST_F(EscapeTest, AGlimThatTheCaveLikesBringsMoreCrystals)
{
    // There is no record for Yawn here, as in the table, so the same run is worth 43 before the
    // bonus. 43 * 120 / 100 is 51.6, which becomes 52.
    Begin(ServerAt(MakeTime(2026, 12, 30, 12, 0, 0, 540),
        R"("Spirits": [{"UniqueIdx": 900, "SpiritId": 40002, "LimitBreakCnt": 1}], "PartyExtras": [{"PartyNo": 1, "SpiritUniqueIdx": 900}])"));
    ASSERT_EQ(_hub->GetEscapeSpiritBonusSum(Siphon, 1, false).first, 120);
    Finish(Enter(*_hub));
    Finish(Come(*_hub, DungeonExploringResultType::Win));
    EXPECT_EQ(_hub->GetEscapeEventItemNum(Siphon), 52) << "43, and a fifth of them, rounded up";
}

TEST_F(EscapeTest, AGlimIsWorthMoreWithEachLimitThatItBreaks)
{
    const MasterdataAccessor& master = Master();
    const auto rescue = master.Get<MstRescueRecord>().Get(201);
    const int64_t storm = 401, stormGlim = (*master.Get<MstWdSpiritBonusRecord>().Each(storm).begin()).SpiritId;
    const auto crystals = [&](int32_t limitBreakCnt, size_t copies)
    {
        const auto glim = MakeRef<SpiritData>(SpiritData{.SpiritId = 40002, .LimitBreakCnt = limitBreakCnt});
        return GetEscapeSpiritBonus(Siphon, List<Ref<SpiritData>>(copies, glim), master).Crystals;
    };
    const auto thanks = [&](int32_t limitBreakCnt) { return GetSpiritBonus(rescue, master, 40003, limitBreakCnt); };
    const auto salt = [&](int32_t limitBreakCnt)
    {
        return WallDefenses::GetWallDefenseSpiritBonusNum(
            storm, SpiritData{.SpiritId = stormGlim, .LimitBreakCnt = limitBreakCnt});
    };
    // Starts at 1 because each count is compared with the one before it. Two counts in a row with
    // the same bonus would fail.
    for (int32_t broken = 1; broken <= MaxSpiritLimitBreakNum; ++broken)
    {
        EXPECT_GT(crystals(broken, 1), crystals(broken - 1, 1)) << broken;
        EXPECT_GT(thanks(broken), thanks(broken - 1)) << broken;
        EXPECT_GT(salt(broken), salt(broken - 1)) << broken;
        EXPECT_TRUE(FindBy(master.Get<MstSeasonChallengeSpiritBonusSettingRecord>(),
            &MstSeasonChallengeSpiritBonusSettingRecord::LimitBreakCnt, broken))
            << broken;
    }
    EXPECT_EQ(crystals(MaxSpiritLimitBreakNum, 3), crystals(MaxSpiritLimitBreakNum, 1)) << "more can't be had";
}

TEST_F(EscapeTest, AFirstClearOpensWhatLiesBelow)
{
    AppPrefs::SetNewEscapeQuest(Siphon, {});
    Finish(_hub->SendEscapeEntry(Siphon, Gulp));
    ASSERT_TRUE(_hub->IsValidDungeonExploring());
    // Being a lambda, it sends a new command at each call. The first ends the run, so the second
    // has none to report and returns 0.
    const auto report = [this]
    { return Fetch(_hub->SendEscapeDungeonResult(Siphon, DungeonExploringResultType::Win, 300, {})).second; };
    EXPECT_EQ(report(), 1);
    EXPECT_EQ(AppPrefs::GetNewEscapeQuest(Siphon), List<int64_t>({3}));
    EXPECT_FALSE(_hub->IsValidDungeonExploring());
    EXPECT_EQ(report(), 0) << "there is no run to report";
}
