#pragma once
#include "data/rules/dungeon/DungeonLotterySetting.hpp"

namespace Shared::CalcDungeonLotteryEnemy
{

constexpr int32_t MaxSpawnRate = 10'000;

// The enemies behind the symbols that spawn, then those of the dungeon's own battles, each with all that it drops.
List<Ref<EnemyData>> EnemyLottery(const DungeonLotterySetting& setting);

} // namespace Shared::CalcDungeonLotteryEnemy
