#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/spirit_names.hpp"
#include "records/user/gear_names.hpp"
#include "records/user/item_model_names.hpp"

namespace Shared
{

namespace CalcSpiritDismantle
{

// The materials into which spirits turn back, by the experience that they hold.
List<Ref<ItemModel>> CalcResult(const MasterdataAccessor& master, const List<Ref<SpiritData>>& spirits);

} // namespace CalcSpiritDismantle

// The materials of a spirit's next evolution; absent when there is none.
List<Ref<const MstSpiritEvolutionMaterialSetRecord>> GetSpiritEvolutionRecord(
    const MasterdataAccessor& master, int64_t spiritId, int64_t evolutionCnt);

int64_t GetMaxRarityId(const SpiritData* spirit);

} // namespace Shared
