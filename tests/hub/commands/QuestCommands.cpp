/*
 * Tests how a quest moves on when one of its parts is reported: a story, a fight, a reward, an
 * ending or giving up. The table starts most cases in the middle of a quest through
 * PlayingQuestData, sends one result and lists everything that must change with it, from levels
 * and items to places, missions and the quest itself. Story and StoryWith build the drama results
 * that the calls hand over. Two tests after the table look at what a list of changes shows less
 * well: a refused answer, and a scene that is unlocked by a word learned in another one.
 */
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "records/master/drama.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

// Sets nothing but the scene, which is enough where reading it is all that counts. The result can
// still be filled in before it is sent: the bond cases add BondTargets, and StoryWith adds words.
Ref<DramaResult> Story(int64_t sceneId)
{
    const auto result = MakeRef<DramaResult>();
    result->DramaSceneId = sceneId;
    return result;
}

// For stories that teach or raise words. The list is taken by value and moved into the result, so
// callers can write it in place as a braced list.
Ref<DramaResult> StoryWith(int64_t sceneId, List<DramaResult::KeywordResultData> words)
{
    const auto result = Story(sceneId);
    result->KeywordResults = std::move(words);
    return result;
}

// The part a call reports becomes the new ElementSubId, and the last part also ends the quest,
// Enable true > false. A fight in the middle leaves Enable alone; one lost to the clock ends the
// quest with no other change, so even ElementSubId stays. Guests gain levels, but SumLevel leaves
// them out: with the crew of three at level 5 it goes from 3 to 15, though the guest is at 25.
// When a guest joins for good, their level is added at once: 3 + 15 = 18. A row that didn't exist
// before is written as "new".
const std::vector<CommandCase> Cases = {
    {"api/Quest/QuestResult", "a story is read, and the way goes on",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1000011, "Enable": true}}})",
        [](DataManager& hub) { return hub.SendQuestDramaResult(Story(1000003), 1000011, 1); },
        "BasicItems 20 ItemCount 300 > 310, DramaScenes 1000003 CurStatus 0 > 2, MapPlaces 1000 1 100002 new, Quests "
        "1000011 ClearCnt 0 > 1, Quests 1000011 ClearCntPerDay 0 > 1, PlayingQuestData ElementSubId 0 > 1, "
        "PlayingQuestData Enable true > false, Missions ClearQuest 1 Count 0 > 1, Missions WatchDrama 1 Count 0 > 1, "
        "Missions 0 1000011 1 Count 0 > 1",
        [](DataManager& hub) { return hub.SendQuestDramaResult(Story(1000003), 1000011, 1); }},
    {"api/Quest/QuestResult", "a story that is told again ties its knot again",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1001021, "ElementSubId": 1, "Enable": true, "PartyNo": 1},
            "Quests": [{"QuestId": 1001021, "ClearCnt": 1, "ClearCntPerDay": 1}], "DramaScenes": [{"DramaSceneId": 1001002, "CurStatus": 2}],
            "WorldLayerBonds": [{"CharaId": 11011, "WorldLayerId": 1001, "MainPoint": 5}]}})",
        [](DataManager& hub)
        {
            // The scene has CurStatus 2 and the quest ClearCnt 1 from the start, so this is a
            // story read before. What is left to change is the bond, which still grows by 5, from
            // 5 to 10. The mission counts what was gained and not where the bond stands, so it
            // goes from 0 to 5. Neither WatchDrama nor ClearQuest may turn up among the changes.
            const auto story = Story(1001002);
            // The client names whose bond grows, but not by how much; the 5 points come from the
            // other side. The id is a CharaId, the same as in WorldLayerBonds of the starting
            // state.
            story->BondTargets = {11011};
            // Reports part 2, as the state has part 1 behind it. This closes the quest, yet Quests
            // isn't among the expected changes: ClearCnt stays at 1.
            return hub.SendQuestDramaResult(story, 1001021, 2);
        },
        "WorldLayerBonds 11011 1001 MainPoint 5 > 10, PlayingQuestData ElementSubId 1 > 2, PlayingQuestData Enable "
        "true > false, Missions Bond 1 Count 0 > 5, Missions Bond 1 State 0 > 1"},
    {"api/Quest/QuestResult", "one of another quest doesn't",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1001021, "ElementSubId": 1, "Enable": true, "PartyNo": 1},
            "Quests": [{"QuestId": 1001021, "ClearCnt": 1, "ClearCntPerDay": 1}], "DramaScenes": [{"DramaSceneId": 1001003, "CurStatus": 2}]}})",
        [](DataManager& hub)
        {
            // The quest is the same as in the case before, but scene 1001003 isn't one of its own;
            // further down, quest 1001031 tells it. The scene is already read here as well, so
            // that no change of CurStatus gets in the way and the missing bond is all that sets
            // the two cases apart.
            const auto story = Story(1001003);
            // Asks for a bond that must not come about. If the target were taken at its word,
            // WorldLayerBonds and the Bond mission would show up among the changes.
            story->BondTargets = {11015};
            // The foreign scene doesn't hold up the quest: part 2 is still counted and the quest
            // ends. Only the bond is passed over.
            return hub.SendQuestDramaResult(story, 1001021, 2);
        },
        "PlayingQuestData ElementSubId 1 > 2, PlayingQuestData Enable true > false"},
    {"api/Quest/QuestResult", "a fight between two stories",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1000041, "ElementSubId": 1, "Enable": true, "PartyNo": 1}}})",
        [](DataManager& hub)
        { return hub.SendQuestBattleResult(1000041, 2, {11011}, BattleConstants::BattleResultEnum::Win); },
        "Charas 11010 Lv 1 > 2, Charas 11010 DispExp 0 > 20, Charas 11011 Lv 1 > 2, Charas 11011 DispExp 0 > 20, "
        "Charas 11012 Lv 1 > 2, Charas 11012 DispExp 0 > 20, BasicItems 40 ItemCount 500 > 560, WorldLayerBonds 11011 "
        "1000 MainPoint 0 > 10, Quests 1000041 ElementSubId 0 > 2, PlayingQuestData ElementSubId 1 > 2, Missions "
        "SumLevel 1 Count 3 > 6, Missions Bond 1 Count 0 > 10, Missions Bond 1 State 0 > 1, Missions WinBattle 1 Count "
        "0 > 1, EventItems 20 2001 ItemCount 0 > 5, StoryTourInfos 2001 TotalEventPoint 0 > 5",
        [](DataManager& hub) { return hub.SendQuestDramaResult(Story(1000006), 1000041, 1); }},
    {"api/Quest/QuestResult", "whoever a quest sends learns from its fight, and nobody else does",
        R"({"Player": {"PlayingQuestData": {"QuestId": 94000018, "ElementSubId": 1, "Enable": true}}})",
        [](DataManager& hub)
        { return hub.SendQuestBattleResult(94000018, 2, {}, BattleConstants::BattleResultEnum::Win); },
        "Charas 11010 Lv 1 > 3, Charas 11012 Lv 1 > 3, BasicItems 40 ItemCount 500 > 1000, BasicItems 20 ItemCount 300 "
        "> 310, Quests 94000018 ClearCnt 0 > 1, Quests 94000018 ClearCntPerDay 0 > 1, PlayingQuestData ElementSubId 1 "
        "> 2, PlayingQuestData Enable true > false, Missions WorldQuestClear 1 Count 0 > 1, Missions SumLevel 1 Count "
        "3 > 7, Missions ClearQuest 1 Count 0 > 1, Missions WinBattle 1 Count 0 > 1, EventItems 20 2001 ItemCount 0 > "
        "5, StoryTourInfos 2001 TotalEventPoint 0 > 5"},
    {"api/Quest/QuestResult", "a guest learns as well",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1002042, "Enable": true, "PartyNo": 1},
            "Maps": [{"MapId": 1000, "Difficulty": 1, "Clear": true}, {"MapId": 1001, "Difficulty": 1, "Clear": true}, {"MapId": 1002, "Difficulty": 1, "Clear": true}]}})",
        [](DataManager& hub)
        { return hub.SendQuestBattleResult(1002042, 1, {}, BattleConstants::BattleResultEnum::Win); },
        "Charas 11010 Lv 1 > 5, Charas 11010 DispExp 0 > 100, Charas 11010 NextExp 100 > 160, Charas 11011 Lv 1 > 5, "
        "Charas 11011 DispExp 0 > 100, Charas 11011 NextExp 100 > 160, Charas 11012 Lv 1 > 5, Charas 11012 DispExp 0 > "
        "100, Charas 11012 NextExp 100 > 160, Charas 11016 Lv 0 > 25, Charas 11016 DispExp 0 > 250, Charas 11016 "
        "NextExp 0 > 2820, BasicItems 40 ItemCount 500 > 680, Quests 1002042 ElementSubId 0 > 1, PlayingQuestData "
        "ElementSubId 0 > 1, Missions SumLevel 1 Count 3 > 15, Missions WinBattle 1 Count 0 > 1"},
    {"api/Quest/QuestResult", "a fight is lost to the clock",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1000041, "ElementSubId": 1, "Enable": true, "PartyNo": 1}}})",
        [](DataManager& hub)
        { return hub.SendQuestBattleResult(1000041, 2, {}, BattleConstants::BattleResultEnum::TimeUp); },
        "PlayingQuestData Enable true > false"},
    {"api/Quest/QuestResult", "a coat lives through its memory, and has the star",
        R"({"Player": {"PlayingQuestData": {"QuestId": 11010004, "Enable": true, "PartyNo": 1}, "PlayerStyles": [{"StyleId": 1101000,
            "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3, "UseStarOfFateCnt": 1, "PartRarityBreakCnt": 2}]}})",
        [](DataManager& hub)
        { return hub.SendQuestBattleResult(11010004, 1, {}, BattleConstants::BattleResultEnum::Win); },
        "Charas 11010 DispExp 0 > 75, Charas 11011 DispExp 0 > 75, Charas 11012 DispExp 0 > 75, PlayerStyles 1101000 "
        "RarityBreakCnt 0 > 1, PlayerStyles 1101000 PartRarityBreakCnt 2 > 0, BasicItems 40 ItemCount 500 > 600, "
        "Quests 11010004 ClearCnt 0 > 1, Quests 11010004 ClearCntPerDay 0 > 1, PlayingQuestData ElementSubId 0 > 1, "
        "PlayingQuestData Enable true > false, Missions WorldQuestClear 1 Count 0 > 1, Missions RarityBreak 1 Count 0 "
        "> 1, Missions ClearQuest 1 Count 0 > 1, Missions WinBattle 1 Count 0 > 1, EventItems 20 2001 ItemCount 0 > 5, "
        "StoryTourInfos 2001 TotalEventPoint 0 > 5"},
    {"api/Quest/QuestResult", "luggage is left to whoever finds it",
        R"({"Seed": 1, "Player": {"PlayingQuestData": {"QuestId": 1000031, "Enable": true}, "Quests": [{"QuestId": 1000021, "ClearCnt": 1}],
            "MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100003}]}})",
        [](DataManager& hub) { return hub.SendQuestRewardResult(1000031, 1); },
        "Weapons 4 UniqueIdx 0 > 4, Weapons 4 WeaponId 0 > 3001, Weapons 4 ElementIds null > [950000043], Weapons 4 "
        "MagicStoneIds null > [0], Weapons 4 Grade 0 > 1, WeaponCollections 3001 MaxGrade 0 > 1, WeaponMaterials 1 "
        "CurrentCnt 0 > 5, BasicItems 20 ItemCount 300 > 310, MapPlaces 1000 1 100004 new, Quests 1000031 ClearCnt 0 > "
        "1, Quests 1000031 ClearCntPerDay 0 > 1, PlayingQuestData ElementSubId 0 > 1, PlayingQuestData Enable true > "
        "false, Missions WeaponCollection 1 Count 3 > 4, Missions ClearQuest 1 Count 1 > 2, Missions ClearQuest 1 "
        "State 0 > 1",
        [](DataManager& hub) { return hub.SendQuestRewardResult(1000031, 1); }},
    {"api/Quest/QuestResult", "a Question is answered for good",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1000051, "ElementSubId": 1, "Enable": true, "PartyNo": 1},
            "Charas": [{"CharaId": 11010, "Lv": 5}, {"CharaId": 11011, "Lv": 4}, {"CharaId": 11012, "Lv": 6}],
            "TemporaryDestinys": [{"DestinyId": 1000, "SelectRouteType": 1}]}})",
        [](DataManager& hub)
        { return hub.SendQuestLayerEndingResult(1000051, 2, nullptr, MstDestinyRouteTypeFlags::A); },
        "Profile CharaMaxLv 10 > 20, Charas 11013 Lv 0 > 4, Charas 11013 NextExp 0 > 100, PlayerStyles 1101300 "
        "CurJoinStatus 0 > 2, PlayerStyles 1101300 InitRarityWhenAcquisition 0 > 3, PlayerStyles 1101300 ImageId 0 > "
        "11013003, PlayerStyles 1101300 HomeStyleNo 0 > 3, "
        "PartyCharas 1 3 CharaId 0 > 11013, PartyCharas 1 3 StyleId 0 > 1101300, PartyCharas 1 3 "
        "WeaponUniqueIdx 0 > 4, Weapons 4 UniqueIdx 0 > 4, Weapons 4 WeaponId 0 > 10000, Weapons 4 ElementIds null > "
        "[], Weapons 4 MagicStoneIds null > [], Weapons 4 Grade 0 > 1, WeaponCollections 10000 MaxGrade 0 > 1, "
        "BasicItems 20 ItemCount 300 > 350, Destinys 1000 AchievedRouteType 0 > 1, Destinys 1000 SelectRouteType 0 > "
        "1, Destinys 1000 FirstSelectRouteType 0 > 1, Maps 1000 1 Clear false > true, Quests 1000051 ClearCnt 0 > 1, "
        "Quests 1000051 ClearCntPerDay 0 > 1, PlayingQuestData ElementSubId 1 > 2, PlayingQuestData Enable true > "
        "false, Missions SumLevel 1 Count 15 > 19, Missions WeaponCollection 1 Count 3 > 4, Missions ClearQuest 1 "
        "Count 0 > 1, Missions GetStyle 1 Count 3 > 4",
        [](DataManager& hub)
        { return hub.SendQuestLayerEndingResult(1000051, 2, nullptr, MstDestinyRouteTypeFlags::A); }},
    {"api/Quest/QuestResult", "a guest joins for good, in reserve behind four, and three answers tell who leads",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1002051, "ElementSubId": 1, "Enable": true, "PartyNo": 1},
            "Charas": [{"CharaId": 11017, "Lv": 15}],
            "PartyCharas": [{"PartyNo": 1, "PositionIdx": 3, "CharaId": 11013, "StyleId": 1101300}],
            "PlayerStyles": [{"StyleId": 1101700, "CurJoinStatus": 1, "InitRarityWhenAcquisition": 3}],
            "Destinys": [{"DestinyId": 1000, "SelectRouteType": 2}, {"DestinyId": 1001, "SelectRouteType": 1}],
            "TemporaryDestinys": [{"DestinyId": 1002, "SelectRouteType": 1}]}})",
        [](DataManager& hub)
        { return hub.SendQuestLayerEndingResult(1002051, 2, nullptr, MstDestinyRouteTypeFlags::A); },
        "Profile CharaMaxLv 10 > 20, PlayerStyles 1101100 KingSignCnt 0 > 1, PlayerStyles 1101700 CurJoinStatus 1 > 2, "
        "PlayerStyles 1101700 HomeStyleNo 0 > 3, "
        "PartyCharas 1 5 CharaId 0 > 11017, PartyCharas 1 5 StyleId 0 > 1101700, PartyCharas 1 5 WeaponUniqueIdx 0 > "
        "4, Weapons 4 UniqueIdx 0 > 4, Weapons 4 WeaponId 0 > 9000, Weapons 4 ElementIds null > [], Weapons 4 "
        "MagicStoneIds null > [], Weapons 4 Grade 0 > 1, WeaponCollections 9000 MaxGrade 0 > 1, BasicItems 20 "
        "ItemCount 300 > 350, WorldLayers 1002 new, Destinys 1002 AchievedRouteType 0 > 1, Destinys 1002 "
        "SelectRouteType 0 > 1, Destinys 1002 FirstSelectRouteType 0 > 1, Bookmarks 1002 CurrentCnt 0 > 1, KingSigns 1 "
        "RouteNo 0 > 5, Maps 1002 1 Clear false > true, Quests 1002051 ClearCnt 0 > 1, Quests 1002051 ClearCntPerDay 0 "
        "> 1, PlayingQuestData ElementSubId 1 > 2, PlayingQuestData Enable true > false, Missions SumLevel 1 Count 3 "
        "> 18, Missions WeaponCollection 1 Count 3 > 4, Missions ClearQuest 1 Count 0 > 1, Missions GetStyle 1 Count 3 "
        "> 4"},
    {"api/Quest/QuestResult", "the answer that was given on the way counts, and home has a gap",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1000051, "ElementSubId": 1, "Enable": true},
            "PlayerStyles": [{"StyleId": 1101200, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3, "HomeStyleNo": 3}],
            "TemporaryDestinys": [{"DestinyId": 1000, "SelectRouteType": 2}]}})",
        [](DataManager& hub)
        { return hub.SendQuestLayerEndingResult(1000051, 2, nullptr, MstDestinyRouteTypeFlags::Invalid); },
        "Profile CharaMaxLv 10 > 20, Charas 11014 Lv 0 > 1, Charas 11014 NextExp 0 > 100, PlayerStyles 1101400 "
        "CurJoinStatus 0 > 2, PlayerStyles 1101400 InitRarityWhenAcquisition 0 > 3, PlayerStyles 1101400 ImageId 0 > "
        "11014003, PlayerStyles 1101400 HomeStyleNo 0 > 2, "
        "Weapons 4 UniqueIdx 0 > 4, Weapons 4 WeaponId 0 > 4000, Weapons 4 ElementIds null > [], Weapons 4 "
        "MagicStoneIds null > [], Weapons 4 Grade 0 > 1, WeaponCollections 4000 MaxGrade 0 > 1, BasicItems 20 "
        "ItemCount 300 > 350, Destinys 1000 AchievedRouteType 0 > 2, Destinys 1000 SelectRouteType 0 > 2, Destinys "
        "1000 FirstSelectRouteType 0 > 2, Maps 1000 1 Clear false > true, Quests 1000051 ClearCnt 0 > 1, Quests "
        "1000051 ClearCntPerDay 0 > 1, PlayingQuestData ElementSubId 1 > 2, PlayingQuestData Enable true > false, "
        "Missions SumLevel 1 Count 3 > 4, Missions WeaponCollection 1 Count 3 > 4, Missions ClearQuest 1 Count 0 > 1, "
        "Missions GetStyle 1 Count 3 > 4",
        [](DataManager& hub)
        { return hub.SendQuestLayerEndingResult(1000051, 2, nullptr, MstDestinyRouteTypeFlags::Invalid); }},
    {"api/Quest/QuestResult",
        "whoever joins behind the answer that doesn't count is away, and takes no place in the crew",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1001032, "ElementSubId": 1, "Enable": true, "PartyNo": 1},
            "WorldLayers": [{"WorldLayerId": 1001, "UseBookmarkCnt": 1}],
            "Maps": [{"MapId": 1001, "Difficulty": 1, "Clear": true}, {"MapId": 1001, "Difficulty": 2, "Clear": true}],
            "Quests": [{"QuestId": 1001032, "ClearCnt": 1, "ClearCntPerDay": 1}],
            "Destinys": [{"DestinyId": 1001, "SelectRouteType": 1, "AchievedRouteType": 1, "FirstSelectRouteType": 1}],
            "TemporaryDestinys": [{"DestinyId": 1001, "SelectRouteType": 2}]}})",
        [](DataManager& hub)
        { return hub.SendQuestLayerEndingResult(1001032, 2, nullptr, MstDestinyRouteTypeFlags::A); },
        "Charas 11016 Lv 0 > 1, Charas 11016 NextExp 0 > 100, Charas 11016 CurCharaStatus 0 > 1, PlayerStyles 1101600 "
        "CurJoinStatus 0 > 2, PlayerStyles 1101600 InitRarityWhenAcquisition 0 > 4, PlayerStyles 1101600 ImageId 0 > "
        "11016004, PlayerStyles 1101600 CurCharaStatus 0 > 1, Weapons 4 UniqueIdx 0 > 4, Weapons 4 WeaponId 0 > 3000, "
        "Weapons 4 ElementIds null > [], Weapons 4 MagicStoneIds null > [], Weapons 4 Grade 0 > 1, Destinys 1001 "
        "AchievedRouteType 1 > 3, Quests 1001032 ClearCnt 1 > 2, Quests 1001032 ClearCntPerDay 1 > 2, PlayingQuestData "
        "ElementSubId 1 > 2, PlayingQuestData Enable true > false, Missions SumLevel 1 Count 3 > 4, Missions "
        "ClearQuest 1 Count 1 > 2, Missions ClearQuest 1 State 0 > 1, Missions GetStyle 1 Count 3 > 4"},
    {"api/Quest/QuestResult", "an ending writes a word, and tells whose another one was",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1001031, "ElementSubId": 1, "Enable": true},
            "Maps": [{"MapId": 1001, "Difficulty": 1, "Clear": true}], "WorldLayers": [{"WorldLayerId": 1001}],
            "Charas": [{"CharaId": 11015, "Lv": 8}], "PlayerStyles": [{"StyleId": 1101500, "CurJoinStatus": 2}],
            "Destinys": [{"DestinyId": 1001, "SelectRouteType": 1, "AchievedRouteType": 1, "FirstSelectRouteType": 1}],
            "Quests": [{"QuestId": 1001031, "ClearCnt": 1, "ClearCntPerDay": 1}],
            "Keywords": [{"KeywordId": 100103, "Lv": 2}]}})",
        [](DataManager& hub)
        {
            using enum DramaResult::KeywordResultData::ResultType;
            // Shows the two ways a word can change. Collect brings one the player doesn't have,
            // 100110 from level 0 to 1. Upgrade raises one they hold: BeforeLevel 2 matches the Lv
            // in the starting state, and CurrentLevel 3 is where it ends up. GetKeyword goes up by
            // 1 and not by 2, since a raised word isn't a new one. The Question was answered
            // before and the style is already in the crew, so neither Destinys nor PlayerStyles
            // may change, although the quest is cleared once more.
            return hub.SendQuestLayerEndingResult(1001031, 2,
                StoryWith(1001003,
                    {{.Type = Collect, .KeywordId = 100110, .CurrentLevel = 1},
                        {.Type = Upgrade, .KeywordId = 100103, .BeforeLevel = 2, .CurrentLevel = 3}}),
                MstDestinyRouteTypeFlags::A);
        },
        "Keywords 100103 Lv 2 > 3, Keywords 100110 Lv 0 > 1, DramaScenes 1001003 CurStatus 0 > 2, Quests 1001031 "
        "ClearCnt 1 > 2, Quests 1001031 ClearCntPerDay 1 > 2, PlayingQuestData ElementSubId 1 > 2, PlayingQuestData "
        "Enable true > false, Missions GetKeyword 1 Count 0 > 1, Missions ClearQuest 1 Count 1 > 2, Missions "
        "ClearQuest 1 State 0 > 1, Missions WatchDrama 1 Count 0 > 1"},
    {"api/Quest/QuestResult", "a quest is given up",
        R"({"Player": {"PlayingQuestData": {"QuestId": 1000021, "ElementSubId": 1, "Enable": true}}})",
        [](DataManager& hub) { return hub.SendQuestCancel(1000021, 1); }, "PlayingQuestData Enable true > false",
        [](DataManager& hub) { return hub.SendQuestCancel(1000021, 1); }},
};

} // namespace

// Hands over the table above under the name Quest. Both this table and the one in
// PlayerCommands.cpp can be called Cases, because each is in an anonymous namespace; the first
// argument tells them apart.
COMMAND_CASES(Quest, Cases)

TEST_F(CommandTest, NobodyGivesAnAnswerThatTheyHaveNotLivedThrough)
{
    // Almost the state of the case "a Question is answered for good", with the same quest at the
    // same part and the same answer 1 given on the way. There, route A is sent and accepted. Here
    // only the route differs in a way that matters, so the refusal can be put down to it.
    Begin(R"({"Player": {"PlayingQuestData": {"QuestId": 1000051, "ElementSubId": 1, "Enable": true, "PartyNo": 1},
        "TemporaryDestinys": [{"DestinyId": 1000, "SelectRouteType": 1}]}})");
    // The answer on the way was 1, and B is not that one. A client that has no answer to give
    // sends Invalid instead; in the table, the stored answer 2 is then the one that becomes
    // AchievedRouteType.
    Finish(_hub->SendQuestLayerEndingResult(1000051, 2, nullptr, MstDestinyRouteTypeFlags::B));
    EXPECT_EQ(LastResCode(), Server::ResCodeRefused);
}

// Follows one word from the story that teaches it to another story that needs it. The scene to be
// opened isn't named in any request: its being unlocked has to follow from the result of the first
// story, within the same answer, with no second request and no return to the game in between.
TEST_F(CommandTest, AWordOpensItsStoryTogetherWithTheOneThatTeachesIt)
{
    // Ids from different tables: a quest, the scene it tells, a word, a condition, and the scene
    // that is to open. They are easily mixed up, since the compiler sees them all as int64_t.
    constexpr int64_t SweptJetty = 1001011, WhereItIsWritten = 1001001, Bowl = 100101, TheWordBowl = 31,
                      GoodCloth = 1001303;
    // Set 30 is cut down to the condition on the word, so that the word alone decides. With
    // further conditions in the set, the scene could stay closed for reasons that have nothing to
    // do with this test. The table has to be in place before Begin.
    PutTables(std::vector<MstDramaSceneConditionSetRecord>{{.Id = 30, .ConditionId = TheWordBowl}}); // and nothing else
    // Quest 1001011 is under way with no part behind it, which is why part 1 is reported below.
    // The state holds no Keywords at all, so the word can only come from the story.
    Begin(R"({"Player": {"PlayingQuestData": {"QuestId": 1001011, "Enable": true},
        "WorldLayers": [{"WorldLayerId": 1001}], "MapPlaces": [{"MapId": 1001, "Difficulty": 1, "PlaceId": 100101}]}})");
    using enum DramaResult::KeywordResultData::ResultType;
    // The word is new to the player and arrives at level 2 straight away, with no level 1 in
    // between. BeforeLevel isn't set, as there is nothing before it; only the Upgrade in the table
    // above fills it in.
    const auto story = StoryWith(WhereItIsWritten, {{.Type = Collect, .KeywordId = Bowl, .CurrentLevel = 2}});
    // The hub is given the result first, and only then is it sent. Both calls get the same story,
    // so what the hub keeps and what the server hears about the word can't differ.
    _hub->KeepDramaResult(*story);
    Finish(_hub->SendQuestDramaResult(story, SweptJetty, 1));
    // Looked up by the scene's own id after the request is finished. The story that was told is
    // WhereItIsWritten, so a check on that one would only prove that it was read, not that the
    // word opened anything.
    EXPECT_TRUE(IsUnlock(GetDramaSceneData(&_hub->User(), GoodCloth)));
}
