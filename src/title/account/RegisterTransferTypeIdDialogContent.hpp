#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/ui/InputField.hpp"

namespace App
{

// Shows the account's transfer id and takes the password that opens it on another device.
class RegisterTransferTypeIdDialogContent final : public DialogContent
{
public:
    static constexpr int TransferIdMax = 10, PasswordMin = 6, PasswordMax = 12;
    static std::string GetPasswordLimit(bool deleteCr); // what a password has to be like
    static bool IsValidPassword(std::string_view password);

    static Routine Show(); // until the player is done

    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Routine Send();
    Routine TellResult(int32_t code);
    Routine Copy();
    void OnValueChanged(std::string text);

    Handle<Label> _myIdText, _passwordLimitText;
    Handle<InputField> _password;
    Handle<AppButton> _copyButton; // for what is registered
};

} // namespace App
