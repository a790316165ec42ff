#pragma once
#include "core/App.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "records/master/dungeon.hpp"

#include <map>

namespace App
{

// How blows and dashes are tuned, as the run has begun with it.
class DungeonActionParamData
{
public:
    void Initialize();
    // Of the two kinds of blows, else what holds for all; 0 for what the tables lack.
    FixedValueInt64 GetParameter(MstDungeonActionParamCategoryEnum category, MstDungeonActionParamTypeEnum type) const;

private:
    std::map<std::pair<MstDungeonActionParamCategoryEnum, MstDungeonActionParamTypeEnum>, FixedValueInt64> _values;
};

} // namespace App
