#pragma once
#include "hub/event/RescueEvents.hpp"
#include "records/master/rescue.hpp"

namespace App
{

// How far down the player has been, and where to go on: worked out from design data and player, without any screen.
class RescueProgress
{
public:
    using LayerPlayData = RescueEvents::RescueLayerPlayData;

    explicit RescueProgress(int64_t rescueId);

    const List<Ref<const MstRescueLayerRecord>>& Layers() const { return _layers; } // the easiest first
    const std::vector<LayerPlayData>& PlayDatas() const { return _playDatas; } // one for each
    int64_t OpenLayerId() const { return _openLayerId; } // the one to go on with; 0 without any
    int64_t NextFloorIdx() const { return _nextFloorIdx; } // there

    int64_t GetFloorToChallenge(int64_t layerId) const; // which can be entered now; 0 for none
    int64_t GetCallingFloor() const; // whose calls matter to the player; 0 for none
    bool IsFirstClearDone(int64_t layerId) const; // nothing is given for it any more
    std::string GetFloorText(int64_t layerId) const; // "03/12"
    std::string GetLockText(size_t layer) const; // what opens it; empty for an open one

    // The best of what a floor gives the first time: Pearls, else a Glim, else an accessory.
    static Ref<ItemModel> GetFirstClearReward(const MstRescueLayerFloorRecord* floor);
    static bool IsCleared(RescueFloorClearState state);

private:
    const LayerPlayData* Find(int64_t layerId) const;

    List<Ref<const MstRescueLayerRecord>> _layers;
    std::vector<LayerPlayData> _playDatas;
    int64_t _openLayerId = 0, _nextFloorIdx = 0;
};

} // namespace App
