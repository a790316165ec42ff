/*
 * Opens the dialogs around buying: age check, purchase messages, gem shop, gem totals and history,
 * and the stamina refill. Join() hands two of them to AppPurchase, which can then open them
 * without knowing this class. The gem shop first settles an unfinished purchase, then asks the
 * server for an answer, and only then opens its list. The refill runs in a loop, because a player
 * short of gems is sent to the gem shop and then comes back to the same question.
 */
#include "shop/ShopManager.hpp"

#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Screen.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "net/api/ResCode.hpp"
#include "platform/purchase/AppPurchase.hpp"
#include "records/master/player.hpp"
#include "shop/ApRecoverDialogContent.hpp"
#include "shop/ShopQuestion.hpp"

namespace App
{

void ShopManager::Join()
{
    AppPurchase::ShowAgeVerifyDialog = &ShopManager::ShowAgeVerifyDialog;
    AppPurchase::ShowPurchaseSuccessDialog = &ShopManager::ShowPurchaseSuccessDialog;
}

void ShopManager::GotoShop(Setting setting) { Screen::GoTo(std::move(setting)); }

// Does nothing before the prologue is finished. The player is told of the purchase before it is
// completed.
Routine ShopManager::CheckIncompletePurchase()
{
    const Handle<AppPurchase> purchase = AppPurchase::Instance();
    if (!purchase || !IsPrologueFinish(&Hub()->User()))
        co_return;
    // Drops the callback of an earlier purchase before connecting, so that it doesn't hear of what
    // is completed here.
    purchase->BuyCallback = {};
    co_yield purchase->Reconnect();
    // Looked at again because the connection may have failed; without it the transactions can't be
    // asked for.
    if (!purchase->IsInitialized)
        co_return;
    if (purchase->HasPurchaseTransaction())
        co_yield DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::RemainingPurchaseTitle),
            Message::Get(MstMessageTypeEnum::RemainingPurchaseMessage));
    co_yield purchase->CompleteRemainingPurchase();
}

Routine ShopManager::ShowAgeVerifyDialog()
{
    const auto dialog =
        MakeShopQuestion(Message::Get(MstMessageTypeEnum::AgeVerifyTitle), "shop/AgeVerificationDialogContent");
    // The question can't be dismissed by a tap outside it, and the dialog stays open until its
    // content closes it.
    dialog->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    dialog->EnableAutoClose = false;
    return DialogManager::OpenModal(dialog);
}

Routine ShopManager::ShowPurchaseSuccessDialog(std::string title)
{
    using enum MstMessageTypeEnum;
    return DialogManager::OpenNotice(Message::Get(PurchaseSuccessTitle),
        title.empty() ? Message::Get(PurchaseSuccess) : Message::Get(PurchaseSuccessMessage, {title}));
}

Routine ShopManager::ShowGemShopDialog()
{
    const auto purchase = AppPurchase::Instance();
    co_yield purchase->Initialize();
    if (purchase->IsInitialized)
        co_yield CheckIncompletePurchase(); // connects anew
    if (!purchase->IsInitialized)
        co_yield DialogManager::OpenErrorModal(Message::Get(MstMessageTypeEnum::PurchaseInitializeErrorMessage));
    // With a purchase still open the shop isn't shown, so no second one is begun on top of it.
    if (purchase->HasPurchaseTransaction())
        co_return;
    // Any answer of the server brings new design data along, if there are any.
    if (!IsSuccess(co_await Hub<ShopAndFriends>()->SendShopGemHistory()))
    {
        co_yield DialogManager::OpenErrorModal(Message::Get(MstMessageTypeEnum::ShopRenewMasterDataError));
        co_return;
    }
    const auto dialog =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::ShopGemTitle), "shop/ShopGemListDialogContent");
    dialog->EnableButtonTextOkToClose = true;
    dialog->EnableAutoClose = false;
    co_yield DialogManager::OpenModal(dialog);
}

Routine ShopManager::ShowGemInventoryDialog(MstMessageTypeEnum title)
{
    const auto dialog = MakeRef<Dialog::Setting>(Message::Get(title), "shop/ShopGemInventoryDialogContent");
    dialog->EnableButtonTextOkToClose = true;
    return DialogManager::OpenModal(dialog);
}

Routine ShopManager::ShowGemHistoryDialog()
{
    const auto dialog =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::GemHistoryTitle), "shop/ShopGemHistoryDialogContent");
    dialog->EnableButtonTextOkToClose = true;
    dialog->EnableAutoClose = false;
    return DialogManager::OpenModal(dialog);
}

// Shows the refill dialog with `customContent`, whose object must carry an ApRecoverDialogContent.
// It ends without the callback when the stamina is invalid, unknown or full, or when nothing was
// refilled.
Routine ShopManager::ShowApRecoverDialog(
    MstStaminaTypeEnum staminaType, Callback<void()> recoverCallback, int64_t requireAp, std::string customContent)
{
    using enum MstMessageTypeEnum;
    using ShopUtil::ApRecoverStatus;
    if (staminaType == MstStaminaTypeEnum::Invalid)
        co_return;
    const std::string title =
        Message::Get(staminaType == MstStaminaTypeEnum::Main ? APRecoverTitle : EventAPRecoverTitle);
    for (;;) // until there are enough gems, or the player gives up
    {
        // Asked anew in each round, since a visit to the gem shop may have changed what the player
        // holds. It is for one step, as Initialize() expects.
        const auto status = ShopUtil::GetApRecoverStatus(staminaType, 1);
        if (!status)
        {
            co_yield DialogManager::OpenErrorModal(Message::Get(MsgError));
            co_return;
        }
        // Not even one step fits, so a short notice takes the place of the dialog.
        if (status->CheckStatus == ApRecoverStatus::Status::StaminaOverflow)
        {
            SimpleInformation::Tell(APRecoverImpossibleLimit);
            co_return;
        }

        // The callbacks below hold copies of these two, and all copies share one value. That is
        // how the content's answer can be read here after the dialog has closed.
        const Answer<ApRecoverStatus, int32_t> sent;
        const Answer<bool> wantsGems;
        const auto dialog = MakeRef<Dialog::Setting>(title, customContent);
        dialog->ButtonSet = Dialog::ButtonSetType::YesNo; // the content names the first after what it costs
        dialog->SetButtonText(Dialog::ButtonType::No, Cancel);
        // The content closes the dialog itself, as Send() has to wait for the server first.
        dialog->EnableAutoClose = false;
        dialog->OnSetupCustomContent = {Always, [=](SceneObject* object)
            {
                const auto content = object->Get<ApRecoverDialogContent>();
                content->OnCompleteSend = sent;
                content->OnPurchaseGem = {Always, [wantsGems] { *wantsGems = true; }};
                content->Initialize(*status, requireAp);
            }};
        co_yield DialogManager::OpenModal(dialog);
        // Comes before the look at `sent`, which nobody has filled in when the player went for
        // gems.
        if (*wantsGems)
        {
            co_yield ShowGemShopDialog();
            continue;
        }
        // Only a refill that went through fills this in. After a cancel or a failure the routine
        // ends here.
        const auto [refilled, code] = *sent;
        if (!IsSuccess(code))
            co_return;

        const auto result = MakeRef<Dialog::Setting>(title, "shop/ApRecoverResultDialogContent");
        result->OnSetupCustomContent = {Always, [refilled](SceneObject* object)
            { object->Get<ApRecoverResultDialogContent>()->InitializeResult(refilled); }};
        co_yield DialogManager::OpenModal(result);
        recoverCallback();
        co_return;
    }
}

// No need is passed, so the slider starts at one step.
Routine ShopManager::ShowMainApRecoverDialog() { return ShowApRecoverDialog(MstStaminaTypeEnum::Main); }

} // namespace App
