/*
 * Checks what the shops ask for and offer, what dismantled weapons yield and when a gacha is open.
 * Each test links several master tables by their ids, and the rule has to follow these links from
 * the record it is given. The gacha test also changes the player's data between calls, so its
 * checks depend on their order. Invalid input is answered in different ways: an exception for an
 * overflowing price, an absent list for a bad weapon, a result value for an unmet condition.
 */
#include "data/rules/common/RuleError.hpp"
#include "data/rules/shop/GachaUtil.hpp"
#include "data/rules/shop/MstShopExchangeExtensions.hpp"
#include "data/rules/weapon/CalcWeaponDismantle.hpp"
#include "records/master/common.hpp"
#include "records/master/gacha.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/shop.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(ShopExchange, GetsDearer)
{
    MasterdataAccessor master;
    Put<MstShopExchangeRecord>(master, {{.Id = 1, .ShopEventId = 9}});
    // The price depends on how many exchanges were made before: 10 each up to the fifth, 20 up to
    // the tenth, then 50 without an end, as the last row has no EndCount.
    Put<MstShopExchangeRateRecord>(master,
        {{.Id = 5, .SubId = 1, .BeginCount = 1, .EndCount = 5, .NeedCount = 10},
            {.Id = 5, .SubId = 2, .BeginCount = 6, .EndCount = 10, .NeedCount = 20},
            {.Id = 5, .SubId = 3, .BeginCount = 11, .NeedCount = 50}});
    const MstShopExchangeItemRecord item{
        .Id = 1, .SubId = 2, .NeedItemType = MstItemTypeEnum::EventItem, .NeedItemId = 3, .RateId = 5};
    using Case = std::tuple<int64_t, int64_t, int64_t>;
    // An order can cross several price bands. After 4 exchanges, 3 more cost 10 + 20 + 20 = 50;
    // after 9 they cost 20 + 50 + 50 = 120. The last case takes five at 20 and a billion at 50,
    // which exceeds 32 bits and would be far too slow if counted one by one.
    for (const auto& [made, asked, price] :
        {Case(0, 1, 10), {4, 3, 50}, {10, 2, 100}, {9, 3, 120}, {0, 0, 0}, {5, 1'000'000'005, 50'000'000'100}})
    {
        const auto cost = GetNeedItemModel(item, master, made, asked);
        EXPECT_EQ(cost->ItemCount, price) << made << " " << asked;
        // The event comes from the shop record, not from the item.
        EXPECT_EQ(cost->EventId, 9);
        EXPECT_EQ(cost->SubParamDic.at(EnumSubParamType::ExchangeSubId), "2");
    }
    // With 4 made before, the count itself overflows. From 0 it just fits, but the price does not,
    // and both must throw instead of wrapping round.
    EXPECT_THROW(GetNeedItemModel(item, master, 4, INT64_MAX), RuleError);
    EXPECT_THROW(GetNeedItemModel(item, master, 0, INT64_MAX), RuleError);
}

TEST(ShopExchange, FindsWhatAStyleCanBuy)
{
    const Time now = MakeTime(2026, 1, 1);
    MasterdataAccessor master;
    Put<MstPlayerStyleRecord>(master, {{.Id = 11, .CharaId = 1, .JoinOrderEnd = now}});
    // An end is inclusive to the tick: the first shop closed one tick ago and is left out, the
    // second closes exactly now and still sells.
    Put<MstShopExchangeRecord>(master,
        {{.Id = 1, .ShopExchangeType = MstShopExchangeTypeEnum::PPExchange, .End = now - Span{1}},
            {.Id = 2, .ShopExchangeType = MstShopExchangeTypeEnum::PPExchange, .End = now},
            {.Id = 3, .ShopExchangeType = MstShopExchangeTypeEnum::StyleExchange}});
    Put<MstShopExchangeItemRecord>(master,
        {{.Id = 2, .SubId = 1, .ItemId = 1, .NeedItemId = 12}, {.Id = 2, .SubId = 2, .ItemId = 1, .NeedItemId = 11},
            {.Id = 3, .SubId = 3, .ItemId = 11}});
    EXPECT_EQ(GetPPItemShopRecord(master, 1, now).size(), 2u);
    // Both rows of the open shop are for character 1, but only the second takes style 11 as its
    // price.
    EXPECT_EQ(GetPPItemShopRecordForStyle(master, 11, now)->SubId, 2);
    EXPECT_FALSE(GetPPItemShopRecordForStyle(master, 11, now + Span{1}));
    EXPECT_EQ(GetJoinOrderShopRecord(master, 11, now)->SubId, 3);
    // The third shop has no end of its own; here the style's JoinOrderEnd closes the offer.
    EXPECT_FALSE(GetJoinOrderShopRecord(master, 11, now + Span{1}));
}

TEST(WeaponDismantle, SumsMaterialsByKind)
{
    MasterdataAccessor master;
    Put<MstWeaponRarityRecord>(master,
        {{.Id = 1, .DismantleMaterialType = MstWeaponMaterialEnum::Red},
            {.Id = 2, .DismantleMaterialType = MstWeaponMaterialEnum::Blue},
            {.Id = 3, .DismantleMaterialType = MstWeaponMaterialEnum::Red}});
    // Results are written as text so that an absent list, "invalid", differs from an empty one,
    // and so that the order of the materials is compared too.
    const auto yield = [&](List<CalcWeaponDismantle::Setting> weapons)
    {
        std::string text;
        const auto items = CalcWeaponDismantle::GetResult(master, weapons);
        for (const auto& item : items)
            text += std::to_string(item->ItemId) + "x" + std::to_string(item->ItemCount) + " ";
        return items.IsAbsent() ? "invalid" : text;
    };
    // Ten upgrades give nothing, and no entry with a count of 0 appears.
    EXPECT_EQ(yield({{.WeaponId = 1, .Rarity = 1, .UpgradeCnt = 10}}), "");
    // The first and third weapon both yield Red and are merged into one entry of 3, though a Blue
    // one stands between them. Grade 3 alone gives the 3 Blue.
    EXPECT_EQ(yield({{.WeaponId = 1, .Rarity = 1, .UpgradeCnt = 11}, {.WeaponId = 1, .Rarity = 2, .Grade = 3},
                  {.WeaponId = 1, .Rarity = 3, .LimitBreakCount = 2}}),
        "3x3 1x3 ");
    // One weapon without an id spoils the whole request, even though the first would yield
    // something by itself.
    EXPECT_EQ(yield({{.WeaponId = 1, .Rarity = 1, .UpgradeCnt = 11}, {.Rarity = 2, .Grade = 3}}), "invalid");
    EXPECT_EQ(yield({}), "");
}

TEST(Gacha, AsksForTheChosenRoute)
{
    MasterdataAccessor master;
    Put<MstGachaRecord>(master, {{.Id = 1, .ConditionId = 1}, {.Id = 2}});
    Put<MstGachaConditionRecord>(master,
        {{.Id = 0},
            {.Id = 1,
                .ConditionType = MstGachaConditionTypeEnum::DestinyChoiceRoute,
                .WorldLayerId = 7,
                .DestinyRouteType = MstDestinyRouteTypeFlags::A}});
    Put<MstMapRecord>(master, {{.Id = 5, .WorldLayerId = 7, .QuestDifficultyType = MstQuestDifficultyEnum::Origin}});
    Put<MstWorldLayerRecord>(master, {{.Id = 7, .DestinyId = 70}});
    const auto result = [&](int64_t gachaId, const UserData* user)
    { return GachaUtil::GetGachaConditionResult(master, gachaId, user); };

    // A gacha that names no condition is open even without a player.
    EXPECT_EQ(result(2, nullptr), GachaConditionResult::Valid);
    // The world layer is judged before the route, and a missing player counts as one who has
    // cleared nothing.
    EXPECT_EQ(result(1, nullptr), GachaConditionResult::InvalidWorldLayer);
    UserData user;
    // Clearing the layer's map at the matching difficulty settles the first condition, so the
    // result moves on to the route, which has not been chosen yet.
    user.Maps = Records<MapData>({{.MapId = 5, .Difficulty = MstQuestDifficultyEnum::Origin, .Clear = true}});
    EXPECT_EQ(result(1, &user), GachaConditionResult::InvalidDestinyChoiceRoute);
    user.Destinys = Records<DestinyData>({{.DestinyId = 70, .SelectRouteType = MstDestinyRouteTypeFlags(3)}});
    EXPECT_EQ(result(1, &user), GachaConditionResult::InvalidDestinyChoiceRoute) << "both is another choice";
    // The flags must equal the wanted route; merely containing it, as the value 3 does, is not
    // enough.
    user.Destinys[0]->SelectRouteType = MstDestinyRouteTypeFlags::A;
    EXPECT_EQ(result(1, &user), GachaConditionResult::Valid);
    EXPECT_EQ(GetLotCount(MstGachaLotTypeEnum::None), 1);
}
