/*
 * Runs one unload at a time through the states None, Request and WaitUnload. Request notes the
 * wish, and UpdateStatus, called each frame, starts the unload once nothing is loading and ends it
 * when it is done or its time is up. Wait merely watches the state and drives nothing.
 */
#include "hub/session/UnloadUnusedAssetsControl.hpp"

#include "base/Log.hpp"
#include "core/CoreHooks.hpp"
#include "data/rules/settings/MstCommonSettingParamRecordExtensions.hpp"
#include "engine/Clock.hpp"
#include "hub/HubHooks.hpp"
#include "records/master/settings.hpp"

namespace App
{

namespace
{

constexpr int64_t MostMsec = 5000; // a greater value counts as none

// Real time, since loading screens stand still in game time.
Routine WaitMsec(int64_t msec)
{
    const double end = Clock::RealTime() + double(msec) / 1000;
    while (Clock::RealTime() < end)
        co_yield Frame{};
}

} // namespace

void UnloadUnusedAssetsControl::Request(bool callGc)
{
    if (IsBusy())
    {
        _withGc |= callGc && _status == Status::Request; // too late for one that runs
        return;
    }
    // Read for a new request only, so the limit doesn't change under one that is pending.
    UpdateParam();
    _withGc = callGc;
    _status = Status::Request;
}

void UnloadUnusedAssetsControl::UpdateParam()
{
    const auto take = [](MstCommonSettingTypeEnum type, int64_t least, int64_t& value)
    {
        // The present value serves as the default. From 3000, a setting of 4000 is taken, while
        // 6000 is over the limit and leaves 3000.
        const int64_t set = GetLongParam(Master(), type, least, value);
        if (set <= MostMsec)
            value = set;
    };
    take(MstCommonSettingTypeEnum::ResourceUnloadWaitMsec, 1, _unloadWaitMsec);
    take(MstCommonSettingTypeEnum::HovraAutoUnloadWaitMsec, 0, _hovraAutoUnloadWaitMsec);
}

void UnloadUnusedAssetsControl::UpdateStatus()
{
    if (_status == Status::Request && !HubHooks::IsLoadingAssets())
    {
        _status = Status::WaitUnload;
        _unloadStart = Clock::RealTime();
        _unload.Start(CoreHooks::UnloadUnusedAssets());
    }
    if (_status != Status::WaitUnload)
        return;
    // An error is logged and goes no further; the check below still ends the unload, at the latest
    // when its time is up.
    try
    {
        _unload.Update();
    }
    catch (const std::exception& error)
    {
        Log::Warning("hub", "unused assets could not be freed: ", error.what());
    }
    if (_unload.IsRunning() && Clock::RealTime() - _unloadStart < double(_unloadWaitMsec) / 1000)
        return;
    _status = Status::None;
    if (_withGc)
        HubHooks::ReturnFreeMemory();
}

Routine UnloadUnusedAssetsControl::Wait()
{
    // Counts from the wait and not from the start of the unload, so it may end while the request
    // still waits for loading to finish.
    const double end = Clock::RealTime() + double(_unloadWaitMsec) / 1000;
    while (IsBusy() && Clock::RealTime() < end)
        co_yield Frame{};
}

Routine UnloadUnusedAssetsControl::CheckHovraAutoUnloadByTime() { return WaitMsec(_hovraAutoUnloadWaitMsec); }

} // namespace App
