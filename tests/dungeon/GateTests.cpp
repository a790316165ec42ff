/*
 * Checks which foes are reported as called when a run is taken up again with some of its switches
 * already turned. The gate starts the event "opening", which chains to "calls", and that one names
 * the foe 9.
 */
#include "dungeon/core/DungeonCore.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "records/user/dungeon_run.hpp"
#include "tests/Main.hpp"
#include "tests/OpenScene.hpp"

using namespace App;

TEST(Gates, WhomTheyCalledIsThereAgainWhenTheRunGoesOn)
{
    OpenScene(R"([
        {"name": "Core", "DungeonCore": {"prefabs": {}, "eventPrefabs": {}}},
        {"name": "Hall", "DungeonMap": {"DungeonModelRoot": "Hall", "GimmickRoot": "Hall", "DoorObjectList": ["Gate"], "serializeEventList": [
            {"EventType": "Nop", "Guid": "opening", "RTNOP": {"ChainEventGUIDArray": ["calls"]}},
            {"EventType": "EnemyPop", "Guid": "calls", "RTEnemyPop": {"EnemySymbolNoList": [9]}}
        ]}},
        {"name": "Gate", "DungeonDoorObject": {"OpenSwichFlag": 3, "onEventGUID": "opening"}}
    ])");
    FrameLoop::RunFrame();
    DungeonExploringData run;
    // The gate's flag is 3, so 1 covers only one of its two bits and calls nobody, while 3 covers
    // both.
    for (const auto& [turned, called] : {std::pair(0, std::vector<int64_t>()), {1, {}}, {3, {9}}})
    {
        run.GimmickSwitchBit = turned;
        EXPECT_EQ(DungeonCore::Instance()->SetupGimmickInfo(run), called) << turned;
    }
    Scene::Clear();
}
