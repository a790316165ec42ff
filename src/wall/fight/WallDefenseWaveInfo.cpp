/*
 * Runs the wave panel as a state machine that reads its mode from WallDefenseSystem: hidden,
 * counting down to a start, changing over, or counting down to an end. When a countdown has run
 * out it asks its owner for news; Refresh then takes in the current schedule, and the running
 * state sees the new mode and moves on. For presentations, a Prepare method first sets the panel
 * back to an earlier moment, and the matching routine plays the faces and brings it up to date.
 * While _isEnding is set, the On state stays, whatever the mode says.
 */
#include "wall/fight/WallDefenseWaveInfo.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "records/audio/cues.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"
#include "wall/fight/Countdown.hpp"
#include "wall/fight/WallDefenseWaveInfoGaugeUpEff.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseWaveInfo)

namespace
{

constexpr int64_t RequestInterval = 20 * TicksPerSecond;
constexpr int64_t GaugeUpEffectInterval = 30 * TicksPerMinute; // after a longer time the gauge is seen to move

float GetMinutes(Span span) { return float(span.Seconds() / 60); }

} // namespace

void WallDefenseWaveInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _waveCount, _start, _animation, _textTitle, _textWave, _textStart, _textTime, _gauge,
        _gaugeUpRoot, _gaugeUp));
}

void WallDefenseWaveInfo::WhenCreated()
{
    using Self = WallDefenseWaveInfo;
    _stateMachine.Register(State::None, {this, &Self::UpdateNone});
    _stateMachine.Register(State::Off, {this, &Self::UpdateOff});
    _stateMachine.Register(State::OffToOn, {this, &Self::UpdateOffToOn});
    _stateMachine.Register(State::On, {this, &Self::UpdateOn});
}

WallDefenseWaveInfo::Mode WallDefenseWaveInfo::GetMode() const
{
    const auto system = WallDefenseSystem::Instance();
    if (!_schedule || system->WaveId() < 0)
        return Mode::None;
    return system->IsArrivedWave() ? Mode::Wave : Mode::Normal;
}

void WallDefenseWaveInfo::Refresh() { SetSchedule(WallDefenseSystem::Instance()->GetWaveScheduleRecord()); }

void WallDefenseWaveInfo::SetSchedule(const Ref<const MstWdWaveScheduleRecord>& schedule)
{
    // Stored even when it is empty: GetMode then answers None, and the state machine goes back to
    // hiding the panel. The old texts are left as they are.
    _schedule = schedule;
    if (!schedule)
        return;
    const Calendar start = Calendar::Of(Clock::ToLocal(schedule->Start));
    UIUtil::SetText(_textWave, Message::Get(MstMessageTypeEnum::WaveNumber, {schedule->SubId}));
    UIUtil::SetText(_textStart,
        Format("{0} {1:D2}:{2:D2}", {AppTimeUtil::GetMdString(schedule->Start), start.Hour, start.Minute})
            + Message::Get(MstMessageTypeEnum::BossInvadingTime));
}

// ---- what is shown

Routine WallDefenseWaveInfo::UpdateNone()
{
    UIUtil::SetDisplay(_root, false);
    while (GetMode() == Mode::None)
    {
        co_yield Frame();
        // Without a schedule the mode stays None, so it is looked up again each frame once there
        // is a wave id. The first wave thus appears without anybody calling Refresh.
        if (WallDefenseSystem::Instance()->WaveId() >= 0)
            Refresh();
    }
    _stateMachine.Next(GetMode() == Mode::Wave ? State::On : State::Off);
}

Routine WallDefenseWaveInfo::UpdateOff()
{
    Show(false);
    UIUtil::SetGaugeValue(_gauge, 1);
    while (GetMode() == Mode::Normal)
    {
        CountDown(_schedule->Start);
        co_yield Frame();
    }
    _stateMachine.Next(GetMode() == Mode::Wave ? State::OffToOn : State::None);
}

Routine WallDefenseWaveInfo::UpdateOffToOn()
{
    UpdateGauge(); // nobody is beaten yet
    co_yield UIUtil::WaitForPlayAnimation(_animation, "OffToOn");
    _stateMachine.Next(State::On);
}

Routine WallDefenseWaveInfo::UpdateOn()
{
    Show(true);
    while (_isEnding || GetMode() == Mode::Wave)
    {
        // During an ending the text set by PrepareEffectEnd has to stay, and the server needn't be
        // asked about a wave that is known to be over.
        if (!_isEnding)
            CountDown(_schedule->End);
        co_yield Frame();
    }
    _stateMachine.Next(GetMode() == Mode::Normal ? State::Off : State::None);
}

void WallDefenseWaveInfo::Show(bool isWave)
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_waveCount, isWave);
    UIUtil::SetDisplay(_start, !isWave);
    UIUtil::SetText(_textTitle, Message::Get(isWave ? MstMessageTypeEnum::UntilRuin : MstMessageTypeEnum::UntilWave));
    UIUtil::Restart(_animation, isWave ? "OnLoop" : "OffLoop");
}

void WallDefenseWaveInfo::CountDown(Time end)
{
    UIUtil::SetText(_textTime, GetCountdown(end));
    // Time is cut into fixed slots of 20 seconds, and a slot is noted only once the end has
    // passed. With an end at 12:00:05, the first frame after it asks, and the next requests follow
    // at 12:00:20 and 12:00:40.
    const int64_t now = TimeUtil::ServerTime().UtcTicks(), interval = now / RequestInterval;
    if (now > end.UtcTicks() && std::exchange(_lastRequest, interval) != interval)
        RequestCheckWaveInfo();
}

// ---- the gauge

float WallDefenseWaveInfo::GetGaugeRate(Time now) const
{
    const auto system = WallDefenseSystem::Instance();
    const auto schedule = system->IsArrivedWave() ? system->GetWaveScheduleRecord() : nullptr;
    const int64_t destroyed = FieldOf(system->GetInfo(), &WalldefenseInfo::ApostleDestroyCountAtCurrentWave);
    if (!schedule || destroyed < 1 || now <= schedule->Start)
        return 0;
    // Measured against ForceEnd, not the End that is counted down to. A wave from 12:00 to a
    // ForceEnd of 14:00 stands at 30 / 120 = 0.25 at 12:30, provided an Apostle was beaten.
    return GetMinutes(now - schedule->Start) / GetMinutes(schedule->ForceEnd - schedule->Start);
}

void WallDefenseWaveInfo::UpdateGauge()
{
    if (WallDefenseSystem::Instance()->IsArrivedWave()) // else it stays full
        UIUtil::SetGaugeValue(_gauge, GetGaugeRate(TimeUtil::ServerTime()));
}

void WallDefenseWaveInfo::PrepareEffectDefault(Time lastEffectTime)
{
    Refresh();
    UIUtil::SetGaugeValue(_gauge, GetGaugeRate(lastEffectTime));
    // Straight to On, because OffToOn would call UpdateGauge and overwrite the earlier value just
    // set.
    _stateMachine.Next(State::On);
}

void WallDefenseWaveInfo::PrepareEffectEnd()
{
    const auto last = WallDefenseSystem::Instance()->GetLastWaveScheduleRecord(true);
    if (!last)
        return;
    // Has to be set before On runs: the wave may be gone from the system already, and UpdateOn
    // would leave at once.
    _isEnding = true;
    SetSchedule(last);
    UIUtil::SetGaugeValue(_gauge, 1);
    UIUtil::SetText(_textTime, GetCountdown(Time()));
    _stateMachine.Next(State::On);
}

void WallDefenseWaveInfo::PlayGaugeUp(int64_t styleId)
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Light_Reflect01);
    Instantiate<WallDefenseWaveInfoGaugeUpEff>(_gaugeUp, _gaugeUpRoot)->Play(styleId);
}

// The list is taken by value, since the routine goes on after the call has returned and a
// reference could outlive its list.
Routine WallDefenseWaveInfo::PlayGaugeUpEffDefault(
    int64_t newDestroyCount, List<int64_t> mvpStyles, Time lastEffectTime, WallDefenseUtil::SkipCondition skipCondition)
{
    const int64_t known = int64_t(mvpStyles.size());
    if (known > newDestroyCount)
        co_return;
    // All unknown victors share one effect. With 5 newly beaten and 2 styles, the unknown one
    // comes first and each step lasts 2 seconds; with 2 beaten and 2 styles there are just the two
    // faces, half a second each.
    const float wait = known > 0 && known < newDestroyCount ? 2 : 0.5f;
    if (known < newDestroyCount)
    {
        PlayGaugeUp(0);
        co_yield WallDefenseUtil::WaitForSeconds(wait, skipCondition);
    }
    for (const int64_t styleId : mvpStyles)
    {
        if (styleId < 1 || skipCondition())
            continue;
        PlayGaugeUp(styleId);
        co_yield WallDefenseUtil::WaitForSeconds(wait, skipCondition);
    }
    co_yield WallDefenseUtil::WaitForSeconds(1, skipCondition);

    const Time now = TimeUtil::ServerTime();
    if ((now - lastEffectTime).Ticks > GaugeUpEffectInterval)
        _gauge->Animate(GetGaugeRate(now), 0.5f);
    else
        UpdateGauge();
    Refresh();
}

Routine WallDefenseWaveInfo::PlayGaugeUpEffMax(List<int64_t> mvpStyles)
{
    PrepareEffectEnd(); // it may have ended just now
    // Unknown victors are dropped here, but one nameless effect is put back if nobody is left, so
    // that something always flies up.
    std::erase_if(mvpStyles, [](int64_t styleId) { return styleId < 1; });
    if (mvpStyles.empty())
        mvpStyles.push_back(0);
    for (const int64_t styleId : mvpStyles)
    {
        PlayGaugeUp(styleId);
        co_yield Seconds(0.5f);
    }
    co_yield Seconds(1);
    const auto system = WallDefenseSystem::Instance();
    if (!system->IsArrivedWave() && system->GetWaveScheduleRecord()) // after the last wave the panel just goes
        co_yield UIUtil::WaitForPlayAnimation(_animation, "OnToOff");
    // Cleared only after OnToOff has played; before that, UpdateOn could change to Off, whose Show
    // restarts the same animation with OffLoop.
    _isEnding = false;
    Refresh();
}

} // namespace App
