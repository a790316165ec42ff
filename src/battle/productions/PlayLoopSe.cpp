/*
 * Two states share one countdown: Play refills it, Idle starts the sound once it is above zero,
 * and Loop runs it down and stops the sound.
 */
#include "battle/productions/PlayLoopSe.hpp"

#include "audio/AudioManager.hpp"
#include "engine/Clock.hpp"

namespace App
{

HOVRA_COMPONENT(PlayLoopSe)

void PlayLoopSe::WhenCreated()
{
    _stateMachine.Register(State::Idle, {this, &PlayLoopSe::UpdateIdle});
    _stateMachine.Register(State::Loop, {this, &PlayLoopSe::UpdateLoop});
}

void PlayLoopSe::StopSe()
{
    if (_audioStatus)
        std::exchange(_audioStatus, nullptr)->Stop();
}

Routine PlayLoopSe::UpdateIdle()
{
    while (_time <= 0)
        co_yield Frame();
    _audioStatus = AudioManager::PlaySe(_seBundleCue);
    _stateMachine.Next(State::Loop);
}

Routine PlayLoopSe::UpdateLoop()
{
    // Play during this loop only adds time; the sound is not started again.
    while ((_time -= Clock::RealDeltaTime()) > 0)
        co_yield Frame();
    StopSe();
    _stateMachine.Next(State::Idle);
}

} // namespace App
