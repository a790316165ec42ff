/*
 * Declares the town row, which gives both of its map icons the same tap callback and finds their
 * places in a table that the caller keys by map.
 */
#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "map/layers/LayerSelectMapIcon.hpp"

#include <map>

namespace App
{

// A town in the list of all that the player has reached: templates/map/LayerRow.json
class LayerSelectItem final : public QelComponent
{
public:
    using MapIconData = std::map<Ref<MapData>, std::vector<LayerSelectDungeonData>>;

    void Initialize(const Ref<const MstWorldLayerRecord>& layer, const LayerSelectMapIcon::OnTapMapIcon& onTapMapIcon,
        const MapIconData& mapIconData);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_originIcon, _challengeIcon, _layerNumText, _placeNameText, _layerImage));
    }

    Handle<LayerSelectMapIcon> _originIcon, _challengeIcon;
    Handle<Label> _layerNumText, _placeNameText;
    Handle<Image> _layerImage;
    // Kept with the row because each banner request is made through it.
    SpriteManager::LoadInfo _loadInfoLayerImage;
};

} // namespace App
