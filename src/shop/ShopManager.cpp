#include "shop/ShopManager.hpp"

#include "core/Message.hpp"
#include "core/SequenceManager.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Screen.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "hub/HubBase.hpp"
#include "net/api/ResCode.hpp"
#include "platform/purchase/AppPurchase.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "shop/ApRecoverDialogContent.hpp"

namespace App
{

void ShopManager::Join() { AppPurchase::ShowPurchaseSuccessDialog = &ShopManager::ShowPurchaseSuccessDialog; }

void ShopManager::GotoShop(Setting setting)
{
    SequenceManager::Instance()->SetTemporaryObject(MakeRef<Setting>(std::move(setting)));
    Screen::GoTo(SceneDefine::StaticScene::Shop);
}

Routine ShopManager::CheckIncompletePurchase()
{
    const Handle<AppPurchase> purchase = AppPurchase::Instance();
    if (!purchase || !IsPrologueFinish(&Hub()->User()))
        co_return;
    purchase->BuyCallback = {};
    co_yield purchase->Reconnect();
    if (!purchase->IsInitialized)
        co_return;
    if (purchase->HasPurchaseTransaction())
        co_yield DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::RemainingPurchaseTitle),
            Message::Get(MstMessageTypeEnum::RemainingPurchaseMessage));
    co_yield purchase->CompleteRemainingPurchase();
}

Routine ShopManager::ShowPurchaseSuccessDialog(std::string title)
{
    using enum MstMessageTypeEnum;
    return DialogManager::OpenNotice(Message::Get(PurchaseSuccessTitle),
        title.empty() ? Message::Get(PurchaseSuccess) : Message::Get(PurchaseSuccessMessage, {title}));
}

Routine ShopManager::ShowGemInventoryDialog()
{
    const auto dialog = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::GemInventoryTitle), "shop/ShopGemInventoryDialogContent");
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

Routine ShopManager::ShowApRecoverDialog(
    MstStaminaTypeEnum staminaType, Callback<void()> recoverCallback, int64_t requireAp, std::string customContent)
{
    using enum MstMessageTypeEnum;
    using ShopUtil::ApRecoverStatus;
    if (staminaType == MstStaminaTypeEnum::Invalid)
        co_return;
    const std::string title =
        Message::Get(staminaType == MstStaminaTypeEnum::Main ? APRecoverTitle : EventAPRecoverTitle);
    const auto status = ShopUtil::GetApRecoverStatus(staminaType, 1);
    if (!status)
    {
        co_yield DialogManager::OpenErrorModal(Message::Get(MsgError));
        co_return;
    }
    if (status->CheckStatus == ApRecoverStatus::Status::StaminaOverflow)
    {
        if (const auto information = SimpleInformation::Instance())
            information->SetDispMessage(Message::Get(APRecoverImpossibleLimit));
        co_return;
    }
    if (status->CheckStatus == ApRecoverStatus::Status::ShortageGem)
    {
        co_yield DialogManager::OpenNotice(title, Message::Get(GemShortSupply));
        co_return;
    }

    const Answer<ApRecoverStatus, int32_t> sent;
    const auto dialog = MakeRef<Dialog::Setting>(title, customContent);
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    dialog->SetButtonText(Dialog::ButtonType::Yes, Ok);
    dialog->SetButtonText(Dialog::ButtonType::No, Cancel);
    dialog->EnableAutoClose = false;
    dialog->OnSetupCustomContent = {Always, [status, requireAp, sent](SceneObject* object)
        {
            const auto content = object->Get<ApRecoverDialogContent>();
            content->OnCompleteSend = sent;
            content->Initialize(*status, requireAp);
        }};
    co_yield DialogManager::OpenModal(dialog);
    const auto [refilled, code] = *sent;
    if (!IsSuccess(code))
        co_return;

    const auto result = MakeRef<Dialog::Setting>(title, "shop/ApRecoverResultDialogContent");
    result->OnSetupCustomContent = {Always,
        [refilled](SceneObject* object) { object->Get<ApRecoverResultDialogContent>()->InitializeResult(refilled); }};
    co_yield DialogManager::OpenModal(result);
    recoverCallback();
}

Routine ShopManager::ShowMainApRecoverDialog() { return ShowApRecoverDialog(MstStaminaTypeEnum::Main); }

} // namespace App
