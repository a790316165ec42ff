#pragma once
#include "data/rules/dungeon/DungeonLotterySetting.hpp"

namespace Shared::CalcDungeonLotteryTreasure
{

// What the chests hold and how they look. Every chest draws, also one that the run then leaves out.
List<Ref<TreasureData>> TreasureLottery(const DungeonLotterySetting& setting);

} // namespace Shared::CalcDungeonLotteryTreasure
