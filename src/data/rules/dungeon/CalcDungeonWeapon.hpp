#pragma once
#include "data/rules/dungeon/DungeonLotterySetting.hpp"

#include <utility>

namespace Shared::CalcDungeonWeapon
{

// The grade of a weapon that the dungeon gives, and the key character to whom its highest grade is owed, 0 for nobody.
// Two draws, or none where there is only one grade.
std::pair<int64_t, int64_t> LotGrade(const DungeonLotterySetting& setting);

} // namespace Shared::CalcDungeonWeapon
