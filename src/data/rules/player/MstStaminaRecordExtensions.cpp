/*
 * Works out stamina from the cap and the time left until it's full, without a stored current
 * value. The main stamina takes its cap from the user's level, the others from their own row. The
 * price of a recovery is looked up separately.
 */
#include "data/rules/player/MstStaminaRecordExtensions.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/player/MstUserLevelSettingRecordExtensions.hpp"
#include "records/master/player.hpp"

namespace Shared
{

int64_t GetId(const MasterTable<MstStaminaRecord>& table, MstStaminaTypeEnum staminaType)
{
    const auto stamina = GetRecord(table, staminaType);
    return stamina ? stamina->Id : 0;
}

int64_t GetMaxStamina(const MasterdataAccessor& master, MstStaminaTypeEnum staminaType, std::optional<int32_t> userLv)
{
    if (staminaType == MstStaminaTypeEnum::Main)
        return GetMaxMainStamina(master.Get<MstUserLevelSettingRecord>(), userLv);
    const auto stamina = GetRecord(master.Get<MstStaminaRecord>(), staminaType);
    return stamina ? stamina->StaminaMax : 0;
}

int64_t GetCurrentStamina(const MasterdataAccessor& master, MstStaminaTypeEnum staminaType, Time refillTime,
    Time nowTime, int64_t overFlowStamina, std::optional<int32_t> userLv)
{
    const int64_t cap = GetMaxStamina(master, staminaType, userLv);
    // Only full stamina can have an overflow on top.
    if (refillTime <= nowTime)
        return cap + overFlowStamina;

    const auto stamina = GetRecord(master.Get<MstStaminaRecord>(), staminaType);
    // Also keeps the division below from dividing by 0.
    if (!stamina || stamina->RecoverTime < 1)
        return cap;
    const int64_t seconds = (refillTime - nowTime).Ticks / TicksPerSecond;
    // Rounds up, as a point still under way is missing. With 61 seconds left and a RecoverTime of
    // 60, (61 + 59) / 60 = 2 are missing.
    const int64_t missing = (seconds + stamina->RecoverTime - 1) / stamina->RecoverTime;
    return cap - missing;
}

int32_t GetUseGemAmount(const MasterdataAccessor& master, int64_t recoverPattern, int32_t count)
{
    const auto prices = master.Get<MstStaminaRecoverPatternRecord>().Each(recoverPattern);
    const MstStaminaRecoverPatternRecord* price = nullptr;
    // The row with the highest Count not above the given one: with rows for 1, 3 and 5, the fourth
    // recovery costs what row 3 says.
    for (const auto& row : prices)
        if (row.Count <= count && (!price || row.Count > price->Count))
            price = &row;
    return price ? price->UseStone : 0;
}

} // namespace Shared
