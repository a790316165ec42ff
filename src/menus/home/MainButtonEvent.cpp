/*
 * Fills the home button that leads to the event now on. Initialize takes one snapshot of the event
 * from HomeState into _event and derives name, picture, signs, help button and lock from it. After
 * that, EachFrame renews just the time text from the same snapshot, until the reward period has
 * ended. An empty _event is a regular state: the button then shows the general name and the last
 * picture, and taps with the lock sound.
 */
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/MstEventTypeEnumExtensions.hpp"
#include "data/rules/event/EventMissions.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/home/HomeState.hpp"
#include "menus/home/HomeButton.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/web.hpp"
#include "records/user/mission.hpp"

#include <algorithm>

namespace App
{

// The way to the event that is on: how long it still is, and its help.
class MainButtonEvent final : public HomeButton
{
public:
    // Neither argument is used: lock sign and lock sound are decided here from _event itself.
    void Initialize(bool, const std::string&) override
    {
        HomeButton::Initialize(true, {}); // where a closed way would lead is told after the tap
        _event = HomeState::GetHomeButtonDisplayEventInfo();
        // True only with an event present, so isSerial also serves as the null check: whatever
        // stands behind "isSerial &&" below may dereference _event.
        const bool isSerial = _event && IsSerial(_event->EventType);
        // Reward period reached and the results already counted: there is no time left worth
        // telling. While the counting still runs this stays false, and the line with the
        // EventAggregate message is shown.
        const bool isOver =
            _event && _event->IsPlayEndToRewardEnd() && HomeState::IsEndAggregated(_event->EventType, _event->EventId);
        UIUtil::SetText(_eventName, Message::Get(GetName()));
        // The type's distance from Rescue is the index: Rescue gives 0, the next enum value 1. The
        // pictures must therefore follow the order of the enum, with the one for "nothing on"
        // last. A serial type beyond the list makes at() throw.
        _place->Picture =
            isSerial ? _places.at(size_t(_event->EventType) - size_t(MstEventTypeEnum::Rescue)) : _places.back();
        UIUtil::SetDisplay(_storm, isSerial && Hub<HomeState>()->IsDuringWallDefenseWave());
        UIUtil::SetDisplay(_eventTimeInfo, isSerial && !isOver);
        // The help can be opened only in the notice phase before the start, and only if the master
        // record names a page.
        UIUtil::SetDisplay(_infoButton, isSerial && _event->IsInfoToPlay() && !GetInfoUrl().empty());
        UIUtil::SetDisplay(_dailyMissionRoot, isSerial && _event->IsPlayable() && IsRemainEventDailyMission());
        if (isSerial)
            SetTimeInfoText();
        // Without an event there is no lock sign, yet the tap sounds locked. The sign is kept for
        // an event whose function is still locked for the player.
        ShowLock(_event && Hub<FunctionLocks>()->IsFunctionLock(_event->EventType));
        if (!_event)
            UIUtil::SetButtonSeType(GetButton(), SeMap::SystemType::Lock);
    }

private:
    void Bind(SceneFields& fields) override
    {
        HomeButton::Bind(fields);
        fields.Bind(NAMED(
            _eventName, _eventTimeInfo, _textMain, _textSub, _dailyMissionRoot, _infoButton, _place, _places, _storm));
    }

    void WhenCreated() override
    {
        HomeButton::WhenCreated();
        // The address is put together at the tap, from the event that _event holds then.
        UIUtil::AddListener(_infoButton,
            {this, [this]
                {
                    Run(WebViewManager::Open(Message::Get(MstMessageTypeEnum::EventNotice),
                        {.Uri = WebViewManager::GetUri(MstWebTypeEnum::EventHelp) + GetInfoUrl(),
                            .EnableRetryCancel = true}));
                }});
    }

    void EachFrame() override // whoever stays at home sees the event begin and end
    {
        // The label's own visibility is the switch: once hidden below, each later frame returns
        // here until Initialize shows it again.
        if (!_event || !_eventTimeInfo->IsActive())
            return;
        if (_event->IsInfoToRewardEnd())
            SetTimeInfoText();
        else
            UIUtil::SetDisplay(_eventTimeInfo, false); // the next one comes with a login
    }

    // Needs a filled _event. The three phases are tested in order of time, and whatever is neither
    // notice nor playable counts as finished, so callers have to keep to the span from notice to
    // reward end.
    void SetTimeInfoText()
    {
        using enum MstMessageTypeEnum;
        if (_event->IsInfoToPlay())
        {
            _textMain->Text = Message::Get(EventNotice);
            _textSub->Text = Message::Get(EventNoticeTime, {AppTimeUtil::GetYmdString(_event->StartTime)});
        }
        else if (_event->IsPlayable())
        {
            _textMain->Text = Message::Get(EventPlayableInfo);
            const int64_t left = (_event->EndTime - TimeUtil::ServerTime()).Ticks;
            // The largest unit that fits at least once is used, and the division drops the rest:
            // 49 hours left read as 2 days, 90 minutes as 1 hour, 30 seconds as 0 minutes.
            _textSub->Text = left >= TicksPerDay ? Message::Get(DaysUntilFinish, {left / TicksPerDay})
                : left >= TicksPerHour           ? Message::Get(HoursUntilFinish, {left / TicksPerHour})
                                                 : Message::Get(MinutesUntilFinish, {left / TicksPerMinute});
        }
        else
        {
            _textMain->Text = Message::Get(Finished);
            _textSub->Text = Message::Get(EventAggregate);
        }
    }

    // Without an event the switch runs on the enum's zero value, so that value must not belong to
    // one of the three cases.
    MstMessageTypeEnum GetName() const
    {
        using enum MstMessageTypeEnum;
        switch (_event ? _event->EventType : MstEventTypeEnum())
        {
        case MstEventTypeEnum::Rescue: return RescueEvent;
        case MstEventTypeEnum::Escape: return EscapeEvent;
        case MstEventTypeEnum::WallDefense: return WallDefenseEvent;
        default: return Event;
        }
    }

    std::string GetInfoUrl() const
    {
        const auto& master = Master();
        const int64_t id = _event ? _event->EventId : 0;
        switch (_event ? _event->EventType : MstEventTypeEnum())
        {
        case MstEventTypeEnum::Rescue:
            return FieldOf(master.Get<MstRescueRecord>().Get(id), &MstRescueRecord::InfoWebUrl);
        case MstEventTypeEnum::Escape:
            return FieldOf(master.Get<MstEscapeRecord>().Get(id), &MstEscapeRecord::InfoWebUrl);
        case MstEventTypeEnum::WallDefense: return FieldOf(master.Get<MstWdRecord>().Get(id), &MstWdRecord::InfoWebUrl);
        default: return {};
        }
    }

    // Looks for one mission that belongs to this event, is AWAKING and has a daily category in the
    // master table given by Mission. The table is asked only after the first two tests pass, and a
    // mission without a master row does not count.
    template <class Mission>
    bool HasDaily(const List<Ref<MissionData>>& missions) const
    {
        const auto table = Master().Get<Mission>();
        return std::ranges::any_of(missions,
            [&](const auto& mission)
            {
                const auto row = mission->EventId == _event->EventId && mission->State == MissionState::AWAKING
                    ? table.Get(mission->MissionId)
                    : nullptr;
                return row && IsDaily(row->MissionCategory);
            });
    }

    // Call it for serial events only: _event is dereferenced, and default stands for WallDefense,
    // so a different type would be looked up among the wall defense missions.
    bool IsRemainEventDailyMission() const
    {
        const UserData& user = Hub()->User();
        switch (_event->EventType)
        {
        case MstEventTypeEnum::Rescue: return HasDaily<MstRescueMissionRecord>(user.RescueMissions);
        case MstEventTypeEnum::Escape: return HasDaily<MstEscapeMissionRecord>(user.EscapeMissions);
        default: return HasDaily<MstWdMissionRecord>(user.WalldefenseMissions);
        }
    }

    Handle<SceneObject> _eventTimeInfo, _dailyMissionRoot, _storm;
    Handle<Image> _place;
    std::vector<std::string> _places; // of the Diving Bells, the Tideline and the Breakwater, and while nothing is on
    Handle<Label> _eventName, _textMain, _textSub;
    Handle<AppButton> _infoButton;
    std::optional<EventTimeInfo> _event;
};

HOVRA_COMPONENT(MainButtonEvent)

} // namespace App
