#pragma once
#include "hub/HubBase.hpp"
#include "records/master/common.hpp"
#include "records/master/map_names.hpp"
#include "records/master/quest_names.hpp"

#include <utility>

namespace App
{

// What is new on the maps. The marks stay on the device until the player has seen them.
class MapMarks : public virtual HubBase
{
public:
    // ---- the coast

    // Marks places that have opened and quests that can be played, each once. Gives the new quests.
    List<int64_t> CheckWorldQuestNewMark();

    // ---- the maps of the story

    Routine CheckMapOpen(); // has the server open what may open now, and marks it
    static int64_t GetFirstNewTown(); // the map of a town that the player hasn't seen yet; 0 for none
    // The key characters' dungeons and the Sin dungeons of this map that can be played since the last call.
    List<int64_t> CheckOpenKeySinPlace(int64_t currentMapId, MstQuestDifficultyEnum currentDifficulty);

    // The map's first hardcore place that is there for a time only, with that time; none and none without one.
    static std::pair<Ref<const MstMapPlaceRecord>, Ref<const MstPeriodRecord>> GetFirstHardcorePlaceRecord(
        int64_t mapId);
    void ReserveHardcorePlaceEffect(); // of places that aren't there now
    static bool IsPlayReserveHardcorePlaceEffect(int64_t mapId); // one of them is there again

private:
    static void MarkNewMap(const MstMapRecord* map);
    bool LacksPlace(const MapData& map) const;
};

} // namespace App
