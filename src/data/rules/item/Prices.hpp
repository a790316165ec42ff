// What the player's wishes take. The screens show these prices and the server takes them: nobody else works one out.
// Three have their own place: exchanges rise (MstShopExchangeExtensions), stamina has a price for each time of the day
// (StaminaOfPlayer), and stars go by the coat (StarsOfFate).
#pragma once
#include "data/rules/QueryContext.hpp"
#include "records/master/event_names.hpp"
#include "records/master/gacha_names.hpp"
#include "records/master/magic_stone_names.hpp"
#include "records/master/weapon_names.hpp"
#include "records/user/gear_names.hpp"
#include "records/user/item_model_names.hpp"

namespace Shared
{

using Prices = List<Ref<ItemModel>>;

bool CanPay(const Prices& prices, const QueryContext& context = {});

// Upgrades of weapons, one after the other: coppers, then the four colours of scrap, also those that none is needed of.
// The server is asked for each by itself, so together they cost their sum.
Prices GetUpgradeCosts(const List<Ref<const MstWeaponUpgradeRecipeRecord>>& recipes);
// Stones that are made so many times, one entry for each item; and the coppers for a melting.
Prices GetStoneCosts(const MstMagicStoneGenerateRecipeRecord* recipe, int64_t count = 1,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
Ref<ItemModel> GetMeltingPrice(const MstMagicStoneRecycleRecipeRecord& recipe);

// The coppers that are paid beside what a spirit eats, or what raises its cap. `material` is either, with its count.
int64_t GetFeedingGold(const ItemModel& material, const MasterdataAccessor& master = MasterdataAccessor::Instance());
// Materials, then coppers; empty for a step that there isn't.
Prices GetEvolutionCosts(
    const SpiritData& spirit, int64_t step, const MasterdataAccessor& master = MasterdataAccessor::Instance());

// One press, whether it draws once or ten times. Free gems stand for any.
Ref<ItemModel> GetDrawPrice(
    const MstGachaSetRecord& set, const MasterdataAccessor& master = MasterdataAccessor::Instance());
Ref<ItemModel> GetBoxPrice(const MstEventGachaRecord& box, int64_t lotCount,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());

int64_t GetContinuePrice(int64_t continueCount,
    const MasterdataAccessor& master = MasterdataAccessor::Instance()); // in gems, for all of them

} // namespace Shared
