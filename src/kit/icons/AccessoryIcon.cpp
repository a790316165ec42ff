/*
 * Shows the picture of an accessory through the loading steps of LoadingIcon: Initialize requests
 * an id, Load starts the sprite and WhenLoaded shows the image only if there is a load state.
 */
#include "kit/icons/AccessoryIcon.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AccessoryIcon)

void AccessoryIcon::Initialize(int64_t accessoryId)
{
    if (accessoryId < 1)
    {
        UIUtil::SetDisplay(_iconImage->GetSceneObject(), false);
        _isInit = true;
        return;
    }
    Request(accessoryId);
    _isInit = true;
    Restart();
}

void AccessoryIcon::Load(int64_t accessoryId) { SpriteManager::SetAccessoryIcon(_iconImage, accessoryId, _loadInfo); }

void AccessoryIcon::WhenLoaded() { UIUtil::SetDisplay(_iconImage->GetSceneObject(), bool(_loadInfo.LoadState)); }

} // namespace App
