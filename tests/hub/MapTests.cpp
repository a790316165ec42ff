/*
 * Tests entering quests, opening maps and setting up stories through the hub, against the local
 * game server. Enter puts a player state on the server, logs in again and drops the requests made
 * so far, so that TakeRequests then holds just what the tested call has sent. That state lasts
 * through a test, and later steps build on it. Error windows are replaced by text in _told, next
 * to the way to the title.
 */
#include "hub/HubHooks.hpp"
#include "records/master/map.hpp"
#include "records/user/dungeon_run.hpp"
#include "records/user/item_model.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/hub/HubTest.hpp"

#include <algorithm>

using namespace App;

namespace
{

// A player somewhere on the way, without any screen.
class MapTest : public HubTest
{
protected:
    void SetUp() override
    {
        HubTest::SetUp();
        Register();
        // The routine handed back is empty, so a command that waits for the window to close goes
        // on at once.
        HubHooks::OpenErrorModal = {this, [this](std::string message)
            {
                _told += "error " + message + " ";
                return Routine();
            }};
    }
    void TearDown() override
    {
        // The hook writes to this fixture, so it goes before the base class takes the scene apart.
        HubHooks::OpenErrorModal = {};
        HubTest::TearDown();
    }
    // Wraps its text in "Player". Settings of the server itself, such as "Path" or "Today", stand
    // beside that key and go straight to PutServer.
    void Enter(const std::string& player)
    {
        PutServer(R"({"Player": )" + player + "}");
        ComeBack();
        TakeRequests();
    }
    auto EnterQuest(int64_t questId) { return Fetch(_hub->SendQuestEntry(questId, {})); }
    template <class Rows>
    static List<int64_t> IdsOf(const Rows& rows)
    {
        List<int64_t> ids;
        for (const auto& row : rows)
            ids.push_back(row->Id);
        return ids;
    }
    // In the JSON of these tests they are Difficulty 1 and 2.
    static constexpr auto Origin = MstQuestDifficultyEnum::Origin, Another = MstQuestDifficultyEnum::Another;
};

// Wet Feet was played, and the stair lies open.
const std::string OnTheStair = R"({"Quests": [{"QuestId": 1000011, "ClearCnt": 1}],
    "MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100002}],
    "Dungeons": [{"DungeonId": 1000021, "WalkedAreaBits": [5, 0, 0, 0], "DisableTreasureBits": [2, 0], "WaledAreaRate": 7}]})";

} // namespace

TEST_F(MapTest, TheRunOfAQuestIsTheOneThatTheServerHasDrawn)
{
    Enter(OnTheStair);
    // The result is what the check on the device says, and the lottery is the server's answer. The
    // lottery is null when the check fails.
    const auto [lottery, result] = EnterQuest(1000021);
    EXPECT_EQ(result, QuestEntry::CheckResult::Playable);
    ASSERT_TRUE(lottery && _hub->IsValidDungeonExploring());
    const DungeonExploringData& run = *_hub->DungeonExploring;
    EXPECT_EQ(lottery->EnemyDataList.size(), 3u);
    EXPECT_EQ(run.LotteryData, lottery);
    // These values come from the Dungeons entry of OnTheStair. A run that started blank would lose
    // what was walked and opened on an earlier visit.
    EXPECT_EQ(run.WalkedAreaBits, (List<int64_t>{5, 0, 0, 0})) << "where the player has been before";
    EXPECT_EQ(run.DisableTreasureBits, (List<int64_t>{2, 0}));
    EXPECT_EQ(run.WaledAreaRate, 7);
    EXPECT_EQ(run.WorldLayerId, 1000);
    EXPECT_FALSE(run.VerifyKey.empty());
    EXPECT_EQ(_hub->GetExploringSaveFileName(), _hub->User().PlayingQuestData->ExploringFileName);
    EXPECT_TRUE(_hub->CheckPlayingQuestDataValid().IsResumable);
}

TEST_F(MapTest, ASkippedRunPaysForTheFightsThatAPlayedOneHas)
{
    constexpr int64_t LastLine = 1002051; // four foes on the way, and one of two that follow the answer
    PutServer(R"({"Seed": 2, "Player": {"BasicItems": [{"ItemId": 60, "ItemCount": 1}],
        "Maps": [{"MapId": 1002, "Difficulty": 1}], "MapPlaces": [{"MapId": 1002, "Difficulty": 1, "PlaceId": 100205}],
        "Quests": [{"QuestId": 1002041, "ClearCnt": 1}, {"QuestId": 1002051, "ClearCnt": 1}],
        "WorldLayers": [{"WorldLayerId": 1002, "UseBookmarkCnt": 2}],
        "Dungeons": [{"DungeonId": 1002051, "StarMissionResult": 3}]}})");
    ComeBack();
    const auto answer = Fetch(_hub->SendUseSkipTicket(LastLine, 1, 1, {}));
    ASSERT_TRUE(answer);
    // Counts only the gains tagged as coming from an added enemy: four on the way and one after
    // the answer make five. If both foes of the last choice were paid for, it would be six.
    EXPECT_EQ(
        std::ranges::count(answer->ItemModels, EnumTagType::AddEnemyGain, [](const auto& item) { return item->Tag; }),
        5);
}

TEST_F(MapTest, WhatCannotBePlayedIsToldAndNotSent)
{
    using enum QuestEntry::CheckResult;
    // Each quest fails at a different point: the first exists but isn't open to a new player, 77
    // isn't in the tables, and the last lies on a map that isn't open yet.
    const struct
    {
        int64_t QuestId;
        QuestEntry::CheckResult Result;
        bool IsFatal;
    } cases[] = {{1000021, OpenConditionError, true}, {77, MasterError, true}, {1001011, MapOpenError, true}};
    Enter("{}");
    for (const auto& [questId, wanted, isFatal] : cases)
    {
        _told.clear();
        const auto [lottery, result] = EnterQuest(questId);
        EXPECT_EQ(result, wanted) << questId;
        EXPECT_FALSE(lottery);
        EXPECT_TRUE(_told.starts_with("error ")) << _told;
        // A fatal result shows the error and then leads to the title, so both words end up in
        // _told.
        EXPECT_EQ(_told.find("title") != std::string::npos, isFatal) << _told;
        EXPECT_EQ(TakeRequests(), "");
    }
    EXPECT_EQ(QuestEntry::GetQuestPlayableCheckErrorString(Playable), "");
    // These results are no reason to leave for the title, but the player still has to be told
    // something, so each needs a text.
    for (const auto result : {OverTime, PlayCntLimit, PlayCntLimitParDay, TargetStyleNotPartyEditable})
    {
        EXPECT_FALSE(QuestEntry::IsQuestPlayableCheckFatalError(result));
        EXPECT_NE(QuestEntry::GetQuestPlayableCheckErrorString(result), "");
    }
}

TEST_F(MapTest, HowFarThePlayerHasCome)
{
    Enter(OnTheStair);
    // With true only cleared maps count. Map 1000 is open but not cleared, so it shows up only
    // with false.
    EXPECT_EQ(_hub->GetReachedWorldLayer(true), List<int64_t>());
    EXPECT_EQ(_hub->GetReachedWorldLayer(false), (List<int64_t>{1000}));
    EXPECT_EQ(_hub->GetReachedLatestMainWorldLayerRecord(true), nullptr);
    EXPECT_EQ(_hub->GetGoalStep(1000), 4) << "two of five floors are open";
    EXPECT_EQ(_hub->GetGoalStep(1001), 0);
    EXPECT_TRUE(_hub->IsOpenPlace(Origin, 100002));
    EXPECT_FALSE(_hub->IsOpenPlace(Another, 100002));
    EXPECT_EQ(StoryMaps::GetNextPlaceId(1000021, 1), 100003);
    // 0 means that no place follows by this way, while way 1 leads from the same quest to 100003.
    EXPECT_EQ(StoryMaps::GetNextPlaceId(1000021, 2), 0);
    EXPECT_EQ(_hub->GetPlayableQuestList(100002), (List<int64_t>{1000021}));

    // Kept from before the next Enter, because GetNewOpenMap below compares two states of the
    // maps.
    const auto mapsBefore = _hub->User().Maps;
    Enter(
        R"({"Maps": [{"MapId": 1000, "Difficulty": 1, "Clear": true}, {"MapId": 1001, "Difficulty": 2, "Clear": true}]})");
    // A cleared map has no goal step left and gives 0, the same as the unopened map 1001 did
    // above.
    EXPECT_EQ(_hub->GetGoalStep(1000), 0);
    // Both maps are cleared now, yet only the later one comes back.
    EXPECT_EQ(_hub->GetReachedWorldLayer(true), (List<int64_t>{1001}));
    EXPECT_EQ(_hub->GetReachedLatestMainWorldLayerRecord(false)->Id, 1001);
    // 0 asks for every map, any other number for that map alone.
    EXPECT_EQ(_hub->GetClearMaps(0).size(), 2u);
    EXPECT_EQ(_hub->GetClearMaps(1000).size(), 1u);
    // Map 1001 is cleared only at Difficulty 2, so quest 1001022 counts as cleared and 1001021
    // doesn't.
    EXPECT_TRUE(_hub->IsClearMapByQuestId(1000021));
    EXPECT_TRUE(_hub->IsClearMapByQuestId(1001022));
    EXPECT_FALSE(_hub->IsClearMapByQuestId(1001021));
    EXPECT_EQ(IdsOf(StoryMaps::GetNewOpenMap(mapsBefore, _hub->User().Maps, 100005, Origin)), (List<int64_t>{1001}));
    EXPECT_TRUE(StoryMaps::GetNewOpenMap(_hub->User().Maps, _hub->User().Maps, 100005, Origin).IsAbsent())
        << "it was cleared before";
}

TEST_F(MapTest, MapsOpenOnceTheirTurnHasCome)
{
    Enter(R"({"Maps": [{"MapId": 1000, "Difficulty": 1, "Clear": true}]})");
    // The server refuses this path once. The first call therefore fails, and the second finds it
    // working again.
    PutServer(R"({"Path": "api/Quest/MapOpen", "ResCode": 2000, "Times": 1})");
    Finish(_hub->CheckMapOpen());
    EXPECT_EQ(std::exchange(_told, {}), "error The time for this is over. ");
    // A refused opening must not leave a mark, or the player would be shown a new map that is
    // still closed.
    EXPECT_EQ(AppPrefs::GetNewOpenMapIdList(), List<int64_t>()) << "it would be shown";
    TakeRequests();
    Finish(_hub->CheckMapOpen());
    EXPECT_EQ(TakeRequests(), "api/Quest/MapOpen ");
    EXPECT_TRUE(_hub->IsOpenMap(1001, Origin));
    EXPECT_TRUE(_hub->IsOpenPlace(Origin, 100101));
    EXPECT_EQ(AppPrefs::GetNewOpenMapIdList(), (List<int64_t>{1001}));
    EXPECT_EQ(AppPrefs::GetNewMarkHardMap(), List<int64_t>());
    Finish(_hub->CheckMapOpen());
    EXPECT_EQ(TakeRequests(), "") << "everything is open";

    // The map itself is already open here, so looking at maps alone would send nothing. The
    // missing first place is what has to cause the request.
    Enter(R"({"Maps": [{"MapId": 1001, "Difficulty": 2}]})"); // without the place where it begins
    Finish(_hub->CheckMapOpen());
    EXPECT_EQ(TakeRequests(), "api/Quest/MapOpen ");
    EXPECT_TRUE(_hub->IsOpenPlace(Another, 100101));
}

TEST_F(MapTest, APlaceThatIsThereForAWhileOpensInItsTime)
{
    // Difficulty 3 in the JSON below.
    constexpr auto Swell = MstQuestDifficultyEnum::Challenge;
    constexpr int64_t ThisWinter = 100121, NextWinter = 100122;
    // Moves the server to noon of that day and logs in again, so that the hub learns the new time
    // before it looks for something to open.
    const auto look = [this](const char* day)
    {
        PutServer(std::string(R"({"Today": ")") + day + R"( 12:00:00 +09:00"})");
        ComeBack();
        Finish(_hub->CheckMapOpen());
    };
    Enter(R"({"Maps": [{"MapId": 1001, "Difficulty": 3}]})");
    // Six days apart, the first place is open on both days, but the winter one only on the 30th.
    // The place of the next winter stays closed until the same day a year later.
    look("2026-12-24");
    EXPECT_TRUE(_hub->IsOpenPlace(Swell, 100101));
    EXPECT_FALSE(_hub->IsOpenPlace(Swell, ThisWinter));
    look("2026-12-30");
    EXPECT_TRUE(_hub->IsOpenPlace(Swell, ThisWinter));
    EXPECT_FALSE(_hub->IsOpenPlace(Swell, NextWinter));
    look("2027-12-30");
    EXPECT_TRUE(_hub->IsOpenPlace(Swell, NextWinter));
}

TEST_F(MapTest, TheCoastMarksWhatIsNewOnce)
{
    constexpr int64_t Boat = 2000011, Yard = 200001;
    const auto holds = [](const List<int64_t>& ids, int64_t id) { return std::ranges::find(ids, id) != ids.end(); };
    Enter("{}");
    EXPECT_EQ(_hub->CheckWorldQuestNewMark(), List<int64_t>());
    Enter(R"({"Quests": [{"QuestId": 1000051, "ClearCnt": 1}]})");
    EXPECT_TRUE(holds(_hub->CheckWorldQuestNewMark(), Boat));
    EXPECT_TRUE(holds(AppPrefs::GetNewPlayableWorldQuest(), Boat));
    EXPECT_TRUE(holds(AppPrefs::GetNewOpenWorldMapPlace(), Yard));
    // The same state asked twice gives nothing new, since the first call has already noted the
    // quest as marked.
    EXPECT_EQ(_hub->CheckWorldQuestNewMark(), List<int64_t>());
    Enter(R"({"Quests": [{"QuestId": 2000011, "ClearCnt": 1}, {"QuestId": 2000021, "ClearCnt": 1},
        {"QuestId": 2000031, "ClearCnt": 1}, {"QuestId": 2000041, "ClearCnt": 1}]})");
    // With four more quests cleared, this call must keep the older mark of the yard and not
    // replace the list.
    _hub->CheckWorldQuestNewMark();
    EXPECT_TRUE(holds(AppPrefs::GetNewOpenWorldMapPlace(), Yard))
        << "the last ones stay until the coast has shown them";
}

TEST_F(MapTest, AStoryInADungeonKnowsWhatHappenedThere)
{
    Enter(
        R"({"Destinys": [{"DestinyId": 1001, "SelectRouteType": 2}], "DramaFlags": [{"DramaFlagId": 1, "Achieved": true},
        {"DramaFlagId": 2, "Achieved": true}], "DramaScenes": [{"DramaSceneId": 1001001, "CurStatus": 2, "ReadFlags": "a"}],
        "WorldLayerBonds": [{"CharaId": 11011, "WorldLayerId": 1001, "MainPoint": 3}, {"CharaId": 11011, "WorldLayerId": 1000}],
        "Maps": [{"MapId": 1001, "Difficulty": 2, "Clear": true}]})");
    // The run is filled while it isn't valid yet, so the first half of the test also proves that
    // its route and flags are ignored outside.
    _hub->DungeonExploring->SelectDestinyRouteType = MstDestinyRouteTypeFlags::A;
    for (const int64_t id : {2, 3})
        _hub->DungeonExploring->TmpUser->Cache->DramaFlags.push_back(
            MakeRef<DramaFlagData>(DramaFlagData{.DramaFlagId = id, .Achieved = id == 3}));

    const auto outside = _hub->CreateDramaSetting(1001, {11010}, 1001001);
    EXPECT_EQ(outside->DramaFlags, (List<int64_t>{1, 2})) << "there is no run";
    EXPECT_EQ(outside->Destinies.front()->SelectRouteType, MstDestinyRouteTypeFlags::B);
    EXPECT_EQ(outside->ChoiceReadData, "a");
    // The player has two bonds with this character, but only the one of layer 1001 belongs to the
    // story.
    EXPECT_EQ(outside->WorldLayerBonds.size(), 1u);
    EXPECT_EQ(outside->PartyCharaIds, (List<int64_t>{11010}));
    EXPECT_NE(outside->HeroName, "") << "you, before there is a name";
    EXPECT_FALSE(outside->IsRecollection);
    EXPECT_TRUE(_hub->CreateRecollectionDramaSetting(1001, {}, 1001001)->IsRecollection);

    _hub->DungeonExploring->Valid = true;
    const auto inside = _hub->CreateDungeonDramaSetting(1001, {}, 1001001, 1001022);
    // The flags of the run lie over those of the player: 1 stays, 2 is taken back because the run
    // has it as not achieved, and 3 is added.
    EXPECT_EQ(inside->DramaFlags, (List<int64_t>{1, 3}));
    // The route chosen in the run takes the place of the stored B. A second entry beside it would
    // leave the story with two answers.
    ASSERT_EQ(inside->Destinies.size(), 1u);
    EXPECT_EQ(inside->Destinies.front()->SelectRouteType, MstDestinyRouteTypeFlags::A);
    EXPECT_TRUE(inside->IsPlayingAnother && inside->IsClearedAnother);
    // Quest 1001021 belongs to the first difficulty, although the same run is still going on.
    EXPECT_FALSE(_hub->CreateCampDramaSetting(1001, {}, 1001001, 1001021)->IsPlayingAnother);

    // A scene that isn't in the tables gives null and no half-filled setting, so callers have to
    // check for it.
    for (const int64_t unknown : {0, 77})
        EXPECT_EQ(_hub->CreateDramaSetting(1001, {}, unknown), nullptr);
    EXPECT_FALSE(_hub->DifficultyNpcLimit(1001)) << "only the other answer's map is there";
}
