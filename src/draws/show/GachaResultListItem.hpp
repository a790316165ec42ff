#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/marks/RarityStarList.hpp"

namespace App
{

// A coat or a Glim that a draw has brought.
class GachaResultListItem final : public QelComponent
{
public:
    void Initialize(const ItemModel& item);

private:
    void Bind(SceneFields& fields) override;
    void ShowStyle(int64_t styleId);
    void ShowSpirit(int64_t spiritId);

    Handle<SceneObject> _style, _spirit;
    Handle<Image> _styleImage, _spiritImage;
    Handle<Label> _name;
    Handle<AttributionIcon> _attributionIcon;
    Handle<RarityStarList> _rarityStars;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
