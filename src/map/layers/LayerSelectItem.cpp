/*
 * Fills one row of the town list: its number, place name and banner, and the icons of its two
 * maps. Initialize takes the layer's opened maps once and picks one by difficulty for each icon; a
 * difficulty that isn't opened gives null, which the icon shows as shut. Whether the harder map is
 * still held back is settled before either icon is filled, because that answer decides the badge
 * on both and the lock on the second.
 */
#include "map/layers/LayerSelectItem.hpp"

#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/map/MapMarks.hpp"
#include "hub/map/StoryMaps.hpp"
#include "records/master/map.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(LayerSelectItem)

namespace
{

using enum MstQuestDifficultyEnum;

// The harder map stays shut until the town's own map has shown how it opened.
bool WaitsForItsEffect(const MapData* challenge)
{
    return challenge && std::ranges::count(AppPrefs::GetNewOpenMapIdList(), challenge->MapId);
}

bool IsNew(const MapData* challenge)
{
    return challenge
        && (std::ranges::count(AppPrefs::GetNewMarkHardMap(), challenge->MapId)
            || MapMarks::IsPlayReserveHardcorePlaceEffect(challenge->MapId));
}

} // namespace

void LayerSelectItem::Initialize(const Ref<const MstWorldLayerRecord>& layer,
    const LayerSelectMapIcon::OnTapMapIcon& onTapMapIcon, const MapIconData& mapIconData)
{
    _layerNumText->Text = layer->NumberingName;
    _placeNameText->Text = layer->PlaceName;
    // Hidden before the request, so that a banner left from an earlier call isn't seen beside the
    // new name.
    UIUtil::SetDisplay(_layerImage, false);
    SpriteManager::SetScenarioCategoryBannerImage(_layerImage, layer->Id, _loadInfoLayerImage);

    const auto opened = Hub<StoryMaps>()->GetLayerMaps(layer->Id);
    const auto limited = Hub<StoryMaps>()->GetLimitedTimeDungeonMap();
    const auto find = [&](MstQuestDifficultyEnum difficulty)
    {
        const auto found = std::ranges::find(opened, difficulty, [](const auto& map) { return map->Difficulty; });
        return found == opened.end() ? nullptr : *found;
    };
    const auto show = [&](LayerSelectMapIcon* icon, const Ref<MapData>& map, bool isNew, bool isLock)
    {
        // A map without an entry gets an empty list.
        const auto data = mapIconData.find(map);
        // Both id and difficulty have to match a limited-time row; the null test comes first
        // because the lambda reads the map.
        const bool isLimited = map
            && std::ranges::any_of(limited,
                [&](const auto& row) { return row->Id == map->MapId && row->QuestDifficultyType == map->Difficulty; });
        icon->Initialize({.MapData = map,
                             .MapIconDataList = data == mapIconData.end() ? decltype(data->second)() : data->second,
                             .IsNewBadge = isNew,
                             .IsLimitedTimeBadge = isLimited,
                             .IsLock = isLock},
            onTapMapIcon);
    };
    const auto challenge = find(Challenge);
    const bool waits = WaitsForItsEffect(challenge);
    // While the harder map waits, the new badge sits on the town's own map and the harder icon is
    // locked without one. Once it no longer waits, the badge may appear on the harder icon
    // instead.
    show(_originIcon, find(Origin), waits, false);
    show(_challengeIcon, challenge, !waits && IsNew(challenge), waits);
    // A town with no such map in the master data shows no second icon at all, unlike one whose map
    // is merely shut.
    SetSceneObjectActive(_challengeIcon, GetMapRecord(layer, Master(), Challenge) != nullptr);
}

} // namespace App
