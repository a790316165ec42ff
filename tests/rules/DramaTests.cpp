/*
 * Checks which story scenes a player newly unlocks and where held scenes are seated in the camp.
 * Each test fills a MasterdataAccessor with a few design rows, describes the player in a Setting
 * and compares what the Calc functions return. The unlock tests weigh bond points, read scenes,
 * keywords and open places against a scene's condition set, while the camp test spreads scenes
 * over positions. Later checks reuse the Setting and rows left by earlier ones, so their order
 * matters.
 */
#include "data/rules/drama/CalcCampDrama.hpp"
#include "data/rules/drama/CalcDramaUnlock.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;
using Status = DramaSceneData::Status;

TEST(CalcDramaUnlock, JudgesEveryCondition)
{
    using enum MstDramaSceneConditionTypeEnum;
    MasterdataAccessor master;
    // Scene 2 names no condition set and has to stay locked in each case, or the expected sizes of
    // 1 and 0 would be off by one. A set id that has no rows is different: the next test shows it
    // counts as fulfilled.
    Put<MstDramaSceneRecord>(master, {{.Id = 1, .ChapterId = 5, .ConditionSetId = 1}, {.Id = 2, .ChapterId = 5}});
    Put<MstDramaSceneConditionSetRecord>(master, {{.Id = 1, .ConditionId = 1}});
    CalcDramaUnlock::Setting setting;
    setting.Charas = Records<CharaData>({{.CharaId = 3}, {.CharaId = 4}});
    // Total bond adds a character's MainPoint over the world layers to its SubPoint: character 3
    // has 30 + 20 + 15 = 65, which passes a demand of 65 and fails 66. Character 6 has 99 points
    // but is absent from Charas, so even a demand of 1 fails.
    setting.WorldLayerBonds = Records<WorldLayerBondData>({{.CharaId = 3, .WorldLayerId = 1, .MainPoint = 30},
        {.CharaId = 3, .WorldLayerId = 2, .MainPoint = 20}, {.CharaId = 6, .MainPoint = 99}});
    setting.CharaBonds = Records<CharaBondData>({{.CharaId = 3, .SubPoint = 15}});
    setting.Keywords = Records<KeywordData>({{.KeywordId = 8, .Lv = 2}});
    setting.DramaScenes = Records<DramaSceneData>(
        {{.DramaSceneId = 70, .CurStatus = Status::Read}, {.DramaSceneId = 71, .CurStatus = Status::Unread}});
    setting.DramaEventSets = Records<CalcDramaUnlock::DramaEventSet>({{1, {50}}, {2, {51}}});
    // Both places are handed over, but just the one on map 10 becomes open. Place 101 lies on map
    // 11 and therefore serves as the closed place below.
    CalcDramaUnlock::AddMapPlaceIds(setting, 10, MstQuestDifficultyEnum::Origin,
        Records<MapPlaceData>({{.MapId = 10, .Difficulty = MstQuestDifficultyEnum::Origin, .PlaceId = 100},
            {.MapId = 11, .Difficulty = MstQuestDifficultyEnum::Origin, .PlaceId = 101}}));

    struct Case
    {
        MstDramaSceneConditionRecord Condition;
        bool Unlocks;
    };
    const auto origin = MstQuestDifficultyEnum::Origin, another = MstQuestDifficultyEnum::Another;
    // KeywordLv without a level asks for a keyword the player lacks: 8 is held at level 2 and
    // fails, 9 is not held and passes. A place condition without a difficulty accepts place 100,
    // which was opened on Origin, while one that asks for Another rejects it.
    const Case cases[] = {{{.ConditionType = Invalid}, false},
        {{.ConditionType = ReadDramaScene, .DramaSceneId = 70}, true},
        {{.ConditionType = ReadDramaScene, .DramaSceneId = 71}, false},
        {{.ConditionType = TotalBond, .CharaId = 3, .Bond = 65}, true},
        {{.ConditionType = TotalBond, .CharaId = 3, .Bond = 66}, false},
        {{.ConditionType = TotalBond, .CharaId = 4}, true},
        {{.ConditionType = TotalBond, .CharaId = 6, .Bond = 1}, false},
        {{.ConditionType = KeywordLv, .KeywordId = 8, .KeywordLv = 2}, true},
        {{.ConditionType = KeywordLv, .KeywordId = 8, .KeywordLv = 3}, false},
        {{.ConditionType = KeywordLv, .KeywordId = 8}, false}, {{.ConditionType = KeywordLv, .KeywordId = 9}, true},
        {{.ConditionType = ActiveDramaEvent, .DramaEventId = 50}, true},
        {{.ConditionType = ActiveDramaEvent, .DramaEventId = 51}, false},
        {{.ConditionType = OpenMapPlace, .MapPlaceId = 100}, true},
        {{.ConditionType = OpenMapPlace, .MapPlaceId = 100, .Difficulty = origin}, true},
        {{.ConditionType = OpenMapPlace, .MapPlaceId = 100, .Difficulty = another}, false},
        {{.ConditionType = CloseMapPlace, .MapPlaceId = 100}, false},
        {{.ConditionType = CloseMapPlace, .MapPlaceId = 101}, true}};
    for (const Case& one : cases)
    {
        MstDramaSceneConditionRecord condition = one.Condition;
        condition.Id = 1;
        // Put replaces the rows of the table, so condition 1, the single one named by the set, is
        // the current case and nothing remains of the one before.
        Put<MstDramaSceneConditionRecord>(master, {condition});
        EXPECT_EQ(CalcDramaUnlock::Calc(master, setting).NewUnlockDramaSceneIds.size(), one.Unlocks ? 1u : 0u)
            << "case " << &one - cases;
    }
    // The table still holds the last case, CloseMapPlace for 101, which has just passed. It fails
    // once no open place is known, so absence from the list alone does not make a place closed.
    setting.OpenMapPlaceIds.clear();
    EXPECT_TRUE(CalcDramaUnlock::Calc(master, setting).NewUnlockDramaSceneIds.empty()) << "no map, no closed place";
    Put<MstDramaSceneConditionRecord>(master, {{.Id = 404}});
    EXPECT_TRUE(CalcDramaUnlock::Calc(master, setting).NewUnlockDramaSceneIds.empty()) << "a missing condition locks";
}

TEST(CalcDramaUnlock, OpensTheRecordBookOneByOne)
{
    MasterdataAccessor master;
    const auto varnel = MstDramaSceneTypeEnum::Varnel;
    Put<MstDramaChapterRecord>(master, {{.Id = 5, .WorldLayerId = 1, .BondStepId = 9}});
    // Varnel scenes follow DisplayOrder and then id, which gives the sequence 2, 3, 1. Scene 4 has
    // another chapter and its condition set 2 has no rows.
    Put<MstDramaSceneRecord>(master,
        {{.Id = 1, .ChapterId = 5, .SceneType = varnel, .DisplayOrder = 2, .ConditionSetId = 1},
            {.Id = 2, .ChapterId = 5, .SceneType = varnel, .DisplayOrder = 1, .ConditionSetId = 1},
            {.Id = 3, .ChapterId = 5, .SceneType = varnel, .DisplayOrder = 1, .ConditionSetId = 1},
            {.Id = 4, .ChapterId = 6, .ConditionSetId = 2}});
    Put<MstDramaSceneConditionSetRecord>(master, {{.Id = 1, .ConditionId = 1}});
    Put<MstDramaSceneConditionRecord>(
        master, {{.Id = 1, .ConditionType = MstDramaSceneConditionTypeEnum::WorldLayerBondAll}});
    // The position in that sequence picks the step: scene 2 needs 10 points, scene 3 needs 50, and
    // scene 1 finds no third step.
    Put<MstDramaSceneConditionBondStepRecord>(
        master, {{.Id = 9, .StepNo = 1, .Bond = 10}, {.Id = 9, .StepNo = 2, .Bond = 50}});
    CalcDramaUnlock::Setting setting;
    setting.WorldLayerBonds = Records<WorldLayerBondData>(
        {{.CharaId = 3, .WorldLayerId = 1, .MainPoint = 15}, {.CharaId = 4, .WorldLayerId = 1, .MainPoint = 20}});

    using Ids = List<int64_t>;
    // Setting is captured by reference, so each call sees the changes made in between. Chapter 0
    // applies no filter, which is why scene 4 turns up there and not for chapter 5.
    const auto unlocked = [&](int64_t chapterId)
    { return CalcDramaUnlock::Calc(master, setting, chapterId).NewUnlockDramaSceneIds; };
    EXPECT_EQ(unlocked(0), (Ids{4, 2})) << "a set without conditions holds";
    EXPECT_EQ(unlocked(5), Ids{2});
    setting.DramaScenes = Records<DramaSceneData>({{.DramaSceneId = 2, .CurStatus = Status::Unread}});
    EXPECT_EQ(unlocked(5), Ids{}) << "the last one is still unread";
    setting.DramaScenes[0]->CurStatus = Status::Read;
    EXPECT_EQ(unlocked(5), Ids{}) << "35 of 50 points";
    EXPECT_EQ(CalcDramaUnlock::GetVarnelNextBondStepRecord(master, setting, 1)->Bond, 50);
    // The points of both characters on layer 1 are summed, and 30 + 20 meets the 50 of the second
    // step exactly.
    setting.WorldLayerBonds[0]->MainPoint = 30;
    EXPECT_EQ(unlocked(5), Ids{3});
    setting.DramaScenes.push_back(
        MakeRef<DramaSceneData>(DramaSceneData{.DramaSceneId = 3, .CurStatus = Status::Read}));
    setting.WorldLayerBonds.clear();
    EXPECT_EQ(unlocked(5), Ids{1}) << "no further step asks for nothing";
}

TEST(CalcCampDrama, SeatsCharactersAndTheirStories)
{
    MasterdataAccessor master;
    Put<MstCharaRecord>(master, {{.Id = 1, .CharaType = MstCharaTypeEnum::Hero}, {.Id = 2}, {.Id = 3}});
    // Style 10 is the default member of the Hero character, so it fills the Hero position although
    // CampCharas does not list it.
    Put<MstPlayerStyleRecord>(
        master, {{.Id = 10, .CharaId = 1, .DefaultMember = 1}, {.Id = 20, .CharaId = 2}, {.Id = 30, .CharaId = 3}});
    Put<MstWorldLayerRecord>(master, {{.Id = 6, .TutorialFlag = 1}, {.Id = 7}, {.Id = 8}});
    Put<MstDramaChapterRecord>(
        master, {{.Id = 1, .WorldLayerId = 7}, {.Id = 2, .WorldLayerId = 8}, {.Id = 3, .WorldLayerId = 6}});
    // Other has no row here, so scene 15 cannot be replayed and is left out.
    Put<MstDramaSceneTypeParamRecord>(master,
        {{.SceneType = MstDramaSceneTypeEnum::Sub, .ReplayFlag = 1},
            {.SceneType = MstDramaSceneTypeEnum::Varnel, .ReplayFlag = 1}});
    const auto sub = MstDramaSceneTypeEnum::Sub;
    // Scenes 9 and 12 tie on DisplayOrder and are put in order by id. Scene 13 belongs to layer 8
    // and drops out, while 11 stays although its layer 6 is not the current one, because that
    // layer has the TutorialFlag.
    Put<MstDramaSceneRecord>(master,
        {{.Id = 9, .ChapterId = 1, .SceneType = sub, .DisplayOrder = 5, .ConditionSetId = 1},
            {.Id = 12, .ChapterId = 1, .SceneType = sub, .DisplayOrder = 5, .ConditionSetId = 1},
            {.Id = 13, .ChapterId = 2, .SceneType = sub, .ConditionSetId = 1},
            {.Id = 14, .ChapterId = 1, .SceneType = MstDramaSceneTypeEnum::Varnel, .ConditionSetId = 1},
            {.Id = 15, .ChapterId = 1, .SceneType = MstDramaSceneTypeEnum::Other, .ConditionSetId = 1},
            {.Id = 11, .ChapterId = 3, .SceneType = MstDramaSceneTypeEnum::Varnel, .ConditionSetId = 1}});
    // A Sub scene goes to the character named in its condition, here character 2, who stands at
    // Main1 with style 20. The second condition does not exist and must not disturb that search.
    Put<MstDramaSceneConditionSetRecord>(master, {{.Id = 1, .ConditionId = 1}, {.Id = 1, .ConditionId = 404}});
    Put<MstDramaSceneConditionRecord>(
        master, {{.Id = 1, .ConditionType = MstDramaSceneConditionTypeEnum::TotalBond, .CharaId = 2}});

    CalcCampDrama::Setting setting{.WorldLayerId = 7};
    setting.CampCharas = Records<CampCharaData>({{MstPartyUnitPositionEnum::Main1, 20},
        {MstPartyUnitPositionEnum::Extra, 30}, {MstPartyUnitPositionEnum::Main2, 404}});
    for (const int64_t id : {12, 9, 13, 14, 15, 11})
        setting.DramaScenes.push_back(
            MakeRef<DramaSceneData>(DramaSceneData{.DramaSceneId = id, .CurStatus = Status::Unread}));

    using Position = MstCampFieldPositionEnum;
    auto result = CalcCampDrama::Calc(master, setting);
    EXPECT_EQ(result.PosToStyleIds,
        (Map<Position, int64_t>{{Position::Hero, 10}, {Position::PartyMain1, 20}, {Position::Npc1, 30}}));
    // Positions without scenes have an entry too, so the map is larger than the two positions that
    // show up in the text below.
    EXPECT_EQ(result.PosToDramaScenes.size(), 9u);
    std::string scenes;
    // Position and id are joined without a gap: "PartyMain19" is scene 9 at PartyMain1, and
    // "PartyMain112" is scene 12 there.
    for (const auto& [position, list] : result.PosToDramaScenes)
        for (const auto& scene : list)
            scenes += std::string(NameOf(position)) + std::to_string(scene->DramaSceneId) + " ";
    EXPECT_EQ(scenes, "Hero11 Hero14 PartyMain19 PartyMain112 ") << "11 is of the first town, where nobody returns";

    // The Hero's style is in the party here, yet it is seated once, at Hero, and PartyMain3 stays
    // out of the map.
    setting.CampCharas = Records<CampCharaData>({{MstPartyUnitPositionEnum::Main3, 10}});
    EXPECT_EQ(CalcCampDrama::Calc(master, setting).PosToStyleIds, (Map<Position, int64_t>{{Position::Hero, 10}}));
    EXPECT_TRUE(CalcCampDrama::Calc(master, {}).PosToDramaScenes.empty());
}
