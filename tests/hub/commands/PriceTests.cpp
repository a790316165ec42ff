/*
 * Checks that the price a player is shown is the amount the matching request takes away. Each
 * Purchase pairs a function that works out the Prices from the rules with one that sends the
 * request, and a single test runs them all, each from the same rich player. The price and the
 * possessions have to be read before the request is sent, because the purchase changes the user
 * data that both are read from.
 */
#include "core/time/TimeUtil.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/item/Prices.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/event.hpp"
#include "records/master/gacha.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/player.hpp"
#include "records/master/shop.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

// Both ids also stand as plain numbers in Rich, as the StyleId and the EventId, and have to be
// changed there as well.
constexpr int64_t Pilot = 1101000, Ferry = 2001;

// Somebody who can pay for anything, and has paid for some before.
constexpr const char* Rich = R"({"Seed": 1, "Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}],
    "BasicItems": [{"ItemId": 20, "ItemCount": 9000}, {"ItemId": 40, "ItemCount": 90000}, {"ItemId": 50, "ItemCount": 900}],
    "Weapons": [{"StockIdx": 101, "UniqueIdx": 101, "WeaponId": 6001, "Grade": 1, "UpgradeCnt": 2}],
    "Spirits": [{"StockIdx": 201, "UniqueIdx": 201, "SpiritId": 40003, "Lv": 1, "NextExp": 50, "InitRarityWhenAcquisition": 3}],
    "WeaponMaterials": [{"MaterialId": 1, "CurrentCnt": 500}], "WeaponUpgradeSupports": [{"SupportItemId": 1, "CurrentCnt": 2}],
    "Monoliths": [{"MonolithId": 180001, "CurrentCnt": 9}],
    "SpiritMaterials": [{"MaterialId": 1, "CurrentCnt": 9}, {"MaterialId": 3, "CurrentCnt": 9}],
    "SpiritAddMaxLvMaterials": [{"MaterialId": 1, "CurrentCnt": 9}],
    "MagicStoneDatas": [{"MagicStoneId": 210002, "Count": 3}],
    "StarOfFates": [{"StyleId": 1101000, "StarOfFateCount": 900}],
    "EventItems": [{"EventType": 20, "EventId": 2001, "ItemCount": 900}],
    "Exchanges": [{"ExchangeId": 92000001, "SubId": 3, "ExchangedCount": 2}]}})";

// Several callers dereference the row at once, so the id must exist in the master data.
template <class Row>
Ref<const Row> RowOf(int64_t id)
{
    return MasterdataAccessor::Instance().Get<Row>().Get(id);
}

Prices One(MstItemTypeEnum type, int64_t id, int64_t count)
{
    return {MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id, .ItemCount = count})};
}
Prices Coppers(int64_t count) { return One(MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::Gold), count); }
int64_t FeedingGold(MstItemTypeEnum type, int64_t id, int64_t count)
{
    return GetFeedingGold({.ItemType = type, .ItemId = id, .ItemCount = count});
}
// Needs Id and SubId together to find the row. Rich has already exchanged 2 of this very item, so
// the 9 asked for here are not the first, and the price has to take that into account.
ShopExchangeData Shelf(int64_t count)
{
    return {MasterdataAccessor::Instance().Get<MstShopExchangeItemRecord>().Find(
                [](const auto& item) { return item.Id == 92000001 && item.SubId == 3; }),
        count};
}

struct Purchase
{
    const char* Name;
    // A plain function pointer, so the lambdas in the table can't capture anything; what a price
    // depends on comes through user or the constants above.
    Prices (*Shown)(const UserData& user); // as the screen has it
    CommandCase::Call Send;
};

// Only the items that Shown lists are compared with what was taken: "a steady hand" names the one
// support item and nothing else.
const std::vector<Purchase> Purchases = {
    {"an upgrade", [](const UserData&) { return GetUpgradeCosts({RowOf<MstWeaponUpgradeRecipeRecord>(3)}); },
        [](DataManager& hub) { return hub.SendWeaponUpgrade(101, 3, false, nullptr); }},
    {"a steady hand", [](const UserData&) { return One(MstItemTypeEnum::WeaponUpgradeSupport, 1, 1); },
        [](DataManager& hub) { return hub.SendWeaponUpgrade(101, 103, true, nullptr); }},
    {"food for a Glim",
        [](const UserData&)
        {
            // Both kinds of food go into one price. As two entries of gold, each would be compared
            // with the whole sum taken, and neither would match.
            return Coppers(FeedingGold(MstItemTypeEnum::SpiritMaterial, 1, 2)
                + FeedingGold(MstItemTypeEnum::SpiritMaterial, 3, 1));
        },
        [](DataManager& hub) { return hub.SendSpiritUpgrade(201, {{1, 2}, {3, 1}}); }},
    {"a higher cap",
        [](const UserData&) { return Coppers(FeedingGold(MstItemTypeEnum::SpiritAddMaxLvMaterial, 1, 2)); },
        [](DataManager& hub) { return hub.SendSpiritAddMaxLv(201, 1, 2); }},
    {"a Glim that grows", [](const UserData& user) { return GetEvolutionCosts(*Shared::GetSpiritData(&user, 201), 1); },
        [](DataManager& hub) { return hub.SendSpiritEvolution(201, 1); }},
    {"glass that is rolled",
        [](const UserData&) { return GetStoneCosts(RowOf<MstMagicStoneGenerateRecipeRecord>(92000001), 3); },
        [](DataManager& hub) { return hub.SendMagicStoneGenerate(92000001, 3); }},
    {"glass that is melted",
        [](const UserData&) { return Prices{GetMeltingPrice(*RowOf<MstMagicStoneRecycleRecipeRecord>(92000001))}; },
        [](DataManager& hub)
        {
            // One window is handed in three times, which the Count of 3 in Rich just covers.
            const auto window = MakeRef<MagicStoneData>(MagicStoneData{.MagicStoneId = 210002, .Count = 3});
            return hub.SendMagicStoneRecycle(92000001, {window, window, window});
        }},
    {"a draw", [](const UserData&) { return Prices{GetDrawPrice(*RowOf<MstGachaSetRecord>(3))}; },
        [](DataManager& hub) { return hub.SendGacha(3, false); }},
    {"some of the lucky box",
        [](const UserData&) { return Prices{GetBoxPrice(*RowOf<MstEventGachaRecord>(Ferry), 4)}; },
        [](DataManager& hub) { return hub.SendEventGachaOpen(Ferry, 4); }},
    {"what becomes cheaper", [](const UserData&) { return Prices{Shelf(9).Need.ItemModel}; },
        [](DataManager& hub) { return hub.SendShopExchange(Shelf(9)); }},
    {"a star",
        [](const UserData& user)
        {
            return One(
                MstItemTypeEnum::StarOfFate, Pilot, GetCurrentNeedStarOfFate(GetStyleData(&user, Pilot)).NeedCount);
        },
        [](DataManager& hub) { return hub.SendUseStarOfFateForRarityBreak(Pilot, 4); }},
    {"Breath, twice",
        [](const UserData&)
        {
            return One(MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::FreeGem),
                GetUseGemAmount(MstStaminaTypeEnum::Main, 2));
        },
        [](DataManager& hub)
        {
            const auto row =
                GetRecord(MasterdataAccessor::Instance().Get<MstStaminaRecord>(), MstStaminaTypeEnum::Main);
            // The points are doubled here, but the gems are not: GetUseGemAmount is given the 2
            // and returns the price of both refills.
            return hub.SendStaminaRecover(
                MstStaminaTypeEnum::Main, 2 * row->RecoverPoint, GetUseGemAmount(MstStaminaTypeEnum::Main, 2), 2, {});
        }},
};

class PriceTest : public CommandTest
{
};

} // namespace

TEST_F(PriceTest, WhatTheScreenShowsIsWhatTheServerTakes)
{
    for (const auto& [name, shown, send] : Purchases)
    {
        SCOPED_TRACE(name);
        // Begins anew for each purchase, so that nothing spent or gained by one row changes the
        // price or the possessions of the next.
        Begin(Rich);
        const Prices prices = shown(_hub->User());
        std::vector<int64_t> held;
        int64_t sum = 0;
        for (const auto& price : prices)
        {
            held.push_back(GetPossession(&_hub->User(), price));
            sum += price->ItemCount;
        }
        // An empty list or a price of zero would pass the loop below without anything being
        // compared.
        EXPECT_GT(sum, 0);
        Finish(send(*_hub));
        EXPECT_EQ(LastResCode(), 1);
        // held[i] belongs to prices[i]. The difference must be exact: of 9000 gems, a price of 20
        // has to leave 8980.
        for (size_t i = 0; i < prices.size(); ++i)
            EXPECT_EQ(held[i] - GetPossession(&_hub->User(), prices[i]), prices[i]->ItemCount) << prices[i]->ItemId;
    }
}
