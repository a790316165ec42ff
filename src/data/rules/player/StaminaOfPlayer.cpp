/*
 * Works out a player's stamina, the wait for more and the price of recoveries. It draws on the
 * MstStaminaRecord row of the type, the player's StaminaData, and the user and time in the
 * QueryContext. The current amount isn't stored: it is computed at each call from the refill time,
 * the overflow and the user's level. For the main stamina, free recoveries are looked at before
 * gems are priced.
 */
#include "data/rules/player/StaminaOfPlayer.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/rules/player/MstStaminaRecordExtensions.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/event.hpp"
#include "records/master/player.hpp"
#include "records/user/item.hpp"
#include "records/user/profile.hpp"

#include <optional>

namespace Shared
{

namespace
{

Ref<const MstStaminaRecord> RowOf(MstStaminaTypeEnum staminaType, const QueryContext& context)
{
    return GetRecord(context.Master.Get<MstStaminaRecord>(), staminaType);
}

// Empty without a user or a profile, which keeps an unknown level apart from level 0.
std::optional<int32_t> UserLv(const QueryContext& context)
{
    const UserData* user = context.User();
    return user && user->Profile ? std::optional(user->Profile->UserLv) : std::nullopt;
}

int32_t PaidToday(const StaminaData& stamina, const QueryContext& context)
{
    // The stored count belongs to the day of the last recovery. It isn't reset here, only read as
    // 0 once that day is over: 3 from yesterday count as 0 today.
    const bool isToday = SharedAppTimeUtil(context.Now()).IsTodayOrigin(stamina.StaminaLastRecoverTime);
    return isToday ? stamina.StaminaRecoverCount : 0;
}

} // namespace

Ref<StaminaData> GetStaminaData(MstStaminaTypeEnum staminaType, const QueryContext& context)
{
    return GetStaminaData(context.User(), GetId(context.Master.Get<MstStaminaRecord>(), staminaType));
}

int64_t GetCurrentStamina(MstStaminaTypeEnum staminaType, const QueryContext& context)
{
    const auto stamina = GetStaminaData(staminaType, context);
    return stamina ? GetCurrentStamina(context, staminaType, stamina->StaminaRefillTime, context.Now(),
                         stamina->OverflowStamina, UserLv(context))
                   : 0;
}

int64_t GetMaxStamina(MstStaminaTypeEnum staminaType, const QueryContext& context)
{
    return GetMaxStamina(context, staminaType, UserLv(context));
}

Span GetRefillTime(MstStaminaTypeEnum staminaType, const QueryContext& context)
{
    const auto stamina = GetStaminaData(staminaType, context);
    // A missing record gives a zero span, the same as stamina that fills up at this very moment.
    return stamina ? stamina->StaminaRefillTime - context.Now() : Span();
}

Span GetOneRecoverTime(MstStaminaTypeEnum staminaType, const QueryContext& context)
{
    const auto row = RowOf(staminaType, context);
    const int64_t seconds = GetRefillTime(staminaType, context).Ticks / TicksPerSecond;
    // With a RecoverTime of 300 and 700 seconds left, 700 % 300 gives 100 seconds to the next
    // point. Testing RecoverTime first keeps the modulo from dividing by zero.
    return row && row->RecoverTime > 0 && seconds > 0 ? Span{seconds % row->RecoverTime * TicksPerSecond} : Span();
}

bool CanRecover(MstStaminaTypeEnum staminaType, int64_t points, const QueryContext& context)
{
    const auto row = RowOf(staminaType, context);
    const int64_t current = GetCurrentStamina(staminaType, context);
    // The ceiling is the overflow maximum, and reaching it exactly is allowed: with 999, 990 + 9
    // fits and 990 + 10 doesn't.
    return row && current + points <= row->StaminaOverflowMax
        && (staminaType != MstStaminaTypeEnum::SeasonChallenge || current < row->StaminaMax);
}

int64_t GetRecoverRemainCount(MstStaminaTypeEnum staminaType, const QueryContext& context)
{
    const auto row = RowOf(staminaType, context);
    const auto stamina = GetStaminaData(staminaType, context);
    return row && stamina ? row->StaminaRecoverCountPerDay - PaidToday(*stamina, context) : 0;
}

int32_t GetUseGemAmount(MstStaminaTypeEnum staminaType, int32_t recoverCount, const QueryContext& context)
{
    constexpr int32_t Impossible = -1;
    const auto row = RowOf(staminaType, context);
    const auto stamina = GetStaminaData(staminaType, context);
    if (!row || !stamina)
        return Impossible;
    // While free recoveries remain, the whole request has to fit into them. With 2 left, asking
    // for 2 costs 0 and asking for 3 gives -1; free and paid ones aren't mixed.
    if (staminaType == MstStaminaTypeEnum::Main && RemainUseFreeRecover(context))
        return CanUseFreeRecover(recoverCount, context) ? 0 : Impossible;
    int32_t gems = 0;
    const int32_t done = PaidToday(*stamina, context);
    // Each recovery is priced by its place in the day. With 2 done and 3 asked for, the prices of
    // the 3rd, 4th and 5th are added up. The daily limit isn't tested here; GetRecoverRemainCount
    // tells what is left of it.
    for (int32_t count = done + 1; count <= done + recoverCount; ++count)
        gems += GetUseGemAmount(context.Master, row->RecoverPattern, count);
    return gems;
}

int64_t RemainingFreeRecoveries(const QueryContext& context)
{
    const auto rank = GetCurrentContributionRankSetting(context);
    const auto stamina = GetStaminaData(MstStaminaTypeEnum::Main, context);
    // FreeRecoverCount is taken as stored, with no test of the day like the one in PaidToday. The
    // result drops below zero if the rank grants fewer than were used, so callers compare with >
    // 0.
    return rank && stamina ? rank->FreeStaminaRecoverCount - stamina->FreeRecoverCount : 0;
}

bool RemainUseFreeRecover(const QueryContext& context) { return RemainingFreeRecoveries(context) > 0; }

bool CanUseFreeRecover(int32_t recoverCount, const QueryContext& context)
{
    // The first test matters for a recoverCount of 0: with nothing left, 0 >= 0 alone would pass.
    return RemainUseFreeRecover(context) && RemainingFreeRecoveries(context) >= recoverCount;
}

} // namespace Shared
