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

Rect RectTransform::GetRect() const
{
    Vector2 size = Size;
    if (AnchorMin != AnchorMax)
        size += (AnchorMax - AnchorMin) * ParentRect().Size();
    return {-Pivot.X * size.X, -Pivot.Y * size.Y, size.X, size.Y};
}

void RectTransform::SetWidth(float width) { Size.X = width - (AnchorMax.X - AnchorMin.X) * ParentRect().Width; }
void RectTransform::SetHeight(float height) { Size.Y = height - (AnchorMax.Y - AnchorMin.Y) * ParentRect().Height; }

void RectTransform::SetAnchors(Vector2 min, Vector2 max)
{
    AnchorMin = min;
    AnchorMax = max;
}

namespace
{

// Where the anchors put the pivot when AnchoredPosition is zero, seen from the parent's pivot.
Vector2 AnchoredOrigin(const RectTransform& rect, const Rect& parent)
{
    const Vector2 share = rect.AnchorMin + (rect.AnchorMax - rect.AnchorMin) * rect.Pivot;
    return Vector2(parent.X, parent.Y) + share * parent.Size();
}

} // namespace

Vector3 RectTransform::LocalPosition() const
{
    const Vector2 place = AnchoredOrigin(*this, ParentRect()) + AnchoredPosition;
    return {place.X, place.Y, _position.Z};
}

void RectTransform::SetLocalPosition(Vector3 position)
{
    AnchoredPosition = Vector2(position) - AnchoredOrigin(*this, ParentRect());
    _position.Z = position.Z;
}

} // namespace Engine
