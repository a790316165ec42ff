#pragma once
#include "dialogs/DialogContent.hpp"

namespace App
{

// Two ways to take a game along to another device: choose a password here, or enter the one that was chosen there.
class TransferMenuDialogContent final : public DialogContent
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
        Callback<void(SelectMenuType)> OnSelected; // before the dialog closes, unless the player just leaves it
    };

    void Initialize(Setting setting) { _setting = std::move(setting); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_registerButton, _transferButton)); }
    void WhenCreated() override;
    Routine Register();
    Routine Transfer();
    void Select(SelectMenuType type);

    Handle<AppButton> _registerButton, _transferButton;
    Setting _setting;
};

} // namespace App
