#pragma once
#include "dialogs/Dialog.hpp"

namespace App
{

// Asks before the player leaves for the microblog, and whether to ask again. It belongs into a dialog with Yes and No.
class TwitterMoveCheckDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    Callback<void()> OnTapYes; // before the dialog closes

    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_checkBox, _onCheck, _offCheck)); }
    void SetCheck(bool isOn);

    Handle<AppButton> _checkBox;
    Handle<SceneObject> _onCheck, _offCheck;
    Handle<Dialog> _parentDialog;
    bool _isCheck = false;
};

} // namespace App
