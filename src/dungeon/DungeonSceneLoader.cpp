/*
 * Loads and unloads a run's map through one SceneLoader, kept as a member so that both calls work
 * on the same loader.
 */
#include "dungeon/DungeonSceneLoader.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "records/master/dungeon.hpp"

namespace App
{

Routine DungeonSceneLoader::LoadDungeon(int64_t dungeonId)
{
    const auto dungeon = Master().Get<MstDungeonRecord>().Get(dungeonId);
    // ScenePath is relative: "A/B" loads "Scenes/Dungeon/A/B".
    if (dungeon && !dungeon->ScenePath.empty())
        co_yield _loader.Load("Scenes/Dungeon/" + dungeon->ScenePath);
}

Routine DungeonSceneLoader::UnloadDungeon(SceneDefine::StaticScene activeStaticScene)
{
    co_yield _loader.Unload(SceneDefine::GetName(activeStaticScene));
}

} // namespace App
