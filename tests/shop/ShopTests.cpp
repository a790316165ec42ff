#include "data/rules/player/StaminaOfPlayer.hpp"
#include "hub/shop/ShopExchangeData.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/player.hpp"
#include "records/master/shop.hpp"
#include "records/user/item.hpp"
#include "records/user/profile.hpp"
#include "records/user/progress.hpp"
#include "records/user/ranking.hpp"
#include "shop/exchange/ShopSort.hpp"
#include "shop/ShopUtil.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

constexpr int64_t Free = int64_t(MstBasicItemIdEnum::FreeGem), StarDust = int64_t(MstBasicItemIdEnum::StarDust);
const Time Now = MakeTime(2026, 1, 15, 12);

List<Ref<BasicItemData>> Purse(int64_t free, int64_t paid, int64_t starDust = 0)
{
    return Records<BasicItemData>({{.ItemId = MstBasicItemIdEnum::FreeGem, .ItemCount = free},
        {.ItemId = MstBasicItemIdEnum::PayGem, .ItemCount = paid},
        {.ItemId = MstBasicItemIdEnum::StarDust, .ItemCount = starDust}});
}

} // namespace

TEST(ShopExchangeData, StopsWhereThePriceChanges)
{
    MasterdataAccessor master;
    Put<MstShopExchangeRecord>(master, {{.Id = 1}});
    Put<MstShopExchangeRateRecord>(master,
        {{.Id = 5, .SubId = 1, .BeginCount = 1, .EndCount = 5, .NeedCount = 10},
            {.Id = 5, .SubId = 2, .BeginCount = 6, .EndCount = 10, .NeedCount = 20},
            {.Id = 5, .SubId = 3, .BeginCount = 11, .NeedCount = 30}, {.Id = 6, .SubId = 1, .BeginCount = 1}});
    const struct
    {
        const char* What;
        int64_t Limit, Rate, Made, Held, Asked;
        int64_t Selectable, PriceOfAll, Price, LastPrice, LeftBefore, LeftAfter;
    } cases[] = {
        {"two are left at this price", 20, 5, 3, 75, 1, 2, 20, 10, 10, 2, 1},
        {"only one can be paid", 20, 5, 3, 15, 1, 1, 10, 10, 10, 2, 1},
        {"the second step", 20, 5, 8, 75, 2, 2, 40, 40, 20, 2, 0},
        {"exactly enough", 20, 5, 0, 30, 3, 3, 30, 30, 10, 5, 2},
        {"not enough for one", 20, 5, 0, 9, 1, 0, 0, 10, 10, 5, 4},
        {"the row's limit comes first", 4, 5, 3, 75, 1, 1, 10, 10, 10, 1, 0},
        {"sold out", 20, 5, 20, 900, 3, 0, 0, 0, 30, 0, 0},
        {"no end", 0, 5, 10, 900, 2, 30, 900, 60, 30, -10, -12},
        {"nothing to pay", 0, 6, 0, 0, 1, 9999, 0, 0, 0, 0, -1},
    };
    for (const auto& [what, limit, rate, made, held, asked, selectable, priceOfAll, price, lastPrice, before, after] :
        cases)
    {
        SCOPED_TRACE(what);
        FakePlayer player;
        player.Data.BasicItems = Purse(0, 0, held);
        player.Data.Exchanges = Records<ExchangeData>({{.ExchangeId = 1, .SubId = 2, .ExchangedCount = made}});
        const ShopExchangeData data(MakeRef<MstShopExchangeItemRecord>(MstShopExchangeItemRecord{.Id = 1,
                                        .SubId = 2,
                                        .ItemCount = 1,
                                        .ExchangeLimit = limit,
                                        .NeedItemType = MstItemTypeEnum::BasicItem,
                                        .NeedItemId = StarDust,
                                        .RateId = rate}),
            asked, player.Context(master, Now));
        EXPECT_EQ(data.ExchangeLimit, selectable);
        EXPECT_EQ(data.NeedItemMaxCount, priceOfAll);
        EXPECT_EQ(data.NeedItemCount(), price);
        EXPECT_EQ(data.CurrentRate, lastPrice);
        EXPECT_EQ(data.BeforeExchangeCount, before);
        EXPECT_EQ(data.AfterExchangeCount, after);
        EXPECT_EQ(data.ExchangeNoLimit, limit == 0);
    }
}

TEST(ShopExchangeData, TheFirstTimeBringsMore)
{
    MasterdataAccessor master;
    Put<MstShopExchangeRateRecord>(master, {{.Id = 5, .SubId = 1, .BeginCount = 1, .EndCount = 3, .NeedCount = 10}});
    const auto row = MakeRef<MstShopExchangeItemRecord>(MstShopExchangeItemRecord{.Id = 1,
        .SubId = 2,
        .ItemType = MstItemTypeEnum::BasicItem,
        .ItemId = StarDust,
        .ItemCount = 4,
        .FirstExchangeBonusCount = 3,
        .NeedItemType = MstItemTypeEnum::BasicItem,
        .NeedItemId = Free,
        .RateId = 5});
    FakePlayer player;
    player.Data.BasicItems = Purse(30, 50);
    const auto ask = [&](int64_t made)
    {
        player.Data.Exchanges = Records<ExchangeData>({{.ExchangeId = 1, .SubId = 2, .ExchangedCount = made}});
        return ShopExchangeData(row, 2, player.Context(master, Now));
    };
    EXPECT_EQ(ask(0).Need.BeforeCount, 80) << "bought Pearls pay, too";
    EXPECT_EQ(ask(0).ExchangeItemCount(), 11);
    EXPECT_EQ(ask(1).ExchangeItemCount(), 8);

    ExpectErrors();
    const auto unpriced = ask(3);
    EXPECT_EQ(unpriced.ExchangeLimit, 0);
    EXPECT_EQ(unpriced.NeedItemCount(), 0);
    EXPECT_EQ(unpriced.ExchangeItemCount(), 0);
}

TEST(ShopUtil, TellsWhetherAStaminaCanBeRefilled)
{
    using enum MstStaminaTypeEnum;
    using enum ShopUtil::ApRecoverStatus::Status;
    MasterdataAccessor master;
    const auto stamina = [](int64_t id, MstStaminaTypeEnum type)
    {
        return MstStaminaRecord{.Id = id,
            .StaminaType = type,
            .RecoverPattern = 1,
            .RecoverPoint = 5,
            .StaminaMax = 10,
            .StaminaOverflowMax = 30,
            .StaminaRecoverCountPerDay = 5};
    };
    Put<MstStaminaRecord>(master, {stamina(1, Main), stamina(2, Rescue), stamina(3, SeasonChallenge)});
    Put<MstStaminaRecoverPatternRecord>(
        master, {{.Id = 1, .Count = 1, .UseStone = 10}, {.Id = 1, .Count = 2, .UseStone = 20}});
    Put<MstContributionEventRecord>(
        master, {{.Id = 1, .Start = MakeTime(2026, 1, 1), .End = MakeTime(2026, 2, 1), .ContributionRankSetting = 1}});
    const struct
    {
        const char* What;
        MstStaminaTypeEnum Type;
        int32_t FreeCount;
        int64_t Above, Gems; // what the player has beyond a full stamina of 10
        int32_t Count;
        ShopUtil::ApRecoverStatus::Status Status;
        int64_t UseGem, AfterGem;
    } cases[] = {
        {"exactly enough Pearls", Rescue, 0, 0, 30, 2, Available, 30, 0},
        {"one Pearl less", Rescue, 0, 0, 29, 2, ShortageGem, 30, -1},
        {"up to the brim", Rescue, 0, 15, 10, 1, Available, 10, 0},
        {"over it", Rescue, 0, 16, 10, 1, StaminaOverflow, 10, 0},
        {"of this one nobody has more than enough", SeasonChallenge, 0, 0, 10, 1, StaminaOverflow, 10, 0},
        {"a gift", Main, 2, 0, 7, 2, Available, 0, 7},
        {"more than was given", Main, 2, 0, 7, 3, FreeCountOver, 0, 7},
        {"gifts are for Breath alone", Rescue, 2, 0, 10, 1, Available, 10, 0},
    };
    for (const auto& [what, type, freeCount, above, gems, count, status, useGem, afterGem] : cases)
    {
        SCOPED_TRACE(what);
        Put<MstContributionRankSettingRecord>(master, {{.Id = 1, .FreeStaminaRecoverCount = freeCount}});
        FakePlayer player;
        player.Data.BasicItems = Purse(gems - gems / 2, gems / 2);
        player.Data.ContributionDatas = Records<ContributionData>({{.ContributionEventId = 1}});
        player.Data.Staminas = Records<StaminaData>({{.MstStaminaId = 1, .OverflowStamina = above},
            {.MstStaminaId = 2, .OverflowStamina = above}, {.MstStaminaId = 3, .OverflowStamina = above}});
        const auto found = ShopUtil::GetApRecoverStatus(type, count, player.Context(master, Now));
        ASSERT_TRUE(found);
        EXPECT_EQ(found->CheckStatus, status);
        EXPECT_EQ(found->UseGem, useGem);
        EXPECT_EQ(found->AfterGem, afterGem);
        EXPECT_EQ(found->RecoverAp, 5 * count);
        EXPECT_FALSE(ShopUtil::GetApRecoverStatus(Escape, 1, player.Context(master, Now)));
    }
}

TEST(ShopUtil, TheFirstRowTellsWhatAnExchangeTakes)
{
    MasterdataAccessor master;
    constexpr auto Basic = MstItemTypeEnum::BasicItem;
    Put<MstShopExchangeItemRecord>(master,
        {{.Id = 1, .SubId = 1, .NeedItemType = Basic, .NeedItemId = StarDust},
            {.Id = 1, .SubId = 2, .NeedItemType = Basic, .NeedItemId = Free},
            {.Id = 2, .SubId = 1, .NeedItemType = Basic, .NeedItemId = Free},
            {.Id = 2, .SubId = 2, .NeedItemType = Basic, .NeedItemId = StarDust},
            {.Id = 3, .SubId = 1, .NeedItemType = MstItemTypeEnum::EventItem, .NeedItemId = StarDust}});
    for (const auto& [id, expected] : {std::pair(1, true), {2, false}, {3, false}, {4, false}})
    {
        const MstShopExchangeRecord record{.Id = id};
        EXPECT_EQ(ShopUtil::IsStarDustExchange(&record, master), expected) << id;
    }
    EXPECT_FALSE(ShopUtil::IsStarDustExchange(nullptr, master));
}

TEST(ShopSort, SoldOutGoodsComeLast)
{
    using enum SortParam::Type;
    const auto chara = [](const char* name) { return MakeRef<MstCharaRecord>(MstCharaRecord{.SortName = name}); };
    const List<ShopSort::Item> goods = {
        {.Name = "b", .Id = 1, .Index = 1, .Priority = 1, .NeedNum = 5, .CharaRecord = chara("x")},
        {.Name = "a", .Id = 2, .Index = 2, .Priority = 1, .NeedNum = 9, .CharaRecord = chara("y")},
        {.Name = "", .Id = 3, .Index = 3, .Priority = 9, .NeedNum = 5},
        {.Name = "c", .Id = 4, .Index = 4, .Priority = 5, .Exchanged = true, .CharaRecord = chara("w")},
        {.Name = "a", .Id = 5, .Index = 5, .Priority = 0, .NeedNum = 1, .CharaRecord = chara("x")}};
    const struct
    {
        SortParam::Type Key;
        bool IsStarDust;
        std::string Ascending, Descending;
    } cases[] = {
        {Identifier, false, "51234", "32154"},
        {ExchangeNeedNum, false, "51324", "23154"},
        {AlphabeticalOrder, false, "25134", "15234"},
        {AlphabeticalOrder, true, "15234", "25134"},
        {Bond, false, "12354", "12354"},
    };
    for (const auto& [key, isStarDust, ascending, descending] : cases)
        for (const bool isAscending : {true, false})
        {
            auto sorted = goods;
            ShopSort::SortImpl({key, isAscending}, isStarDust, sorted);
            std::string order;
            for (const auto& item : sorted)
                order += std::to_string(item.Id);
            EXPECT_EQ(order, isAscending ? ascending : descending) << int(key) << isStarDust;
        }
}
