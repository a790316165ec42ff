#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Dialog.hpp"

namespace App
{

// Two ways to take a game along to another device: choose a password here, or enter the one that was chosen there.
class TransferMenuDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    enum class SelectMenuType
    {
        None,
        RegisterTransfer,
        TransferAccount
    };
    struct Setting
    {
        Callback<void(SelectMenuType)> OnSelected; // once, before the dialog closes
    };

    void Initialize(Setting setting) { _setting = std::move(setting); }

    void Setup(Dialog* parentDialog) override { _parentDialog = parentDialog; }
    void Click(Dialog::ButtonType) override { _closeRequest = true; }
    void Close(Dialog::ButtonType) override { _closeRequest = true; }

private:
    enum class State
    {
        Idle,
        AccountCheck,
        Finish
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_registerButton, _transferButton)); }
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateIdle();
    Routine UpdateAccountCheck();

    bool IsTapable() const;
    void OnTapRegister();
    void OnTapTransfer();

    Handle<AppButton> _registerButton, _transferButton;
    Setting _setting;
    Handle<Dialog> _parentDialog;
    StateMachine<State> _stateMachine{State::Idle};
    SelectMenuType _selectedMenuType = SelectMenuType::None;
    bool _closeRequest = false;
};

} // namespace App
