/*
 * Shows a place's name and banner picture, and hands the place's record on when the banner is
 * tapped.
 */
#include "kit/coast/WorldMapBanner.hpp"

#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapBanner)

void WorldMapBanner::Initialize(const Ref<const MstWorldMapEventPlaceRecord>& eventPlace)
{
    UIUtil::SetDisplay(this, true);
    UIUtil::SetText(_name, eventPlace->DisplayName);
    _banner->OnTapBanner = {this, [this, eventPlace] { OnTapBanner(eventPlace); }};
    const auto show = [this](const Ref<const Picture>& picture)
    {
        if (!picture)
            return;
        _banner->Initialize(picture, true);
        UIUtil::SetDisplay(_name, true);
    };
    // Initialize can run again for another place, so the earlier load is let go before LoadState
    // is overwritten.
    _loadInfo.Unload();
    _loadInfo.LoadState = SpriteManager::GetHomeBannerImage(eventPlace->BannerId, {this, show});
}

} // namespace App
