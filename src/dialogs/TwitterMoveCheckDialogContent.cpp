#include "dialogs/TwitterMoveCheckDialogContent.hpp"

#include "engine/ComponentClass.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/GameSetting.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TwitterMoveCheckDialogContent)

void TwitterMoveCheckDialogContent::Setup(Dialog* parentDialog)
{
    _parentDialog = parentDialog;
    SetCheck(false);
    UIUtil::AddListener(_checkBox, {this, [this] { SetCheck(!_isCheck); }});
}

void TwitterMoveCheckDialogContent::SetCheck(bool isOn)
{
    _isCheck = isOn;
    UIUtil::SetDisplay(_onCheck, isOn);
    UIUtil::SetDisplay(_offCheck, !isOn);
}

void TwitterMoveCheckDialogContent::Click(Dialog::ButtonType type)
{
    if (type == Dialog::ButtonType::Yes)
    {
        GameSetting::SkipTwitterMoveCheck = _isCheck;
        AppPrefs::SetSkipTwitterMoveCheck(_isCheck);
        OnTapYes();
    }
    if (type == Dialog::ButtonType::Yes || type == Dialog::ButtonType::No)
        _parentDialog->ForceClose();
}

} // namespace App
