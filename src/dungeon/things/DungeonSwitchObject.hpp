#pragma once
#include "dungeon/things/DungeonDoorObject.hpp"

namespace App
{

// Opens doors: a crank, or a key on the floor. It is turned by the first touch, also by a blow.
class DungeonSwitchObject final : public DungeonLabelActor
{
public:
    enum class SwitchStatusEnum : int32_t
    {
        Off,
        On
    };

    int32_t SymbolNo = 0;
    int64_t SwitchFlag = 0; // its bits
    bool IsAutoTarget = false, IsSearchTarget = false; // whoever walks by itself heads for it
    int32_t AutoRunNo = 0; // when; below 1 its symbol's number counts
    DungeonDoorObject::DoorColorEnum DoorColor{};
    SwitchStatusEnum SwitchStatus{};
    Callback<void(DungeonSwitchObject*)> OnTouch; // not of one that is on

    void SetSwitch(bool isOn, bool execEvent); // without events it stands there at once
    bool IsSwitchOn() const { return SwitchStatus == SwitchStatusEnum::On; }
    Colour GetColor() const { return DungeonDoorObject::GetColor(DoorColor); }
    void TouchCancel() { _latch.Cancel(Get<Collider>()); }
    void ResumeTouchCancel() { _latch.Resume(); }

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void OnStart() override;
    void UpdateOwn();
    void OnEnter(Collider* other);

    Handle<SceneObject> _switchNormalNode, _switchGetNode, _switchDebriNode; // before, while it turns, afterwards
    Handle<ClipPlayer> _switchGetSimpleAnim;
    NamedEvent _onEventGUID, _offEventGUID;
    TouchLatch _latch;
};

} // namespace App
