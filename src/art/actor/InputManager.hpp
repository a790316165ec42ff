#pragma once
#include "art/actor/ActorController.hpp"
#include "art/actor/JoystickCustom.hpp"
#include "art/actor/StickDrag.hpp"
#include "core/actor/SerializedSingletonActor.hpp"

namespace App
{

// Another part of the screen where a finger steers. It moves the battle's figure, or its own target while no battle
// runs; in a battle a tap on a foe also aims at it.
class InputManager final : public SerializedSingletonActor<InputManager>,
                           public IPointerDown,
                           public IPointerUp,
                           public IDrag
{
public:
    InputManager() : SerializedSingletonActor(ActorGroup::System) {}

    Handle<ActorController> TargetActorController;

    void EnableJoystick(bool isOn);
    void SetPlayerAngleOffset(float degrees) { _joystick->AngleOffset = degrees; }
    void ForceDragClear();
    Vector2 GetAxis() const { return _joystick->GetAxis(); }
    Vector2 GetLocalPos(Vector2 screenPosition) const; // in the surface's own rectangle

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

protected:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void WhenDisabled() override { ForceDragClear(); } // a finger that leaves meanwhile isn't noticed

private:
    void Update();
    ActorController* Receiver() const;
    void Aim(Vector2 pixel) const;

    Handle<JoystickCustom> _joystick;
    float _rayRange = 100; // metres
    StickDrag _dragInfo;
};

} // namespace App
