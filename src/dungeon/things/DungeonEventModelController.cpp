/*
 * Switches the parts of an event's model on and off, and turns the first touch by the player's
 * body or blow into a single call. SetColliderCallback stores the callback and listens at the
 * SendOnTrigger; OnTouch uses it up, then lets the foe's model strike.
 */
#include "dungeon/things/DungeonEventModelController.hpp"

#include "core/define/TagDefine.hpp"
#include "dungeon/things/SendOnTrigger.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonEventModelController)

void DungeonEventModelController::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_activeRoot, _deactiveRoot, _rescueBossEffect, _rescueeRoot, _sendOnTrigger, _enemyAnim));
}

void DungeonEventModelController::SetActive(bool isShown) { UIUtil::SetDisplay(_activeRoot, isShown); }

void DungeonEventModelController::ChangeDeactive()
{
    SetActive(false);
    UIUtil::SetDisplay(_deactiveRoot, true);
}

void DungeonEventModelController::RescueBossEffectStart() { UIUtil::SetDisplay(_rescueBossEffect, true); }

void DungeonEventModelController::SetColliderCallback(Callback<void()> callback)
{
    // A callback that still waits is kept and the new one dropped; without a trigger nothing is
    // stored.
    if (!_sendOnTrigger || _callback)
        return;
    _callback = std::move(callback);
    _sendOnTrigger->EventOnTriggerEnter.AddOnce({this, &DungeonEventModelController::OnTouch});
}

void DungeonEventModelController::OnTouch(Collider* other)
{
    if (!_callback || !other || !TagDefine::IsPlayerRelated(other->GetSceneObject()->Tag))
        return;
    // Emptied before it runs, so the callback may itself set the next one through
    // SetColliderCallback.
    std::exchange(_callback, {})();
    if (!_enemyAnim)
        return;
    _enemyAnim->Play("Attack");
    _enemyAnim->PlayQueued("Default", ClipPlayer::QueueMode::CompleteOthers);
}

} // namespace App
