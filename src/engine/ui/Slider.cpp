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
    const Vector2 local = Canvas::ToLocal(GetSceneObject(), event.Position);
    const bool isUpright = Direction == Way::Up || Direction == Way::Down;
    const float length = (isUpright ? area.Height : area.Width) * (1 - KnobLength);
    if (length <= 0)
        return;
    float share =
        ((isUpright ? local.Y - area.Y : local.X - area.X) - (isUpright ? area.Height : area.Width) * KnobLength / 2)
        / length;
    if (Direction == Way::Left || Direction == Way::Down)
        share = 1 - share;
    SetValue(Lerp(Least, Most, std::clamp(share, 0.0f, 1.0f)));
}

} // namespace Engine
