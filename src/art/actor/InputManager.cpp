/*
 * Turns touches into commands for an actor: a drag steers, a flick ends a drag, a tap strikes or
 * aims. Pointer events feed the joystick and note in _dragInfo whether its finger has moved;
 * Update passes the drag on once a frame, and OnPointerUp decides between flick and tap. The
 * battle's controller goes before TargetActorController.
 */
#include "art/actor/InputManager.hpp"

#include "art/ArtHooks.hpp"
#include "core/define/LayerDefine.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/TakeUp.hpp"
#include "ui/input/TouchUtil.hpp"

namespace App
{

HOVRA_COMPONENT(InputManager)

void InputManager::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_joystick));
    fields.BindOptional(NAMED(_rayRange));
}

void InputManager::OnAwake()
{
    SerializedSingletonActor::OnAwake();
    OnUpdate.Add({this, &InputManager::Update});
}

void InputManager::EnableJoystick(bool isOn)
{
    // The stick is let go before it is hidden, so that no finger keeps holding it.
    if (_joystick->IsDragging())
        _joystick->OnUp(true);
    SetSceneObjectActive(_joystick, isOn);
}

void InputManager::ForceDragClear()
{
    _dragInfo = {};
    if (_joystick)
        _joystick->Clear();
}

Vector2 InputManager::GetLocalPos(Vector2 screenPosition) const
{
    return Canvas::ToLocal(GetSceneObject(), screenPosition);
}

// Whom a drag steers: the battle's controller if there is one, else the target, which may be null.
ActorController* InputManager::Receiver() const
{
    ActorController* const fighter = ArtHooks::GetBattleController();
    return fighter ? fighter : static_cast<ActorController*>(TargetActorController);
}

void InputManager::OnPointerDown(PointerEvent& event)
{
    _dragInfo = {}; // of the finger that had the stick: a tap of this one is a tap
    _joystick->MoveTo(event);
    _joystick->OnPointerDown(event);
    _joystick->OnDrag(event);
}

void InputManager::OnDrag(PointerEvent& event)
{
    _joystick->OnDrag(event);
    // Only the finger on the stick counts, and once set the mark stays until the touch ends.
    _dragInfo.IsDrag |= event.Finger == _joystick->GetFinger();
}

void InputManager::OnPointerUp(PointerEvent& event)
{
    if (_joystick->GetFinger() >= 0 && event.Finger != _joystick->GetFinger())
        return; // another one has taken the stick over
    _joystick->OnPointerUp(event);
    // Takes the drag out and leaves an empty one, so the next touch starts fresh whichever branch
    // follows.
    const StickDrag drag = std::exchange(_dragInfo, {});
    const bool isNormalBattle = ArtHooks::IsNormalBattle();
    ActorController* const fighter = ArtHooks::GetBattleController();
    if (drag.IsDrag)
    {
        // Unlike in Receiver(), the kind of battle decides here: in a normal battle without a
        // fighter the flick is dropped and doesn't go to the target.
        ActorController* const receiver =
            isNormalBattle ? fighter : static_cast<ActorController*>(TargetActorController);
        if (receiver && drag.IsFlick())
            receiver->Flick();
    }
    else if (isNormalBattle)
    {
        if (fighter)
            fighter->Tap(event.Position);
        // Aiming needs no fighter. Outside a normal battle a tap does neither.
        Aim(event.Position);
    }
    EventSystem::TakeUp(GetSceneObject(), true); // the thumb that steered before this finger came
}

void InputManager::Aim(Vector2 pixel) const
{
    const Camera* camera = ArtHooks::GetBattleCamera();
    if (!camera)
        return;
    const auto hits = TouchUtil::FindInSpace(*camera, pixel, _rayRange, LayerDefine::EntityMask);
    // The first hit is locked on to. A tap that hits nothing leaves the lock alone.
    if (!hits.empty())
        ArtHooks::LockOn(hits.front().What->GetSceneObject());
}

void InputManager::Update()
{
    if (_joystick->GetFinger() < 0)
        EventSystem::TakeUp(GetSceneObject()); // a thumb that waited for the stick
    ActorController* const receiver = Receiver();
    // Follow stands first so that it runs in every frame, even while there is nobody to steer.
    if (_dragInfo.Follow(*_joystick, Time->DeltaTime) && receiver)
        receiver->Drag(GetAxis(), _joystick->GetDirection(), 0);
}

} // namespace App
