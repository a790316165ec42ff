#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/player_names.hpp"
#include "records/master/shop_names.hpp"

#include <optional>

// What the shop asks before it offers something.
namespace App::ShopUtil
{

// Refilling a stamina, so many steps at once.
struct ApRecoverStatus
{
    enum class Status
    {
        Uninitialized,
        Available,
        ShortageGem,
        StaminaOverflow,
        CountLimit, // no more today; the dialog finds that out
        FreeCountOver
    };

    MstStaminaTypeEnum StaminaType{};
    bool IsFree = false; // a gift of the player's contribution rank
    int64_t UseGem = 0, AfterGem = 0;
    int64_t RecoverAp = 0, AfterAp = 0;
    Status CheckStatus = Status::Uninitialized;
};

// None for a stamina that the player doesn't have.
std::optional<ApRecoverStatus> GetApRecoverStatus(
    MstStaminaTypeEnum staminaType, int32_t recoverCount, const QueryContext& context = {});

// The first row of an exchange tells for all of them.
bool IsStarDustExchange(const MstShopExchangeRecord* record, const MasterdataAccessor& master);

} // namespace App::ShopUtil
