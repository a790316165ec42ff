/*
 * Opens and shuts a door by switch bits and, during an escape, by a list of timed changes. AddFlag
 * collects bits and TakeTimeSetting takes the front entry of the list; both end in SetDoor, which
 * changes the status, look, sound and event together. Show picks the visible look, and UpdateOwn
 * settles a finished clip into the waiting look. The list is used up from the front, so it has to
 * stay sorted by time.
 */
#include "dungeon/things/DungeonDoorObject.hpp"

#include "audio/AudioManager.hpp"
#include "core/util/CommonUtil.hpp"
#include "dungeon/core/FieldEscape.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonCharaActor.hpp"
#include "dungeon/hud/ThingSigns.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <bit>

namespace App
{

HOVRA_COMPONENT(DungeonDoorObject)

void DungeonDoorObject::Bind(SceneFields& fields)
{
    DungeonPassObject::Bind(fields);
    fields.Bind(NAMED(OpenSwichFlag));
    fields.BindOptional(NAMED(Condition, DoorColor, DoorStatus, TimeSettingList, _doorCloseWait, _doorOpenWait,
        _doorOpen, _doorClose, _doorOpenNoticeAnimation, _doorCloseNoticeAnimation, _onEventGUID, _offEventGUID));
}

void DungeonDoorObject::OnAwake()
{
    DungeonPassObject::OnAwake();
    OnUpdate.Add({this, &DungeonDoorObject::UpdateOwn});
}

void DungeonDoorObject::OnStart()
{
    // The rest of the code reads only the front entry as the next change. The stable sort keeps
    // entries with equal times in their given order.
    std::ranges::stable_sort(TimeSettingList, {}, &DoorTimeSetting::TimeCondition);
    // Noted now because the list empties as its entries are taken; the door still counts as timed
    // afterwards, which also decides its opening sound.
    _isTime = !TimeSettingList.empty();
    Show(IsOpen() ? _doorOpenWait : _doorCloseWait);
    DungeonCharaActor::AddCameraLateUpdate({this, &DungeonDoorObject::UpdateSign});
}

// ---- switches

bool DungeonDoorObject::CheckSwitchFlag(int64_t flag) const
{
    // Bits of other doors are masked out first. With OpenSwichFlag 6, a flag of 2 leaves 2: enough
    // for Or, not for And. A flag of 7 leaves 6 and satisfies both.
    const int64_t there = flag & OpenSwichFlag;
    return Condition == OpenConditionEnum::Or ? there != 0 : there == OpenSwichFlag;
}

void DungeonDoorObject::AddFlag(int64_t flag, bool execEvent)
{
    _currentFlag |= flag;
    // The bits add up over calls and are never taken back here. A zero on either side leaves the
    // door as it is.
    if (flag != 0 && OpenSwichFlag != 0)
        SetDoor(CheckSwitchFlag(_currentFlag), execEvent);
}

int32_t DungeonDoorObject::GetNeedKeys() const
{
    // Counts the set bits, so 6 asks for two keys.
    return Condition == OpenConditionEnum::And && OpenSwichFlag > 0 ? std::popcount(uint64_t(OpenSwichFlag)) : 0;
}

// ---- open and shut

void DungeonDoorObject::SetDoor(bool isOpen, bool execEvent)
{
    // A door already in the wanted state stops here, so neither clip nor event is repeated.
    if (std::exchange(DoorStatus, DoorStatusEnum(isOpen)) == DoorStatusEnum(isOpen))
        return;
    const auto& look = isOpen ? _doorOpen : _doorClose;
    if (!execEvent || !look)
        Show(isOpen ? _doorOpenWait : _doorCloseWait);
    else
    {
        // Show clears _changing, so the clip has to be stored after it; the other way round
        // UpdateOwn would never see the clip end.
        Show(look);
        _changing = look->Get<ClipPlayer>();
    }
    if (!execEvent)
        return;
    if (isOpen)
        AudioManager::PlaySe(_isTime ? SeMap::BundleCue::Se_Escape_DoorOpen : SeMap::BundleCue::Se_Door_Open);
    (isOpen ? _onEventGUID : _offEventGUID).Request();
}

void DungeonDoorObject::Show(const SceneObject* look)
{
    _changing = nullptr;
    ShowOnly({_doorCloseWait, _doorOpenWait, _doorOpen, _doorClose}, look);
}

void DungeonDoorObject::UpdateOwn()
{
    if (_changing && UIUtil::IsFinishedNormalizedTime(_changing, "Default"))
        Show(IsOpen() ? _doorOpenWait : _doorCloseWait);
    UpdateTime();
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

// ---- the clock of an escape

void DungeonDoorObject::UpdateTime()
{
    const auto escape = Dungeon<FieldEscape>();
    const FixedValueInt64 clock = escape ? FixedValueInt64(escape->GetEscapeTime()) : _time;
    // Only a clock that has moved goes on. Without an escape it equals _time and the method ends
    // here.
    if (std::exchange(_time, clock) == clock || TimeSettingList.empty())
        return;
    if (TakeTimeSetting())
        return UpdateSign();
    // The entry was not yet due, so left is zero or more. For a change at 60, a clock of 52 leaves
    // 8 and plays Default, 57.5 leaves 2.5 and plays Blinking_02, and 59.5 leaves 0.5 and plays
    // Blinking_03. The shortest limit must be tested first, since it also meets the longer ones.
    const FixedValueInt64 left = FixedValueInt64(TimeSettingList.front().TimeCondition) - clock;
    if (left < FixedValueInt64(1))
        PlayNoticeAnimation(NameOf(DoorNoticeAnimationEnum::Blinking_03));
    else if (left < FixedValueInt64(3))
        PlayNoticeAnimation(NameOf(DoorNoticeAnimationEnum::Blinking_02));
    else if (left < FixedValueInt64(10))
        PlayNoticeAnimation(NameOf(DoorNoticeAnimationEnum::Default));
}

void DungeonDoorObject::AddTime(float seconds)
{
    _time = _time + FixedValueInt64(seconds);
    TakeTimeSetting();
}

bool DungeonDoorObject::TakeTimeSetting()
{
    // An entry is due only after its time, not at it. One call takes one entry; further overdue
    // ones wait for later calls.
    if (TimeSettingList.empty() || _time <= FixedValueInt64(TimeSettingList.front().TimeCondition))
        return false;
    // Read before the erase, which removes the entry it comes from.
    const bool isOpen = TimeSettingList.front().IsOpen;
    TimeSettingList.erase(TimeSettingList.begin());
    SetDoor(isOpen, true);
    return true;
}

void DungeonDoorObject::PlayNoticeAnimation(std::string_view clip)
{
    // The notice announces the coming change, so an open door plays the closing one.
    UIUtil::PlaySafe(IsOpen() ? _doorCloseNoticeAnimation : _doorOpenNoticeAnimation, clip);
}

void DungeonDoorObject::SetUpDispNextTime(DungeonDoorStatusIcon* icon)
{
    _statusIcon = icon;
    UpdateSign();
}

void DungeonDoorObject::UpdateSign()
{
    if (!_statusIcon)
        return;
    // Once the list is empty the sign gets a default setting: time 0 and not open.
    _statusIcon->SetTimeCondition(TimeSettingList.empty() ? DoorTimeSetting() : TimeSettingList.front());
    _statusIcon->ShowOver(GetCenter(), "DoorStatusIcon_" + std::to_string(SymbolNo));
}

void DungeonDoorObject::WhenDestroyed()
{
    // Taken off first, so that the camera update no longer calls into a door that is going away.
    DungeonCharaActor::RemoveCameraLateUpdate({this, &DungeonDoorObject::UpdateSign});
    CommonUtil::SafeDestroySceneObject(_statusIcon);
    DungeonPassObject::WhenDestroyed();
}

} // namespace App
