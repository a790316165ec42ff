#include "drama/player/DramaScreenTap.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaScreenTap)

void DramaScreenTap::SetLongPressTime(float seconds)
{
    if (_button)
        _button->OverrideLongPressTime = seconds;
}

void DramaScreenTap::RemoveAllListeners() { UIUtil::RemoveAllListeners(_button); }
void DramaScreenTap::AddOnTap(const Callback<void()>& action) { UIUtil::AddListener(_button, action); }
void DramaScreenTap::AddOnLongPress(const Callback<void()>& action) { UIUtil::AddListenerLongPress(_button, action); }
void DramaScreenTap::AddListenerDown(const Callback<void()>& action) { UIUtil::AddListenerDown(_button, action); }
void DramaScreenTap::AddListenerUp(const Callback<void()>& action) { UIUtil::AddListenerUp(_button, action); }

} // namespace App
