#pragma once
#include "dialogs/DialogContent.hpp"

namespace App
{

// After the service's end: what the player may ask back, and the page for that.
class RefundInfoDialogContent final : public DialogContent
{
public:
    static Routine ShowRefundDialog();
    static int64_t GetPayGemNum(); // bought ones that are left

    void Setup(Dialog* parentDialog) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Routine CopyTransferId();
    Routine AskForRefund();
    Routine Leave();

    Handle<Label> _playerNameText, _transferIdText, _payGemText, _cautionText;
    Handle<AppButton> _copyButton, _refundButton, _infoButton, _closeButton;
};

} // namespace App
