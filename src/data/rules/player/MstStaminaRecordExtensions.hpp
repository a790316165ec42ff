// Stamina: the server keeps only the moment at which it is full again, and what lies above the cap.
#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/player_names.hpp"

#include <optional>

namespace Shared
{

int64_t GetId(const MasterTable<MstStaminaRecord>& table, MstStaminaTypeEnum staminaType); // 0 for none

// The cap. That of the main stamina grows with the player's level.
int64_t GetMaxStamina(
    const MasterdataAccessor& master, MstStaminaTypeEnum staminaType, std::optional<int32_t> userLv = {});
int64_t GetCurrentStamina(const MasterdataAccessor& master, MstStaminaTypeEnum staminaType, Time refillTime,
    Time nowTime, int64_t overFlowStamina, std::optional<int32_t> userLv = {});

// What the recovery costs that is number `count` of the day, from 1 on.
int32_t GetUseGemAmount(const MasterdataAccessor& master, int64_t recoverPattern, int32_t count);

} // namespace Shared
