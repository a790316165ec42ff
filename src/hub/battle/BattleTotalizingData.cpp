#include "hub/battle/BattleTotalizingData.hpp"

namespace App
{

int64_t BattleTotalizingData::SkillUnitData::GetDamageSum() const
{
    int64_t sum = 0;
    for (const auto& [skill, counts] : SkillCountDatas)
        sum += counts.Damage;
    return sum;
}

} // namespace App
