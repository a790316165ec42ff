#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "records/master/map.hpp"

#include <map>
#include <set>

namespace App
{

// The stretches of the coast. One of which the player knows no place lies in the mist, which lifts once. The south is
// home: it never does.
class WorldMapBackground final : public QelComponent
{
public:
    using Area = MstWorldMapAreaTypeEnum;

    void Initialize(const List<int64_t>& openedPlaceIdList, const std::set<int64_t>& newOpenPlaceIdList);
    const std::vector<Area>& GetEffectArea() const { return _effectAreaList; } // whose mist is about to lift
    SceneObject* GetFocus(Area area) const; // null for one without a middle
    Routine PlayInOut(Area area);

private:
    void Bind(SceneFields& fields) override;
    ClipPlayer* GetAnimation(Area area) const;

    Handle<ClipPlayer> _animationNorth, _animationEast, _animationWest; // "Close", "Open", "InOut"
    Handle<SceneObject> _northEmblem, _eastEmblem, _westEmblem;
    std::vector<Area> _effectAreaList;
};

} // namespace App
