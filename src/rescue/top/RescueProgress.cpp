/*
 * Combines the layers and floors of the design data with the player's clear data to answer which
 * layer and floor come next, and why a layer is locked. The constructor takes the layers, their
 * play data and the next floor once, whereas the queries read the floors, the clear data and the
 * challenged layer anew. An object is therefore best made afresh after the player's data has
 * changed.
 */
#include "rescue/top/RescueProgress.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

namespace
{

auto GetFloors(int64_t layerId) { return GetLayerFloorRecords(Master().Get<MstRescueLayerFloorRecord>(), layerId); }

int64_t GetChallengedLayer() { return FieldOf(Hub()->User().RescuePlayingData, &RescuePlayingData::ChallengeLayerId); }

} // namespace

RescueProgress::RescueProgress(int64_t rescueId)
    : _layers(GetLayerRecords(Master().Get<MstRescueLayerRecord>(), rescueId)),
      _playDatas(Hub<RescueEvents>()->CreateLayerPlayDatas(rescueId, GetChallengedLayer())),
      _nextFloorIdx(FieldOf(Hub()->User().RescuePlayingData, &RescuePlayingData::ChallengeFloorId))
{
    // The first active layer is the open one; if none is active, it is the first in the list.
    const auto open = std::ranges::find(_playDatas, true, &LayerPlayData::IsActive);
    if (!_playDatas.empty())
        _openLayerId = (open == _playDatas.end() ? _playDatas.begin() : open)->LayerId;
    // Without a floor under challenge, the way starts at the first floor of the open layer. This
    // needs _openLayerId, so it comes after it.
    if (const auto floors = GetFloors(_openLayerId); _nextFloorIdx < 1 && !floors.empty())
        _nextFloorIdx = floors.front()->FloorIdx;
}

const RescueProgress::LayerPlayData* RescueProgress::Find(int64_t layerId) const
{
    const auto found = std::ranges::find(_playDatas, layerId, &LayerPlayData::LayerId);
    return found == _playDatas.end() ? nullptr : &*found;
}

bool RescueProgress::IsCleared(RescueFloorClearState state)
{
    // A RESETTED_CLEARED floor is passed over like a CLEARED one when the next floor is looked
    // for.
    return state == RescueFloorClearState::CLEARED || state == RescueFloorClearState::RESETTED_CLEARED;
}

// Goes on behind the last cleared floor of the layer: with 1 to 3 cleared it gives 4. With no
// layer under challenge, the first floor is given unless the layer is locked.
int64_t RescueProgress::GetFloorToChallenge(int64_t layerId) const
{
    const auto floors = GetFloors(layerId);
    const auto* layer = Find(layerId);
    if (floors.empty() || !layer)
        return 0;
    const int64_t first = floors.front()->FloorIdx, challenged = GetChallengedLayer();
    if (challenged < 1)
        return layer->IsLocked ? 0 : first;
    int64_t last = 0;
    // The last cleared entry wins, so this counts on the clear data being in floor order.
    for (const auto& floor : Hub<RescueEvents>()->GetRescueLayerClearDatas(layerId))
        if (IsCleared(floor->FloorClearState))
            last = floor->FloorId;
    if (last > 0)
        for (const auto& floor : floors)
            if (floor->FloorIdx > last)
                return floor->FloorIdx;
    // Reached when nothing in the layer is cleared, or when no floor lies behind the last cleared
    // one. The first floor is open then only if this is the layer under challenge, or if the
    // challenged one has been cleared.
    return challenged == layerId || Hub<RescueEvents>()->IsRescueLayerCleared(challenged) ? first : 0;
}

// Takes the first known floor of the open layer that isn't cleared. If all known ones are, it is
// the floor after them: 1 to 4 cleared gives 5, and no known floor gives 1, provided that the
// design data has such a floor.
int64_t RescueProgress::GetCallingFloor() const
{
    const auto known = Hub<RescueEvents>()->GetRescueLayerClearDatas(_openLayerId);
    for (const auto& floor : known)
        if (!IsCleared(floor->FloorClearState))
            return floor->FloorId;
    const int64_t next = known.empty() ? 1 : known.back()->FloorId + 1;
    const auto floor = GetLayerFloorRecord(Master().Get<MstRescueLayerFloorRecord>(), _openLayerId, next);
    return FieldOf(floor, &MstRescueLayerFloorRecord::FloorIdx);
}

// Works from the status first, then from the layer after this one, and counts floors only for the
// last layer. An unknown layer gives false.
bool RescueProgress::IsFirstClearDone(int64_t layerId) const
{
    const auto* layer = Find(layerId);
    if (!layer || layer->Status == RescueEvents::RescueLayerPlayStatus::Clear)
        return bool(layer);
    // Step serves as the index of the layer in _playDatas. If the next layer is open or cleared,
    // this one must have been finished before.
    if (size_t(layer->Step) + 1 < _playDatas.size())
    {
        const auto& next = _playDatas[size_t(layer->Step) + 1];
        return next.Status == RescueEvents::RescueLayerPlayStatus::Clear || !next.IsLocked;
    }
    const auto known = Hub<RescueEvents>()->GetRescueLayerClearDatas(layerId);
    // With no next layer to ask, each floor must have a state other than INVALID: 12 such entries
    // for 12 floors.
    return std::ranges::count_if(
               known, [](const auto& floor) { return floor->FloorClearState != RescueFloorClearState::INVALID; })
        == std::ssize(GetFloors(layerId));
}

std::string RescueProgress::GetFloorText(int64_t layerId) const
{
    const auto floors = GetFloors(layerId);
    const auto count = int64_t(floors.size());
    // Layers are compared by id, so ids have to rise in the order in which layers are played. One
    // beyond the open layer has nothing reached; one before it counts as complete, "12/12".
    if (layerId > _openLayerId)
        return Format("0/{0:D2}", {count});
    int64_t reached = count;
    if (layerId == _openLayerId)
    {
        const auto next = std::ranges::find(floors, _nextFloorIdx,
            [](const auto& floor) { return FieldOf(floor, &MstRescueLayerFloorRecord::FloorIdx); });
        // The place in the list counts, not FloorIdx itself: if the next floor is the third of 12,
        // the text is "03/12". A floor that isn't in the list gives "00/12".
        reached = next == floors.end() ? 0 : next - floors.begin() + 1;
    }
    return Format("{0:D2}/{1:D2}", {reached, count});
}

std::string RescueProgress::GetLockText(size_t layer) const
{
    using enum MstMessageTypeEnum;
    // The first layer has none above it to name, so it never gets a text.
    if (layer < 1 || layer >= _playDatas.size() || !_playDatas[layer].IsLocked)
        return {};
    const std::string& condition = _playDatas[layer].LockInfo;
    const std::string& above = _layers[layer - 1]->LayerName;
    if (condition.empty())
        return Message::Get(RescueLayerUnlockConditionOne, {above});
    // Once the layer above is cleared, only the other condition is left to tell; until then both
    // are named.
    if (_playDatas[layer - 1].Status == RescueEvents::RescueLayerPlayStatus::Clear)
        return condition;
    return Message::Get(RescueLayerUnlockConditionTwo, {above, condition});
}

Ref<ItemModel> RescueProgress::GetFirstClearReward(const MstRescueLayerFloorRecord* floor)
{
    using Test = bool (*)(const MstRewardRecord&);
    constexpr Test BestFirst[] = {[](const MstRewardRecord& reward)
        {
            return reward.ItemType == MstItemTypeEnum::BasicItem
                && reward.ItemId == int64_t(MstBasicItemIdEnum::FreeGem);
        },
        [](const MstRewardRecord& reward) { return reward.ItemType == MstItemTypeEnum::Spirit; },
        [](const MstRewardRecord& reward) { return reward.ItemType == MstItemTypeEnum::Accessory; }};
    const auto rewards = GetRescueFirstClearRewardAll(floor, Master());
    // The kinds are the outer loop, so the better kind wins wherever it stands: an accessory
    // listed before a Spirit still loses to it. Within a kind the first reward is taken.
    for (const Test isIt : BestFirst)
        for (const auto& reward : rewards)
            if (reward && isIt(*reward))
                return CreateItemModel(reward);
    return nullptr;
}

} // namespace App
