/*
 * Adds a sound, a veto and the back key to opening the list, then raises OnPointerDownEvent, which
 * scrolls to the chosen option.
 */
#include "ui/AppDropdown.hpp"

#include "engine/ui/Layout.hpp"
#include "engine/ui/ScrollRect.hpp"

namespace App
{

HOVRA_COMPONENT(AppDropdown)

void AppDropdown::Bind(SceneFields& fields)
{
    Dropdown::Bind(fields);
    fields.BindOptional(NAMED(_mute, _seSystemType));
}

void AppDropdown::WhenCreated()
{
    Dropdown::WhenCreated();
    OnPointerDownEvent.Add({this, &AppDropdown::ScrollToValue});
}

void AppDropdown::WhenDisabled()
{
    Dropdown::WhenDisabled();
    _backKey.Pop(this);
}

void AppDropdown::EachFrame()
{
    // The list can close without passing through this class's own code, so the back key is given
    // up by asking in each frame; further calls do nothing.
    if (!IsExpanded())
        _backKey.Pop(this);
}

void AppDropdown::PlaySe() const
{
    if (!_mute)
        AppButton::PlaySe(_seSystemType);
}

void AppDropdown::OnPointerClick(PointerEvent& event)
{
    if (!IsInteractable() || (CanOpenChecker && !CanOpenChecker()))
        return;
    PlaySe();
    if (IsExpanded())
        return;
    Dropdown::OnPointerClick(event);
    if (IsExpanded())
        _backKey.Push(this, {this, [this] { Close(); }});
    OnPointerDownEvent();
}

void AppDropdown::ScrollToValue()
{
    const auto count = float(Options().size());
    LayoutGroup::ArrangeBelow(List); // it has never been laid out with these options
    // 1 is the top and 0 the bottom. Of 10 options, value 4 gives (10 - 1 - 4) / 10 = 0.5 and
    // value 9 gives 0.
    if (const auto scroll = GetSceneObject()->GetInChildren<ScrollRect>())
        scroll->SetNormalizedPosition({0, Value() < 1 ? 1 : (count - 1 - float(Value())) / count});
}

} // namespace App
