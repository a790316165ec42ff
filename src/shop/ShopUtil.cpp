/*
 * Works out what a refill of a stamina would cost, give and leave, and whether it is possible, and
 * tells whether an exchange is paid in star dust. Nothing here changes the player's data.
 */
#include "shop/ShopUtil.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/player.hpp"
#include "records/master/shop.hpp"
#include "records/user/item.hpp"

namespace App
{

std::optional<ShopUtil::ApRecoverStatus> ShopUtil::GetApRecoverStatus(
    MstStaminaTypeEnum staminaType, int32_t recoverCount, const QueryContext& context)
{
    using enum ApRecoverStatus::Status;
    const auto row = GetRecord(context.Master.Get<MstStaminaRecord>(), staminaType);
    if (!row || !GetStaminaData(staminaType, context))
        return {};
    const auto held = [&](MstBasicItemIdEnum gem)
    { return GetPossession(context.User(), MstItemTypeEnum::BasicItem, int64_t(gem)); };
    // Both kinds pay for a refill, so they count together.
    const int64_t gems = held(MstBasicItemIdEnum::FreeGem) + held(MstBasicItemIdEnum::PayGem);

    ApRecoverStatus status{.StaminaType = staminaType, .RecoverAp = row->RecoverPoint * recoverCount};
    status.AfterAp = GetCurrentStamina(staminaType, context) + status.RecoverAp;
    // Only the main stamina can be free.
    status.IsFree = staminaType == MstStaminaTypeEnum::Main && RemainUseFreeRecover(context);
    status.AfterGem = gems;
    // Returns before a price is set: UseGem stays 0 and AfterGem is all the player holds.
    if (status.IsFree && !CanUseFreeRecover(recoverCount, context))
    {
        status.CheckStatus = FreeCountOver;
        return status;
    }
    status.UseGem = GetUseGemAmount(staminaType, recoverCount, context);
    status.AfterGem -= status.UseGem;
    // Overflow outranks a shortage, so nobody is sent to buy gems for a refill that wouldn't fit.
    // With 30 gems and a cost of 50, AfterGem is -20 and the status ShortageGem.
    if (!CanRecover(staminaType, status.RecoverAp, context))
        status.CheckStatus = StaminaOverflow;
    else
        status.CheckStatus = gems < status.UseGem ? ShortageGem : Available;
    return status;
}

bool ShopUtil::IsStarDustExchange(const MstShopExchangeRecord* record, const MasterdataAccessor& master)
{
    // A null record, or one without an item row, gives false.
    const auto row = record
        ? master.Get<MstShopExchangeItemRecord>().Find([&](const auto& item) { return item.Id == record->Id; })
        : nullptr;
    return row && row->NeedItemType == MstItemTypeEnum::BasicItem
        && row->NeedItemId == int64_t(MstBasicItemIdEnum::StarDust);
}

} // namespace App
