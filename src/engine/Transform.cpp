#include "engine/Transform.hpp"

#include "engine/SceneObject.hpp"

namespace Engine
{

const Transform* Transform::Parent() const
{
    const SceneObject* parent = _owner->Parent();
    return parent ? parent->GetTransform() : nullptr;
}

Matrix Transform::World() const
{
    const Transform* parent = Parent();
    return parent ? parent->World() * Local() : Local();
}

void Transform::SetPosition(Vector3 position)
{
    const Transform* parent = Parent();
    SetLocalPosition(parent ? parent->World().Inverse().Point(position) : position);
}

Quaternion Transform::Rotation() const
{
    const Transform* parent = Parent();
    return parent ? parent->Rotation() * _rotation : _rotation;
}

void Transform::SetRotation(Quaternion rotation)
{
    const Transform* parent = Parent();
    _rotation = parent ? parent->Rotation().Inverse() * rotation : rotation;
}

Rect RectTransform::ParentRect() const
{
    const auto* parent = dynamic_cast<const RectTransform*>(Parent());
    return parent ? parent->GetRect() : Rect();
}

Rect RectTransform::RectIn(const Rect& parent) const
{
    const Vector2 size = Size + (AnchorMax - AnchorMin) * parent.Size();
    return {-Pivot.X * size.X, -Pivot.Y * size.Y, size.X, size.Y};
}

Vector2 RectTransform::PivotIn(const Rect& parent) const
{
    const Vector2 share = AnchorMin + (AnchorMax - AnchorMin) * Pivot;
    return Vector2{parent.X, parent.Y} + share * parent.Size() + AnchoredPosition;
}

Rect RectTransform::GetRect() const { return RectIn(AnchorMin == AnchorMax ? Rect() : ParentRect()); }

void RectTransform::SetWidth(float width) { Size.X = width - (AnchorMax.X - AnchorMin.X) * ParentRect().Width; }
void RectTransform::SetHeight(float height) { Size.Y = height - (AnchorMax.Y - AnchorMin.Y) * ParentRect().Height; }

void RectTransform::SetAnchors(Vector2 min, Vector2 max)
{
    AnchorMin = min;
    AnchorMax = max;
}

Vector3 RectTransform::LocalPosition() const
{
    const Vector2 place = PivotIn(ParentRect());
    return {place.X, place.Y, _position.Z};
}

void RectTransform::SetLocalPosition(Vector3 position)
{
    AnchoredPosition += Vector2(position) - PivotIn(ParentRect());
    _position.Z = position.Z;
}

} // namespace Engine
