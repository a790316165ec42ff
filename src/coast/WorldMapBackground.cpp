/*
 * Decides which stretches of the coast lie in the mist and plays its lifting. Initializing sorts
 * the opened places by area, sets each stretch to closed or open, and records those whose mist is
 * still to lift. The map then goes through that list, moves to the focus of each stretch and has
 * its animation played.
 */
#include "coast/WorldMapBackground.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WorldMapBackground)

using enum MstWorldMapAreaTypeEnum;

void WorldMapBackground::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_animationNorth, _animationEast, _animationWest, _northEmblem, _eastEmblem, _westEmblem));
}

void WorldMapBackground::Initialize(const List<int64_t>& openedPlaceIdList, const std::set<int64_t>& newOpenPlaceIdList)
{
    const auto& master = Master();
    std::map<Area, bool> areas; // whether all that is known there is new
    for (const int64_t id : openedPlaceIdList)
        if (const auto place = master.Get<MstWorldMapPlaceRecord>().Get(id))
        {
            // An entry starts as new and is kept when the area comes up again, so a single older
            // place settles it. With places 1 and 2 in the east and only 2 new, the east ends up
            // false and is simply open.
            auto& isNew = areas.emplace(GetArea(place, master), true).first->second;
            isNew &= newOpenPlaceIdList.contains(id);
        }
    _effectAreaList.clear();
    // This order is also the one in which the mist lifts.
    for (const Area area : {North, East, West})
    {
        const auto found = areas.find(area);
        const bool isPending = found != areas.end() && found->second;
        if (isPending)
            _effectAreaList.push_back(area);
        // A stretch that is about to open still starts closed, so that PlayInOut has something to
        // lift.
        UIUtil::PlaySafe(GetAnimation(area), found == areas.end() || isPending ? "Close" : "Open");
    }
}

SceneObject* WorldMapBackground::GetFocus(Area area) const
{
    return area == North ? _northEmblem : area == East ? _eastEmblem : area == West ? _westEmblem : nullptr;
}

ClipPlayer* WorldMapBackground::GetAnimation(Area area) const
{
    return area == North ? _animationNorth : area == East ? _animationEast : area == West ? _animationWest : nullptr;
}

Routine WorldMapBackground::PlayInOut(Area area)
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Open_NewArea);
    co_yield UIUtil::WaitForPlayAnimation(GetAnimation(area), "InOut");
}

} // namespace App
