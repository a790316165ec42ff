/*
 * Checks how bond points are added up to a cap, how single gains are merged into one result, and
 * how drama scenes lead to such gains. The first two tests call CalcBond directly with small
 * bonds. The last one fills a master data set of its own and runs CalcBondTarget from scene to
 * chapter to world layer, then prints the gains as text to compare them.
 */
#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/chara/CalcBondTarget.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(CalcBond, StopsAtTheCap)
{
    struct Case
    {
        int64_t Before, Cap, After, Real;
    };
    // Ten points are requested each time. From 95 only 5 fit under the cap of 100, so the real
    // gain is 5. A bond already at 120 is neither raised nor cut back to the cap.
    for (const auto& [before, cap, after, real] :
        {Case{95, 100, 100, 5}, {100, 100, 100, 0}, {120, 100, 120, 0}, {40, 100, 50, 10}, {0, 0, 0, 0}})
    {
        const WorldLayerBondData bond{.CharaId = 3, .MainPoint = before};
        const auto gain = CalcBond::AddWorldLayerBond(&bond, 10, cap);
        EXPECT_EQ(gain->WorldLayerBondData->MainPoint, after) << before;
        EXPECT_EQ(gain->RealAddMainPoint, real) << before;
        EXPECT_EQ(gain->RequestAddMainPoint, 10);
        // The new total is in the gain's own bond data; the bond passed in must keep its old
        // value.
        EXPECT_EQ(bond.MainPoint, before);
    }
}

TEST(CalcBond, CollectsGains)
{
    CalcBond::Result result;
    EXPECT_EQ(CalcBond::GetTotalRealAddPoint(result), 0);
    // Character 3 gains twice in layer 1 and once in layer 2. The two gains in layer 1 are merged
    // into 20, and both layers together make 30.
    for (const auto& [charaId, layerId] : {std::pair(7, 1), {3, 1}, {3, 2}, {3, 1}})
    {
        const WorldLayerBondData bond{.CharaId = charaId, .WorldLayerId = layerId};
        CalcBond::Add(result, CalcBond::AddWorldLayerBond(&bond, 10, 100));
    }
    const CharaBondData bond{.CharaId = 5};
    CalcBond::Add(result, CalcBond::AddCharaBond(&bond, 4, 100));
    // Without a bond nothing is added: the total is 10 for character 7, 30 for character 3 and 4
    // for character 5, which makes 44.
    CalcBond::Add(result, CalcBond::AddCharaBond(nullptr, 4, 100));

    EXPECT_EQ(CalcBond::GetCharaIds(result), (List<int64_t>{3, 5, 7}));
    EXPECT_EQ(CalcBond::GetResultWorldLayerBondData(result, 3, 1)->RealAddMainPoint, 20);
    EXPECT_EQ(CalcBond::GetRealAddPoint(CalcBond::GetResultUnit(result, 3)), 30);
    EXPECT_EQ(CalcBond::GetTotalRealAddPoint(result), 44);
}

TEST(CalcBondTarget, AddsWhatTheScenesMark)
{
    MasterdataAccessor master;
    Put<MstBondSystemTypeParamRecord>(master,
        {{.SystemType = MstBondSystemTypeEnum::MaxMainBondPoint, .ParamValue = 100},
            {.SystemType = MstBondSystemTypeEnum::MaxSubBondPoint, .ParamValue = 12}});
    // Only MainStory is given a bond type. Scene 40 is of type Sub, which has no row here, and its
    // points end up as sub points of the character, under the cap of 12.
    Put<MstDramaSceneTypeParamRecord>(
        master, {{.SceneType = MstDramaSceneTypeEnum::MainStory, .BondType = MstBondTypeEnum::Main}});
    Put<MstDramaChapterRecord>(master, {{.Id = 1, .WorldLayerId = 2}, {.Id = 2, .WorldLayerId = 5}, {.Id = 3}});
    Put<MstDramaSceneRecord>(master,
        {{.Id = 10, .ChapterId = 1, .SceneType = MstDramaSceneTypeEnum::MainStory},
            {.Id = 20, .ChapterId = 2, .SceneType = MstDramaSceneTypeEnum::MainStory},
            {.Id = 30, .ChapterId = 3, .SceneType = MstDramaSceneTypeEnum::MainStory},
            {.Id = 40, .ChapterId = 1, .SceneType = MstDramaSceneTypeEnum::Sub}});
    Put<MstDramaBondTargetRecord>(master, {{.Id = 1, .CharaId = 3, .Point = 10}, {.Id = 2, .CharaId = 3, .Point = 15}});

    struct Case
    {
        std::vector<int64_t> Scenes;
        const char* Gains;
    };
    // Targets 1 and 2 ask for 10 + 15 = 25 points, and the unknown 404 between them is skipped. In
    // layer 2 the bond starts at 80, so just 20 of 25 fit; layer 5 has no bond yet and starts from
    // zero. Scene 30's chapter names no layer, so it yields nothing, like the unknown scenes.
    // Playing scene 20 twice asks for 50.
    for (const auto& [scenes, gains] :
        {Case{{10}, "3 in 2: 100, 20 of 25; "}, {{10, 20}, "3 in 2: 100, 20 of 25; 3 in 5: 25, 25 of 25; "},
            {{30, 404, 0}, ""}, {{40}, "3: 12, 12 of 25; "}, {{20, 20}, "3 in 5: 50, 50 of 50; "}})
    {
        CalcBondTarget::Setting setting;
        setting.WorldLayerBonds = Records<WorldLayerBondData>({{.CharaId = 3, .WorldLayerId = 2, .MainPoint = 80}});
        for (const int64_t scene : scenes)
            setting.SceneSets.push_back(
                MakeRef<CalcBondTarget::SceneSet>(CalcBondTarget::SceneSet{scene, {1, 404, 2}}));
        std::ostringstream text;
        const auto result = CalcBondTarget::Calc(master, setting);
        for (const auto& gain : result.ResultWorldLayerBonds)
            text << gain->WorldLayerBondData->CharaId << " in " << gain->WorldLayerBondData->WorldLayerId << ": "
                 << gain->WorldLayerBondData->MainPoint << ", " << gain->RealAddMainPoint << " of "
                 << gain->RequestAddMainPoint << "; ";
        for (const auto& gain : result.ResultCharaBonds)
            text << gain->CharaBondData->CharaId << ": " << gain->CharaBondData->SubPoint << ", "
                 << gain->RealAddSubPoint << " of " << gain->RequestAddSubPoint << "; ";
        EXPECT_EQ(text.str(), gains);
        // The caller's bond must stay at 80, since the calculation reports the new total in its
        // result only.
        EXPECT_EQ(setting.WorldLayerBonds[0]->MainPoint, 80);
    }
}
