#pragma once
#include "core/SceneDefine.hpp"
#include "records/user/item_model_names.hpp"

namespace App
{

// Where the map of the coast opens: at a place that is there for a while, else at that of a quest. Without any it shows
// itself.
struct WorldMapEntry
{
    static constexpr auto Scene = SceneDefine::StaticScene::WorldMap;
    int64_t ForceOpenQuestId = 0;
    int64_t ClearQuestId = 0; // just won
    int64_t ForceOpenEventPlaceId = 0;
    List<Ref<ItemModel>> Rewards; // of the first time that it was won, to be told of
};

} // namespace App
