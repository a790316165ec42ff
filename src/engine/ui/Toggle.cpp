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

void Toggle::WhenDisabled()
{
    Selectable::WhenDisabled();
    std::erase(_all, this);
}

void Toggle::SetIsOn(bool isOn, bool tells)
{
    const ToggleGroup* group = Group;
    if (_isOn == isOn)
        return;
    if (!isOn && group && !group->AllowsNone
        && std::none_of(_all.begin(), _all.end(),
            [&](Toggle* other) { return other != this && other->Group == Group && other->_isOn; }))
        return; // the last one of its group stays on
    _isOn = isOn;
    if (isOn && group)
        for (Toggle* other : std::vector(_all))
            if (other != this && other->Group == Group)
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
