/*
 * Keeps stamina as the moment at which it will be full, plus whatever lies above the maximum, so
 * that it refills without being written. Reading works out the amount from the clock, and
 * ChangeStamina turns a gain or a loss back into a new moment. The recover command buys points on
 * top of that, with gems or as a free recovery, and counts them by the day. Player experience is
 * raised here too, level by level.
 */
#include "server/game/Stamina.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/player/MstStaminaRecordExtensions.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/player.hpp"
#include "records/protocol/home.hpp"
#include "records/user/item.hpp"
#include "records/user/profile.hpp"
#include "server/game/Items.hpp"

#include <algorithm>

namespace Server
{

// `DispUserExp` is the progress inside the current level, not the total. With totals of 0, 100 and
// 250 for levels 1 to 3, a player at level 1 with 90 who gets 200 has 290, pays 100 and then 150,
// and stands at level 3 with 40.
void AddPlayerExp(Command& command, int64_t exp)
{
    ProfileData& profile = command.ChangeProfile();
    const auto levels = command.Master().Get<MstUserLevelSettingRecord>();
    const auto needed = [&levels](int32_t lv) // from that level to the next
    {
        const auto from = levels.Get(lv), to = levels.Get(lv + 1);
        return from && to ? to->TotalPoint - from->TotalPoint : 0;
    };
    profile.DispUserExp += exp;
    // At the last level there is no next record and `needed` gives 0. Without the first test the
    // loop would never end there, since any progress is at least 0.
    while (needed(profile.UserLv) > 0 && profile.DispUserExp >= needed(profile.UserLv))
        profile.DispUserExp -= needed(profile.UserLv++);
    profile.NextUserExp = needed(profile.UserLv);
    if (!profile.NextUserExp)
        profile.DispUserExp = 0; // nobody rises above the last level
}

namespace
{

// Checks the whole wish before anything is spent: the count, the day's limit, the points and the
// price in gems all have to match what the server works out itself.
void Recover(Command& command, const ProtocolStaminaRecoverRequest& request, ProtocolStaminaRecoverResponse&)
{
    const MstStaminaTypeEnum type = request.StaminaType;
    const auto row = GetRecord(command.Master().Get<MstStaminaRecord>(), type);
    const bool isPossible = row && 0 < request.recoveryCount && request.recoveryCount <= row->StaminaOverflowMax
        && (row->StaminaRecoverCountPerDay < 0 // as often as the player likes
            || GetRecoverRemainCount(type, command.Context()) > 0) // the day's last one may be large
        && request.recoveryPoint == request.recoveryCount * row->RecoverPoint
        && CanRecover(type, request.recoveryPoint, command.Context());
    // `isFree` is read before anything changes, because it also decides at the end which of the
    // two counters goes up.
    const int32_t count = isPossible ? int32_t(request.recoveryCount) : 0;
    const bool isFree = type == MstStaminaTypeEnum::Main && RemainUseFreeRecover(command.Context());
    // Gems are taken only at the right price, and stamina is raised only once they have been
    // taken.
    if (!isPossible || request.useGemCount != GetUseGemAmount(type, count, command.Context())
        || !TakeGems(command, request.useGemCount) || !ChangeStamina(command, type, request.recoveryPoint))
        return command.Refuse("not so much, or not at that price");

    // Has to run before the new time is set. Otherwise yesterday's counts would be stamped with
    // today's date and go on counting against today's limit.
    ForgetOldRecoveries(command);
    // Read again here, so that the copy has the stamina just added and the counters just cleared.
    // A copy made earlier would undo both.
    const auto stamina = MakeRef<StaminaData>(*GetStaminaData(type, command.Context()));
    (isFree ? stamina->FreeRecoverCount : stamina->StaminaRecoverCount) += count;
    stamina->StaminaLastRecoverTime = command.Now();
    command.Change(&UserData::Staminas, stamina);
}

} // namespace

int64_t StaminaOf(const Command& command, MstStaminaTypeEnum type)
{
    return GetCurrentStamina(type, command.Context());
}

// A negative `change` spends, a positive one adds. Nothing is written when the player has no
// record of that type or would fall below 0. A gain may pass the maximum: with a maximum of 100, a
// result of 120 is kept as full with an overflow of 20.
bool ChangeStamina(Command& command, MstStaminaTypeEnum type, int64_t change)
{
    const auto row = GetRecord(command.Master().Get<MstStaminaRecord>(), type);
    const auto held = row ? GetStaminaData(&command.User(), row->Id) : nullptr;
    const int64_t after = StaminaOf(command, type) + change;
    if (!held || after < 0)
        return false;
    const auto stamina = MakeRef<StaminaData>(*held);
    const int64_t cap = GetMaxStamina(command.Master(), type, command.User().Profile->UserLv);
    stamina->OverflowStamina = std::max<int64_t>(after - cap, 0);
    // With a maximum of 100 and 300 seconds a point, spending 10 from full sets the refill to 3000
    // seconds from now. If it was refilling already, spending 5 moves the old moment 1500 seconds
    // later, and a gain moves it nearer.
    if (after >= cap)
        stamina->StaminaRefillTime = command.Now();
    else if (held->StaminaRefillTime <= command.Now()) // it was full
        stamina->StaminaRefillTime = command.Now() + Span{(cap - after) * row->RecoverTime * TicksPerSecond};
    else
        stamina->StaminaRefillTime =
            held->StaminaRefillTime - Span{change * row->RecoverTime * TicksPerSecond}; // a point half done stays so
    command.Change(&UserData::Staminas, stamina);
    return true;
}

void MendStaminas(Command& command)
{
    // A refill moment too far ahead makes the amount negative, and ChangeStamina would then refuse
    // to spend. With -30 left and a maximum of 100 the change is 130, which ends exactly at full.
    for (const MstStaminaRecord& row : command.Master().Get<MstStaminaRecord>())
        if (const int64_t left = StaminaOf(command, row.StaminaType); left < 0)
            ChangeStamina(command, row.StaminaType, GetMaxStamina(row.StaminaType, command.Context()) - left);
}

void ForgetOldRecoveries(Command& command)
{
    // Goes over a copy of the list, since Change writes to the player's staminas during the loop.
    // Records with both counters at 0 are left alone, so nothing is written for them.
    for (const auto& held : List<Ref<StaminaData>>(command.User().Staminas))
        if ((held->StaminaRecoverCount || held->FreeRecoverCount)
            && !SharedAppTimeUtil(command.Now()).IsTodayOrigin(held->StaminaLastRecoverTime))
        {
            const auto stamina = MakeRef<StaminaData>(*held);
            stamina->StaminaRecoverCount = stamina->FreeRecoverCount = 0;
            command.Change(&UserData::Staminas, stamina);
        }
}

void AddStaminaCommands(GameServer& game) { game.ForPlayers(Recover); }

} // namespace Server
