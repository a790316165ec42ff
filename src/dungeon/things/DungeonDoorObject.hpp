#pragma once
#include "data/rules/common/FixedValueInt64.hpp"
#include "dungeon/things/DungeonPassObject.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

class DungeonDoorStatusIcon;

// Opens when the switches are turned that it asks for; on an escape also by the clock.
class DungeonDoorObject final : public DungeonPassObject
{
public:
    enum class DoorStatusEnum : int32_t
    {
        Close,
        Open
    };
    enum class OpenConditionEnum : int32_t
    {
        And, // all of its switches
        Or // any of them
    };
    enum class DoorColorEnum : int32_t
    {
        None,
        Red,
        Blue,
        Green
    };
    enum class DoorNoticeAnimationEnum : int32_t // names of clips
    {
        Default,
        Blinking_02,
        Blinking_03
    };
    struct DoorTimeSetting
    {
        float TimeCondition = 0; // seconds of the run's clock
        bool IsOpen = false;
        void Bind(SceneFields& fields) { fields.Bind(NAMED(TimeCondition, IsOpen)); }
    };

    int64_t OpenSwichFlag = 0; // bits of its switches; 0: none opens it
    OpenConditionEnum Condition{};
    DoorColorEnum DoorColor{};
    DoorStatusEnum DoorStatus{};
    std::vector<DoorTimeSetting> TimeSettingList;

    void AddFlag(int64_t flag, bool execEvent); // without events it stands there at once
    void SetDoor(bool isOpen, bool execEvent);
    bool CheckSwitchFlag(int64_t flag) const;
    int32_t GetNeedKeys() const; // 0 where any of them will do
    bool IsOpen() const { return DoorStatus == DoorStatusEnum::Open; }
    Ref<EventRT_Base> OpeningEvent() const { return _onEventGUID.Get(); }

    void AddTime(float seconds);
    bool IsTime() const { return _isTime; }
    float GetTime() const { return _time.ToSingle(); }

    static Colour GetColor(DoorColorEnum color);
    Colour GetColor() const; // on the small map
    void SetUpDispNextTime(DungeonDoorStatusIcon* icon); // takes the sign over
    void PlayNoticeAnimation(std::string_view clip); // of the change that comes

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void OnStart() override;
    void WhenDestroyed() override;
    void UpdateOwn();
    void UpdateTime();
    bool TakeTimeSetting(); // the next one, once its time has passed
    void UpdateSign();
    void Show(const SceneObject* look);

    Handle<SceneObject> _doorCloseWait, _doorOpenWait, _doorOpen, _doorClose;
    Handle<ClipPlayer> _doorOpenNoticeAnimation, _doorCloseNoticeAnimation;
    NamedEvent _onEventGUID, _offEventGUID;
    Handle<ClipPlayer> _changing; // the clip of opening or closing, until it is over
    FixedValueInt64 _time;
    int64_t _currentFlag = 0;
    Handle<DungeonDoorStatusIcon> _statusIcon;
    bool _isTime = false;
};

} // namespace App
