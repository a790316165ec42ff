#pragma once
#include "core/App.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ground/Collider.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

class SendOnTrigger;

// The model that shows what waits at a place: a story, a boss, somebody who needs help.
class DungeonEventModelController final : public Component
{
public:
    void SetActive(bool isShown);
    void ChangeDeactive(); // it has had its turn
    SceneObject* GetRescueeRoot() const { return _rescueeRoot; }
    void RescueBossEffectStart();
    void SetColliderCallback(Callback<void()> callback); // told once, of the first touch; one at a time

private:
    void Bind(SceneFields& fields) override;
    void OnTouch(Collider* other);

    Handle<SceneObject> _activeRoot, _deactiveRoot, _rescueBossEffect, _rescueeRoot;
    Handle<SendOnTrigger> _sendOnTrigger;
    Handle<ClipPlayer> _enemyAnim;
    Callback<void()> _callback;
};

} // namespace App
