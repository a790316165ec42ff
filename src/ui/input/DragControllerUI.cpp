/*
 * Passes pointer events on to callbacks and moves the target by the finger's way. Each drag step
 * is added to the target's present place and then limited by Clamp, so nothing about the start of
 * the drag is kept.
 */
#include "ui/input/DragControllerUI.hpp"

#include "core/util/MathUtil.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

HOVRA_COMPONENT(DragControllerUI)

void DragControllerUI::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_target, MoveClamp, ClampSizeRatio, ClampUserRange));
    fields.BindOptional(NAMED(OnPointerStart, OnPointerEnd, OnDragStart, OnDragEnd, OnDraging));
}

void DragControllerUI::OnDrag(PointerEvent& event)
{
    // Goes out before the target is checked, so listeners hear of drags even when there is nothing
    // to move.
    OnDraging(event);
    if (!_target)
        return;
    const SceneObject* parent = _target->Parent();
    // Both ends are converted, so that the difference is in the parent's units, as the local
    // position is.
    const Vector2 way = Canvas::ToLocal(parent, event.Position) - Canvas::ToLocal(parent, event.Position - event.Delta);
    Transform* transform = _target->GetTransform();
    const Vector3 place = transform->LocalPosition();
    const Vector2 next = Clamp(Vector2(place) + way);
    transform->SetLocalPosition({next.X, next.Y, place.Z});
}

Vector2 DragControllerUI::Clamp(Vector2 place) const
{
    std::array<float, 4> range = ClampUserRange;
    if (MoveClamp == MoveClampType::NoLimit)
        return place;
    if (MoveClamp == MoveClampType::SizeRatio)
    {
        const float ratio = std::clamp(ClampSizeRatio, ClampSizeRatioMin, ClampSizeRatioMax);
        const Rect area = _target->GetRect()->GetRect();
        const Vector3 scale = _target->GetTransform()->LocalScale();
        // A target 200 wide at scale 1 with ratio 2 may go from -100 to 100.
        const float x = area.Width * scale.X / ratio, y = area.Height * scale.Y / ratio;
        range = {-x, x, -y, y};
    }
    return {MathUtil::Clamp(place.X, range[0], range[1]), MathUtil::Clamp(place.Y, range[2], range[3])};
}

} // namespace App
