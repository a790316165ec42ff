/*
 * Checks that two models that begin to idle in the same frame are at different moments of the
 * clip, and that asking for the idle again does not start it over.
 */
#include "art/models/ObjectPoolManager.hpp"
#include "battle/figures/CharacterModel.hpp"
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/battle/BattleTest.hpp"
#include "tests/Frames.hpp"
#include "tests/Parse.hpp"

using namespace App;

TEST_F(BattleTest, NobodyBreathesInStep)
{
    Clock::Start(true);
    Shelf::Start();
    // Every path yields the same looping clip of two seconds, so a difference in time cannot come
    // from the clips.
    Shelf::Make = [](const std::string& path)
    { return std::vector{Asset(path, ParseClip(R"({"loop": true, ".": {"at": [[0, [0, 0, 0]], [2, [0, 1, 0]]]}})"))}; };
    const auto motions = ActorModelUtil::GetEnemyMainMotionPaths(Crab);
    for (const auto& motion : motions)
        ObjectPoolManager::Instance()->LoadCharaMotion(motion.Path);
    Shelf::Open();
    RunFrames(5);

    std::array<CharacterModel, 2> crabs;
    for (CharacterModel& crab : crabs)
    {
        crab.Create(new SceneObject("Crab"), ParseTemplate(R"({"name": "Model", "ClipPlayer": {}})"), motions);
        crab.PlayIdle(0.2f);
    }
    const auto* left = crabs[0].Find(crabs[0].GetAnimStateName(MstMotionMainTypeEnum::Idle));
    const auto* right = crabs[1].Find(crabs[1].GetAnimStateName(MstMotionMainTypeEnum::Idle));
    ASSERT_TRUE(left && right);
    RunSeconds(0.5f);
    EXPECT_GT(std::abs(left->Time - right->Time), 0.01);

    const double before = left->Time;
    // The first crab idles already, so its time must not jump, not even to blend.
    crabs[0].PlayIdle(0.2f); // goes on
    EXPECT_EQ(left->Time, before);
    Scene::Clear();
}
