/*
 * Checks drawing, tickets and the present box through a hub whose server is set up from JSON. The
 * table rows try one command at a time and compare the player's data before and after it. The
 * DrawTest cases send several commands in a row, since a draw leaves traces that the next one
 * meets: spent Pearls, used tickets, counted draws, a fuller stamp card and a fuller present box.
 * They call Begin with a player, then read the ResCode of the answers, where 1 is success, and the
 * hub's user data. PutServer changes luck or the clock between two draws without starting over.
 */
#include "data/rules/item/Possession.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/gacha.hpp"
#include "records/master/item.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/hub/commands/CommandTest.hpp"

#include <map>

using namespace App;

namespace
{

// Draws in these tests start from a player who has cleared quest 1000051, so a new fixture that
// draws should keep it. The 200 Pearls and the 100 stamps on card 2 are what the expected numbers
// below are counted from.
constexpr const char* Drawer = R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}],
    "BasicItems": [{"ItemId": 20, "ItemCount": 200}], "GachaBarStamps": [{"GachaId": 2, "BarStamp": 100}]}})";

// A row holds the path, a label, the server's JSON, the call and the changes it should bring; some
// rows add a further call, such as an exchange on card 1, for which Drawer has no stamps. In the
// first row card 2 falls from 100 to 0 and Spirit 40004 comes in at level 1. Tickets that run out
// differ by kind: two of 2011 turn into two of 5, one for one, while two of 4011 go without
// anything in return.
const std::vector<CommandCase> Cases = {
    {"api/gacha/BarStampExchange", "a full card", Drawer, [](DataManager& hub) { return hub.SendGachaExchange(2, 2); },
        "Spirits 4 UniqueIdx 0 > 4, Spirits 4 SpiritId 0 > 40004, Spirits 4 Lv 0 > 1, Spirits 4 NextExp 0 > 20, "
        "Spirits 4 InitRarityWhenAcquisition 0 > 3, SpiritCollections 40004 new, Missions GetSpirit 1 Count 0 > 1, "
        "GachaBarStamps 2 BarStamp 100 > 0",
        [](DataManager& hub) { return hub.SendGachaExchange(1, 1); }},
    {"api/gacha/GachaOpen", "the desk has been seen", Drawer, [](DataManager& hub)
        { return hub.SendNewGachaOpen({2}); }, "Gachas 2 new, Gachas 3 new, Gachas 8 new, Gachas 9 new",
        [](DataManager& hub) { return hub.SendNewGachaOpen({7}); }},
    {"api/gacha/GachaTicketExchange", "no ticket has run out",
        R"({"Player": {"GachaTickets": [{"TicketId": 2011, "ItemCount": 2}]}})",
        [](DataManager& hub) { return hub.SendGachaTicketExpired(); }, ""},
    {"api/gacha/GachaTicketExchange", "an event's tickets outlive it",
        R"({"Today": "2026-12-28 00:00:01 +09:00", "Player": {"GachaTickets": [{"TicketId": 2011, "ItemCount": 2}]}})",
        [](DataManager& hub) { return hub.SendGachaTicketExpired(); },
        "GachaTickets 2011 ItemCount 2 > 0, GachaTickets 5 ItemCount 0 > 2"},
    {"api/gacha/GachaTicketExchange", "the storm takes its tickets back",
        R"({"Today": "2027-01-25 00:00:01 +09:00", "Player": {"GachaTickets": [{"TicketId": 4011, "ItemCount": 2}]}})",
        [](DataManager& hub) { return hub.SendGachaTicketExpired(); }, "GachaTickets 4011 ItemCount 2 > 0"},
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
    // A refused draw comes back as an answer too, with a ResCode other than 1, so callers compare
    // the code instead of checking for null. With isTaken set, the call accepts the result offered
    // last instead of rolling a new one.
    Ref<ProtocolCmdAppGachaMsgResponse> Draw(int64_t setId, bool isTaken = false)
    {
        return Fetch(_hub->SendGacha(setId, isTaken));
    }
};

// Ten lines cost 120 of the 200 Pearls and add ten stamps, 100 to 110. The 80 that are left can't
// pay for a second draw, and the refusal must not touch them.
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

TEST_F(DrawTest, SomePaymentsAndSomeCoatsBringMore)
{
    constexpr int64_t Mantles = 5;
    // With a single style lot set and no Spirit lot set to choose from, luck has no say and all
    // ten hits are mantles. That is what makes the exact count at the end possible.
    PutTables(
        std::vector<MstGachaStyleRarityLotSetRecord>{{.Id = 1, .SubId = 1, .StyleLotSetId = Mantles, .Weight = 1}},
        std::vector<MstGachaSpiritRarityLotSetRecord>{});
    Begin(R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}],
        "BasicItems": [{"ItemId": 10, "ItemCount": 100}, {"ItemId": 20, "ItemCount": 100}]}})");
    // Adds up the bonus by item, since the same item may be listed several times. An item that
    // didn't come reads as 0 through the map's operator[], so the check fails with a number.
    const auto onTop = [this](int64_t setId)
    {
        const auto drawn = Draw(setId);
        std::map<int64_t, int64_t> counts;
        for (const auto& item : drawn->BonusItemList)
            counts[item->ItemId] += item->ItemCount;
        return counts;
    };
    constexpr int64_t Coppers = 40, Lint = 50, Nettie = 11013;
    EXPECT_EQ(onTop(9), (std::map<int64_t, int64_t>{{Coppers, 1000}, {Lint, 5}})) << "ten for bought Pearls";
    // Set 9 takes 80 of the 100 bought Pearls. A price taken from the free ones would leave 100
    // here.
    EXPECT_EQ(GetPossession(&_hub->User(), MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::PayGem)), 20);
    EXPECT_EQ(onTop(4)[Nettie], 10 * 4) << "Thread, in the pocket of each mantle";
}

// Compares the rates the player is shown with what the server draws. Luck is forced to both ends
// of each rarity's share, so a border that is off by one shows up.
TEST_F(DrawTest, EverythingComesAsOftenAsIsShown)
{
    constexpr int64_t OneLine = 2, ItsRates = 2;
    Begin(
        R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}], "BasicItems": [{"ItemId": 20, "ItemCount": 900}]}})");
    // PutServer changes the luck only, so Pearls and owned styles carry over from draw to draw.
    // The 900 Pearls have to last for two draws per rarity and one more.
    const auto drawWith = [this](int luck) // per cent
    {
        PutServer(R"({"Luck": )" + std::to_string(luck) + "}");
        return Draw(OneLine);
    };
    // A hit belongs to a rarity if the item type agrees and its id is in that rarity's lot set.
    // The type decides which table is searched, and the pointer to member lets one lambda look
    // through both.
    const auto isOf = [](const GachaLotRarityInfo& rarity, const ItemModel& hit)
    {
        const auto has = [&](const auto& lots, auto id)
        { return std::any_of(lots.begin(), lots.end(), [&](const auto& lot) { return lot.*id == hit.ItemId; }); };
        const MasterdataAccessor& master = MasterdataAccessor::Instance();
        return hit.ItemType == rarity.ItemType
            && (hit.ItemType == MstItemTypeEnum::Style
                    ? has(master.Get<MstGachaStyleLotSetRecord>().Each(rarity.LotSetId),
                          &MstGachaStyleLotSetRecord::StyleLotId)
                    : has(master.Get<MstGachaSpiritLotSetRecord>().Each(rarity.LotSetId),
                          &MstGachaSpiritLotSetRecord::SpiritLotId));
    };
    int sum = 0;
    const auto info = Fetch(_hub->SendGachaConfirmInfo({ItsRates}));
    for (const auto& rarity : info->GachaConfirmInfoList.at(0)->LotRarityInfoList)
    {
        const int first = sum;
        // std::stoi stops at a decimal point, so a rate with a fraction would lose it and the sum
        // would miss 100.
        sum += std::stoi(rarity->RateStr);
        // A rarity covers the luck from first up to, but not including, sum. If the first two
        // rates were 10 and 20, the draws would use 1 and 9, then 10 and 29; luck 0 is left out at
        // the lower end.
        for (const int luck : {std::max(first, 1), sum - 1})
            EXPECT_TRUE(isOf(*rarity, *drawWith(luck)->GachaHitItemList.at(0))) << luck;
    }
    EXPECT_EQ(sum, 100);
    // Luck 1 was already drawn in the first pass of the loop, so the same hit comes to a player
    // who has it.
    EXPECT_NE(drawWith(1)->AddItemList.at(0)->ItemType, MstItemTypeEnum::Style) << "a second coat turns into something";
}

TEST_F(DrawTest, WhatWentAndWhatCameIsALineEach)
{
    Begin(Drawer);
    Draw(4);
    // The first step leaves 100 of the 200 Pearls, just enough for the second, which is paid
    // before its 10 come back.
    EXPECT_EQ(Draw(4)->ResCode, 1) << "the second step gives some Pearls back";
    const auto history = Fetch(_hub->SendShopGemHistory());
    std::string lines;
    for (const auto& line : history->GemHistoryList)
        lines += (line->IsUse ? " -" : " +") + std::to_string(line->FreeCount);
    // The newest line comes first, and the gift has a line of its own instead of being set off
    // against the price.
    EXPECT_EQ(lines, " +10 -100 -100");
}

TEST_F(DrawTest, NobodyDrawsMoreOftenThanIsAllowed)
{
    Begin(R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}],
            "BasicItems": [{"ItemId": 10, "ItemCount": 2000}], "GachaTickets": [{"TicketId": 4011, "ItemCount": 1}]}})");
    constexpr int64_t Prologue = 1, OnceADay = 6, ThreeTimes = 9, OfTheStorm = 4011;
    // Counts draws until the first refusal. The cap of nine ends the loop if a limit doesn't hold,
    // so the test fails with a 9 instead of drawing on until the Pearls are gone.
    const auto drawOften = [this](int64_t setId)
    {
        int count = 0;
        while (count < 9 && Draw(setId)->ResCode == 1)
            ++count;
        return count;
    };
    EXPECT_EQ(drawOften(Prologue), 0) << "only the prologue shows it";
    EXPECT_EQ(drawOften(OfTheStorm), 0) << "which has yet to come";
    EXPECT_EQ(drawOften(OnceADay), 1);
    // At 80 bought Pearls a draw, three take 240 of 2000, so it is the limit and not the price
    // that stops the fourth.
    EXPECT_EQ(drawOften(ThreeTimes), 3);
    // A day later the daily count starts afresh, while the limit of three holds for good and still
    // gives 0.
    PutServer(R"({"TimeOffset": )" + std::to_string(TicksPerDay) + "}");
    EXPECT_EQ(drawOften(OnceADay), 1) << "the next day";
    EXPECT_EQ(drawOften(ThreeTimes), 0) << "the next day";
}

TEST_F(DrawTest, WhatMayBeDrawnAgainIsPaidAndGivenOnce)
{
    constexpr int64_t SecondLook = 14;
    Begin(
        R"({"Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}], "GachaTickets": [{"TicketId": 14, "ItemCount": 1}]}})");
    EXPECT_NE(Draw(SecondLook, true)->ResCode, 1) << "nothing was drawn yet";
    // UserData holds its entries by Ref, so a mere copy would share them with the hub and later
    // changes would show on both sides. Clone gives the comparison something that stays as it was.
    const auto before = Clone(MakeRef<UserData>(_hub->User()));
    std::string last;
    for (int i = 0; i < 3; ++i)
        last = ToJson(Draw(SecondLook)->GachaHitItemList);
    // Three looks must leave the ticket and everything else alone; payment and items come with the
    // taking.
    EXPECT_EQ(ChangesBetween(*before, _hub->User(), true), "");
    const auto taken = Draw(SecondLook, true);
    ASSERT_EQ(taken->ResCode, 1);
    // What is given is the last of the three looks, not a fresh roll and not an earlier one.
    EXPECT_EQ(ToJson(taken->GachaHitItemList), last);
    EXPECT_EQ(taken->AddItemList.size(), 10u);
    EXPECT_EQ(_hub->User().GachaTickets[0]->ItemCount, 0);
    // Taking uses up both the offer and the only ticket, so neither a second taking nor a new look
    // may work.
    EXPECT_NE(Draw(SecondLook, true)->ResCode, 1);
    EXPECT_NE(Draw(SecondLook)->ResCode, 1);
}

// Gives the entries without the brackets around them, so that callers can put them into their own
// JSON. The indices run from 1000 to 2999, which the dismantling further down counts on.
static std::string ManySpirits() // as many as anybody can have
{
    std::string spirits;
    for (int i = 1000; i < 1000 + 2000; ++i)
        spirits += (spirits.empty() ? "" : ", ") + ("{\"StockIdx\": " + std::to_string(i))
            + ", \"UniqueIdx\": " + std::to_string(i) + ", \"SpiritId\": 40001, \"Lv\": 1}";
    return spirits;
}

// With no room for a single Spirit, all ten hits of a draw go to the present box, and fifty draws
// fill its 500 places.
TEST_F(DrawTest, AFullPresentBoxIsToldOnce)
{
    constexpr int64_t TenGlims = 7, SecondLook = 14;
    constexpr size_t Room = 500;
    Begin(
        R"({"Seed": 1, "Player": {"Quests": [{"QuestId": 1000051, "ClearCnt": 1}], "BasicItems": [{"ItemId": 20, "ItemCount": 9000}],
        "GachaTickets": [{"TicketId": 14, "ItemCount": 1}], "Spirits": [)"
        + ManySpirits() + "]}}");
    const auto waiting = [this] { return Fetch(_hub->SendGetPresentList())->PresentList; };
    for (size_t count = 0; count < Room; count += 10)
        ASSERT_EQ(Draw(TenGlims)->ResCode, 1);
    ASSERT_EQ(waiting().size(), Room);
    // Noted before the refused draws, to show that they cost nothing and push nothing out of the
    // box.
    const int64_t pearls = _hub->GetGemSum(), first = waiting()[0]->PresentUniqueIdx;
    EXPECT_EQ(Draw(TenGlims)->ResCode, 3002);
    EXPECT_EQ(Draw(SecondLook)->ResCode, 3002) << "before it is taken";
    EXPECT_EQ(_hub->GetGemSum(), pearls);
    AppPrefs::SetGachaPresentBoxOverflowWarning(true); // the player has read it
    // Once the warning is set as read, the draw goes through and the ten oldest presents make
    // room, so the size stays 500 and the first index moves on by ten.
    EXPECT_EQ(Draw(TenGlims)->ResCode, 1);
    EXPECT_EQ(waiting().size(), Room);
    EXPECT_EQ(waiting()[0]->PresentUniqueIdx, first + 10) << "older ones go first";
    // The setting lives in AppPrefs and not in the hub, so it is put back for the tests that
    // follow. No ASSERT stands between setting and resetting it, as that could leave it on.
    AppPrefs::SetGachaPresentBoxOverflowWarning(false);
}

TEST_F(DrawTest, WhatDoesNotFitWaitsInThePresentBox)
{
    Begin(R"({"Player": {"GachaBarStamps": [{"GachaId": 2, "BarStamp": 100}], "Spirits": [)" + ManySpirits() + "]}}");
    const auto traded = Fetch(_hub->SendGachaExchange(2, 2));
    EXPECT_EQ(traded->AddItemList.size(), 1u) << "it is told all the same";
    EXPECT_FALSE(IsSuccess(Fetch(_hub->SendGachaExchange(2, 2)))) << "the card is empty now";
    const auto box = Fetch(_hub->SendGetPresentList());
    ASSERT_EQ(box->PresentList.size(), 1u);
    EXPECT_EQ(box->PresentList[0]->Message, "There was no room for it.");
    const auto take = [&](int64_t idx) { return Fetch(_hub->SendReceivePresent({idx})); };
    // A present that can't be taken stays in the box under the same index, which is used again
    // once there is room.
    EXPECT_EQ(take(box->PresentList[0]->PresentUniqueIdx)->ReceivedPresentList.size(), 0u) << "still no room";

    List<Ref<SpiritData>> some;
    // Takes apart all 2000 Spirits of ManySpirits, so the one from the box is the only one left
    // afterwards.
    for (int i = 0; i < 2000; ++i)
        some.push_back(Shared::GetSpiritData(&_hub->User(), 1000 + i));
    Finish(_hub->SendSpiritDismantle(some));
    const auto taken = take(box->PresentList[0]->PresentUniqueIdx);
    EXPECT_EQ(taken->ReceivedPresentList.size(), 1u);
    EXPECT_TRUE(taken->LatestPresentList.empty());
    EXPECT_EQ(_hub->User().Spirits.size(), 1u);

    const auto history = [this] { return Fetch(_hub->SendGetPresentHistory())->PresentList; };
    // The days count from the start and don't add up from call to call, which is why later calls
    // spell out 31 + 360 and 31 + 366.
    const auto goOn = [this](int64_t days)
    {
        PutServer(R"({"HeroName": "Ebb", "TimeOffset": )" + std::to_string(days * TicksPerDay) + "}");
        ComeBack(); // brings the day's gifts
    };
    ASSERT_EQ(history().size(), 1u);
    EXPECT_EQ(history()[0]->Status, PresentStatusEnum::Received);
    goOn(31);
    EXPECT_TRUE(history().empty()) << "a month later";
    const auto left = Fetch(_hub->SendGetPresentList())->PresentList;
    ASSERT_FALSE(left.empty());
    goOn(31 + 360);
    EXPECT_TRUE(history().empty()) << "nearly a year later all of them still wait";
    goOn(31 + 366);
    // Only the gifts of day 31 are past their year. Those that came with the login on day 391 are
    // still waiting, so the history has to match the list noted before.
    ASSERT_EQ(history().size(), left.size()) << "nobody took them in time";
    EXPECT_EQ(history()[0]->Status, PresentStatusEnum::Expiration);
}
