#pragma once
#include "base/Time.hpp"
#include "core/SingletonComponent.hpp"
#include "records/master/home_names.hpp"

#include <string>

namespace App
{

// The reminders that the phone shows while the game is closed. There are none before the first login.
class AppNotification final : public SingletonComponent<AppNotification>
{
public:
    static void Initialize();
    static void Schedule(MstNotificationLocalEnum localType, Time time, const std::string& msg);
    static void CancelSchedule(MstNotificationLocalEnum localType);
    static void CancelAll();
    bool IsIdle() const { return _isInitialized; }

private:
    void OnSingletonAwake() override { Scene::KeepForever(GetSceneObject()); }

    bool _isInitialized = false;
};

} // namespace App
