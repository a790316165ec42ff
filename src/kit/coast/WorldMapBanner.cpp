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
        if (picture)
            _banner->Initialize(picture, true);
    };
    _load = SpriteManager::GetHomeBannerImage(eventPlace->BannerId, {this, show});
}

void WorldMapBanner::WhenDestroyed()
{
    if (_load)
        _load->Unload();
    QelComponent::WhenDestroyed();
}

} // namespace App
