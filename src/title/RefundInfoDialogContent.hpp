#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Dialog.hpp"

namespace App
{

// After the service's end: what the player may ask back, and the page for that.
class RefundInfoDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    static Routine ShowRefundDialog();
    static int64_t GetPayGemNum(); // bought ones that are left

    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType) override { Go(State::Close); }
    void Close(Dialog::ButtonType) override { Go(State::Close); }

private:
    enum class State
    {
        Init,
        Wait,
        Idle,
        Copy,
        Info,
        Refund,
        Close
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    void Go(State state); // if it is idle
    Routine UpdateWait();
    Routine UpdateCopy();
    Routine UpdateInfo();
    Routine UpdateRefund();
    Routine UpdateClose();

    Handle<Label> _playerNameText, _transferIdText, _payGemText, _cautionText;
    Handle<AppButton> _copyButton, _refundButton, _infoButton, _closeButton;
    Handle<Dialog> _parentDialog;
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
