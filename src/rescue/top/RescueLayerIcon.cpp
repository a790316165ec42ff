/*
 * Shows one layer as a tab: Setup stores the setting and draws it at once, while the taps wired in
 * WhenCreated read whatever setting is stored by then.
 */
#include "rescue/top/RescueLayerIcon.hpp"

#include "dialogs/SimpleInformation.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RescueLayerIcon)

void RescueLayerIcon::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { _setting.OnClickCallback(_setting.LayerId); }});
    const auto tell = [this] { SimpleInformation::Tell(_setting.LockInfo); };
    UIUtil::AddListener(_buttonLockInfo, {this, tell});
}

void RescueLayerIcon::Setup(Setting setting)
{
    _setting = std::move(setting);
    // A layer that is all clear shows its complete mark in place of the lock and its info button.
    const bool showsLock = _setting.Locked && !_setting.AllClear;
    UIUtil::SetText(_textLayerName, _setting.LayerName);
    UIUtil::SetDisplay(_objActive, _setting.IsActive);
    UIUtil::SetDisplay(_objLock, showsLock);
    UIUtil::SetDisplay(_buttonLockInfo, showsLock);
    UIUtil::SetDisplay(_objComplete, _setting.AllClear);
    UIUtil::SetButtonInteractable(_button, !_setting.IsActive && !_setting.Locked);
}

} // namespace App
