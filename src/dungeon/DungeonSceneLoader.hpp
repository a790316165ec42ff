#pragma once
#include "core/SceneLoader.hpp"

namespace App
{

// The map of a run, which is a scene beside that of its system.
class DungeonSceneLoader final : public Tracked
{
public:
    Routine LoadDungeon(int64_t dungeonId); // nothing for a dungeon without a map
    Routine UnloadDungeon(SceneDefine::StaticScene activeStaticScene); // which becomes the active one

private:
    SceneLoader _loader;
};

} // namespace App
