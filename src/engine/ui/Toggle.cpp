/*
 * Switches toggles and keeps a group to one: turning one on turns the others off, and the last one
 * stays on unless the group allows none.
 */
#include "engine/ui/Toggle.hpp"

#include <algorithm>

namespace Engine
{

HOVRA_COMPONENT(ToggleGroup)
HOVRA_COMPONENT(Toggle)

void Toggle::Bind(SceneFields& fields)
{
    Selectable::Bind(fields);
    fields.Bind(NAMED(_isOn, OnValueChanged));
    fields.BindOptional(NAMED(Mark, Group));
}

void Toggle::WhenCreated()
{
    Selectable::WhenCreated();
    if (Graphic* mark = Mark)
        mark->SetEnabled(_isOn);
}

std::vector<Handle<Toggle>> Toggle::OthersOfGroup() const
{
    std::vector<Handle<Toggle>> others;
    if (Group)
        std::copy_if(_all.begin(), _all.end(), std::back_inserter(others),
            [this](const Toggle* other) { return other != this && !other->HasVanished() && other->Group == Group; });
    return others;
}

void Toggle::SetIsOn(bool isOn, bool tells)
{
    if (_isOn == isOn)
        return;
    // Gathered as handles before anything changes, because a listener told in the loop may destroy
    // a toggle; the loop tests each handle again.
    const auto others = OthersOfGroup();
    if (!isOn && Group && !Group->AllowsNone
        && std::none_of(others.begin(), others.end(), [](Toggle* other) { return other->_isOn; }))
        return; // the last one of its group stays on
    // Set before the others are switched off: each of them then finds this one on in its own
    // none_of test and may go off.
    _isOn = isOn;
    for (Toggle* other : others)
        if (isOn && other)
            other->SetIsOn(false, tells);
    if (Graphic* mark = Mark)
        mark->SetEnabled(isOn);
    if (tells)
        OnValueChanged(isOn);
}

void Toggle::OnPointerClick(PointerEvent&)
{
    if (IsInteractable())
        SetIsOn(!_isOn);
}

} // namespace Engine
