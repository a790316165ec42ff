/*
 * Checks what buying does to a player, both in the exchange shop, where things from the game are
 * the price, and through signed store receipts. Table cases compare the changes of a command as
 * text, and the fixture tests follow purchases over days, months and players. To move time, a test
 * puts a new date on the server and then comes back, in that order. Receipts are built and signed
 * here, so no store is needed.
 */
#include "base/Codec.hpp"
#include "data/rules/common/Find.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/shop.hpp"
#include "records/user/item_model.hpp"
#include "server/store/SignReceipt.hpp"
#include "tests/hub/commands/CommandTest.hpp"

#include <algorithm>

using namespace App;

namespace
{

// Id alone does not name an offer: 92000001 has a row 3 and a row 5, so SubId has to match too.
Routine Exchange(DataManager& hub, int64_t shopId, int64_t subId, int64_t count)
{
    const auto row = MasterdataAccessor::Instance().Get<MstShopExchangeItemRecord>().Find(
        [&](const auto& item) { return item.Id == shopId && item.SubId == subId; });
    return hub.SendShopExchange(ShopExchangeData(row, count));
}

struct Receipt
{
    Text Content, Signature;

    // The signature is made from the finished JSON text, so Content must be set before Signature
    // and not altered afterwards. The same product and order number stand for the same purchase,
    // and a new number makes a new one.
    Receipt(const char* product, int64_t order)
    {
        const auto receipt = MakeRef<StoreReceipt>();
        receipt->PackageName = "app.hovra";
        receipt->ProductId = std::string("app.hovra.") + product;
        receipt->OrderId = std::to_string(order);
        Content = ToJson(receipt);
        Signature = Server::SignReceipt(Content);
    }
};

AnswerTo<ProtocolPurchaseAndroidRequest> Buy(DataManager& hub, const Receipt& receipt)
{
    return hub.SendPurchase("1", receipt.Content, receipt.Signature);
}

constexpr const char* Saver = R"({"Player": {"BasicItems": [{"ItemId": 50, "ItemCount": 100}]}})";

// In the first row 12 bought pieces arrive as 13, the extra one for the first time, and 40 of item
// 50 are paid. In the second the price of 5 takes all 3 of item 20 and then 2 of item 10. The
// purchase row uses the user id as order number, because an order counts once across players. Its
// second command sends a proper receipt text with a signature that does not belong to it.
const std::vector<CommandCase> Cases = {
    {"api/shop/exchange", "the price falls, and the first time brings one more", Saver,
        [](DataManager& hub) { return Exchange(hub, 92000001, 3, 12); },
        "SpiritMaterials 3 CurrentCnt 0 > 13, BasicItems 50 ItemCount 100 > 60, Exchanges 92000001 3 ExchangedCount 0 "
        "> 12",
        [](DataManager& hub) { return Exchange(hub, 92000001, 3, 9); }},
    {"api/shop/exchange", "Pearls, bought ones last",
        R"({"Player": {"BasicItems": [{"ItemId": 10, "ItemCount": 10}, {"ItemId": 20, "ItemCount": 3}]}})",
        [](DataManager& hub) { return Exchange(hub, 92000001, 5, 1); },
        "BasicItems 40 ItemCount 500 > 1000, BasicItems 20 ItemCount 3 > 0, BasicItems 10 ItemCount 10 > 8, Exchanges "
        "92000001 5 ExchangedCount 0 > 1",
        [](DataManager& hub) { return Exchange(hub, 92000001, 5, 2); }},
    {"api/shop/exchange", "a coat is ordered",
        R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}], "StarOfFates": [
            {"StyleId": 1101101, "StarOfFateCount": 30}, {"StyleId": 1101700, "StarOfFateCount": 30}]}})",
        [](DataManager& hub) { return Exchange(hub, 92000002, 1, 1); },
        "PlayerStyles 1101101 CurJoinStatus 0 > 2, PlayerStyles 1101101 InitRarityWhenAcquisition 0 > 4, PlayerStyles "
        "1101101 ImageId 0 > 11011014, StarOfFates 1101101 StarOfFateCount 30 > 0, Missions GetStyle 1 Count 3 > 4, "
        "Exchanges 92000002 1 ExchangedCount 0 > 1",
        [](DataManager& hub) { return Exchange(hub, 92000002, 11, 1); }}, // of somebody from a later town
    {"api/shop/exchange", "Buttons", R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}],
            "BasicItems": [{"ItemId": 50, "ItemCount": 100}]}})",
        [](DataManager& hub) { return Exchange(hub, 92000003, 1, 1); },
        "BasicItems 50 ItemCount 100 > 95, StarOfFates 1101101 StarOfFateCount 0 > 1, Exchanges 92000003 1 "
        "ExchangedCount 0 > 1",
        [](DataManager& hub) { return Exchange(hub, 92000003, 11, 1); }},
    {"api/shop/GetGemHistory", "no Pearls have moved", "{}", [](DataManager& hub) { return hub.SendShopGemHistory(); },
        ""},
    {"api/purchase/Android", "a spoonful", "{}",
        [](DataManager& hub) { return Buy(hub, {"pearls_2", hub.GetUserId()}); },
        "BasicItems 20 ItemCount 300 > 303, BasicItems 10 ItemCount 0 > 42, Purchases 92000002 PurchaseCount 0 > 1, "
        "Purchases 92000002 PurchaseCountPerTerm 0 > 1",
        [](DataManager& hub) { return hub.SendPurchase("2", Receipt("pearls_2", 2).Content, "forged"); }},
    {"api/purchase/PayAmountThisMonth", "nothing was paid", "{}",
        [](DataManager& hub) { return hub.SendGetPurchasePayAmountThisMonth(); }, ""},
};

} // namespace

COMMAND_CASES(Shop, Cases)

class ShopTest : public CommandTest
{
protected:
    void SetUp() override
    {
        CommandTest::SetUp();
        Begin();
    }
    // The order number is fixed at 1, so buying a product again brings the same receipt. The
    // leading :: is needed because this method hides the free function.
    int32_t Buy(const char* product) { return CodeOf(Fetch(::Buy(*_hub, {product, 1}))); }
};

TEST_F(ShopTest, AReceiptCountsOnceWhoeverBringsIt)
{
    EXPECT_EQ(Buy("pearls_1"), 1);
    EXPECT_EQ(Buy("pearls_1"), 1) << "the first answer again, which adds nothing";
    // The repeated receipt was answered with 1 as well, but the month's sum is 120 and not 240,
    // and the history has one entry.
    const auto paid = Fetch(_hub->SendGetPurchasePayAmountThisMonth());
    EXPECT_EQ(paid->PayAmount, 120);
    const auto history = Fetch(_hub->SendShopGemHistory());
    ASSERT_EQ(history->GemHistoryList.size(), 1u);
    EXPECT_EQ(history->GemHistoryList[0]->PayCount, 10);
    EXPECT_FALSE(history->GemHistoryList[0]->IsUse);
    // After a new Begin the same receipt no longer gets its first answer but 5101.
    Begin();
    EXPECT_EQ(Buy("pearls_1"), 5101);
    EXPECT_EQ(Buy("pearls_9"), -10) << "no such product";
}

TEST_F(ShopTest, APackBringsSomethingEveryDayThatThePlayerComes)
{
    ProtocolUpdatePrologueStepRequest step;
    step.Step = MstPrologueStepEnum::Finish;
    Finish(_hub->SendPrologueStep(step));
    // Counts by the message, so other presents in the box do not disturb the number.
    const auto breakfasts = [this]
    {
        const auto box = Fetch(_hub->SendGetPresentList());
        return std::ranges::count(
            box->PresentList, "A week of breakfasts", [](const auto& present) { return present->Message; });
    };
    const auto comeOn = [this](int day)
    {
        PutServer(R"({"Today": )" + ToJson(MakeTime(2027, 5, 1 + day, 12, 0, 0, 540)) + "}");
        ComeBack();
    };
    comeOn(0);
    EXPECT_EQ(Buy("week_1"), 1);
    EXPECT_EQ(breakfasts(), 1) << "the first one at once";
    comeOn(0);
    EXPECT_EQ(breakfasts(), 1);
    // Days 1 and 2 are skipped, then nine visits follow on days 3 to 11. The first breakfast and
    // six more make 7, so the pack ends although the visits go on.
    for (int day = 3; day < 12; ++day)
        comeOn(day);
    EXPECT_EQ(breakfasts(), 7) << "one a day, and none is lost by staying away";
}

TEST_F(ShopTest, NewSalvageHasAnAbilityOfItsOwn)
{
    constexpr int64_t OvenGloves = 5001;
    Begin(R"({"Player": {"BasicItems": [{"ItemId": 70, "ItemCount": 40}]}})");
    Finish(Exchange(*_hub, 92000006, 6, 2));
    int found = 0;
    // ++found runs only for a matching weapon and is never 0 there, so it counts without changing
    // the condition. Two bought pieces must be two entries, each with its own ability.
    for (const auto& weapon : _hub->User().Weapons)
        if (weapon->WeaponId == OvenGloves && ++found)
            EXPECT_EQ(weapon->ElementIds.size(), 1u);
    EXPECT_EQ(found, 2);
}

TEST_F(ShopTest, WhatComesBackIsAnotherOneEachTime)
{
    // Each purchase needs its own order number, or it would pass for an earlier one brought again.
    const auto buyOn = [this](Time day, int64_t order)
    {
        PutServer(R"({"Today": )" + ToJson(day) + "}");
        ComeBack();
        return Fetch(::Buy(*_hub, {"divers_1", order}))->PurchaseId;
    };
    // The same product leads to another PurchaseId depending on the server's date. On 20 February
    // it is still the one of 30 January.
    EXPECT_EQ(buyOn(MakeTime(2026, 12, 20, 12, 0, 0, 540), 1), 92000100);
    EXPECT_EQ(buyOn(MakeTime(2027, 1, 30, 12, 0, 0, 540), 2), 92000101);
    EXPECT_EQ(buyOn(MakeTime(2027, 2, 20, 12, 0, 0, 540), 3), 92000101) << "paid for in time, told late";
}

TEST_F(ShopTest, EachMonthHasItsChestAndItsSum)
{
    // The month doubles as order number, so the two receipts differ. In June the count per term is
    // 1 again and the sum is 480, not 960, while PurchaseCount goes on to 2.
    for (const int month : {5, 6})
    {
        PutServer(R"({"Today": )" + ToJson(MakeTime(2027, month, 10, 12, 0, 0, 540)) + "}");
        ComeBack();
        EXPECT_EQ(CodeOf(Fetch(::Buy(*_hub, {"month_1", month}))), 1);
        EXPECT_EQ(_hub->User().Purchases.at(0)->PurchaseCountPerTerm, 1) << month;
        EXPECT_EQ(Fetch(_hub->SendGetPurchasePayAmountThisMonth())->PayAmount, 480) << month;
    }
    EXPECT_EQ(_hub->User().Purchases.at(0)->PurchaseCount, 2);
}

TEST_F(ShopTest, NobodyPaysAnotherPriceThanTheyHaveSeen)
{
    const auto row = MasterdataAccessor::Instance().Get<MstShopExchangeItemRecord>().Find(
        [](const auto& item) { return item.Id == 92000001 && item.SubId == 5; });
    ShopExchangeData wish(row, 1);
    // One more than ShopExchangeData worked out from the row is enough for a refusal: the server
    // does not quietly take its own price.
    ++wish.Need.AfterCount;
    Finish(_hub->SendShopExchange(wish));
    EXPECT_EQ(LastResCode(), Server::ResCodeRefused);
}

TEST_F(ShopTest, AnAgeOutlivesALostRun)
{
    Finish(_hub->SendRegisterBirthday(MakeTime(2000, 1, 1)));
    ASSERT_TRUE(_hub->User().AgeData);
    const int64_t age = _hub->User().AgeData->Age;
    // This test sets no date on the server, so the age has only a lower bound here, and the later
    // checks compare with the value read above.
    EXPECT_GE(age, 24);
    _hub->RestoreUserData();
    ASSERT_TRUE(_hub->User().AgeData);
    EXPECT_EQ(_hub->User().AgeData->Age, age);
    // The first birthday stands: neither a year in the future nor an earlier one than 2000 changes
    // the age.
    for (const int year : {9000, 1980})
    {
        Finish(_hub->SendRegisterBirthday(MakeTime(year, 1, 1)));
        EXPECT_EQ(_hub->User().AgeData->Age, age) << "who could be any age could spend as much as they like";
    }
}

TEST_F(ShopTest, NobodyStaysAChild)
{
    Finish(_hub->SendRegisterBirthday(MakeTime(2010, 1, 1)));
    // Coming back works out the age anew. By 1 June a birthday on 1 January has passed, so 2027 -
    // 2010 gives 17.
    const auto ageIn = [this](int year)
    {
        PutServer(R"({"Today": )" + ToJson(MakeTime(year, 6, 1, 12, 0, 0, 540)) + "}");
        ComeBack();
        return _hub->User().AgeData->Age;
    };
    EXPECT_EQ(ageIn(2027), 17);
    EXPECT_EQ(ageIn(2028), 18);
}
