/*
 * Gives the things of a map what they share: a centre, and tests of who touched them by the tag of
 * the collider's object. TouchLatch remembers the one trigger it switched off until Resume.
 * NamedEvent finds its event by GUID on first need and keeps it.
 */
#include "dungeon/things/DungeonLabelActor.hpp"

#include "core/define/TagDefine.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"

namespace App
{

void DungeonLabelActor::SetDisplay(bool isShown) { GetSceneObject()->SetActive(isShown); }

Vector3 DungeonLabelActor::GetCenter() const
{
    const auto& children = GetSceneObject()->Children();
    return (children.empty() ? GetTransform() : children.front()->GetTransform())->Position();
}

bool DungeonLabelActor::IsPlayer(const Collider* other)
{
    return other && TagDefine::IsPlayer(other->GetSceneObject()->Tag);
}

bool DungeonLabelActor::IsPlayerRelated(const Collider* other)
{
    return other && TagDefine::IsPlayerRelated(other->GetSceneObject()->Tag);
}

void TouchLatch::Cancel(Collider* trigger)
{
    // A second trigger isn't taken while one is held, or the first would be forgotten and stay
    // off.
    if (!trigger || _cancelled)
        return;
    _cancelled = trigger;
    trigger->SetEnabled(false);
}

void TouchLatch::Resume()
{
    if (_cancelled)
        _cancelled->SetEnabled(true);
    _cancelled = nullptr;
}

Ref<EventRT_Base> NamedEvent::Get() const
{
    // Only a found event is kept; a lookup that fails is tried again at the next call.
    if (!_event && !Guid.empty())
        if (const auto events = Dungeon<FieldEvents>())
            _event = events->GetDungeonEvent(Guid);
    return _event;
}

bool NamedEvent::Request(DungeonEventSystem::RunType runType) const
{
    const auto run = Dungeon<FieldRun>();
    return run && run->RequestEventStart(Get(), runType);
}

} // namespace App
