/*
 * Plays named clips one after another in a coroutine that EachFrame moves on. Begin replaces
 * whatever sequence was running, so Stop can break into "In" or "Loop" and go to "Out". Disabling
 * the object ends both the sequence and the clip.
 */
#include "drama/place/DramaUIEffectPlayer.hpp"

namespace App
{

HOVRA_COMPONENT(DramaUIEffectPlayer)

void DramaUIEffectPlayer::WhenCreated()
{
    if (!_animation)
        _animation = Get<ClipPlayer>();
}

void DramaUIEffectPlayer::WhenDisabled()
{
    _runner.Stop();
    if (_animation)
        _animation->Stop();
}

bool DramaUIEffectPlayer::IsLoop() const
{
    const auto* loop = _animation ? _animation->Find("Loop") : nullptr;
    return loop && loop->Source->IsLooping();
}

void DramaUIEffectPlayer::Begin(Routine states)
{
    _runner.Start(std::move(states));
    // Takes the first step at once, so that the clip doesn't start a frame late.
    _runner.Update();
}

void DramaUIEffectPlayer::Play()
{
    Begin(
        PlayStates(IsLoop() ? std::vector<std::string>{"In", "Loop"} : std::vector<std::string>{"In", "Loop", "Out"}));
}

void DramaUIEffectPlayer::Stop()
{
    if (IsLoop())
        Begin(PlayStates({"Out"}));
    else
        WhenDisabled();
}

Routine DramaUIEffectPlayer::PlayStates(std::vector<std::string> names)
{
    for (const std::string& name : names)
        if (const auto* state = _animation ? _animation->Find(name) : nullptr)
        {
            _animation->Restart(name);
            co_yield Seconds{state->Length()};
        }
}

Routine DramaUIEffectPlayer::WaitForStopEnd()
{
    while (_runner.IsRunning())
        co_yield Frame{};
}

bool DramaUIEffectPlayer::IsTerminated() const
{
    // A looping clip plays on after its sequence has ended, so both are asked.
    return !_runner.IsRunning() && !(_animation && _animation->IsPlaying());
}

} // namespace App
