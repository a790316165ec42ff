/*
 * Turns a switch on or off and shows the node that fits: before, while it turns, or afterwards.
 * OnEnter only reports a touch; the state changes when somebody calls SetSwitch. With events it
 * shows the turning node, and UpdateOwn moves on to the last look when the clip has ended.
 */
#include "dungeon/things/DungeonSwitchObject.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSwitchObject)

void DungeonSwitchObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo, SwitchFlag));
    fields.BindOptional(NAMED(IsAutoTarget, IsSearchTarget, AutoRunNo, DoorColor, SwitchStatus, _switchNormalNode,
        _switchGetNode, _switchDebriNode, _switchGetSimpleAnim, _onEventGUID, _offEventGUID));
    fields.BindOperations(this, NAMED(&DungeonSwitchObject::OnEnter));
}

void DungeonSwitchObject::OnAwake()
{
    DungeonLabelActor::OnAwake();
    OnUpdate.Add({this, &DungeonSwitchObject::UpdateOwn});
}

void DungeonSwitchObject::OnStart()
{
    // A switch that the scene sets to On begins with its last look, without turning and without
    // its event.
    UIUtil::SetDisplay(_switchNormalNode, !IsSwitchOn());
    UIUtil::SetDisplay(_switchGetNode, false);
    UIUtil::SetDisplay(_switchDebriNode, IsSwitchOn());
}

void DungeonSwitchObject::OnEnter(Collider* other)
{
    if (IsPlayerRelated(other) && !IsSwitchOn())
        OnTouch(this);
}

void DungeonSwitchObject::SetSwitch(bool isOn, bool execEvent)
{
    // Setting the state it already has does nothing, so an event isn't requested twice.
    if (std::exchange(SwitchStatus, SwitchStatusEnum(isOn)) == SwitchStatusEnum(isOn))
        return;
    // Without both nodes the whole object stands in for them: it vanishes when on and returns when
    // off.
    if (!_switchNormalNode || !_switchGetNode)
        SetDisplay(!isOn);
    UIUtil::SetDisplay(_switchNormalNode, !isOn);
    // On with events shows the turning node, on without them goes straight to the last look, and
    // off shows neither.
    UIUtil::SetDisplay(_switchGetNode, isOn && execEvent);
    UIUtil::SetDisplay(_switchDebriNode, isOn && !execEvent);
    if (execEvent)
        (isOn ? _onEventGUID : _offEventGUID).Request();
}

void DungeonSwitchObject::UpdateOwn() // it has turned
{
    // The active node marks a turn under way; hiding it below ends this check by itself.
    if (!_switchGetNode || !_switchGetNode->IsActive()
        || !UIUtil::IsFinishedNormalizedTime(_switchGetSimpleAnim, "Default"))
        return;
    UIUtil::SetDisplay(_switchGetNode, false);
    UIUtil::SetDisplay(_switchDebriNode, true);
}

} // namespace App
