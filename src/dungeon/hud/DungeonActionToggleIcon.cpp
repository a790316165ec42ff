/*
 * Draws a toggle button and passes its touch on through OnPointerDownMain. It never sets
 * ToggleFlag itself: the listener does, and calls PlayAnim along with it.
 */
#include "dungeon/hud/DungeonActionToggleIcon.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonActionToggleIcon)

void DungeonActionToggleIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_buttonMain, _objOn, _objOff));
    fields.BindOptional(NAMED(_textMainBtn, _textMainBtnOff, _anim));
}

void DungeonActionToggleIcon::WhenCreated()
{
    UIUtil::AddListenerDown(_buttonMain, {this, [this] { OnPointerDownMain(); }});
    UIUtil::SetDisplay(_objOn, false);
    UIUtil::SetDisplay(_objOff, true);
}

void DungeonActionToggleIcon::WhenStarted()
{
    // The flag may have been set before this runs; "Default" would then cut off the clip that
    // PlayAnim has started.
    if (!ToggleFlag)
        UIUtil::PlaySafe(_anim, "Default");
}

void DungeonActionToggleIcon::SetButtonName(const std::string& name)
{
    UIUtil::SetText(_textMainBtn, name);
    UIUtil::SetText(_textMainBtnOff, name);
}

void DungeonActionToggleIcon::PlayAnim(bool isOn)
{
    UIUtil::PlaySafe(_anim, isOn ? "OffToOn" : "OnToOff");
    UIUtil::PlaySafeQueued(_anim, isOn ? "OnLoop" : "Default", ClipPlayer::QueueMode::CompleteOthers);
}

} // namespace App
