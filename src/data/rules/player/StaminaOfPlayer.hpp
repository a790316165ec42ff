// Stamina as the player sees it: how much there is, when there is more, and what more costs.
#pragma once
#include "data/rules/QueryContext.hpp"
#include "records/master/player_names.hpp"
#include "records/user/item_names.hpp"

namespace Shared
{

Ref<StaminaData> GetStaminaData(MstStaminaTypeEnum staminaType, const QueryContext& context = {});
int64_t GetCurrentStamina(MstStaminaTypeEnum staminaType, const QueryContext& context = {});
int64_t GetMaxStamina(MstStaminaTypeEnum staminaType, const QueryContext& context = {});
Span GetRefillTime(MstStaminaTypeEnum staminaType, const QueryContext& context = {}); // below zero once it is full
Span GetOneRecoverTime(MstStaminaTypeEnum staminaType, const QueryContext& context = {}); // until the next point

// ---- recoveries for gems; of the main stamina some are free, by the player's rank of contribution

// Whether there is room for that much more; a voice is only bought back while some are missing.
bool CanRecover(MstStaminaTypeEnum staminaType, int64_t points, const QueryContext& context = {});
int64_t GetRecoverRemainCount(MstStaminaTypeEnum staminaType, const QueryContext& context = {}); // today
// -1 when they aren't possible: free ones have to be used up first.
int32_t GetUseGemAmount(MstStaminaTypeEnum staminaType, int32_t recoverCount, const QueryContext& context = {});
int64_t RemainingFreeRecoveries(const QueryContext& context = {}); // until the next day's first login
bool RemainUseFreeRecover(const QueryContext& context = {});
bool CanUseFreeRecover(int32_t recoverCount, const QueryContext& context = {});

} // namespace Shared
