#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/player_style_names.hpp"
#include "records/user/chara_names.hpp"

namespace Shared
{

// The rarity now, from the one at the start and the breaks, stars or evolutions since.
constexpr int64_t CalcRarityId(int64_t initRarity, int64_t steps) { return initRarity + steps; }
int64_t CalcRarityId(const MasterTable<MstPlayerStyleRecord>& table, const PlayerStyleData* style); // 0 for none
constexpr int32_t PartsOfRarityBreak = 6; // in which the last star can be had

int64_t GetDefaultHeroStyle(const MasterdataAccessor& master); // the hero who starts; 0 for none
int64_t GetMaxRarity(const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
List<Ref<const MstPlayerRarityGrowthRecord>> GetRarityGrowthRecordList(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
int64_t GetDefaultImageId(const MstPlayerStyleRecord* style, const MasterdataAccessor& master, int64_t rarityId);

} // namespace Shared
