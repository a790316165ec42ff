/*
 * Closes a passage with a falling rock once the run's clock has passed TimeCondition. UpdateOwn
 * copies the escape clock into _time and calls Fall, which leads to SetClose; AddTime takes the
 * same way with seconds of its own. SetClose is the one step from open to closed, and nothing here
 * opens the block again. The sign on the map follows Status through UpdateSign.
 */
#include "dungeon/things/DungeonBlockObject.hpp"

#include "audio/AudioManager.hpp"
#include "core/util/CommonUtil.hpp"
#include "dungeon/core/FieldEscape.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/hud/ThingSigns.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonBlockObject)

void DungeonBlockObject::Bind(SceneFields& fields)
{
    DungeonPassObject::Bind(fields);
    fields.Bind(NAMED(TimeCondition));
    fields.BindOptional(NAMED(Status, _closeWait, _openWait, _doorClose, _onEventGUID, _offEventGUID));
}

void DungeonBlockObject::OnAwake()
{
    DungeonPassObject::OnAwake();
    OnUpdate.Add({this, &DungeonBlockObject::UpdateOwn});
}

void DungeonBlockObject::OnStart()
{
    ShowOnly({_closeWait, _openWait, _doorClose}, IsOpen() ? _openWait : _closeWait);
    DungeonCharaActor::AddCameraLateUpdate({this, &DungeonBlockObject::UpdateSign});
}

void DungeonBlockObject::WhenDestroyed()
{
    // The callback is bound to this object, so it must be taken off before the object goes. The
    // icon was handed over in SetUpDispTime and is destroyed with it.
    DungeonCharaActor::RemoveCameraLateUpdate({this, &DungeonBlockObject::UpdateSign});
    CommonUtil::SafeDestroySceneObject(_statusIcon);
    DungeonPassObject::WhenDestroyed();
}

void DungeonBlockObject::UpdateOwn()
{
    if (_doorCloseAnim && UIUtil::IsFinishedNormalizedTime(_doorCloseAnim, "Default"))
    {
        // Clearing the handle makes the change to the resting look happen once, not on every later
        // update.
        _doorCloseAnim = nullptr;
        ShowOnly({_closeWait, _openWait, _doorClose}, _closeWait);
    }
    const auto escape = Dungeon<FieldEscape>();
    // Without an escape the clock equals _time, so nothing counts as changed and Fall is not
    // called. With one, its clock replaces whatever AddTime had added.
    const FixedValueInt64 clock = escape ? FixedValueInt64(escape->GetEscapeTime()) : _time;
    if (std::exchange(_time, clock) != clock)
        Fall();
}

void DungeonBlockObject::AddTime(float seconds)
{
    _time = _time + FixedValueInt64(seconds);
    Fall();
}

void DungeonBlockObject::Fall() // once its time has passed
{
    // The limit itself is still in time: with a TimeCondition of 30 the way is open at 30 and
    // shuts at the first value above it.
    if (IsOpen() && _time > FixedValueInt64(TimeCondition))
        SetClose(true);
}

void DungeonBlockObject::SetClose(bool execEvent)
{
    // A second call ends here, so clip, sound and event come once at most.
    if (std::exchange(Status, StatusEnum::Close) == StatusEnum::Close)
        return;
    UpdateSign();
    ShowOnly({_closeWait, _openWait, _doorClose}, execEvent && _doorClose ? _doorClose : _closeWait);
    if (!execEvent)
        return;
    _doorCloseAnim = _doorClose ? _doorClose->Get<ClipPlayer>() : nullptr;
    UIUtil::PlaySafe(_doorCloseAnim, "Default");

    constexpr float near = 18;
    const auto views = Dungeon<FieldViews>();
    // Only the sound and the shake depend on the player being within 18 units; the event below is
    // requested at any distance.
    if (views && views->PlayerActor && views->GetDungeonCamera()
        && (views->PlayerActor->GetTransform()->Position() - GetTransform()->Position()).Length() < near)
    {
        AudioManager::PlaySe(SeMap::BundleCue::Se_Escape_RockFall);
        views->GetDungeonCamera()->GenerateImpulse(10);
    }
    _offEventGUID.Request();
}

// ---- on the map

void DungeonBlockObject::SetUpDispTime(DungeonBlockStatusIcon* icon)
{
    _statusIcon = icon;
    UpdateSign();
}

void DungeonBlockObject::UpdateSign()
{
    if (!_statusIcon)
        return;
    if (!IsOpen())
        return _statusIcon->SetDisplay(false);
    _statusIcon->SetTimeCondition(TimeCondition);
    _statusIcon->ShowOver(GetCenter(), "BlockStatusIcon_" + std::to_string(SymbolNo));
}

} // namespace App
