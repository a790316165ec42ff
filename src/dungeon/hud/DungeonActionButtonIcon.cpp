/*
 * Passes the touches of a button and its cover on as callbacks, and switches the cover, the tint
 * and the remaining time.
 */
#include "dungeon/hud/DungeonActionButtonIcon.hpp"

#include "base/Format.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonActionButtonIcon)

void DungeonActionButtonIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _canvasGroupColor));
    fields.BindOptional(NAMED(_coverButton, _cover, _remainTime));
}

void DungeonActionButtonIcon::WhenCreated()
{
    // The lambda reads the callback at the moment of the touch, so owners may set it after
    // creation.
    UIUtil::AddListenerUp(_button, {this, [this] { OnPointerUp(); }});
    UIUtil::AddListenerDown(_button, {this, [this] { OnPointerDown(); }});
    UIUtil::AddListenerPointerEnter(_button, {this, [this] { OnPointerEnter(); }});
    UIUtil::AddListenerDown(_coverButton, {this, [this] { OnPointerDownCover(); }});
    UIUtil::SetDisplay(_cover, false);
}

void DungeonActionButtonIcon::ChangeAttackEnable(bool isEnabled)
{
    // The button itself stays interactable here; the cover over it takes the touches.
    UIUtil::SetDisplay(_cover, !isEnabled);
    _canvasGroupColor->color = isEnabled ? Colour() : Colour::Of(0x808080);
}

void DungeonActionButtonIcon::SetInteractable(bool isInteractable)
{
    // Either change of state also clears the timer and the cover, so set those afterwards.
    SetDisplayTimer(false);
    UIUtil::SetDisplay(_cover, false);
    UIUtil::SetButtonInteractable(_button, isInteractable);
}

void DungeonActionButtonIcon::SetInvalidation()
{
    // Has to come first, because it takes the cover away.
    ForceDisable();
    UIUtil::SetDisplay(_cover, true);
}

void DungeonActionButtonIcon::SetTimer(float remainTime)
{
    SetDisplayTimer(true);
    // Two decimals, so 1.5 reads 1.50.
    UIUtil::SetText(_remainTime, Format("{0:F2}", {remainTime}));
}

void DungeonActionButtonIcon::SetDisplayTimer(bool isShown) { UIUtil::SetDisplay(_remainTime, isShown); }

} // namespace App
