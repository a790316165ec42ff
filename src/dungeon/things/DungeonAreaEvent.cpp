#include "dungeon/things/DungeonAreaEvent.hpp"

#include "dungeon/things/SendOnTrigger.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonAreaEvent)

void DungeonAreaEvent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo, _triggerNode));
    fields.BindOptional(NAMED(IsAutoTarget, IsSearchTarget, AutoRunNo, EventModelId, _runType, _inEventGUID,
        _outEventGUID, _tag, _colliderBodyNode, _eventSymbolNode));
}

void DungeonAreaEvent::SetModel(const Ref<const Template>&) {} // to come
void DungeonAreaEvent::SetRandomDrama(int64_t) {} // to come
void DungeonAreaEvent::SetClearLabel(const Ref<const Template>&, SceneObject*) {} // to come
void DungeonAreaEvent::CheckEnable() // to come: as its events can start
{
    if (_isForceInactive)
        SetDisplay(false);
}

void DungeonAreaEvent::SetForceInActive()
{
    _isForceInactive = true;
    SetDisplay(false);
}

bool DungeonAreaEvent::CheckAllEventBattle(int64_t) const { return {}; } // to come
bool DungeonAreaEvent::CheckAllEventDrama(int64_t) const { return {}; } // to come
bool DungeonAreaEvent::ContainsEnableBattle() const { return {}; } // to come
SceneObject* DungeonAreaEvent::GetRescueeRoot() const { return {}; } // to come
void DungeonAreaEvent::SetRescueeInfo(int64_t, int32_t, Callback<void(int64_t userId)>) {} // to come
void DungeonAreaEvent::RescueBossEffectStart() {} // to come
void DungeonAreaEvent::OnStart() {} // to come
void DungeonAreaEvent::WhenDestroyed() { DungeonLabelActor::WhenDestroyed(); } // to come: its model and label go, too
void DungeonAreaEvent::OnEnter(Collider*) {} // to come
void DungeonAreaEvent::OnExit(Collider*) {} // to come
void DungeonAreaEvent::InitializeEventClass() {} // to come
void DungeonAreaEvent::PlayTouchSound() const {} // to come

} // namespace App
