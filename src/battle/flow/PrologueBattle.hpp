#pragma once
#include "hub/battle/BattleBasicData.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

// The player learns to fight there.
inline bool IsPrologueBattle(const BattleBasicData& setting)
{
    return setting.Tutorial >= MstTutorialTypeEnum::PrologueBattle01
        && setting.Tutorial <= MstTutorialTypeEnum::PrologueBattle03;
}

} // namespace App
