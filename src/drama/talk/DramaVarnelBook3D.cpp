/*
 * Plays one animation in two parts around its loop. In runs it up to the loop's start and turns to
 * Idle, where the director goes on alone; Out releases the loop, lets the rest play and ends in
 * End.
 */
#include "drama/talk/DramaVarnelBook3D.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaVarnelBook3D)

void DramaVarnelBook3D::WhenCreated()
{
    _stateMachine.Register(State::In, {this, &DramaVarnelBook3D::UpdateIn});
    _stateMachine.Register(State::Out, {this, &DramaVarnelBook3D::UpdateOut});
    _director->Stop();
}

// None, and it neither waits nor repeats anything.
SequenceTrack::Span DramaVarnelBook3D::GetLoop() const
{
    const auto& tracks = _director->Tracks();
    const auto loop = std::ranges::find_if(tracks, [](const auto& track) { return track.Name.starts_with("Loop"); });
    return loop == tracks.end() ? SequenceTrack::Span() : loop->Loop.value_or(SequenceTrack::Span());
}

Routine DramaVarnelBook3D::UpdateIn()
{
    _director->Play();
    // With a loop from 1.5 seconds on, Idle begins in the first frame at or past 1.5.
    while (_director->Time() < GetLoop().Start)
        co_yield Frame{};
    _stateMachine.ReserveNext(State::Idle);
}

Routine DramaVarnelBook3D::UpdateOut()
{
    _director->SetLoopCancelPlayableTrackAll(true);
    co_yield Frame{};
    co_yield Director::WaitForFinished(_director);
    _stateMachine.ReserveNext(State::End);
}

} // namespace App
