#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Dialog.hpp"
#include "engine/ui/InputField.hpp"

namespace App
{

// Shows the account's transfer id and takes the password that opens it on another device.
class RegisterTransferTypeIdDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    static constexpr int TransferIdMax = 10, PasswordMin = 6, PasswordMax = 12;
    static std::string GetPasswordLimit(bool deleteCr); // what a password has to be like
    static bool IsValidPassword(std::string_view password);

    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType type) override;
    void Close(Dialog::ButtonType) override { _stateMachine.Next(State::Close); }

private:
    enum class State
    {
        Init,
        Input,
        Connecting,
        Copy,
        Close
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    void EnterInput() { _password->Interactable = true; }
    Routine UpdateConnecting();
    Routine UpdateCopy();
    Routine UpdateClose();
    void OnValueChanged(std::string text);
    void OnTapCopy();

    Handle<Label> _myIdText, _passwordLimitText;
    Handle<InputField> _password;
    Handle<AppButton> _copyButton; // for what is registered

    Handle<Dialog> _parentDialog;
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
