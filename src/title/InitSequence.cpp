#include "title/InitSequence.hpp"

#include "base/Log.hpp"
#include "core/CoreHooks.hpp"
#include "core/SequenceManager.hpp"
#include "engine/ComponentClass.hpp"
#include "net/NetworkManager.hpp"
#include "storage/GameSetting.hpp"
#include "title/TitleHooks.hpp"

namespace App
{

HOVRA_COMPONENT(InitSequence)

void InitSequence::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &InitSequence::UpdateInit});
    _stateMachine.Register(State::Permission, {this, &InitSequence::UpdatePermission});
    _stateMachine.Register(State::Wait, {this, &InitSequence::UpdateWait});
}

Routine InitSequence::UpdateInit()
{
    NetworkManager::LoadIds();
    _stateMachine.Next(State::Permission);
    co_return;
}

Routine InitSequence::UpdatePermission()
{
    try
    {
        if (!CoreHooks::IsServiceEnd())
            TitleHooks::InitNotificationChannel();
    }
    catch (const std::exception& error) // the game goes without
    {
        Log::Warning("title", "no notifications: ", error.what());
    }
    _stateMachine.Next(State::Wait);
    co_return;
}

Routine InitSequence::UpdateWait()
{
    GameSetting::ApplyGraphicSpec();
    SequenceManager::Instance()->Load(FirstSceneName);
    co_return;
}

} // namespace App
