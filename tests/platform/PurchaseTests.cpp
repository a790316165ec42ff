/*
 * Checks that a payment turns into Pearls exactly once, wherever client, server or connection
 * breaks off. A purchase has three steps: the store takes the payment and keeps an order, the game
 * server books its receipt, and the store is told to forget the order. The fixture can do the
 * first two by hand, restart either side, and let AppPurchase finish the rest. Routines run
 * through PressThrough(), which answers the dialogs and collects what they say.
 */
#include "base/Codec.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "dialogs/DialogManager.hpp"
#include "net/protocol/StoreReceipt.hpp"
#include "platform/phone/NotificationPlugin.hpp"
#include "platform/purchase/AppPurchase.hpp"
#include "platform/purchase/Purchase.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/protocol/purchase.hpp"
#include "records/user/item_model.hpp"
#include "tests/Frames.hpp"
#include "tests/hub/HubTest.hpp"
#include "tests/Widgets.hpp"

using namespace App;

namespace
{

constexpr int64_t InPinch = 10, InSpoonful = 42; // bought Pearls

// The store, the game server and the client, each of which may end in the middle.
class PurchaseTest : public HubTest
{
protected:
    static void SetUpTestSuite() { StartWidgets(); }
    void SetUp() override
    {
        HubTest::SetUp();
        // The purchase code finds its server through the environment, so this is set before
        // StartPurchases() below.
        setenv("HOVRA_GAME_SERVER", _server->Uri().c_str(), 1);
        Instantiate(Template::Find("dialogs/DialogManager"));
        // Takes the place of the dialog that asks for the age and sends a grown-up's birthday.
        AppPurchase::ShowAgeVerifyDialog = {this, [this] { return _hub->SendRegisterBirthday(MakeTime(1990, 1, 1)); }};
        Begin();
        StartPurchases();
    }
    void TearDown() override
    {
        // Class, implementation and environment belong to the whole process. Some tests exchange
        // the first two, so they are put back here, even for tests that left them alone.
        Phone::SetClass(PurchaseAndroid::AndroidClassName, nullptr);
        Purchase::PurchaseImpl = std::make_shared<PurchaseAndroid>();
        unsetenv("HOVRA_GAME_SERVER");
        HubTest::TearDown();
    }

    void StartPurchases() // as the app does when it begins
    {
        if (_purchase)
            _purchase->GetSceneObject()->Destroy();
        FrameLoop::RunFrame();
        // PurchaseImpl is static and outlives the old AppPurchase, so it is ended here; the new
        // one then has to begin with the store from the start.
        Purchase::PurchaseImpl->Terminate();
        _purchase = (new SceneObject("Purchases"))->Add<AppPurchase>();
        _purchase->BuyCallback = {
            this, [this](List<Ref<ItemModel>>, int64_t id) { _bought += std::to_string(id) + " "; }};
        PressThrough(_purchase->Initialize());
        // Leaves just this helper when it fails; the test itself goes on.
        ASSERT_TRUE(_purchase->IsInitialized);
    }
    void KillClient()
    {
        // The client forgets what it knew and the same player logs in again, so whatever is seen
        // afterwards comes from the server or the store.
        _hub->ClearWorkData();
        ComeBack();
        StartPurchases();
    }
    void KillServer()
    {
        // The same lock is held in AskStore(), so the game isn't exchanged in the middle of a
        // call.
        const std::lock_guard guard(_lock);
        _game = StartGame();
    }

    // Runs to the end; whatever dialog comes is noted and answered with Yes, or with No where that is asked for.
    void PressThrough(Routine routine, bool isYes = true)
    {
        const Answer<bool> isOver;
        // The routine is wrapped, because the hub gives no sign here when it is done; the wrapper
        // sets isOver after the last step.
        _hub->Run(ToItsEnd(std::move(routine), isOver));
        RunUntil(
            [&]
            {
                // Once the routine is over, a dialog that is still open is left alone.
                if (!*isOver)
                    AnswerDialog(isYes);
                return *isOver;
            });
    }
    void AnswerDialog(bool isYes)
    {
        const auto dialog = DialogManager::GetDialog(DialogManager::GetTopDialogId());
        // While a dialog takes no input it is neither noted nor pressed; a later frame tries
        // again.
        if (!dialog || !dialog->IsAllowUserInput())
            return;
        // Just the first line is kept, with "|" after each dialog, so tests can compare the
        // dialogs in their order.
        _said += dialog->GetMessage().substr(0, dialog->GetMessage().find('\n')) + "|";
        // "Ok" is for dialogs without a choice. The return after the first active button keeps it
        // to one press.
        for (const char* name : {isYes ? "Yes" : "No", "Ok"})
            if (SceneObject* button = FindObjectInChildren(dialog->GetSceneObject(), name); button->IsActive())
                return button->Get<AppButton>()->OnClick();
    }
    // Takes both by value, since the coroutine still runs after this call has returned. The copy
    // of isOver shares its value with the one in PressThrough(), which is how the end is seen
    // there.
    static Routine ToItsEnd(Routine routine, Answer<bool> isOver)
    {
        co_yield std::move(routine);
        *isOver = true;
    }

    // Goes straight to the game and past the HTTP server, so a fault set on _server doesn't touch
    // it. The device is filled in here, whatever the request says.
    Ref<StoreAnswer> AskStore(const char* wish, StoreRequest request = {})
    {
        request.DeviceId = GetDeviceId();
        const std::lock_guard guard(_lock);
        Ref<StoreAnswer> answer;
        FromJson(_game->Run(std::string("Store/") + wish, ToJson(MakeRef<StoreRequest>(request))).Body, answer);
        return answer;
    }
    // The order carries the hash of the account that is logged in now, which later decides who
    // gets the Pearls.
    Ref<StoreOrder> Pay(const char* product) // and go no further
    {
        return AskStore(
            "Buy", {.ProductId = GetStoreProductId(product), .AccountHash = HashAccountId(NetworkManager::AccountId)})
            ->Orders.back();
    }
    // Books the receipt but leaves the order in the store, as if the client had stopped in
    // between. The tests take 1 for success.
    int32_t SendReceipt(const StoreOrder& order)
    {
        return CodeOf(Fetch(_hub->SendPurchase(order.OrderId, order.Receipt, order.Signature)));
    }
    int64_t Pearls() const
    {
        // Counts the bought Pearls the client knows of, which are item PayGem.
        return GetPossession(&_hub->User(), MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::PayGem));
    }
    // Hands over the collected messages and empties them, so the next check sees just what came
    // after.
    std::string TakeSaid() { return std::exchange(_said, {}); }

    Handle<AppPurchase> _purchase;
    std::string _said, _bought;
};

} // namespace

TEST_F(PurchaseTest, WhatWasPaidForArrivesOnceWhereverItStopped)
{
    // Each case pays and then stops at a different point; what follows is the same for all of
    // them.
    const struct
    {
        const char* Name;
        std::function<void()> Stop;
    } cases[] = {
        {"the client, after the payment", [this] { Pay("pearls_1"); }},
        {"the server, after the payment",
            [this]
            {
                Pay("pearls_1");
                KillServer();
            }},
        {"the client, after the booking", [this] { EXPECT_EQ(SendReceipt(*Pay("pearls_1")), 1); }},
        {"both, after the booking",
            [this]
            {
                EXPECT_EQ(SendReceipt(*Pay("pearls_1")), 1);
                KillServer();
            }},
        {"the client, before it asked the store to forget",
            [this]
            {
                const auto order = Pay("pearls_1");
                EXPECT_EQ(SendReceipt(*order), 1);
                EXPECT_EQ(SendReceipt(*order), 1) << "the first answer again";
            }},
    };
    for (const auto& [name, stop] : cases)
    {
        SCOPED_TRACE(name);
        // A new player for each case, so that the Pearls count from zero.
        Begin();
        stop();
        KillClient();
        EXPECT_TRUE(_purchase->HasPurchaseTransaction());
        // The second pass finds nothing left to do and must not add another 10.
        for (int pass = 0; pass < 2; ++pass)
            PressThrough(_purchase->CompleteRemainingPurchase());
        EXPECT_EQ(Pearls(), InPinch);
        EXPECT_FALSE(_purchase->HasPurchaseTransaction());
        EXPECT_TRUE(AskStore("Orders")->Orders.empty());
        // A fresh login shows that the server has saved the Pearls and that they weren't just in
        // the client's memory.
        KillClient();
        EXPECT_EQ(Pearls(), InPinch);
    }
}

TEST_F(PurchaseTest, TheStoreKnowsOnlyWhatItHasSaved)
{
    const std::string books = _folder + "/server/store.json", aside = books + ".aside";
    // The store can't write its file while a folder has that name, so the payment fails and no
    // order may remain in memory either.
    std::filesystem::create_directories(books); // a folder in the file's place
    EXPECT_THROW(Pay("pearls_1"), std::runtime_error);
    EXPECT_TRUE(AskStore("Orders")->Orders.empty());

    std::filesystem::remove(books);
    const auto order = Pay("pearls_1");
    std::filesystem::rename(books, aside);
    // The same for forgetting: if that can't be saved, the order has to stay, or it would come
    // back with the next start.
    std::filesystem::create_directories(books);
    EXPECT_THROW(AskStore("Consume", {.OrderId = order->OrderId}), std::runtime_error);
    EXPECT_EQ(AskStore("Orders")->Orders.size(), 1u);
}

TEST_F(PurchaseTest, TheStoreSellsNothingToANameWithoutEnd)
{
    // An account hash of 2,000 characters is turned down without an order.
    AskStore("Buy", {.ProductId = GetStoreProductId("pearls_1"), .AccountHash = std::string(2000, 'a')});
    EXPECT_TRUE(AskStore("Orders")->Orders.empty());
}

TEST_F(PurchaseTest, OnlyTheServersAnswerLetsTheStoreForget)
{
    Pay("pearls_1");
    KillClient();
    // The server refuses the receipt with an error of its own. The player is told the code, and
    // the order stays for another try.
    PutServer(R"({"Path": "api/purchase/Android", "ResCode": 5103})");
    PressThrough(_purchase->CompleteRemainingPurchase());
    EXPECT_NE(TakeSaid().find("5103"), std::string::npos);
    EXPECT_TRUE(_purchase->HasPurchaseTransaction());

    PutServer("{}");
    // Now the connection drops while the receipt is sent, so the client can't know whether it was
    // booked and has to keep the order.
    _server->SetFault({.What = Server::HttpServer::Fault::Kind::DroppedConnection, .Path = "/api/purchase"});
    PressThrough(_purchase->CompleteRemainingPurchase());
    EXPECT_TRUE(_purchase->HasPurchaseTransaction());
    // Neither failure may report a purchase.
    EXPECT_EQ(_bought, "");

    _server->SetFault({});
    // With the fault gone, the same order is finished after a restart and brings its 10 Pearls
    // once.
    KillClient();
    PressThrough(_purchase->CompleteRemainingPurchase());
    EXPECT_EQ(Pearls(), InPinch);
    EXPECT_FALSE(_purchase->HasPurchaseTransaction());
}

TEST_F(PurchaseTest, APaymentWhoseAnswerGotLostIsTakenOnce)
{
    const std::string product = GetStoreProductId("pearls_1");
    // Buying would otherwise begin with the question for the age.
    _purchase->CheckAge = false;
    for (const bool logsInAgain : {false, true})
    {
        SCOPED_TRACE(logsInAgain ? "then the player logs in again" : "then the player tries again");
        Begin();
        PressThrough(_purchase->DownloadProducts({product}));
        // The store takes the payment, but its answer doesn't reach the client: one order exists
        // and no Pearls have come.
        _server->SetFault({.What = Server::HttpServer::Fault::Kind::DroppedConnection, .Path = "/Store/Buy"});
        PressThrough(_purchase->Buy(product));
        _server->SetFault({});
        EXPECT_EQ(Pearls(), 0);
        ASSERT_EQ(AskStore("Orders")->Orders.size(), 1u);

        if (logsInAgain)
        {
            // The login makes the client find the open order, which it then completes.
            PressThrough(_purchase->Reconnect());
            EXPECT_TRUE(_purchase->HasPurchaseTransaction());
        }
        // Buying again must pick up the open order. A second payment would leave 20 Pearls or
        // another order behind.
        PressThrough(logsInAgain ? _purchase->CompleteRemainingPurchase() : _purchase->Buy(product));
        EXPECT_EQ(Pearls(), InPinch);
        EXPECT_TRUE(AskStore("Orders")->Orders.empty());
    }
}

TEST_F(PurchaseTest, APaymentThatIsSentAgainCountsOnce)
{
    // An unfinished order for the same product is handed out again instead of a new one.
    EXPECT_EQ(Pay("pearls_1")->OrderId, Pay("pearls_1")->OrderId);
    EXPECT_EQ(AskStore("Orders")->Orders.size(), 1u);
}

TEST_F(PurchaseTest, AReceiptOfAnotherPlayerBlocksNobody)
{
    const auto order = Pay("pearls_2");
    // Kept here because Begin() puts another player into these ids, and the first one has to come
    // back at the end.
    const Text account = NetworkManager::AccountId, uuid = NetworkManager::Uuid, transfer = NetworkManager::TransferId;
    const int64_t friendCode = NetworkManager::FriendCode;

    Begin();
    StartPurchases();
    // The order was paid by the first account. The second player gets no Pearls, no message and no
    // open transaction that would stand in the way of buying.
    PressThrough(_purchase->CompleteRemainingPurchase());
    EXPECT_EQ(Pearls(), 0);
    EXPECT_EQ(TakeSaid(), "");
    EXPECT_FALSE(_purchase->HasPurchaseTransaction());
    // The second player sends it, but it counts for whoever paid; 5101 is the answer to a receipt
    // that is booked already.
    EXPECT_EQ(SendReceipt(*order), 5101) << "it has been booked";

    StoreOrder forged = *order;
    // One more space is enough, as the signature no longer fits the receipt.
    forged.Receipt = Text(std::string(forged.Receipt) + " ");
    EXPECT_EQ(SendReceipt(forged), -10);

    _hub->ClearWorkData();
    NetworkManager::SaveIds(account, uuid, transfer, friendCode);
    ComeBack();
    EXPECT_EQ(Pearls(), InSpoonful) << "whoever has paid finds them";
}

TEST_F(PurchaseTest, TheFirstTapAsksForTheAgeTheSecondBuys)
{
    const std::string product = GetStoreProductId("pearls_1");
    // The store doesn't know "nothing" and leaves it out without failing the rest.
    PressThrough(_purchase->DownloadProducts({product, "nothing"}));
    ASSERT_EQ(_purchase->Products.size(), 1u);
    EXPECT_EQ(_purchase->Products[product].Price, "¥120");

    // Ends after the birthday has been sent: no dialog asks to confirm a purchase yet.
    PressThrough(_purchase->Buy(product));
    EXPECT_EQ(TakeSaid(), "");
    EXPECT_FALSE(AppPurchase::NeedUpdateAge());
    PressThrough(_purchase->Buy(product), false);
    EXPECT_EQ(Pearls(), 0) << "the player has said no";
    TakeSaid();
    PressThrough(_purchase->Buy(product));
    EXPECT_EQ(Pearls(), InPinch);
    // Written by BuyCallback, once, so neither the first tap nor the refusal has reported
    // anything.
    EXPECT_EQ(_bought, "92000001 ");

    // Leaves an order open in the store, which the restarted client finds and which stops the next
    // purchase.
    Pay("pearls_1");
    StartPurchases();
    TakeSaid();
    PressThrough(_purchase->Buy(product));
    EXPECT_EQ(TakeSaid(), "An earlier purchase is still under way.|");

    // With this implementation buying ends without Pearls, so the count stays at 10.
    Purchase::PurchaseImpl = std::make_shared<PurchaseEditor>();
    PressThrough(_purchase->Buy(product));
    EXPECT_EQ(Pearls(), InPinch);
}

// A child may spend 5,000 yen a month, up to 17 it is 10,000.
TEST_F(PurchaseTest, TheMonthsLimitCountsWhatWasPaid)
{
    // The limit itself may be reached: 120 + 4880 is exactly 5,000 and allowed, one yen more
    // isn't. From 18 on there is no limit.
    const struct
    {
        int Age, Paid, Price;
        std::optional<bool> IsAllowed;
    } cases[] = {{10, 120, 4880, true}, {10, 120, 4881, false}, {17, 120, 9880, true}, {17, 120, 9881, false},
        {18, 120, 1000000, true}};
    // Puts the 120 yen of the table on the server's account for this month.
    EXPECT_EQ(SendReceipt(*Pay("pearls_1")), 1);
    for (const auto& [age, paid, price, isAllowed] : cases)
    {
        const auto update = MakeRef<UserData>();
        // Sets the age as if the server had sent it, without registering another birthday.
        update->AgeData = MakeRef<AgeData>(AgeData{.Age = age});
        _hub->CheckUpdateUserData(update);
        // Throws away earlier requests, so the check below sees those of CheckPayAmount() alone.
        TakeRequests();
        const Answer<std::optional<bool>> answer;
        PressThrough(Await(_purchase->CheckPayAmount(price), answer));
        EXPECT_EQ(*answer, isAllowed) << age << " " << price;
        // The server is asked for the month's sum up to 17; for an adult no request is sent.
        EXPECT_EQ(TakeRequests().empty(), age > 17);
    }
    const auto update = MakeRef<UserData>();
    update->AgeData = MakeRef<AgeData>(AgeData{.Age = 10});
    _hub->CheckUpdateUserData(update);
    PutServer(R"({"Path": "api/purchase/PayAmountThisMonth", "ResCode": -10})");
    // Begins as true, so the empty answer below has to come from the check itself.
    const Answer<std::optional<bool>> answer = std::optional(true);
    PressThrough(Await(_purchase->CheckPayAmount(1), answer));
    EXPECT_EQ(*answer, std::nullopt) << "nobody knows what was paid";
}

namespace
{

// Says nothing until it is told to.
class SilentStore final : public PhonePlugin
{
public:
    SilentStore()
    {
        On("clearError", [] {});
        On("initialize", [] {});
        // The status stays at 0 and isError reports nothing, so waiting for either would go on
        // without end.
        On("getInitializeStatus", [] { return int32_t(0); });
        On("isError", [] { return false; });
        On("getTransactionNum", [] { return int32_t(0); });
    }
};

class SilentStoreClass final : public PhonePlugin
{
public:
    SilentStoreClass()
    {
        On("getInstance", [] { return std::shared_ptr<PhonePlugin>(std::make_shared<SilentStore>()); });
        On("destroyInstance", [] {});
    }
};

} // namespace

TEST_F(PurchaseTest, ASilentStoreIsGivenUp)
{
    // SetUp() has already begun with the usual store; that is ended before its class is exchanged.
    Purchase::PurchaseImpl->Terminate();
    Phone::SetClass(PurchaseAndroid::AndroidClassName, std::make_shared<SilentStoreClass>());
    // Still true from SetUp(), which would make the last check meaningless.
    _purchase->IsInitialized = false;
    // That this returns at all is half of the test: Initialize() has to stop waiting by itself.
    PressThrough(_purchase->Initialize());
    EXPECT_FALSE(_purchase->IsInitialized);
}
