#pragma once
#include "dialogs/DialogContent.hpp"

namespace App
{

// What a player can do with their account: choose the password that opens it on another device, or end it.
class AccountMenuDialogContent final : public DialogContent
{
public:
    enum class SelectMenuType
    {
        None,
        Id,
        AccountDelete
    };
    struct Setting
    {
        Callback<void(SelectMenuType)> OnSelected; // before the dialog closes, unless the player just leaves it
    };

    static Routine Show(); // until the player is back from whatever they chose

    void Initialize(Setting setting) { _setting = std::move(setting); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_idButton, _accountDeleteButton)); }
    void WhenCreated() override;
    Routine Select(SelectMenuType type);

    Handle<AppButton> _idButton, _accountDeleteButton;
    Setting _setting;
};

} // namespace App
