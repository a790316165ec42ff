/*
 * Prepares what a dungeon shows and clears it between runs. Models and effects that the master
 * tables name go into the object pool up front. Event models depend on the map instead:
 * LoadEventModel queues them on a batch loader, and SetupEventModel later hands the loaded
 * templates to the areas, so the loader has to finish between the two. Dramas are gathered from
 * the map's events and downloaded in one go.
 */
#include "art/models/ObjectPoolManager.hpp"
#include "assets/download/DownloadManager.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/events/kinds/StoryEvents.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonAreaEvent.hpp"
#include "dungeon/things/DungeonItemSpawn.hpp"
#include "records/master/dungeon_drop.hpp"

#include <algorithm>
#include <set>

namespace App
{

// The callback is added with this object as its owner. When it fires, both lists are emptied, so
// nothing from the last dungeon is found in the next.
FieldSpawning::FieldSpawning()
{
    const auto clear = [this]
    {
        EnemySpawns.clear();
        _itemObjectList.clear();
    };
    _onClearDungeonStart.Add({this, clear});
}

void FieldSpawning::LoadTreasureModel()
{
    for (const auto& model : Master().Get<MstTreasureModelRecord>())
        if (model.Id > 0)
            ObjectPoolManager::Instance()->LoadDungeonTreasure(model.Id);
}

void FieldSpawning::LoadDungeonVfx()
{
    // The row's own Id decides whether it counts, but the effect is loaded by its VfxId.
    for (const auto& effect : Master().Get<MstDungeonCharaCommonVfxRecord>())
        if (effect.Id > 0)
            ObjectPoolManager::Instance()->LoadVfx(effect.VfxId);
}

void FieldSpawning::LoadItemObject()
{
    for (const auto& kind : Master().Get<MstDungeonItemKindParamRecord>())
        if (kind.Id > 0)
            ObjectPoolManager::Instance()->LoadItemObject(kind.Id);
}

// ---- whoever stands where something happens

std::string FieldSpawning::GetEventModelPath(int64_t eventModelId)
{
    // An unknown id and a row without a path both give an empty string, which the callers take as
    // nothing to load. A ModelPath of "Gate" gives "3D/Dungeon/Prefab/EventModel/Gate".
    const auto model = Master().Get<MstDungeonEventModelRecord>().Get(eventModelId);
    return !model || model->ModelPath.empty() ? std::string() : "3D/Dungeon/Prefab/EventModel/" + model->ModelPath;
}

void FieldSpawning::LoadEventModel(BatchLoader& batchLoader) const
{
    // Areas may share a model: insert() reports true just for the first of them, so three areas
    // with model 5 queue one load. The map must be set before this is called.
    std::set<int64_t> asked;
    for (const auto& area : _dungeonMap->AreaEventList)
    {
        const std::string path = area ? GetEventModelPath(area->EventModelId) : std::string();
        if (!path.empty() && asked.insert(area->EventModelId).second)
            batchLoader.Load<Template>(path);
    }
}

void FieldSpawning::SetupEventModel(const BatchLoader& batchLoader)
{
    for (const auto& area : _dungeonMap->AreaEventList)
    {
        const std::string path = area ? GetEventModelPath(area->EventModelId) : std::string();
        // An area whose template was not found is left as it is.
        if (const auto model = path.empty() ? nullptr : batchLoader.Find<Template>(path))
            area->SetModel(model);
    }
}

Routine FieldSpawning::DownloadDramaResource()
{
    std::set<int64_t> stories;
    for (const auto& event : _dungeonMap ? _dungeonMap->EventList() : std::vector<Ref<EventRT_Base>>())
    {
        if (const auto* drama = dynamic_cast<const EventRT_Drama*>(event.get()))
            stories.insert(drama->DramaId);
        else if (const auto* random = dynamic_cast<const EventRT_RandomDrama*>(event.get()))
            stories.insert(random->RandomDramaId);
    }
    // Id 0 goes out before the emptiness test, so events that carry nothing but 0 start no
    // download.
    stories.erase(0);
    if (!stories.empty())
        co_yield DownloadManager::Instance()->DownloadDramaResource(stories);
}

// ---- what lies there

void FieldSpawning::AddDungeonItemObject(DungeonItemObject* object)
{
    const auto isIt = [object](const Handle<DungeonItemObject>& known) { return known == object; };
    // Null and objects already listed are ignored, so an object may be reported twice without
    // harm.
    if (object && std::ranges::none_of(_itemObjectList, isIt))
        _itemObjectList.push_back(object);
}

std::vector<Handle<DungeonItemSpawn>> FieldSpawning::GetItemSpawnList() const
{
    return _dungeonMap ? _dungeonMap->DungeonItemSpawnList : std::vector<Handle<DungeonItemSpawn>>();
}

} // namespace App
