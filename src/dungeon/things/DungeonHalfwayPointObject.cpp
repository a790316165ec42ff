/*
 * Shows one of three looks of a gate: closed, open, or the effect between them. A touch by the
 * player at a closed gate starts the effect, and UpdateOwn changes to the open look once the
 * particles' lifetime is over. Each such touch is also passed on to OnTouch, whether it opened the
 * gate or not.
 */
#include "dungeon/things/DungeonHalfwayPointObject.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonHalfwayPointObject)

void DungeonHalfwayPointObject::Bind(SceneFields& fields)
{
    DungeonPassObject::Bind(fields);
    fields.BindOptional(NAMED(Status, _pointCloseWait, _pointOpenWait, _pointThroughEffect, _onEventGUID));
    fields.BindOperations(this, NAMED(&DungeonHalfwayPointObject::OnPass));
}

void DungeonHalfwayPointObject::OnAwake()
{
    DungeonPassObject::OnAwake();
    OnUpdate.Add({this, &DungeonHalfwayPointObject::UpdateOwn});
}

// A gate that the scene sets to Open begins with the open look and skips the effect.
void DungeonHalfwayPointObject::OnStart() { Status == StatusEnum::Open ? StartOpenWait() : StartCloseWait(); }

void DungeonHalfwayPointObject::OnPass(Collider* other) // in and out
{
    if (!IsPlayerRelated(other))
        return;
    if (Status == StatusEnum::Close)
        StartOpen();
    OnTouch(this);
}

void DungeonHalfwayPointObject::UpdateOwn()
{
    // The handle is set only while the effect runs, so it also serves as the flag for that.
    if (!_pointThroughParticle)
        return;
    _time += Time->DeltaTime;
    if (_time > _pointThroughParticle->Lifetime)
        StartOpenWait();
}

void DungeonHalfwayPointObject::StartOpen()
{
    Status = StatusEnum::Open;
    Show(_pointThroughEffect);
    // Must come after Show, which clears this handle.
    _pointThroughParticle = _pointThroughEffect ? _pointThroughEffect->GetInChildren<ParticleSystem>() : nullptr;
}

void DungeonHalfwayPointObject::StartOpenWait() { Show(_pointOpenWait); }
void DungeonHalfwayPointObject::StartCloseWait() { Show(_pointCloseWait); }

void DungeonHalfwayPointObject::Show(const SceneObject* look)
{
    _pointThroughParticle = nullptr;
    ShowOnly({_pointCloseWait, _pointOpenWait, _pointThroughEffect}, look);
}

} // namespace App
