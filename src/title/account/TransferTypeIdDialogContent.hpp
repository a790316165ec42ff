#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/ui/InputField.hpp"

namespace App
{

// Takes over the account of another device, by its transfer id and password.
class TransferTypeIdDialogContent final : public DialogContent
{
public:
    static Routine Show(); // leads back to the title when it worked

    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_transferId, _password, _passwordLimitText)); }
    void WhenCreated() override;
    Routine Send();
    void SetInteractable(bool isOn);
    bool IsFilled() const { return !_transferId->Text().empty() && !_password->Text().empty(); }
    void OnValueChanged(std::string);

    Handle<InputField> _transferId, _password;
    Handle<Label> _passwordLimitText;
};

} // namespace App
