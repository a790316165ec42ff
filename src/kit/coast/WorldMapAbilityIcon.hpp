#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "records/master/ability_panel_names.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// The patch that a quest opens in a coat's Lining.
class WorldMapAbilityIcon final : public QelComponent
{
public:
    void Initialize(const MstAbilityPanelSetRecord* panelSet);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_spriteContainer, _iconImage)); }

    Handle<SpriteContainer> _spriteContainer; // templates/ui/PanelPictures
    Handle<Image> _iconImage;
};

} // namespace App
