/*
 * Sets up what the whole app shares about the player and watches over it while the app runs. On
 * awaking it seeds the random numbers, publishes its player view and fills the hooks through which
 * lower layers ask for login state. After that it does small checks each frame, and on the way to
 * the background and back it notes the time and may send the player to the title.
 */
#include "hub/DataManager.hpp"

#include "core/CoreHooks.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "hub/HubHooks.hpp"
#include "net/api/ApiHooks.hpp"
#include "records/master/message_ids.hpp"
#include "ui/BackKey.hpp"

namespace App
{

template class SingletonComponent<DataManager>;
HOVRA_COMPONENT(DataManager)

void DataManager::OnSingletonAwake()
{
    Scene::KeepForever(GetSceneObject());
    // The seed is set before the generator below is made. That one is static, so it outlives this
    // function for LotteryUtil.
    RandUtil::Seeds.seed(uint64_t(Clock::UtcNow().Ticks));
    static RandUtil rand;
    LotteryUtil::SetRand(rand);
    QueryContext::CurrentPlayer = &_playerView;
    CoreHooks::LastLoginServerTime = {this, [this] { return LastLoginServerTime; }};
    CoreHooks::IsInGame = {this, [this] { return IsLogin && IsPrologueFinish(&User()); }};
    CoreHooks::GetNeedInitContribution = {this, [this](Time now) { return GetNeedInitContribution(now); }};
    // The time can be taken once; the exchange leaves an empty one behind.
    CoreHooks::TakeSuspendStartTime = {
        this, [this] { return std::exchange(ClientTemporaryData.CheckReloginSuspendStartTime, {}); }};
    Background::OnChange.Add({this, &DataManager::OnBackgroundChange});
    CountAsTouched();
    InitMasterData();
}

void DataManager::OnSingletonDestroy()
{
    // CurrentPlayer points at a member of this object and must not stay so once the object is
    // gone.
    QueryContext::CurrentPlayer = &QueryContext::NoPlayer;
    KeepScreenOn(false);
}

void DataManager::EachFrame()
{
    LotteryUtil::NextInt(); // so that how long the player takes counts
    UpdateScreenSleep();
    _checkAppTime.Check();
    BackKey::Update();
}

void DataManager::OnBackgroundChange(bool isBehind)
{
    if (isBehind)
    {
        // Two clocks are noted: server time for the check on return below, local time for whoever
        // calls TakeSuspendStartTime.
        _applicationPauseStartServerTime = TimeUtil::ServerTime();
        ClientTemporaryData.CheckReloginSuspendStartTime = TimeUtil::LocalTime();
        HubHooks::ScheduleNotifications();
        return;
    }
    HubHooks::CancelNotifications();
    CountAsTouched();
    // Cleared while being read, so one pause is judged once. An empty time means that no pause was
    // noted, and the player stays where they are.
    const Time paused = std::exchange(_applicationPauseStartServerTime, {});
    if (paused != Time() && IsLogin && !HubHooks::IsBusyReturnTitle()
        && CheckAppTime::HasPassed(paused, TimeUtil::ServerTime(), CheckAppTime::TimeType::Long))
        ApiHooks::ReturnToTitle(Message::Get(MstMessageTypeEnum::MsgDetectLongSuspendTitleBack));
}

} // namespace App
