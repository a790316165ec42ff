#include "dungeon/things/DungeonDoorObject.hpp"

#include "audio/AudioManager.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <bit>

namespace App
{

HOVRA_COMPONENT(DungeonDoorObject)

void DungeonDoorObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo, OpenSwichFlag));
    fields.BindOptional(
        NAMED(Condition, DoorColor, DoorStatus, TimeSettingList, _doorCloseWait, _doorOpenWait, _doorOpen, _doorClose,
            _doorOpenNoticeAnimation, _doorCloseNoticeAnimation, _passCenter, _passSize, _onEventGUID, _offEventGUID));
}

void DungeonDoorObject::OnAwake()
{
    DungeonLabelActor::OnAwake();
    OnUpdate.Add({this, &DungeonDoorObject::UpdateOwn});
}

void DungeonDoorObject::OnStart()
{
    std::ranges::stable_sort(TimeSettingList, {}, &DoorTimeSetting::TimeCondition);
    _isTime = !TimeSettingList.empty();
    ShowOnly(IsOpen() ? _doorOpenWait : _doorCloseWait);
}

// ---- switches

bool DungeonDoorObject::CheckSwitchFlag(int64_t flag) const
{
    const int64_t there = flag & OpenSwichFlag;
    return Condition == OpenConditionEnum::Or ? there != 0 : there == OpenSwichFlag;
}

void DungeonDoorObject::AddFlag(int64_t flag, bool execEvent)
{
    _currentFlag |= flag;
    if (flag != 0 && OpenSwichFlag != 0)
        SetDoor(CheckSwitchFlag(_currentFlag), execEvent);
}

int32_t DungeonDoorObject::GetNeedKeys() const
{
    return Condition == OpenConditionEnum::And && OpenSwichFlag > 0 ? std::popcount(uint64_t(OpenSwichFlag)) : 0;
}

// ---- open and shut

void DungeonDoorObject::SetDoor(bool isOpen, bool execEvent)
{
    if (std::exchange(DoorStatus, DoorStatusEnum(isOpen)) == DoorStatusEnum(isOpen))
        return;
    const auto& look = isOpen ? _doorOpen : _doorClose;
    if (!execEvent || !look)
        ShowOnly(isOpen ? _doorOpenWait : _doorCloseWait);
    else
    {
        ShowOnly(look);
        _changing = look->Get<ClipPlayer>();
    }
    if (!execEvent)
        return;
    if (isOpen)
        AudioManager::PlaySe(_isTime ? SeMap::BundleCue::Se_Escape_DoorOpen : SeMap::BundleCue::Se_Door_Open);
    (isOpen ? _onEventGUID : _offEventGUID).Request();
}

void DungeonDoorObject::ShowOnly(const Handle<SceneObject>& look)
{
    _changing = nullptr;
    for (const auto& other : {_doorCloseWait, _doorOpenWait, _doorOpen, _doorClose})
        UIUtil::SetDisplay(other, other && other == look);
}

void DungeonDoorObject::UpdateOwn()
{
    if (_changing && UIUtil::IsFinishedNormalizedTime(_changing, "Default"))
        ShowOnly(IsOpen() ? _doorOpenWait : _doorCloseWait);
}

// ---- on the map

Colour DungeonDoorObject::GetColor(DoorColorEnum color)
{
    switch (color)
    {
    case DoorColorEnum::Red: return {1, 0, 0};
    case DoorColorEnum::Blue: return {0, 0, 1};
    case DoorColorEnum::Green: return {0, 1, 0};
    default: return {};
    }
}

Colour DungeonDoorObject::GetColor() const { return IsOpen() ? Colour{0, 1, 1} : GetColor(DoorColor); }

Vector3 DungeonDoorObject::GetCenter() const
{
    return GetTransform()->Position() + GetTransform()->Rotation() * _passCenter;
}

// ---- the clock of an escape

void DungeonDoorObject::AddTime(float) {} // to come
void DungeonDoorObject::SetUpDispNextTime(DungeonDoorStatusIcon*) {} // to come
void DungeonDoorObject::PlayNoticeAnimation(const std::string&) {} // to come
void DungeonDoorObject::WhenDestroyed() { DungeonLabelActor::WhenDestroyed(); } // to come: its sign, and the clock's

} // namespace App
