/*
 * Shows the picture that the sprite container holds under the panel set's name, and hides the
 * image when the container has none by that name.
 */
#include "kit/coast/WorldMapAbilityIcon.hpp"

#include "kit/marks/PanelPicture.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapAbilityIcon)

void WorldMapAbilityIcon::Initialize(const MstAbilityPanelSetRecord* panelSet)
{
    std::string picture;
    const bool isKnown = _spriteContainer->TryGetSprite(GetPanelSpriteContainerName(panelSet), picture);
    UIUtil::SetDisplay(_iconImage, isKnown);
    if (isKnown)
        _iconImage->Picture = picture;
}

} // namespace App
