#include "engine/ui/Slider.hpp"

#include "engine/ui/Canvas.hpp"

#include <algorithm>
#include <cmath>

namespace Engine
{

HOVRA_COMPONENT(Slider)

void Slider::Bind(SceneFields& fields)
{
    Selectable::Bind(fields);
    fields.Bind(NAMED(_value, Direction, Least, Most, IsWhole, KnobLength, OnValueChanged));
    fields.BindOptional(NAMED(Fill, Knob));
}

void Slider::WhenCreated()
{
    Selectable::WhenCreated();
    Show();
}

void Slider::SetValue(float value, bool tells)
{
    value = std::clamp(IsWhole ? std::round(value) : value, Least, std::max(Least, Most));
    const bool isNew = value != _value;
    _value = value;
    Show();
    if (isNew && tells)
        OnValueChanged(value);
}

void Slider::Show()
{
    const bool isBack = Direction == Way::Left || Direction == Way::Down;
    const bool isUpright = Direction == Way::Up || Direction == Way::Down;
    const float share = isBack ? 1 - Share() : Share();
    const auto span = [isUpright](SceneObject* object, float from, float to)
    {
        RectTransform* rect = object ? object->GetRect() : nullptr;
        if (!rect)
            return;
        const Vector2 min = isUpright ? Vector2{rect->AnchorMin.X, from} : Vector2{from, rect->AnchorMin.Y};
        const Vector2 max = isUpright ? Vector2{rect->AnchorMax.X, to} : Vector2{to, rect->AnchorMax.Y};
        rect->SetAnchors(min, max);
    };
    span(Fill, isBack ? share : 0, isBack ? 1 : share);
    const float start = share * (1 - KnobLength);
    span(Knob, start, start + KnobLength);
}

void Slider::OnPointerDown(PointerEvent& event)
{
    Selectable::OnPointerDown(event);
    Follow(event);
}

void Slider::Follow(const PointerEvent& event)
{
    if (!IsInteractable())
        return;
    const Rect area = GetRect()->GetRect();
    const bool isUpright = Direction == Way::Up || Direction == Way::Down;
    const bool isBack = Direction == Way::Left || Direction == Way::Down;
    const float whole = isUpright ? area.Height : area.Width, length = whole * (1 - KnobLength);
    if (length <= 0)
        return;
    const auto place = [&](Vector2 pixel)
    {
        const Vector2 local = Canvas::ToLocal(GetSceneObject(), pixel);
        return isUpright ? local.Y - area.Y : local.X - area.X;
    };
    const float before = isBack ? 1 - Share() : Share(), knob = KnobLength * whole, at = place(event.Position);
    float share = (at - knob / 2) / length;
    if (knob > 0 && event.IsDragging) // a long knob is held where the finger took it, and waits for it at its end
        share = std::clamp(before * length + at - place(event.Position - event.Delta), at - knob, at) / length;
    else if (std::abs(share - before) * length < knob / 2)
        return;
    share = std::clamp(share, 0.0f, 1.0f);
    SetValue(Lerp(Least, Most, isBack ? 1 - share : share));
}

} // namespace Engine
