#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/PointerEvent.hpp"

namespace App
{

// The movement stick on the screen; it follows the finger that went down last. Its middle stays below the finger until
// that has gone as far as the stick is wide from where it went down; from there on the finger pushes it.
class JoystickCustom final : public QelComponent
{
public:
    float AngleOffset = 0; // where the camera looks, in degrees

    void OnDown(const PointerEvent& event);
    void OnDrag(const PointerEvent& event);
    void OnUp();

    int GetFinger() const { return _finger; } // that it follows; -1 for none
    float GetRadius() const { return GetRect()->GetRect().Width / 2; }
    Vector2 GetAxis() const { return _axis; } // each from -1 to 1; as of this frame's beginning

protected:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;

private:
    void Push(Vector2 offset);

    Handle<SceneObject> _thumb;
    Vector2 _middle, _offset, _axis; // in the canvas's units
    bool _isMiddleFixed = false;
    int _finger = -1;
};

} // namespace App
