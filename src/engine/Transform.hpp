#pragma once
#include "engine/Maths.hpp"

#include <memory>

namespace Engine
{

class SceneObject;

// Where a scene object stands: relative to its parent, or in the world.
class Transform
{
public:
    explicit Transform(SceneObject* owner) : _owner(owner) {}
    Transform(const Transform&) = delete;
    virtual ~Transform() = default;

    SceneObject* GetSceneObject() const { return _owner; }

    virtual Vector3 LocalPosition() const { return _position; }
    virtual void SetLocalPosition(Vector3 position) { _position = position; }
    Quaternion LocalRotation() const { return _rotation; }
    void SetLocalRotation(Quaternion rotation) { _rotation = rotation; }
    Vector3 LocalEulerAngles() const { return _rotation.ToEuler(); }
    void SetLocalEulerAngles(Vector3 degrees) { _rotation = Quaternion::Euler(degrees); }
    Vector3 LocalScale() const { return _scale; }
    void SetLocalScale(Vector3 scale) { _scale = scale; }

    Vector3 Position() const { return World().Position(); }
    void SetPosition(Vector3 position);
    Quaternion Rotation() const;
    void SetRotation(Quaternion rotation);
    Vector3 ForwardDirection() const { return Rotation() * Forward; }

    Matrix Local() const { return Matrix::Place(LocalPosition(), _rotation, _scale); }
    Matrix World() const;

protected:
    const Transform* Parent() const;

    SceneObject* _owner;
    Vector3 _position;
    Quaternion _rotation;
    Vector3 _scale = One;
};

// The place of an object on a canvas: a rectangle tied to its parent's by anchors (shares of the parent's size). Where
// the two anchors of an axis are equal, Size is the size itself, else what the rectangle is larger than the anchored
// stretch. Position leads from the anchors' middle (at the pivot's share) to the pivot.
class RectTransform final : public Transform
{
public:
    using Transform::Transform;

    Vector2 AnchorMin{0.5f, 0.5f}, AnchorMax{0.5f, 0.5f};
    Vector2 Pivot{0.5f, 0.5f};
    Vector2 AnchoredPosition;
    Vector2 Size{100, 100};

    Rect GetRect() const; // around its own pivot, which is the origin
    Rect RectIn(const Rect& parent) const; // the same, and the pivot's place, for whoever knows the parent's
    Vector2 PivotIn(const Rect& parent) const; // rectangle already
    void SetWidth(float width); // whatever the anchors are
    void SetHeight(float height);
    void SetAnchors(Vector2 min, Vector2 max);

    Vector3 LocalPosition() const override; // from the parent's pivot to this one's
    void SetLocalPosition(Vector3 position) override;

private:
    Rect ParentRect() const;
};

} // namespace Engine
