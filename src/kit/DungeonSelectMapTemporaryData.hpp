#pragma once
#include "core/SceneDefine.hpp"
#include "records/master/common.hpp"

namespace App
{

// Where the story map opens, for whoever sends the player there.
struct DungeonSelectMapTemporaryData
{
    static constexpr auto Scene = SceneDefine::StaticScene::DungeonSelectMap;
    int64_t InitMapId = 0, InitPlaceId = 0; // 0 for none
    MstQuestDifficultyEnum InitDifficulty = MstQuestDifficultyEnum::Origin;
    bool OpenQuestDetail = false; // of that place, once the map is ready
    bool DontPlayOpenMapEffect = false; // a new map waits until the player goes there
};

} // namespace App
