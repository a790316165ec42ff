#include "hub/item/GemPurse.hpp"
#include "net/protocol/StoreReceipt.hpp"
#include "records/master/common.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/user/item.hpp"
#include "shop/pearls/AgeVerificationDialogContent.hpp"
#include "shop/pearls/ShopGemSaleList.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using enum MstPurchaseConditionTypeEnum;
using TimeLimit = ShopGemListItem::InitParameter::TimeLimit;

namespace
{

const Time Now = MakeTime(2026, 5, 20, 12), Never = MakeTime(2100, 1, 1);

constexpr int64_t Paid = int64_t(MstBasicItemIdEnum::PayGem), Free = int64_t(MstBasicItemIdEnum::FreeGem);

// A product of one Pearl, for sale.
MstPurchaseRecord Product(int64_t id, MstPurchaseRecord row = {})
{
    row.Id = id;
    row.OsType = 2;
    row.ProductId = "p" + std::to_string(id);
    row.ProductItemId = row.ProductItemId ? row.ProductItemId : 1;
    row.StartTime = MakeTime(2000, 1, 1);
    row.EndTime = row.EndTime.Ticks ? row.EndTime : Never;
    row.TermSeparateTime = MakeTime(2000, 1, 1);
    return row;
}

class GemShopTest : public testing::Test
{
protected:
    GemShopTest()
    {
        Put<MstRewardRecord>(_master,
            {{.Id = 1, .ItemId = Paid, .ItemType = MstItemTypeEnum::BasicItem, .ItemCnt = 42},
                {.Id = 2, .ItemId = Free, .ItemType = MstItemTypeEnum::BasicItem, .ItemCnt = 3}});
        Put<MstPurchaseProductItemRecord>(_master,
            {{.Id = 1, .SubId = 1, .RewardId = 1}, {.Id = 2, .SubId = 1, .RewardId = 1},
                {.Id = 2, .SubId = 2, .BonusFlag = 1, .RewardId = 2}});
    }
    ShopGemSaleList::SaleList Load(std::vector<MstPurchaseRecord> rows)
    {
        std::map<std::string, AppPurchase::Product> products;
        for (const auto& row : rows)
            if (row.ProductId != "p99") // which the store doesn't know
                products[GetStoreProductId(row.ProductId)].Price = "¥1";
        Put(_master, std::move(rows));
        return ShopGemSaleList::LoadGemShopSaleList(products, _player.Context(_master, Now));
    }

    MasterdataAccessor _master;
    FakePlayer _player;
};

} // namespace

TEST_F(GemShopTest, SellsAsOftenAsItMay)
{
    const struct
    {
        const char* What;
        MstPurchaseRecord Row;
        int64_t Bought, BoughtInTerm;
        Time LastTime;
        int64_t Left; // or -1: it isn't for sale
        TimeLimit Limit = TimeLimit::NoLimit;
    } cases[] = {
        {"no limit", {}, 900, 900, Now, 0},
        {"the last of three", {.LimitCount = 3}, 2, 2, Now, 1},
        {"none of three", {.LimitCount = 3}, 3, 3, Now, -1},
        {"one a month, had", {.PurchaseConditionType = MONTHLY, .PurchaseConditionParam = 1}, 5, 1,
            MakeTime(2026, 5, 1), -1},
        {"one a month, had in April", {.PurchaseConditionType = MONTHLY, .PurchaseConditionParam = 1}, 5, 1,
            MakeTime(2026, 4, 30, 23, 59, 59), 1},
        {"two a month, and five in all",
            {.PurchaseConditionType = MONTHLY, .PurchaseConditionParam = 2, .LimitCount = 5}, 5, 0,
            MakeTime(2026, 4, 1), -1},
        {"a week later", {.PurchaseConditionType = INTERVAL, .PurchaseConditionParam = 7}, 1, 1, MakeTime(2026, 5, 12),
            0},
        {"too early", {.PurchaseConditionType = INTERVAL, .PurchaseConditionParam = 7}, 1, 1, MakeTime(2026, 5, 19), 0,
            TimeLimit::UntilAvailable},
        {"until June", {.EndTime = MakeTime(2026, 6, 1)}, 0, 0, {}, 0, TimeLimit::SellByDate},
        {"it is over", {.EndTime = Now}, 0, 0, {}, -1},
        {"hidden", {.Hide = 1}, 0, 0, {}, -1},
        {"nothing in it", {.ProductItemId = 77}, 0, 0, {}, -1},
        {"terms that nobody knows", {.PurchaseConditionType = MstPurchaseConditionTypeEnum(9)}, 0, 0, {}, -1},
    };
    for (const auto& [what, row, bought, boughtInTerm, lastTime, left, limit] : cases)
    {
        SCOPED_TRACE(what);
        _player.Data.Purchases = Records<PurchaseData>({{.PurchaseId = 5,
            .PurchaseCount = bought,
            .PurchaseCountPerTerm = boughtInTerm,
            .LastVerifyDate = lastTime}});
        if (!bought)
            _player.Data.Purchases.clear();
        const auto list = Load({Product(5, row), Product(4)});
        ASSERT_EQ(list.size(), left < 0 ? 1u : 2u) << "the others stay";
        if (left < 0)
            continue;
        EXPECT_EQ(list[0].StockMax > 0 ? list[0].StockCount : 0, left);
        EXPECT_EQ(list[0].LimitType, limit);
    }
}

TEST_F(GemShopTest, ShowsEachProductOnceAndTheBestFirst)
{
    auto second = Product(7);
    second.ProductId = "p2";
    const auto list =
        Load({Product(1), Product(2), Product(3, {.ProductItemId = 2, .Priority = 5}), second, Product(99)});
    ASSERT_EQ(list.size(), 3u);
    EXPECT_EQ(list[0].PurchaseRecord->Id, 3);
    EXPECT_TRUE(list[0].IsBundleSale);
    EXPECT_EQ(list[0].IncludePayGemNum, 42);
    EXPECT_EQ(list[1].PurchaseRecord->Id, 2);
    EXPECT_EQ(list[2].PurchaseRecord->Id, 1);
}

TEST_F(GemShopTest, SellsForGemsWhatHasAPrice)
{
    Put<MstShopExchangeRecord>(_master,
        {{.Id = 1,
             .ShopExchangeType = MstShopExchangeTypeEnum::GemExchange,
             .ShopEventType = MstEventTypeEnum::Normal,
             .End = Never},
            {.Id = 2,
                .ShopExchangeType = MstShopExchangeTypeEnum::Exchange,
                .ShopEventType = MstEventTypeEnum::Normal,
                .End = Never}});
    Put<MstShopExchangeRateRecord>(_master, {{.Id = 5, .SubId = 1, .BeginCount = 1, .NeedCount = 1200}});
    const auto goods = [](int64_t shop, int64_t subId, int64_t limit, int64_t rate)
    {
        return MstShopExchangeItemRecord{.Id = shop,
            .SubId = subId,
            .ItemType = MstItemTypeEnum::BasicItem,
            .ItemId = int64_t(MstBasicItemIdEnum::Gold),
            .ItemCount = 5,
            .ExchangeLimit = limit,
            .NeedItemType = MstItemTypeEnum::BasicItem,
            .NeedItemId = Free,
            .RateId = rate,
            .End = Never};
    };
    Put<MstShopExchangeItemRecord>(
        _master, {goods(1, 1, 0, 5), goods(1, 2, 3, 5), goods(1, 3, 2, 5), goods(1, 4, 0, 6), goods(2, 1, 0, 5)});
    _player.Data.Exchanges = Records<ExchangeData>(
        {{.ExchangeId = 1, .SubId = 2, .ExchangedCount = 2}, {.ExchangeId = 1, .SubId = 3, .ExchangedCount = 2}});
    ExpectErrors(); // the one without a price is logged
    const auto list = ShopGemSaleList::LoadSpecialShopSaleList(_player.Context(_master, Now));
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].ExchangeRecord->SubId, 2);
    EXPECT_EQ(list[0].StockCount, 1);
    EXPECT_EQ(list[1].Price, "1,200");
    EXPECT_EQ(list[1].StockMax, 0);
}

TEST(AgeGroup, FollowsTheMonthlyLimits)
{
    using enum AgeConfirmationDialogContent::AgeGroup;
    MasterdataAccessor master;
    const auto groupOf = [&master](int64_t age) { return AgeConfirmationDialogContent::GetAgeGroup(age, master); };
    Put<MstPurchaseMonthlyLimitRecord>(master, {});
    EXPECT_EQ(groupOf(12), Child);
    EXPECT_EQ(groupOf(13), Teenager);
    EXPECT_EQ(groupOf(20), Adult);
    Put<MstPurchaseMonthlyLimitRecord>(master, {{.Id = 1, .Age = 15}, {.Id = 2, .Age = 17}});
    EXPECT_EQ(groupOf(15), Child);
    EXPECT_EQ(groupOf(16), Teenager);
    EXPECT_EQ(groupOf(18), Adult);
}

TEST(ShopDropdownAssist, KnowsWhatItsOptionsStandFor)
{
    ShopDropdownAssist<int> years;
    years.Initialize({1922, 1923, 1924});
    EXPECT_EQ(years.GetOptionDataList(), (std::vector<std::string>{"1922", "1923", "1924"}));
    EXPECT_EQ(years.GetRaw(years.GetIndex(1923)), 1923);
    EXPECT_EQ(years.GetIndex(1800), 0);
    EXPECT_EQ(years.GetRaw(3), 0);
    EXPECT_EQ(years.GetName(3), "");
}
