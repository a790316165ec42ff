/*
 * Compares the server's time of this frame with that of the last one and, when the two lie too far
 * apart, switches from Check to Adjust, which asks the server for its time and then goes back.
 */
#include "hub/session/CheckAppTime.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/rules/settings/MstCommonSettingParamRecordExtensions.hpp"
#include "hub/HubHooks.hpp"
#include "hub/session/AccountCommands.hpp"
#include "records/master/settings.hpp"

#include <cmath>

namespace App
{

namespace
{

constexpr int64_t LeastMinutes = 15, DefaultMinutes = 1440;

} // namespace

double CheckAppTime::GetCheckMinutes(TimeType timeType)
{
    const auto setting =
        timeType == TimeType::Quick ? MstCommonSettingTypeEnum::AppTimeValue1 : MstCommonSettingTypeEnum::AppTimeValue2;
    return double(GetLongParam(Master(), setting, LeastMinutes, DefaultMinutes));
}

bool CheckAppTime::HasPassed(Time from, Time to, TimeType timeType)
{
    // With a setting of 15 minutes, a step of 900 seconds counts and one of 899 doesn't.
    return std::abs((to - from).Seconds()) >= GetCheckMinutes(timeType) * 60;
}

CheckAppTime::CheckAppTime()
{
    _stateMachine.RegisterActions(State::Check, {}, {this, &CheckAppTime::UpdateCheck});
    _stateMachine.Register(State::Adjust, {this, &CheckAppTime::UpdateAdjust});
}

void CheckAppTime::Check()
{
    if (!EnableFunction)
        _stateMachine.Next(State::Check); // the title may have cut off a question, which then never ends
    _stateMachine.Update();
}

void CheckAppTime::UpdateCheck()
{
    const bool isOn = EnableFunction && Hub()->IsLogin;
    const Time now = isOn ? TimeUtil::ServerTime() : Time();
    // While checks are off this stores an empty time, so the first frame after a login has nothing
    // to compare with and can't count as a jump.
    const Time before = std::exchange(_preServerTime, now);
    if (isOn && before != Time() && HasPassed(before, now, TimeType::Quick))
        _stateMachine.ReserveNext(State::Adjust);
}

Routine CheckAppTime::UpdateAdjust()
{
    while (WebApi::IsBusy())
        co_yield Frame{};
    const auto hub = Hub<AccountCommands>();
    if (!HubHooks::IsBusyReturnTitle() && hub->IsLogin)
        co_yield hub->SendGetServerTime();
    // Starts anew from the corrected time; otherwise the correction itself would look like a jump
    // in the next frame.
    _preServerTime = TimeUtil::ServerTime();
    _stateMachine.Next(State::Check);
}

} // namespace App
