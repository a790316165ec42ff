#pragma once
#include "art/actor/InputBaseDataGrid.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/PointerEvent.hpp"
#include "ui/input/VirtualPad.hpp"

#include <optional>

namespace App
{

// The movement stick on the screen. It follows the finger that went down last, or the arrow keys; lengths are in the
// canvas's units. Whoever steers with it reads the axis: a ScreenJoystickInput, or an InputManager.
class JoystickCustom final : public QelComponent, public IPointerDown, public IPointerUp, public IDrag
{
public:
    enum class RadiusBase
    {
        Width, // half of the stick's own
        Height,
        UserDefined
    };

    float AngleOffset = 0; // where the camera looks, in degrees
    bool IsNoReturnThumb = false; // it stays where it was let go, and the next drag goes on from there
    bool IsNoOffsetThumb = false; // it is always below the finger
    RadiusBase RadiusFrom = RadiusBase::Width;
    float RadiusValue = 0; // that the user defined

    Event<> OnMoveStart, OnMoveEnd, OnTouchStart, OnTouchUp;
    Event<Vector2> OnMove; // the axis, in every frame
    Event<Vector2> OnMoveSpeed; // the same as a way
    // The stick passes half of its way to that side; then in every frame until it is back in the middle.
    Event<> OnDownUp, OnDownDown, OnDownLeft, OnDownRight, OnPressUp, OnPressDown, OnPressLeft, OnPressRight;

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnUp(bool real); // ends the touch; only a real one is told
    void Clear();

    void MoveTo(const PointerEvent& event); // its middle, below the finger, until that leaves
    void SetVisible(bool isVisible); // a hidden one doesn't move
    void SetActivated(bool isActivated); // else no finger and no key pushes it
    void SetDisplayCursor(bool isShown);
    void SetJoystickCustomName(const std::string& name); // of its object; an empty one changes nothing

    int GetFinger() const { return _finger; } // that it follows; -1 for none
    bool IsDragging() const { return _isDragging; } // by a finger or a key
    float GetRadius() const;
    Vector2 GetAxis() const { return _axis; } // each from -1 to 1; as of this frame's beginning
    Vector3 GetDirection(float turn = 0) const; // the same on the ground, so many degrees to the right; as long as it

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenStarted() override { _noReturnPosition = ScreenPlace(); }
    void EachFrame() override;

private:
    Vector2 ScreenPlace() const; // of its middle
    void GoHome();
    void Push(Vector2 offset);
    void ReadKeys();

    Handle<SceneObject> _thumb;
    Handle<VirtualPad> _virtualPad;
    bool _isVisible = true, _isActivated = true;

    std::optional<Vector2> _home; // where it stands when no finger has moved it
    InputBaseDataGrid _grid;
    Vector2 _thumbPosition; // from the middle
    Vector2 _noReturnPosition, _noReturnOffset; // of the thumb when it was let go: on the screen, and from the middle
    Vector2 _axis;
    bool _isLeaningX = false, _isLeaningY = false;
    bool _isDragging = false, _isTouching = false;
    int _finger = -1;
};

} // namespace App
