/*
 * Copies the tuning table into a map by category and type and answers from that copy, so until
 * Initialize has run every value is 0.
 */
#include "dungeon/run/DungeonActionParamData.hpp"

#include "data/master/MasterdataAccessor.hpp"

namespace App
{

using Category = MstDungeonActionParamCategoryEnum;

void DungeonActionParamData::Initialize()
{
    _values.clear();
    // The first row for a category and type wins; 150 in the table becomes 1.5.
    for (const auto& row : Master().Get<MstDungeonActionParamRecord>())
        _values.try_emplace({row.Category, row.Type}, FixedValueInt64::OfHundredths(row.ParamValue));
}

FixedValueInt64 DungeonActionParamData::GetParameter(Category category, MstDungeonActionParamTypeEnum type) const
{
    const bool isBlow = category == Category::DashAttack || category == Category::NormalAttack;
    const auto found = _values.find({isBlow ? category : Category::Common, type});
    return found == _values.end() ? FixedValueInt64() : found->second;
}

} // namespace App
