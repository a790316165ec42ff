/*
 * Fills an endless grid with the layers the player has reached. Initialize gathers the layers and
 * the dungeon data of their maps up front, and OnUpdateItem later hands them to whichever cell the
 * grid asks for.
 */
#include "map/layers/LayerSelectDialogContent.hpp"

#include "engine/ComponentClass.hpp"
#include "hub/map/StoryMaps.hpp"
#include "records/master/map.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(LayerSelectDialogContent)

void LayerSelectDialogContent::Initialize(const LayerSelectMapIcon::OnTapMapIcon& onTapMapIcon, int64_t currentLayerId)
{
    _onTapMapIcon = onTapMapIcon;
    _reachedLayerRecordList = Hub<StoryMaps>()->GetReachedWorldLayerRecord();
    // Removed before the grid gets its count, so that a grid index is also an index into this
    // list.
    std::erase_if(_reachedLayerRecordList, [](const auto& layer) { return layer->TutorialFlag >= 1; });
    for (const auto& layer : _reachedLayerRecordList)
        for (const auto& map : Hub<StoryMaps>()->GetLayerMaps(layer->Id))
            _mapIconData[map] = GetLayerSelectDungeonData(*map);
    if (_reachedLayerRecordList.empty())
        return;

    _endlessGrid->SetMaxItemCount(int(_reachedLayerRecordList.size()), false);
    _endlessGrid->OnUpdateItem().AddListener({this, &LayerSelectDialogContent::OnUpdateItem});
    const auto current =
        std::ranges::find(_reachedLayerRecordList, currentLayerId, [](const auto& layer) { return layer->Id; });
    // Starts at the first layer if the current one isn't listed, as with a tutorial layer.
    _endlessGrid->Focus(current == _reachedLayerRecordList.end() ? 0 : int(current - _reachedLayerRecordList.begin()));
}

void LayerSelectDialogContent::OnUpdateItem(int index, SceneObject* cell)
{
    const auto item = cell->Get<LayerSelectItem>();
    // The sign is tested before the cast, which would turn -1 into a huge index.
    if (item && index >= 0 && size_t(index) < _reachedLayerRecordList.size())
        item->Initialize(_reachedLayerRecordList[size_t(index)], _onTapMapIcon, _mapIconData);
}

} // namespace App
