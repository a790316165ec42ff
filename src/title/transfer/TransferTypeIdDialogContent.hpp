#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Dialog.hpp"
#include "engine/ui/InputField.hpp"

namespace App
{

// Takes over the account of another device, by its transfer id and password.
class TransferTypeIdDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType type) override;

private:
    enum class State
    {
        Init,
        Input,
        Connecting,
        Finish
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_transferId, _password, _passwordLimitText)); }
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    void EnterInput() { SetInteractable(true); }
    Routine UpdateConnecting();
    void SetInteractable(bool isOn);
    bool IsFilled() const { return !_transferId->Text().empty() && !_password->Text().empty(); }
    void OnValueChanged(std::string);

    Handle<InputField> _transferId, _password;
    Handle<Label> _passwordLimitText;

    Handle<Dialog> _parentDialog;
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
