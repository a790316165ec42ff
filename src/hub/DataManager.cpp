#include "hub/DataManager.hpp"

#include "core/CoreHooks.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/RandUtil.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/queries/QueryContext.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "engine/Pointer.hpp"
#include "hub/HubHooks.hpp"
#include "net/api/ApiHooks.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/tutorial.hpp"
#include "ui/BackKey.hpp"

namespace App
{

HOVRA_COMPONENT(DataManager)

void DataManager::OnSingletonAwake()
{
    Scene::KeepForever(GetSceneObject());
    static RandUtil rand;
    LotteryUtil::SetRand(rand);
    QueryContext::CurrentPlayer = &_playerView;
    CoreHooks::LastLoginServerTime = {this, [this] { return LastLoginServerTime; }};
    CoreHooks::IsInGame = {this,
        [this] { return IsLogin && User().Profile && User().Profile->PrologueStep >= MstPrologueStepEnum::Finish; }};
    CoreHooks::GetNeedInitContribution = {this, [this](Time now) { return GetNeedInitContribution(now); }};
    CoreHooks::TakeSuspendStartTime = {
        this, [this] { return std::exchange(_clientTemporaryData.CheckReloginSuspendStartTime, {}); }};
    Background::OnChange.Add({this, &DataManager::OnBackgroundChange});
    _lastTouchTime = Clock::RealTime();
    InitMasterData();
}

void DataManager::OnSingletonDestroy()
{
    QueryContext::CurrentPlayer = &QueryContext::NoPlayer;
    KeepScreenOn(false);
}

void DataManager::ClearWorkData()
{
    ClearUserData();
    IsLogin = false;
    LastLoginServerTime = {};
    _clientTemporaryData = {};
    _onClearWorkData();
}

void DataManager::EachFrame()
{
    LotteryUtil::NextInt(); // so that how long the player takes counts
    UpdateScreenSleep();
    _checkAppTime.Check();
    BackKey::Update();
}

void DataManager::UpdateScreenSleep()
{
    if (!_enableUpdateScreenSleep || Pointer::IsDown)
        _lastTouchTime = Clock::RealTime();
    const bool isWatched = Clock::RealTime() - _lastTouchTime < ScreenSleepThresholdMinutes * 60;
    if (isWatched != IsScreenKeptOn())
        KeepScreenOn(isWatched);
}

void DataManager::SetUpdateScreenSleep(bool enable)
{
    _enableUpdateScreenSleep = enable;
    if (!enable && !IsScreenKeptOn())
        KeepScreenOn(true);
}

void DataManager::OnBackgroundChange(bool isBehind)
{
    if (isBehind)
    {
        _applicationPauseStartServerTime = TimeUtil::ServerTime();
        _clientTemporaryData.CheckReloginSuspendStartTime = TimeUtil::LocalTime();
        HubHooks::ScheduleNotifications();
        return;
    }
    HubHooks::CancelNotifications();
    _lastTouchTime = Clock::RealTime();
    const Time paused = std::exchange(_applicationPauseStartServerTime, {});
    if (paused != Time() && IsLogin && !HubHooks::IsBusyReturnTitle()
        && CheckAppTime::HasPassed(paused, TimeUtil::ServerTime(), CheckAppTime::TimeType::Long))
        ApiHooks::ReturnToTitle(Message::Get(MstMessageTypeEnum::MsgDetectLongSuspendTitleBack));
}

} // namespace App
