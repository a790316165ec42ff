#include "data/user/UserDataExtensions.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "tests/hub/commands/CommandTest.hpp"
#include "tests/ServerClock.hpp"

using namespace App;

namespace
{

constexpr const char* Drawer = R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}],
    "BasicItems": [{"ItemId": 20, "ItemCount": 200}], "GachaBarStamps": [{"GachaId": 2, "BarStamp": 100}]}})";

const std::vector<CommandCase> Cases = {
    {"api/gacha/BarStampExchange", "a full card", Drawer, [](DataManager& hub) { return hub.SendGachaExchange(2, 2); },
        "Spirits 4 UniqueIdx 0 > 4, Spirits 4 SpiritId 0 > 40004, Spirits 4 Lv 0 > 1, Spirits 4 NextExp 0 > 20, "
        "Spirits 4 InitRarityWhenAcquisition 0 > 3, SpiritCollections 40004 new, Missions 0 92000049 1 Count 0 > 1, "
        "Missions 0 92000049 1 State 0 > "
        "1, GachaBarStamps 2 BarStamp 100 > 0",
        [](DataManager& hub) { return hub.SendGachaExchange(1, 1); }},
    {"api/gacha/GachaOpen", "the desk has been seen", Drawer,
        [](DataManager& hub) { return hub.SendNewGachaOpen({2}); }, "Gachas 2 new, Gachas 3 new",
        [](DataManager& hub) { return hub.SendNewGachaOpen({7}); }},
    {"api/gacha/GachaTicketExchange", "no ticket has run out", "{}",
        [](DataManager& hub) { return hub.SendGachaTicketExpired(); }, ""},
    {"api/gacha/GachaConfirmInfo", "what is how likely", "{}", [](DataManager& hub)
        { return hub.SendGachaConfirmInfo({2}); }, "", [](DataManager& hub) { return hub.SendGachaConfirmInfo({7}); }},
    {"api/present/GetPresentList", "an empty box", "{}", [](DataManager& hub) { return hub.SendGetPresentList(); }, ""},
    {"api/present/GetPresentHistory", "nothing was taken out", "{}",
        [](DataManager& hub) { return hub.SendGetPresentHistory(); }, ""},
};

} // namespace

COMMAND_CASES(Gacha, Cases)

// What is drawn differs from time to time, and what doesn't fit waits in the present box.
static const CommandCases Drawn{"api/gacha/Gacha", "api/present/ReceivePresent"};
class DrawTest : public CommandTest
{
protected:
    Ref<ProtocolCmdAppGachaMsgResponse> Draw(int64_t setId) { return Fetch(_hub->SendGacha(setId, false)); }
};

TEST_F(DrawTest, TenLinesBringTenThings)
{
    Begin(Drawer);
    const auto drawn = Draw(3);
    ASSERT_EQ(drawn->ResCode, 1);
    EXPECT_EQ(drawn->GachaHitItemList.size(), 10u);
    EXPECT_EQ(drawn->AddItemList.size(), 10u);
    EXPECT_EQ(_hub->User().GachaBarStamps[0]->BarStamp, 110);
    EXPECT_NE(Draw(3)->ResCode, 1) << "80 Pearls are left";
    EXPECT_EQ(_hub->GetGemSum(), 80);
}

TEST_F(DrawTest, WhatWentAndWhatCameIsALineEach)
{
    Begin(Drawer);
    Draw(4);
    EXPECT_EQ(Draw(4)->ResCode, 1) << "the second step gives some Pearls back";
    const auto history = Fetch(_hub->SendShopGemHistory());
    std::string lines;
    for (const auto& line : history->GemHistoryList)
        lines += (line->IsUse ? " -" : " +") + std::to_string(line->FreeCount);
    EXPECT_EQ(lines, " +10 -100 -100");
}

TEST_F(DrawTest, NobodyDrawsMoreOftenThanIsAllowed)
{
    Begin(OnUsualDay(R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}],
            "BasicItems": [{"ItemId": 20, "ItemCount": 2000}]},
        "Rows": {"MstGachaOptionRecord": "[{\"id\": 2, \"use_limit_id\": 1}, {\"id\": 3, \"use_limit_id\": 2}]",
            "MstGachaOptionUseLimitRecord": "[{\"id\": 1, \"limit_type\": 1, \"limit_count\": 1}, )"
                     R"({\"id\": 2, \"limit_type\": 2, \"limit_count\": 1}]"}})"));
    constexpr int64_t Free = 1, OnceADay = 2, Once = 3;
    const auto drawTwice = [this](int64_t setId)
    {
        const bool isFirst = Draw(setId)->ResCode == 1, isSecond = Draw(setId)->ResCode == 1;
        return int(isFirst) + int(isSecond);
    };
    EXPECT_EQ(drawTwice(Free), 0) << "only the prologue shows it";
    EXPECT_EQ(drawTwice(OnceADay), 1);
    EXPECT_EQ(drawTwice(Once), 1);
    PutServer(OnUsualDay("{}", OffsetTo(UsualDay() + Span{TicksPerDay})));
    EXPECT_EQ(drawTwice(OnceADay), 1) << "the next day";
    EXPECT_EQ(drawTwice(Once), 0) << "the next day";
}

TEST_F(DrawTest, WhatDoesNotFitWaitsInThePresentBox)
{
    std::string spirits;
    for (int i = 1000; i < 1000 + 2000; ++i)
        spirits += (spirits.empty() ? "" : ", ") + ("{\"StockIdx\": " + std::to_string(i))
            + ", \"UniqueIdx\": " + std::to_string(i) + ", \"SpiritId\": 40001, \"Lv\": 1}";
    Begin(R"({"Player": {"GachaBarStamps": [{"GachaId": 2, "BarStamp": 100}], "Spirits": [)" + spirits + "]}}");
    const auto traded = Fetch(_hub->SendGachaExchange(2, 2));
    EXPECT_EQ(traded->AddItemList.size(), 1u) << "it is told all the same";
    const auto box = Fetch(_hub->SendGetPresentList());
    ASSERT_EQ(box->PresentList.size(), 1u);
    const auto take = [&](int64_t idx) { return Fetch(_hub->SendReceivePresent({idx})); };
    EXPECT_EQ(take(box->PresentList[0]->PresentUniqueIdx)->ReceivedPresentList.size(), 0u) << "still no room";

    List<Ref<SpiritData>> some;
    for (int i = 0; i < 2000; ++i)
        some.push_back(Shared::GetSpiritData(&_hub->User(), 1000 + i));
    Finish(_hub->SendSpiritDismantle(some));
    const auto taken = take(box->PresentList[0]->PresentUniqueIdx);
    EXPECT_EQ(taken->ReceivedPresentList.size(), 1u);
    EXPECT_TRUE(taken->LatestPresentList.empty());
    EXPECT_EQ(_hub->User().Spirits.size(), 1u);

    const auto countTaken = [this] { return Fetch(_hub->SendGetPresentHistory())->PresentList.size(); };
    EXPECT_EQ(countTaken(), 1u);
    PutServer(R"({"HeroName": "Ebb", "TimeOffset": )" + std::to_string(31 * TicksPerDay) + "}");
    ComeBack(); // brings the day's gifts
    EXPECT_EQ(countTaken(), 0u) << "a month later";
}
