#pragma once
#include "core/App.hpp"

#include <cstdint>
#include <map>

namespace App
{

// What missions count on the way through a dungeon. The dungeon adds to it as things happen.
struct DungeonTotalizingData
{
    int32_t FirstAttackNum = 0;
    int32_t DashNum = 0;
    int32_t AutoRunNum = 0;
    int32_t GetHealItemNum = 0;
    int32_t RareEnemyDestoryNum = 0;
    int64_t GetGold = 0;
    int64_t BattlePower = 0; // the party's might when the run began
    std::map<int64_t, int32_t> SpiritMaterialTable;
    std::map<int64_t, int32_t> BlackAlternativeDestroyTable; // by enemy

    void Clear() { *this = {.BattlePower = BattlePower}; } // the party is still the same
};

} // namespace App
