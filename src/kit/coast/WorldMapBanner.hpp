#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "engine/ui/Label.hpp"
#include "kit/marks/CommonBanner.hpp"
#include "records/master/map_names.hpp"

namespace App
{

// A place on the coast that is there for a while, as a banner beside the map.
class WorldMapBanner final : public QelComponent
{
public:
    Callback<void(Ref<const MstWorldMapEventPlaceRecord>)> OnTapBanner;

    void Initialize(const Ref<const MstWorldMapEventPlaceRecord>& eventPlace);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_banner, _name)); }

    Handle<CommonBanner> _banner;
    Handle<Label> _name;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
