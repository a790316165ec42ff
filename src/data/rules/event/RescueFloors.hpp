#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/escape_names.hpp"
#include "records/master/rescue_names.hpp"
#include "records/user/gear_names.hpp"
#include "records/user/rescue_names.hpp"
#include "records/user/user_data_names.hpp"

namespace Shared
{

// The floors of all layers of a rescue.
List<Ref<const MstRescueLayerFloorRecord>> GetLayerFloorSet(
    const MstRescueRecord* rescue, const MasterdataAccessor& master);
int32_t GetRecommendLevel(const MstRescueLayerFloorRecord* floor, const MasterdataAccessor& master);
int32_t GetRecommendLevel(const MstEscapeDungeonSetRecord* course, const MasterdataAccessor& master);

// A layer or a course may ask for a quest; 0 asks for none.
bool IsEntryOpen(int64_t conditionId, const UserData& user, const MasterdataAccessor& master);
// Each layer also waits until the player has been through all floors of the easier one.
bool IsLayerOpen(const MstRescueLayerRecord& layer, const UserData& user, const MasterdataAccessor& master);

// The grade of a course for its time in milliseconds: the best one that allows as much.
MstEscapeClearRankTypeEnum GetEscapeClearRank(const MstEscapeDungeonSetRecord& course, int64_t clearTime);

// A gift of somebody who was brought up; equal ones are one with a sum.
void AddGift(List<Ref<RescueItemModel>>& gifts, const RescueItemModel& gift);

// What a spirit adds to the points, in per cent.
int64_t GetSpiritBonus(
    const MstRescueRecord* rescue, const MasterdataAccessor& master, int64_t spiritId, int32_t limitBreakCnt);

// How many of that spirit there are, each with the limits that it has broken.
int32_t CountWithLimitBreaks(const List<Ref<SpiritData>>& spirits, int64_t spiritId);
// What the spirits of a party do for an escape, in per cent: what its crystals are worth, and what their breath gains.
struct EscapeSpiritBonus
{
    int64_t Crystals = 100, Stamina = 0;
};
EscapeSpiritBonus GetEscapeSpiritBonus(
    int64_t eventId, const List<Ref<SpiritData>>& spirits, const MasterdataAccessor& master);

} // namespace Shared
