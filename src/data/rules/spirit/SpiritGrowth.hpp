// How spirits grow: levels up to a cap, which materials and limit breaks raise, and evolutions.
#pragma once
#include "data/rules/chara/CalcLvData.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/spirit_names.hpp"
#include "records/user/gear_names.hpp"

namespace Shared
{

Ref<const MstSpiritRecord> GetSpiritRecord(
    const SpiritData* spirit, const MasterdataAccessor& master = MasterdataAccessor::Instance());

// ---- levels

int32_t GetCurrentMaxLevel(const SpiritData* spirit, const MasterdataAccessor& master);
bool IsMaxLevel(const SpiritData* spirit, const MasterdataAccessor& master);
int64_t GetWholeExp(const SpiritData* spirit, const MasterdataAccessor& master); // since the first level
int64_t GetWholeExp(const SpiritData* spirit, const CalcLvData& level, const MasterdataAccessor& master);
int32_t GetCanGrowLimitLimitBreakMaxLevel(const MstSpiritRarityRecord* rarity);
// The highest level there is now, with all limit breaks and all materials that can be used.
int32_t GetCanGrowLimitMaxLv(const MstSpiritRecord* spirit, Time now, const MasterdataAccessor& master);
bool IsLimitMaxLv(const SpiritData* spirit, Time now, const MasterdataAccessor& master); // nothing raises it further

// ---- materials that raise the cap: the rows that started last count

Ref<const MstSpiritAddMaxLvMaterialRecord> GetRecord(
    const MasterTable<MstSpiritAddMaxLvMaterialRecord>& table, MstSpiritAddMaxLvMaterialTypeEnum materialType);
List<Ref<const MstSpiritAddMaxLvMaterialUsableRecord>> GetCurrentUsableRecordList(
    const MasterTable<MstSpiritAddMaxLvMaterialUsableRecord>& table, Time now);
int32_t GetCanGrowAddMaxLv(Time now, const MasterdataAccessor& master); // levels
bool IsMaxAddMaxLvCount(const SpiritData* spirit, Time now, const MasterdataAccessor& master);
int64_t GetCanAddMaxLvCount(const SpiritData* spirit, Time now, const MasterdataAccessor& master);

// ---- limit breaks and evolutions

bool IsMaxLimitBreakCount(const SpiritData* spirit);
bool IsLimitBreakable(const SpiritData* spirit, const QueryContext& context = {}); // another one like it can be spent
// The spirit once those were spent on it. It takes over their limit breaks, their experience and, as far as it may
// still have some, the materials that raised their caps.
Ref<SpiritData> GetLimitBroken(
    const SpiritData& spirit, const List<Ref<SpiritData>>& spent, Time now, const MasterdataAccessor& master);
bool IsMaxEvolution(const SpiritData* spirit);
bool IsEvolvable(const SpiritData* spirit, const QueryContext& context = {}); // the player can pay for it
Ref<const MstSpiritEvolutionRecord> GetEvolutionOfStep(
    const SpiritData& spirit, const MasterdataAccessor& master, int64_t step);

} // namespace Shared
