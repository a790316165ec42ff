/*
 * Works out what things cost, as items with a kind, an id and a count, and whether a player can
 * pay. The functions read recipes and settings from the design data and build new items through
 * PriceOf; CanPay then compares such a list with what GetPossession finds. Nothing is taken from
 * the player here.
 */
#include "data/rules/item/Prices.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/event/EventGachas.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "records/master/common.hpp"
#include "records/master/event.hpp"
#include "records/master/gacha.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/settings.hpp"
#include "records/master/spirit.hpp"
#include "records/master/story_tour.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

// Takes enums as well as plain ids. Each call makes a new item, so the functions below may still
// add to its count or set its event.
template <class Id>
Ref<ItemModel> PriceOf(MstItemTypeEnum type, Id id, int64_t count)
{
    return MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = int64_t(id), .ItemCount = count});
}

Ref<ItemModel> Coppers(int64_t count) { return PriceOf(MstItemTypeEnum::BasicItem, MstBasicItemIdEnum::Gold, count); }

} // namespace

// Each price is compared by itself, so a list should name an item only once: with 100 held, two
// entries of 60 would both pass. An empty list can be paid by anyone.
bool CanPay(const Prices& prices, const QueryContext& context)
{
    return std::ranges::all_of(
        prices, [&context](const auto& price) { return GetPossession(context.User(), price) >= price->ItemCount; });
}

// ---- weapons and their stones

Prices GetUpgradeCosts(const List<Ref<const MstWeaponUpgradeRecipeRecord>>& recipes)
{
    using Recipe = MstWeaponUpgradeRecipeRecord;
    auto costs = Prices::Empty();
    const auto add = [&](MstItemTypeEnum type, auto id, int64_t Recipe::* count)
    {
        // The entry starts at 0 and then grows by each recipe, so 100 and 250 gold become one
        // price of 350. It stays in the list even at 0, which keeps five entries in a fixed order.
        costs.push_back(PriceOf(type, id, 0));
        for (const auto& recipe : recipes)
            costs.back()->ItemCount += FieldOf(recipe, count);
    };
    add(MstItemTypeEnum::BasicItem, MstBasicItemIdEnum::Gold, &Recipe::Gold);
    add(MstItemTypeEnum::WeaponMaterial, MstWeaponMaterialEnum::Blue, &Recipe::BlueCount);
    add(MstItemTypeEnum::WeaponMaterial, MstWeaponMaterialEnum::Green, &Recipe::GreenCount);
    add(MstItemTypeEnum::WeaponMaterial, MstWeaponMaterialEnum::Red, &Recipe::RedCount);
    add(MstItemTypeEnum::WeaponMaterial, MstWeaponMaterialEnum::Yellow, &Recipe::YellowCount);
    return costs;
}

Prices GetStoneCosts(const MstMagicStoneGenerateRecipeRecord* recipe, int64_t count, const MasterdataAccessor& master)
{
    auto costs = Prices::Empty();
    // An empty list passes CanPay, so whether there is a recipe has to be checked apart from the
    // price.
    if (!recipe)
        return costs;
    for (const auto& row : master.Get<MstItemSetRecord>().Each(recipe->ConsumeItemSetId))
    {
        // Rows without a kind or an id name nothing that could be paid.
        if (row.ItemType == MstItemTypeEnum::Invalid || row.ItemId <= 0)
            continue;
        // Rows for the same item are merged, as CanPay needs it. With a count of 4, rows of 2 and
        // 3 give 8 and then 20.
        const auto same = std::ranges::find_if(
            costs, [&row](const auto& cost) { return cost->ItemType == row.ItemType && cost->ItemId == row.ItemId; });
        if (same == costs.end())
            costs.push_back(PriceOf(row.ItemType, row.ItemId, row.ItemCnt * count));
        else
            (*same)->ItemCount += row.ItemCnt * count;
    }
    return costs;
}

Ref<ItemModel> GetMeltingPrice(const MstMagicStoneRecycleRecipeRecord& recipe) { return Coppers(recipe.ConsumeGold); }

// ---- spirits

int64_t GetFeedingGold(const ItemModel& material, const MasterdataAccessor& master)
{
    // Whatever isn't a spirit material is looked up as a material for the maximum level. The gold
    // in the row is for one piece; at 50 each, 4 pieces cost 200.
    const int64_t each = material.ItemType == MstItemTypeEnum::SpiritMaterial
        ? FieldOf(GetSpiritMaterialRecord(&material, master), &MstSpiritMaterialRecord::NeedGold)
        : FieldOf(GetSpiritAddMaxLvMaterial(&material, master), &MstSpiritAddMaxLvMaterialRecord::NeedGold);
    return each * material.ItemCount;
}

Prices GetEvolutionCosts(const SpiritData& spirit, int64_t step, const MasterdataAccessor& master)
{
    auto costs = Prices::Empty();
    // A step without an evolution has no costs at all, not even gold.
    const auto evolution = GetEvolutionOfStep(spirit, master, step);
    if (!evolution)
        return costs;
    for (const auto& material :
        master.Get<MstSpiritEvolutionMaterialSetRecord>().Each(evolution->NeedEvolutionMaterialSetId))
        costs.push_back(PriceOf(material.ItemType, material.ItemId, material.ItemCnt));
    // Gold isn't in the material set but in the evolution's row, and comes last.
    costs.push_back(Coppers(evolution->NeedGold));
    return costs;
}

// ---- draws

Ref<ItemModel> GetDrawPrice(const MstGachaSetRecord& set, const MasterdataAccessor& master)
{
    const auto entry = master.Get<MstGachaEntryRecord>().Get(set.EntryId);
    switch (FieldOf(entry, &MstGachaEntryRecord::PayType))
    {
    // A ticket belongs to the set, so its id is the set's, and one is enough whatever UseCount
    // says.
    case MstGachaPayTypeEnum::GachaTicket: return PriceOf(MstItemTypeEnum::GachaTicket, set.Id, 1);
    case MstGachaPayTypeEnum::PayGem:
        return PriceOf(MstItemTypeEnum::BasicItem, MstBasicItemIdEnum::PayGem, entry->UseCount);
    // Free gems are the price for all other pay types, and also when the set has no entry, which
    // is why UseCount is read through FieldOf.
    default:
        return PriceOf(
            MstItemTypeEnum::BasicItem, MstBasicItemIdEnum::FreeGem, FieldOf(entry, &MstGachaEntryRecord::UseCount));
    }
}

Ref<ItemModel> GetBoxPrice(const MstEventGachaRecord& box, int64_t lotCount, const MasterdataAccessor& master)
{
    // Points for all lots together: 10 points a lot make 50 for 5 lots.
    const auto price = PriceOf(MstItemTypeEnum::EventItem, box.EventType, box.UsePoint * lotCount);
    // PriceOf sets no event, but event items are held by type and event, so it must be added
    // before the price is compared with what the player has.
    price->EventId = FieldOf(GetStoryTourRecord(&box, master), &MstStoryTourRecord::Id);
    return price;
}

// ---- fights

int64_t GetContinuePrice(int64_t continueCount, const MasterdataAccessor& master)
{
    // The price rises in step with the count: at a setting of 10 gems, a count of 1 costs 10 and a
    // count of 3 costs 30. A count of 0 is free.
    const auto price =
        GetRecord(master.Get<MstCommonSettingParamRecord>(), MstCommonSettingTypeEnum::BattleContinueCostGem);
    return continueCount * FieldOf(price, &MstCommonSettingParamRecord::LongParam1);
}

} // namespace Shared
