/*
 * Checks what the hub keeps on the device about a dungeon run: mission counters, picked things,
 * chain finishers, learned words and the file that a run is saved to. The fixture begins a session
 * and marks the run as valid; the tests then hand the hub battles, finds or drama results and read
 * its state back. Several of them report the same thing twice, because a repeated report must not
 * count twice. Saving is tried both with a free path and with one that is blocked.
 */
#include "base/Codec.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "hub/battle/BattleResultData.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "records/master/dungeon.hpp"
#include "records/user/dungeon_run.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/FileUtil.hpp"
#include "tests/Frames.hpp"
#include "tests/hub/HubTest.hpp"

using namespace App;

namespace
{

// A player in a dungeon, who has reported nothing yet.
class RunTest : public HubTest
{
protected:
    // The flag comes after Begin, on the run data that exist by then. Without a valid run nothing
    // can be loaded back, as the end of the save file test shows.
    void SetUp() override
    {
        HubTest::SetUp();
        Begin();
        _hub->DungeonExploring->Valid = true;
    }

    // Passes an update holding just this one word through the hub's usual update path. Words from
    // earlier updates stay known, which the test about the question's words depends on.
    void Learn(int64_t keywordId, int32_t level)
    {
        const auto update = MakeRef<UserData>();
        update->Keywords = {MakeRef<KeywordData>(KeywordData{.KeywordId = keywordId, .Lv = level})};
        _hub->CheckUpdateUserData(update);
    }
    // The unit with the longest chain is what the chain finish test varies; a loss is made from
    // this by changing the result afterwards.
    static BattleResultData Won(int64_t styleId, int32_t chain, int64_t userId = 0,
        MstPartyUnitPositionEnum position = MstPartyUnitPositionEnum::Main1)
    {
        BattleResultData result;
        result.BattleResultEnum = BattleConstants::BattleResultEnum::Win;
        result.MaxChainCount = chain;
        result.MaxChainUnitData = MakeRef<ClientPartyUnitData>();
        result.MaxChainUnitData->UserId = userId;
        result.MaxChainUnitData->Position = position;
        result.MaxChainUnitData->Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = styleId});
        return result;
    }
};

} // namespace

TEST_F(RunTest, MissionsCountWhatHappensOnce)
{
    _hub->InitQuestMissionCounter();
    BattleTotalizingData battle;
    battle.ChainCount[3] = 1;
    // Both entries belong to one style and differ in the second part of the key. The counter sums
    // them per style, and the battle is added twice: (2 + 1) * 2 = 6.
    battle.OverDriveCount = {{{1101000, 1}, 2}, {{1101000, 2}, 1}};
    battle.DamageDictionary[{1101000, 1}].SkillCountDatas[1].Damage = 10;
    battle.DamageDictionary[{1101100, 1}].SkillCountDatas[1].Damage = 30;
    _hub->AddBattleTotalizingData(battle);
    _hub->AddBattleTotalizingData(battle);
    _hub->DungeonTotals().DashNum = 4;
    _hub->DungeonTotals().GetGold = 30;
    _hub->DungeonTotals().BattlePower = 3400;
    // Most damage comes first: 30 * 2 = 60 stands before 10 * 2 = 20, although its style has the
    // higher id.
    EXPECT_EQ(_hub->GetDamageSumTable(), (std::vector<std::pair<int64_t, int64_t>>{{1101100, 60}, {1101000, 20}}));

    // The second update has to leave the same numbers. If it added the totals again, Dash would go
    // from 4 to 8 and the chain count from 2 to 4.
    for (int reports = 0; reports < 2; ++reports) // the first one got lost
    {
        _hub->UpdateQuestMissionCounter();
        const auto& counter = *_hub->QuestMissionCounter;
        EXPECT_EQ(counter.ChainCountList.at(3), 2);
        EXPECT_EQ(counter.StyleOverDriveCountList.at(1101000), 6);
        EXPECT_EQ(counter.Dash, 4);
        EXPECT_EQ(counter.GoldCount, 30);
        EXPECT_EQ(counter.BattlePower, 3400) << "the crew is as strong as before";
    }
}

TEST_F(RunTest, ItsFileHoldsWhatTheServerDoesNotKnowYet)
{
    const auto& flags = MasterdataAccessor::Instance().Get<MstItemPartySupportRecord>();
    ASSERT_GT(flags.Count(), 0u);
    const int64_t flask = flags.begin()->Id;
    _hub->SetDungeonExploringPickedSupportItem(flask, 3);
    EXPECT_EQ(_hub->SetDungeonExploringPickedSupportItem(flask, 4)[0]->Current, std::min(2, flags.begin()->MaxNum));
    // Position n sets bit n - 1, so 3 and 4 give 0b1100. Position 65 would need bit 64 and must
    // leave the mask as it was.
    _hub->SetDungeonExploringPickedSupportItem(flask, 65);
    EXPECT_EQ(_hub->DungeonExploring->PickedSupportItemBit, 0b1100);
    for (int times = 0; times < 2; ++times) // a spot yields its thing once
        _hub->SetDungeonExploringPickedItem(7, MstDungeonItemKindEnum::CrystalFragment_M);
    // A find of an invalid kind leaves no entry, so spot 7 stays the one model in the map.
    _hub->SetDungeonExploringPickedItem(8, MstDungeonItemKindEnum::Invalid);
    ASSERT_EQ(_hub->DungeonExploring->PickedItemModels.size(), 1u);
    EXPECT_EQ(_hub->DungeonExploring->PickedItemModels.at(7)->ItemCount, 3);

    // Saves under the given name, loads again and compares the run as JSON text, which covers its
    // nested data too. The dash is set to 1 anew in each call, so the counter's growth shows what
    // saving adds.
    const auto comesBack = [this](const char* name)
    {
        _hub->DungeonTotals().DashNum = 1;
        _hub->SetExploringSaveFileName(name);
        _hub->SaveDungeonData();
        Shared::Setup(*_hub->DungeonExploring); // as a run that was read
        const auto save = _hub->LoadDungeonData();
        return save && Shared::ToJson(save->ExploringData) == Shared::ToJson(_hub->DungeonExploring)
            && save->QuestMissionCounter->Dash == _hub->QuestMissionCounter->Dash;
    };
    EXPECT_TRUE(comesBack("run"));
    EXPECT_TRUE(comesBack("run2"));
    // One dash before each of the two saves makes 2: a save adds the totals to the counter and
    // doesn't overwrite it.
    EXPECT_EQ(_hub->QuestMissionCounter->Dash, 2);
    // An empty name, or one with a folder part, gives no run that can be loaded.
    for (const char* name : {"", "../run", "Dx/run", "/run"})
        EXPECT_FALSE(comesBack(name)) << name;
    _hub->DungeonExploring->Valid = false;
    EXPECT_FALSE(comesBack("run3")) << "there is no run";
    // The run is no longer valid here, yet a status still comes back, with the third argument as
    // its style.
    EXPECT_EQ(_hub->GetCharaStatusData(1, 2, 3)->StyleId, 3);
}

TEST_F(RunTest, WhoEndsMostFightsByAChainGainsOnce)
{
    using enum MstPartyUnitPositionEnum;
    const int64_t me = _hub->GetUserId();
    BattleResultData lost = Won(1101200, 9);
    lost.BattleResultEnum = BattleConstants::BattleResultEnum::Lose;
    // Four of the seven count. A chain of 4 is too short while 5 is enough, the lost battle is
    // left out in spite of its 9, and so is the chain of 6 from the Extra position.
    for (const BattleResultData& battle : {Won(1101100, 5), Won(1101000, 4), lost, Won(1101200, 6, me, Extra),
             Won(1101000, 5), Won(1101000, 7), Won(1101100, 8)})
        _hub->SetBattleStyleChainFinish(battle);
    const List<int64_t> finishers = _hub->DungeonExploring->BattleChainFinishStyleIds;
    EXPECT_EQ(finishers, (List<int64_t>{1101100, 1101000, 1101000, 1101100}));

    // Both styles finished two battles, so the one that comes first in the list gains. Asking
    // again returns the same character but leaves the points at 10 and the results at one entry.
    for (int reports = 0; reports < 2; ++reports)
    {
        EXPECT_EQ(_hub->CalcBattleBondUp(1001, 1001021, finishers), 11011) << "as many, and first";
        EXPECT_EQ(_hub->GetCharaTotalBondPoint(11011), 10);
        EXPECT_EQ(_hub->DungeonExploring->BondResults.size(), 1u);
    }
    _hub->RestoreUserData();
    EXPECT_EQ(_hub->GetCharaTotalBondPoint(11011), 0) << "the server knows nothing of it";
}

TEST_F(RunTest, WordsOnlyGainMeaning)
{
    using enum DramaResult::KeywordResultData::ResultType;
    // Recognising an unknown word gives level 1 whatever level is told, and doesn't raise a known
    // one. An upgrade goes from 2 to 3 but never takes 4 back down to 3.
    const struct
    {
        int32_t Held;
        DramaResult::KeywordResultData::ResultType Type;
        int32_t Told, Level;
    } cases[] = {{0, Recognition, 3, 1}, {2, Upgrade, 3, 3}, {4, Upgrade, 3, 4}, {2, Recognition, 3, 2}};
    int64_t id = 100101;
    for (const auto& [held, type, told, level] : cases)
    {
        if (held)
            Learn(id, held);
        DramaResult result;
        result.KeywordResults = {{type, id, 0, told}};
        _hub->SetDramaResultKeyword(result);
        EXPECT_EQ(_hub->GetKeywordData(id)->Lv, level) << held << " " << told;
        // The word is listed as new even where its level didn't change. Moving on to the next id
        // keeps the cases apart.
        EXPECT_EQ(AppPrefs::GetNewKeywordIds().back(), id++);
    }
}

TEST_F(RunTest, AQuestionIsWholeOnceEachOfItsWordsIs)
{
    // The steps build on one another: the first word stays at 3 while the second goes from 2 to 3,
    // and only then is the question whole.
    const struct
    {
        int64_t KeywordId;
        int32_t Level;
        bool IsWhole;
    } steps[] = {{100001, 3, false}, {97000001, 3, false} /* of the same town, but not asked for */, {100002, 2, false},
        {100002, 3, true}};
    for (const auto& [keywordId, level, isWhole] : steps)
    {
        Learn(keywordId, level);
        EXPECT_EQ(_hub->AreDestinyWordsWhole(1000), isWhole) << keywordId << " " << level;
    }
}

TEST_F(RunTest, ThePlayerHearsThatItCantBeSaved)
{
    const std::string folder = FileUtil::GetDocumentsPath() + "/Dx";
    // A plain file takes the name that the save folder needs, so the folder can't be made until
    // Mend removes it.
    ASSERT_TRUE(WriteFileSafely(folder, "in the way"));
    _errors.IsRetry = true;
    _errors.Mend = [&folder] { std::filesystem::remove(folder); };
    _hub->SetExploringSaveFileName("run");
    _hub->SaveDungeonData();
    // The failure is handled in the frames that follow, not inside SaveDungeonData. Nothing can be
    // loaded yet at this point; after three frames the error has been told and the retry has
    // written the run.
    EXPECT_FALSE(_hub->LoadDungeonData());
    RunFrames(3);
    EXPECT_EQ(_errors.Told, "[the run can't be saved]");
    EXPECT_TRUE(_hub->LoadDungeonData());
}
