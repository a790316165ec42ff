/*
 * Plays runs of a dungeon through the hub's calls and compares what the client books by itself
 * with what the server answers. The fixture enters a quest in SetUp, so a test starts in the
 * middle of a run; its helpers win fights, open a chest and tell a story, which gather in the
 * hub's DungeonExploring until Leave sends the result. Tests that need another player replace the
 * data through Begin or PutServer and enter again. DifferenceToServer then shows whether both
 * sides have arrived at the same user.
 */
#include "base/Codec.hpp"
#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/user/Clone.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/battle/BattleResultData.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/chara.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

// The stair in the wood, played in plain calls.
class QuestTest : public HubTest
{
protected:
    static constexpr int64_t Quest = 1000021, Layer = 1000, StoryOnTheWay = 1000007, Nettie = 11013, Isaura = 11012;

    void SetUp() override
    {
        HubTest::SetUp();
        // Spirit 9 is tied to party 1 through PartyExtras and stands at level 1 with NextExp 1, so
        // that tests can see the crew's main spirit gain a level.
        Begin(R"({"Seed": 1, "Player": {"Quests": [{"QuestId": 1000011, "ClearCnt": 1}],
            "MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100002}],
            "DramaScenes": [{"DramaSceneId": 1001201, "CurStatus": 1}],
            "Spirits": [{"UniqueIdx": 9, "SpiritId": 40001, "Lv": 1, "NextExp": 1}],
            "PartyExtras": [{"PartyNo": 1, "PartyName": "Crew 1", "SpiritUniqueIdx": 9}]}})");
        Finish(_hub->SendQuestEntry(Quest, {}));
        // A fatal failure in SetUp keeps the test's body from running, so no test goes on without
        // a run.
        ASSERT_TRUE(_hub->IsValidDungeonExploring());
    }
    // Looks the run up at each call, so it follows when the hub's DungeonExploring is replaced. A
    // reference kept across a new entry may belong to the old run.
    const DungeonExploringData& Run() const { return *_hub->DungeonExploring; }

    // Wins one fight as the client would: takes the crew, works out what the fight is worth, then
    // books the result into the run. Several symbol numbers mean one fight against them together,
    // though the worth is calculated from the first one's enemies. A guest of 0 means that nobody
    // comes along.
    void WinFight(const List<int32_t>& symbolNos, int32_t continues = 0, int64_t guest = 0)
    {
        const auto party = _hub->GetClientPartyData();
        // The guest takes the Extra place before the worth is calculated, so that it is among
        // those who took part.
        if (guest)
            party->Units[MstPartyUnitPositionEnum::Extra] =
                _hub->CreateNpcClientPartyUnitData(guest, Master().Get<MstQuestRecord>().Get(Run().QuestId), {}).Unit;
        // The enemies come from the lottery drawn for this run, so the fight is worth what the
        // server can expect from it, too.
        const auto worth = QuestBattles::CalcBattleResult({.PartyData = party,
            .EnemyDatas = {GetEnemyData(Run().LotteryData, symbolNos.front())},
            .QuestId = Run().QuestId,
            .DungeonId = Run().DungeonId,
            .ForceCharaLvTable = _hub->GetCharaLvTableFromStoredUserData()});
        BattleResultData result;
        result.BattleResultEnum = BattleConstants::BattleResultEnum::Win;
        result.ContinueCount = continues;
        _hub->SetDungeonBattleResult({.ResultType = DungeonBattleResultType::Win,
                                         .WorldLayerId = Run().WorldLayerId,
                                         .DungeonId = Run().DungeonId,
                                         .SymbolNos = symbolNos},
            result, *party, *worth);
    }
    // Plays one fight, one chest and one story, and then exactly the same again. The second round
    // must add nothing, which the story shows at once by raising nobody's bond.
    void PlayOnTheWay()
    {
        for (int times = 0; times < 2; ++times) // nothing counts twice
        {
            WinFight({1});
            _hub->SetDungeonExploringHoldTreasure(1);
            DramaResult story;
            story.DramaSceneId = StoryOnTheWay;
            story.BondTargets = {Nettie};
            const auto told = _hub->SetDungeonDramaResult(Quest, Layer, story);
            EXPECT_EQ(told.UnlockDramaResult.BondUpCharaIds.size(), times ? 0u : 1u);
        }
    }
    // Ends the run with the crew as it stands and gives the answer with its code. The third
    // argument is the exit that was taken and the last one the stars; tests that vary those call
    // SendDungeonResult themselves.
    std::pair<Ref<DungeonResultData>, int32_t> Leave(DungeonExploringResultType type)
    {
        return Fetch(_hub->SendDungeonResult(type, 1, 1, _hub->GetClientPartyData(), 1));
    }
    // Lists what differs between the client's user and the server's; an empty string means that
    // they agree.
    std::string DifferenceToServer()
    {
        // The copy has to be taken first, since the fetch below overwrites the hub's user. It is
        // cloned in depth, or records shared with the hub could change along with it.
        const Ref<UserData> here = Clone(MakeRef<UserData>(_hub->User()));
        EXPECT_TRUE(Fetch());
        return ChangesBetween(*here, _hub->User(), true);
    }
};

} // namespace

TEST_F(QuestTest, IsEnteredPlayedResumedAndWon)
{
    EXPECT_EQ(Run().LotteryData->EnemyDataList.size(), 3u);
    PlayOnTheWay();
    // Two rounds were played, but they hold one battle, as the second was the same symbol.
    EXPECT_EQ(Run().BattleInfo->Battles.size(), 1u);
    _hub->SetDungeonExploringWalkedAreaBits({0b101}, 40);
    const int64_t mark = Master().Get<MstDungeonEventFlagRecord>().begin()->Id;
    _hub->SetTempDungeonEventFlag(Quest, mark);
    // Kept from before leaving, to check that the result doesn't give less gold than the run had
    // shown.
    const DungeonRewardInfo carried = _hub->CalcDungeonHoldRewardInfo();
    EXPECT_GT(carried.FreeGold, 0);
    _hub->SaveDungeonData();
    // Taken as text, because the hub that owns these objects is about to be started anew.
    const std::string before = ToJson(_hub->DungeonExploring), crew = ToJson(_hub->User().Charas);

    StartHub(); // the client was killed
    WaitForTables();
    ComeBack();
    EXPECT_TRUE(_hub->CheckPlayingQuestDataValid().IsResumable);
    // The file's name comes from the server's record of the run, so it is still known after the
    // restart.
    _hub->SetExploringSaveFileName(_hub->User().PlayingQuestData->ExploringFileName);
    const auto save = _hub->LoadDungeonData();
    ASSERT_TRUE(save);
    EXPECT_EQ(ToJson(save->ExploringData), before);
    // Loading only reads the file. The run and the mission counter both have to be put back before
    // the cache can be applied.
    _hub->DungeonExploring = save->ExploringData;
    _hub->QuestMissionCounter = save->QuestMissionCounter;
    EXPECT_NE(ToJson(_hub->User().Charas), crew) << "the server has yet to hear of the fight";
    // Books the restored run's gains onto the user that the server sent, which brings the crew
    // back to what the player saw before the client was killed.
    _hub->ApplyDungeonExploringCache();
    EXPECT_EQ(ToJson(_hub->User().Charas), crew);

    // Empties the log of requests, so that the check below sees just what leaving sends.
    TakeRequests();
    // The player's state before the result, without which the gain of 10 could not be measured.
    const QuestResultDiffData was = _hub->CreateQuestResultDiffData(Quest);
    const auto [result, code] = Leave(DungeonExploringResultType::Win);
    EXPECT_EQ(code, 1);
    EXPECT_EQ(TakeRequests(), "api/Quest/QuestResult ");
    EXPECT_GE(result->FreeGold, carried.FreeGold);
    EXPECT_FALSE(result->Treasures.empty());
    EXPECT_EQ(result->Exp, 10) << "the Breath that it cost";
    EXPECT_EQ(_hub->CreateQuestResultDiffData(Quest).DispUserExp, was.DispUserExp + 10);
    EXPECT_GT(_hub->User().Charas[0]->DispExp, 0);
    EXPECT_GT(_hub->User().Spirits[0]->Lv, 1) << "the crew's own Glim was there, too";
    EXPECT_FALSE(_hub->IsValidDungeonExploring());
    EXPECT_TRUE(_hub->IsAchieveQuest(Quest));
    // Bits 0 and 2 were walked. They move from the run, which is over, into the lasting data of
    // the dungeon.
    EXPECT_EQ(GetDungeonData(&_hub->User(), Quest)->WalkedAreaBits, List<int64_t>{0b101});
    EXPECT_TRUE(_hub->IsDungeonEventFlagOn(Quest, mark));
    EXPECT_TRUE(_hub->IsOpenPlace(MstQuestDifficultyEnum::Origin, 100003));
    // The place that this win opened is also remembered on the client as new.
    EXPECT_EQ(_hub->ClientTemporaryData.NewOpenPlaceId, 100003);
    EXPECT_GT(_hub->GetCharaTotalBondPoint(Nettie), 0);
    EXPECT_EQ(DifferenceToServer(), "");

    const auto camp = _hub->CreateCampSetting(result->Camp, {}, 0);
    ASSERT_TRUE(camp && camp->Camp->CookingId);
    // The meal raises the bond of those who eat, Isaura (11012) among them.
    ASSERT_TRUE(Fetch(_hub->SendCampCookingResult(camp->Camp->CookingId, {11011, 11012})));
    const int64_t fed = _hub->GetCharaTotalBondPoint(Isaura);
    EXPECT_GT(fed, 0);
    const auto story = MakeRef<DramaResult>();
    story->DramaSceneId = 1001201;
    story->BondTargets = {Isaura};
    Finish(_hub->SendCampResult(story));
    // The story after the meal is accepted, but leaves the bond where the meal had brought it.
    EXPECT_EQ(_hub->GetCharaTotalBondPoint(Isaura), fed) << "an evening has one meal or one story";
    EXPECT_EQ(DifferenceToServer(), "");
}

TEST_F(QuestTest, AStoryThatTheKnotsOfFightsOpenIsToldAtTheCampAndRead)
{
    constexpr int64_t WithoutSalt = 1000201; // asks for 20 Knots
    // PutServer changes the server's side; ComeBack has to fetch it before the client can enter.
    // The 15 points leave the story 5 short, so the run has to bring the rest.
    PutServer(R"({"Player": {"WorldLayerBonds": [{"CharaId": 11012, "WorldLayerId": 1000, "MainPoint": 15}]}})");
    ComeBack();
    Finish(_hub->SendQuestEntry(Quest, {}));
    EXPECT_EQ(_hub->CalcBattleBondUp(Layer, Quest, {1101100}), 11011);
    // Leaving settles the bonds, so the story's unlocking arrives with this result and not with
    // the fight.
    const auto [result, code] = Leave(DungeonExploringResultType::Win);
    ASSERT_EQ(code, 1);
    EXPECT_EQ(result->TotalUnlockDramaSceneIds, List<int64_t>({WithoutSalt}));
    EXPECT_EQ(DifferenceToServer(), "");

    const auto story = MakeRef<DramaResult>();
    story->DramaSceneId = WithoutSalt;
    Finish(_hub->SendCampResult(story));
    // Told at the camp, the scene goes from unlocked to read, and the server agrees without
    // another call.
    EXPECT_EQ(GetDramaSceneData(&_hub->User(), WithoutSalt)->CurStatus, DramaSceneData::Status::Read);
    EXPECT_EQ(DifferenceToServer(), "");
}

TEST_F(QuestTest, WhatTheBookPromisedInTheFirstTownWaitsAtTheNextFire)
{
    // The two rounds differ in the status of scene 1000201: with 1 it is open but unread and calls
    // for the camp, with 2 it has been read and the player may walk past.
    for (const bool isRead : {false, true})
    {
        PutServer(R"({"Player": {"Camp": {"State": 1, "QuestId": 1001021, "WorldLayerId": 1001, "Charas": []},
            "DramaScenes": [{"DramaSceneId": 1001201, "CurStatus": 2}, {"DramaSceneId": 1000201, "CurStatus": )"
            + std::to_string(isRead ? 2 : 1) + "}]}}");
        ComeBack();
        EXPECT_EQ(_hub->IsForceCamp(1001), !isRead);
        // The camp in the data belongs to layer 1001, so asking for 1002 has to say no even while
        // the story waits.
        EXPECT_FALSE(_hub->IsForceCamp(1002)) << "the fire is elsewhere";
    }
}

TEST_F(QuestTest, WhoeverLeftTheFirstTownWhenItsStoryAskedForMoreHearsItToo)
{
    // There is no record for scene 1000201 here. That it is due has to follow from the 25 points
    // on layer 1000, which are more than it asks for, and from the map that is already cleared.
    PutServer(R"({"Player": {"Camp": {"State": 1, "QuestId": 1001021, "WorldLayerId": 1001, "Charas": []},
        "Maps": [{"MapId": 1000, "Difficulty": 1, "Clear": true}], "DramaScenes": [{"DramaSceneId": 1001201, "CurStatus": 2}],
        "WorldLayerBonds": [{"CharaId": 11012, "WorldLayerId": 1000, "MainPoint": 25}]}})");
    ComeBack();
    EXPECT_TRUE(_hub->IsForceCamp(1001));
}

TEST_F(QuestTest, PearlsSayWhetherTheyWereFoundOnTheWayOrGotSomebodyUpAgain)
{
    // Getting up again costs Pearls, so the player needs a stock of them before the run begins.
    PutServer(R"({"Player": {"BasicItems": [{"ItemId": 10, "ItemCount": 2000}]}})");
    ComeBack();
    Finish(_hub->SendQuestEntry(Quest, {}));
    // One fight against two symbols with one continue. Were it counted for each symbol, the total
    // would be 2 and the player would pay twice.
    WinFight({1, 2}, 1);
    EXPECT_EQ(GetTotalContinueNum(Run().BattleInfo), 1) << "for both foes together";
    EXPECT_EQ(Leave(DungeonExploringResultType::Win).second, 1);
    const auto history = Fetch(_hub->SendShopGemHistory());
    std::string lines;
    for (const auto& line : history->GemHistoryList)
        lines += (line->IsUse ? "-" : "+") + std::string(line->Message) + " ";
    // The history tells gains from uses by the sign, and each has its own wording.
    EXPECT_EQ(lines, "+Found below -Got up again ");

    // Read before the new run, so that the loss is measured against the whole stock.
    const int64_t pearls = _hub->GetGemSum();
    Finish(_hub->SendQuestEntry(Quest, {}));
    WinFight({1});
    // Run() is const, but the battles behind it are shared references and can still be changed.
    // The continue is entered here after the fight, so that the lost run has something to charge.
    Run().BattleInfo->Battles.at(0)->ContinueNum = 1;
    EXPECT_EQ(Leave(DungeonExploringResultType::Lose).second, 1);
    EXPECT_LT(_hub->GetGemSum(), pearls) << "a lost run doesn't give them back";
}

TEST_F(QuestTest, OnlyWhoeverCanHaveComeAlongLearnsAndSitsByTheFire)
{
    constexpr int64_t wings = 1002021, wren = 1101700, nettie = 1101300; // guests, and their coats
    // Plays the quest with the given guest, comes back and tells whether the guest sits at the
    // camp. Along the way it checks that the server taught the guest what the fights had shown, or
    // nothing if this guest can't have been there.
    const auto rest = [this](int64_t guest)
    {
        Finish(_hub->SendQuestEntry(wings, {}));
        for (const int32_t symbolNo : {1, 2})
            WinFight({symbolNo}, 0, guest);
        const int64_t charaId = Master().Get<MstPlayerStyleRecord>().Get(guest)->CharaId;
        // Taken after the fights and before the result, while it is still the client's own
        // reckoning.
        const std::string shown = ToJson(GetCharaData(&_hub->User(), charaId));
        const auto party = _hub->GetClientPartyData();
        // The server sees who came along from the party sent with the result, so the guest has to
        // stand in it as well as in the fights.
        party->Units[MstPartyUnitPositionEnum::Extra] = _hub->CreateNpcClientPartyUnitData(guest, {}, {}).Unit;
        Fetch(_hub->SendDungeonResult(DungeonExploringResultType::Win, 1, 1, party, 1));
        // Fetches the user again, so that learned is what the server keeps and not what the client
        // had booked.
        ComeBack();
        const auto learned = GetCharaData(&_hub->User(), charaId);
        // Wren must match to the letter; for the other guest no record may exist, which reads as
        // an empty string.
        EXPECT_EQ(learned ? ToJson(learned) : "", guest == wren ? shown : "") << "as the fight's end has shown it";
        const auto& camp = _hub->User().Camp->Charas;
        return std::ranges::any_of(camp, [guest](const auto& one) { return one->StyleId == guest; });
    };
    PutServer(R"({"Player": {"Quests": [{"QuestId": 1001031, "ClearCnt": 1}, {"QuestId": 1002011, "ClearCnt": 1}],
        "Maps": [{"MapId": 1000, "Difficulty": 1, "Clear": true}, {"MapId": 1001, "Difficulty": 1, "Clear": true}, {"MapId": 1002, "Difficulty": 1}],
        "MapPlaces": [{"MapId": 1002, "Difficulty": 1, "PlaceId": 100202}], "WorldLayers": [{"WorldLayerId": 1002}]}})");
    ComeBack();
    EXPECT_TRUE(rest(wren));
    EXPECT_GT(GetCharaData(&_hub->User(), 11017)->DispExp, 0);
    // The same quest and the same steps with somebody who is no guest of this quest: the client
    // can claim it, but the server gives neither a record nor a seat.
    EXPECT_FALSE(rest(nettie));
}

TEST_F(QuestTest, EachExitOpensItsOwnWay)
{
    constexpr int64_t kilnRow = 1001021, behind[] = {100103, 100104};
    for (const int32_t exit : {1, 2})
    {
        // Starts the player anew for each exit, or the place opened in the first round would still
        // be open in the second.
        Begin(
            R"({"Player": {"Quests": [{"QuestId": 1001011, "ClearCnt": 1}], "Maps": [{"MapId": 1001, "Difficulty": 1}],
            "MapPlaces": [{"MapId": 1001, "Difficulty": 1, "PlaceId": 100102}], "WorldLayers": [{"WorldLayerId": 1001}]}})");
        Finish(_hub->SendQuestEntry(kilnRow, {}));
        Fetch(_hub->SendDungeonResult(DungeonExploringResultType::Win, 1, exit, _hub->GetClientPartyData(), 1));
        // Exit 1 belongs to place 100103 and exit 2 to 100104. Both are checked each time, so the
        // way that was not taken is shown to stay shut.
        for (const int32_t other : {1, 2})
            EXPECT_EQ(_hub->IsOpenPlace(MstQuestDifficultyEnum::Origin, behind[other - 1]), other == exit) << exit;
    }
}

TEST_F(QuestTest, GuestsKnowAsMuchAsTheirHourAsks)
{
    constexpr int64_t wren = 1101700, byDay = 1002021, byNight = 1002022;
    // Creating the guest's unit also settles its level for the player, so the order of these calls
    // matters.
    const auto levelOf = [this](int64_t questId)
    {
        const auto quest = Master().Get<MstQuestRecord>().Get(questId);
        return _hub->CreateNpcClientPartyUnitData(wren, quest, {}).Unit->Chara->Lv;
    };
    PutServer("{}");
    ComeBack();
    EXPECT_EQ(levelOf(byDay), 15);
    EXPECT_EQ(levelOf(byNight), 30) << "who was met by day";
    // The day's quest asks for 15, yet the level reached by night stays: the higher one is kept,
    // not the one last asked for.
    EXPECT_EQ(levelOf(byDay), 30) << "nobody forgets anything";

    // Here the style has a join status and the character a level of its own, which the quest's
    // demand no longer lifts.
    PutServer(R"({"Player": {"Charas": [{"CharaId": 11017, "Lv": 3}],
        "PlayerStyles": [{"StyleId": 1101700, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3}]}})");
    ComeBack();
    EXPECT_EQ(levelOf(byNight), 3) << "who has joined is the player's to train";
}

TEST_F(QuestTest, WhateverIsOpenInAGuestsLiningCanBeSewnIn)
{
    constexpr int64_t wren = 1101700, byDay = 1002021;
    PutServer(R"({"Player": {"WorldLayers": [{"WorldLayerId": 1002}]}})");
    ComeBack();
    // The returned unit isn't needed. The call is made for the guest's data that it leaves in the
    // hub, on which the panels below depend.
    _hub->CreateNpcClientPartyUnitData(wren, Master().Get<MstQuestRecord>().Get(byDay), {});
    int64_t points = AbilityPanelUtil::GetRemainPoint(wren);
    auto patches = List<Ref<AbilityPanelData>>::Empty();
    for (const auto& patch : _hub->GetAbilityPanelList(wren, false).Panels)
        if (patch->IsUnlock)
        {
            // A copy, so that setting the used points doesn't touch the panel the hub has handed
            // out.
            patches.push_back(MakeRef<AbilityPanelData>(*patch->Panel));
            patches.back()->UsedPoint = patch->Panel->RarityId > 1 ? 5 : 2; // the first level
            points -= patches.back()->UsedPoint;
        }
    ASSERT_EQ(patches.size(), 8u);
    // Whatever the first levels left over goes onto one patch, so the request spends the full
    // allowance. If client and server disagreed about the points or about what is open, this would
    // be refused.
    patches.front()->UsedPoint += points;
    EXPECT_EQ(Fetch(_hub->SendAbilityPanelUpgrade(patches))->ResCode, 1);
}

TEST_F(QuestTest, LeavesNothingWhenItIsLostOrRefused)
{
    const Ref<UserData> confirmed = Clone(MakeRef<UserData>(_hub->User()));
    PlayOnTheWay();
    // Fights and stories are booked on the client at once, before the server has heard of them.
    EXPECT_NE(ChangesBetween(*confirmed, _hub->User(), false), "");
    // A key that doesn't match makes the server refuse the result, although the rest of the run is
    // in order.
    _hub->DungeonExploring->VerifyKey = "forged";
    EXPECT_NE(Leave(DungeonExploringResultType::Win).second, 1);
    // After the refusal the user is back at the state from before the run's gains, without a new
    // fetch.
    EXPECT_EQ(ChangesBetween(*confirmed, _hub->User(), false), "");

    Finish(_hub->SendQuestEntry(Quest, {}));
    PlayOnTheWay();
    DramaResult story;
    story.KeywordResults = {{.KeywordId = 100001}};
    // A keyword is noted as new on the device, outside the user's data, so losing the run has to
    // clear it separately.
    _hub->SetDramaResultKeyword(story);
    EXPECT_EQ(AppPrefs::GetNewKeywordIds().size(), 1u);
    EXPECT_EQ(Leave(DungeonExploringResultType::Lose).second, 1);
    EXPECT_TRUE(AppPrefs::GetNewKeywordIds().empty());
    EXPECT_EQ(_hub->GetCharaTotalBondPoint(11011), 0);
    EXPECT_FALSE(_hub->CheckPlayingQuestDataValid().IsEntered);
    EXPECT_EQ(DifferenceToServer(), "");
    // With no run left, leaving again brings no answer at all, rather than a refusal by the
    // server.
    EXPECT_EQ(Leave(DungeonExploringResultType::Win).second, NoAnswer) << "the run is over";
}

TEST_F(QuestTest, NobodyPlaysOnAfterAFightThatIsRefused)
{
    // Makes the server answer the next result with code 9, one time.
    PutServer(R"({"Path": "api/Quest/QuestResult", "ResCode": 9, "Times": 1})");
    Finish(_hub->SendQuestBattleResult(Quest, 1, {}, BattleConstants::BattleResultEnum::Win));
    // The refusal has to send the player back to the title, and nothing else may be told.
    EXPECT_EQ(_told, "title ");
}

TEST_F(QuestTest, AnEndingWaitsForTheAnswerOfItsOwnRun)
{
    constexpr int64_t LastOfTheTown = 1000051, Question = 1000009;
    // The player starts with an answer left from earlier. It must not count for a run in which the
    // question isn't asked.
    Begin(R"({"Player": {"Quests": [{"QuestId": 1000041, "ClearCnt": 1}],
        "MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100005}],
        "TemporaryDestinys": [{"DestinyId": 1000, "SelectRouteType": 1}]}})");
    // The round without the answer has to come first: once the town's last fight is really won,
    // the next entry begins at the ending.
    for (const bool isReadable : {false, true})
    {
        Finish(_hub->SendQuestEntry(LastOfTheTown, {}));
        EXPECT_EQ(_hub->User().PlayingQuestData->ElementSubId, 0);
        if (isReadable)
            _hub->SetDungeonDramaResult(
                LastOfTheTown, Layer, {.DramaSceneId = Question, .ChoiceDestinyRoute = MstDestinyRouteTypeFlags::B});
        // Both rounds are accepted as won; whether the answer was given shows in the route and the
        // stars.
        EXPECT_EQ(Leave(DungeonExploringResultType::Win).second, 1);
        EXPECT_EQ(_hub->GetTemporarySelectedRoute(Layer),
            isReadable ? MstDestinyRouteTypeFlags::B : MstDestinyRouteTypeFlags::Invalid);
        EXPECT_EQ(GetDungeonData(&_hub->User(), LastOfTheTown)->StarMissionResult > 0, isReadable)
            << "who guards the way out is still there";
        // Gives up what is left of the quest after the dungeon, so that the next round can enter
        // afresh.
        Finish(_hub->SendQuestCancel(LastOfTheTown, 2));
    }
    Finish(_hub->SendQuestEntry(LastOfTheTown, {}));
    // After the round with the answer the dungeon is done, and entering leads to the part behind
    // it.
    EXPECT_EQ(_hub->User().PlayingQuestData->ElementSubId, 1);
}

TEST_F(QuestTest, WhatTheFirstTimeBringsComesWhereItIsShown)
{
    constexpr int64_t LastOfTheTown = 1000051, Question = 1000009, LoneFight = 1001033;
    // Counts the items that are marked as given for the first clear, whichever list they come in.
    const auto count = [](const auto& items)
    { return std::ranges::count(items, EnumTagType::QuestClear, [](const auto& item) { return item->Tag; }); };
    Begin(R"({"Player": {"Quests": [{"QuestId": 1000041, "ClearCnt": 1}],
        "MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100005}]}})");
    Finish(_hub->SendQuestEntry(LastOfTheTown, {}));
    _hub->SetDungeonDramaResult(
        LastOfTheTown, Layer, {.DramaSceneId = Question, .ChoiceDestinyRoute = MstDestinyRouteTypeFlags::B});
    EXPECT_EQ(count(Leave(DungeonExploringResultType::Win).first->Treasures), 2) << "with the dungeon";
    const auto ending =
        Fetch(_hub->SendQuestLayerEndingResult(LastOfTheTown, 2, nullptr, MstDestinyRouteTypeFlags::Invalid));
    // The ending is a part of the same quest, so handing the gifts out here as well would pay them
    // twice.
    EXPECT_EQ(count(ending->ItemModels), 0) << "and not again with the ending";

    // Puts the player right into the quest without entering it, which is enough to send a battle's
    // result.
    Begin(R"({"Player": {"PlayingQuestData": {"QuestId": 1001033, "Enable": true, "PartyNo": 1}}})");
    EXPECT_EQ(count(Fetch(_hub->SendQuestBattleResult(LoneFight, 1, {}, BattleConstants::BattleResultEnum::Win))), 0);
    // A quest that is just a fight shows no gifts in its answer; they wait among the presents
    // instead.
    EXPECT_EQ(Fetch(_hub->SendGetPresentList())->PresentList.size(), 2u) << "in the box after a fight";
}

TEST_F(QuestTest, AWordIsNoLongerNewWhenItsRunBrokeOffAndIsGivenUp)
{
    DramaResult story;
    story.KeywordResults = {{.KeywordId = 100001}};
    _hub->SetDramaResultKeyword(story);
    ComeBack();
    // Coming back doesn't clear the mark, because a run that broke off can still be resumed.
    // Giving it up is what ends it.
    EXPECT_EQ(AppPrefs::GetNewKeywordIds().size(), 1u) << "the run may go on";
    Finish(_hub->SendQuestCancel(Quest, 1));
    EXPECT_TRUE(AppPrefs::GetNewKeywordIds().empty());
}

TEST_F(QuestTest, CostsBreathOnlyWhenItIsWon)
{
    // SetUp has entered already, so this is the amount with the cost taken off.
    const int64_t spent = GetCurrentStamina(MstStaminaTypeEnum::Main);
    for (const auto result : {DungeonExploringResultType::HomeReturn, DungeonExploringResultType::Lose})
    {
        Leave(result);
        // Leaving without a win gives the cost back; entering again below takes the same amount
        // once more.
        EXPECT_GT(GetCurrentStamina(MstStaminaTypeEnum::Main), spent);
        Finish(_hub->SendQuestEntry(Quest, {}));
        EXPECT_EQ(GetCurrentStamina(MstStaminaTypeEnum::Main), spent);
    }
    // The last entry is won and nothing comes back, so the amount stays at the lowered value.
    Leave(DungeonExploringResultType::Win);
    EXPECT_EQ(GetCurrentStamina(MstStaminaTypeEnum::Main), spent);
}

TEST_F(QuestTest, EachStarIsPaidOnce)
{
    // The order of the rows matters, as each builds on what was paid before: the first star brings
    // 50, the same result again 0, three stars 150 more, and again 0.
    for (const auto& [stars, coppers] : {std::pair(1, 50), {1, 0}, {3, 150}, {3, 0}}) // and Pearls for the third
    {
        const int64_t before = GetGold(&_hub->User());
        // No fight is won in these runs, so whatever gold is added comes from the stars.
        Fetch(_hub->SendDungeonResult(DungeonExploringResultType::Win, 1, 1, _hub->GetClientPartyData(), stars));
        EXPECT_EQ(GetGold(&_hub->User()) - before, coppers) << stars;
        Finish(_hub->SendQuestEntry(Quest, {}));
    }
}

TEST_F(QuestTest, TakesItsTicketUnlessItCanNotBeGoneOnWith)
{
    // Gives the quest a condition that asks for a ticket. The player below holds exactly one, so a
    // second charge could not be paid.
    PutTables(std::vector<MstQuestConditionRecord>{
        {.Id = 1000011, .QuestConditionType = MstQuestConditionTypeEnum::HaveQuestTicket}});
    Begin(R"({"Player": {"MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100002}],
        "QuestTickets": [{"QuestTicketId": 1000021, "CurrentCnt": 1}]}})");
    const auto held = [this] { return _hub->User().QuestTickets.front()->CurrentCnt; };
    const auto setOut = [this]
    {
        Finish(_hub->SendQuestEntry(Quest, {}));
        return _hub->User().PlayingQuestData->ExploringFileName;
    };
    const Text first = setOut();
    // Entering twice without giving up works with no ticket left, and the new file name shows that
    // it is a new run and not the old one handed back.
    EXPECT_NE(setOut(), first) << "whose result was refused goes once more with the same ticket";
    // Twice, so that giving up is shown to return the ticket each time and never more than the
    // one.
    for (int times = 0; times < 2; ++times)
    {
        Finish(_hub->SendQuestEntry(Quest, {}));
        EXPECT_EQ(held(), 0);
        Finish(_hub->SendQuestCancel(Quest, 1));
        EXPECT_EQ(held(), 1);
    }
    Finish(_hub->SendQuestEntry(Quest, {}));
    Leave(DungeonExploringResultType::Win);
    Finish(_hub->SendQuestCancel(Quest, 1));
    // Giving up after the win returns nothing, since the ticket was used for a run that has a
    // result.
    EXPECT_EQ(held(), 0) << "it was played";
}

TEST_F(QuestTest, ALostFightTeachesNobody)
{
    const Ref<UserData> before = Clone(MakeRef<UserData>(_hub->User()));
    const auto party = _hub->GetClientPartyData();
    const auto worth = QuestBattles::CalcBattleResult({.PartyData = party, .FixedExp = 1000});
    // Makes sure that the experience would have raised the spirit. Without this, finding no change
    // below would prove nothing.
    EXPECT_TRUE(worth->IsMainSpiritLvUp());
    const auto hurt = party->GetFirstMainUnit();
    // Reaches into the party as a fight would, so that there is an injury to carry over.
    hurt->Status->Hp = 7;
    _hub->SetDungeonBattleResult(
        {.ResultType = DungeonBattleResultType::Lose, .WorldLayerId = Layer, .DungeonId = Run().DungeonId}, {}, *party,
        *worth);
    // The worth was handed over with the lost fight, but none of it may reach the user's data.
    EXPECT_EQ(ChangesBetween(*before, _hub->User(), false), "");
    // The injury lives in the run and not in the user, which is why it remains although nothing
    // was learned.
    EXPECT_EQ(_hub->GetCharaStatusData(hurt->UserId, hurt->Chara->CharaId, hurt->Style->StyleId)->Hp, 7);
}

TEST_F(QuestTest, TheCrewKeepsWhatItsFightsHaveTaught)
{
    PutTables(std::vector<MstCharaExpBonusRecord>{{.Id = 1, .BonusRate = 100}}); // only for the level of the quest
    Begin(R"({"Player": {"Quests": [{"QuestId": 1000011, "ClearCnt": 1}],
        "MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100002}]}})");
    Finish(_hub->SendQuestEntry(Quest, {}));
    for (const int32_t symbolNo : {1, 2, 3})
        WinFight({symbolNo});
    // A copy by value, since the result may replace or change the record it was taken from.
    const CharaData shown = *_hub->User().Charas.front();
    EXPECT_GT(shown.Lv, 1);
    EXPECT_EQ(Leave(DungeonExploringResultType::Win).second, 1);
    // The server adds up the fights by itself and has to come to the level the player has already
    // seen, neither below nor above it.
    EXPECT_EQ(_hub->User().Charas.front()->Lv, shown.Lv);
    EXPECT_EQ(_hub->User().Charas.front()->DispExp, shown.DispExp);
}

TEST_F(QuestTest, ADungeonGivesNoMoreThanItsLimit)
{
    constexpr int64_t Limit = 7, FirstStar = 50;
    // The limits are far below what three fights give: 7 gold, and no experience for spirits at
    // all.
    PutTables(std::vector<MstDungeonItemLimitRecord>{{.Id = 1, .MaxGold = Limit, .MaxSpiritExp = 0}});
    Begin(R"({"Player": {"Quests": [{"QuestId": 1000011, "ClearCnt": 1}],
        "MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100002}],
        "Spirits": [{"UniqueIdx": 9, "SpiritId": 40001, "Lv": 1, "NextExp": 1}],
        "PartyExtras": [{"PartyNo": 1, "PartyName": "Crew 1", "SpiritUniqueIdx": 9}]}})");
    Finish(_hub->SendQuestEntry(Quest, {}));
    const int64_t before = GetGold(&_hub->User());
    for (const int32_t symbolNo : {1, 2, 3})
        WinFight({symbolNo});
    EXPECT_EQ(Leave(DungeonExploringResultType::Win).second, 1);
    // The limit applies to what was carried out of the dungeon. The star's reward comes on top, so
    // 7 + 50 = 57.
    EXPECT_EQ(GetGold(&_hub->User()) - before, Limit + FirstStar);
    // The spirit needs 1 point for its next level, so even the smallest amount slipping past the
    // limit would show.
    EXPECT_EQ(_hub->User().Spirits[0]->Lv, 1);
}

TEST_F(QuestTest, AChestThatStaysAtItsPlaceIsOpenedOnce)
{
    constexpr int32_t BehindTheStair = 3;
    for (const bool isFirst : {true, false})
    {
        // In the second round the chest has been emptied before, but the client still claims it.
        _hub->SetDungeonExploringHoldTreasure(BehindTheStair);
        EXPECT_EQ(Leave(DungeonExploringResultType::Win).second, 1);
        // One accessory after either round: the second claim is accepted with the result and gives
        // nothing.
        EXPECT_EQ(_hub->User().Accessorys.size(), 1u);
        EXPECT_EQ(DifferenceToServer(), "");
        if (isFirst)
            Finish(_hub->SendQuestEntry(Quest, {}));
        // Chest 3 is bit 3 - 1, hence 0b100. After the first round this reads the newly entered
        // run; after the second no run has been entered, so no bits are set.
        EXPECT_EQ(Run().DisableTreasureBits[0], isFirst ? 0b100 : 0) << "the dungeon shows it as empty";
    }
}

TEST_F(QuestTest, TheResultScreensCompareBeforeAndAfter)
{
    // An amount makes the item a stack of gold; without one it stands for a single weapon, whose
    // id plays no part here.
    const auto item = [](EnumTagType tag, int64_t gold = 0)
    {
        return MakeRef<ItemModel>(ItemModel{.ItemType = gold ? MstItemTypeEnum::BasicItem : MstItemTypeEnum::Weapon,
            .ItemId = int64_t(MstBasicItemIdEnum::Gold),
            .ItemCount = std::max<int64_t>(gold, 1),
            .Tag = tag});
    };
    using enum EnumTagType;
    const List<Ref<ItemModel>> items = {item(StarMission3), item(AddEnemyDrop), item(QuestClear),
        item(AddTreasure, 300), item(AutoDismantleAddItem), item(AddDungeonPickedItem, 200)};
    std::vector<EnumTagType> order;
    for (const auto& treasure : DungeonResults::ExtractTreasures(items))
        order.push_back(treasure->Tag);
    // Six go in and five come out, sorted by where they came from and not by how they were given:
    // the enemy's drop isn't listed as a treasure.
    EXPECT_EQ(order, (std::vector{AddTreasure, AddDungeonPickedItem, StarMission3, QuestClear, AutoDismantleAddItem}));

    const QuestResultDiffData ten{.StarMission = MstDungeonStarEnum::Star2, .UserRank = 10};
    const QuestResultDiffData eleven{.StarMission = MstDungeonStarEnum::Star3, .UserRank = 11};
    const auto skipped = QuestResults::CreateQuestResultData(Quest, 7, items, ten, eleven);
    // The two stacks of gold add up, 300 + 200, although they carry different tags.
    EXPECT_EQ(skipped->GetAddGoldNum(), 500);
    // The full list is kept here, including the drop that the treasures leave out.
    EXPECT_EQ(skipped->GetItemModels().size(), items.size());
    const auto* dungeon = skipped->GetElementResultDungeonData();
    // Going from two stars to three completes the dungeon for the first time, but two stars mean
    // that it had been cleared before.
    EXPECT_TRUE(dungeon->IsFirstCompleteClear() && !dungeon->IsFirstClear());
    EXPECT_TRUE(QuestResults::CreatePlayerRankResult(dungeon).IsLvUp());
    // Without dungeon data the result says that it isn't valid, so callers have to ask before they
    // show it.
    EXPECT_FALSE(QuestResults::CreatePlayerRankResult(nullptr).IsValid());
}
