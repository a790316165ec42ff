/*
 * Gives each play of a clip a handle made of player, clip name and run number. Plays end up in
 * CrossFade() or CrossFadeQueued(), which take the number from the player's counter. The handle
 * looks its clip up anew at each call, and a different number means that its run is over; its
 * setters then do nothing, so an old handle can't disturb a newer run. Initialize() has to provide
 * the player before anything is played.
 */
#include "ui/QelAnimation.hpp"

#include "engine/SceneFields.hpp"

namespace App
{

HOVRA_COMPONENT(QelAnimation)

const ClipPlayer::State* QelAnimationState::Find() const
{
    const ClipPlayer::State* state = _player ? _player->FindShown(_name) : nullptr;
    // The name alone isn't enough, since the same clip may have been started again for another
    // handle.
    return state && state->Runs == _run ? state : nullptr;
}

bool QelAnimationState::IsValid() const
{
    const ClipPlayer::State* state = _player ? _player->Find(_name) : nullptr;
    // A queued run hasn't been counted yet. Queued at Runs 2, the handle holds 3 and is valid
    // while 2 + 1 == 3 and the clip is queued; once Runs is 3, Find() answers.
    return Find() || (state && state->Runs + 1 == _run && _player->IsQueued(_name));
}

bool QelAnimationState::IsPlaying() const
{
    const ClipPlayer::State* state = Find();
    return state && state->IsPlaying && !state->IsPaused;
}

QelAnimationState::Play QelAnimationState::PlayState() const
{
    const ClipPlayer::State* state = Find();
    // Unlike IsPlaying(), this doesn't ask whether the clip is over; a lost run counts as paused.
    return state && !state->IsPaused ? Play::Playing : Play::Paused;
}

Ref<const Clip> QelAnimationState::Clip() const
{
    // Goes by name alone, so it still answers after the run is over.
    const ClipPlayer::State* state = _player ? _player->Find(_name) : nullptr;
    return state ? state->Source : nullptr;
}

double QelAnimationState::Time() const
{
    const ClipPlayer::State* state = Find();
    return state ? state->Time : 0;
}

void QelAnimationState::SetTime(double seconds)
{
    // The player takes a fraction of the length: 3 seconds in a clip of 2 become 1.5. A length of
    // 0 would divide by zero.
    if (const ClipPlayer::State* state = Find(); state && state->Length() > 0)
        _player->SetNormalizedTime(_name, float(seconds) / state->Length());
}

float QelAnimationState::Speed() const
{
    const ClipPlayer::State* state = Find();
    return state ? state->Speed : 1;
}

void QelAnimationState::SetSpeed(float speed)
{
    if (Find())
        _player->SetSpeed(_name, speed);
}

void QelAnimationState::SetPaused(bool isPaused)
{
    if (Find())
        _player->SetPaused(_name, isPaused);
}

void QelAnimation::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_animator, _playAutomatically, _stopOnDisable, _updateMode));
}

void QelAnimation::Initialize()
{
    // Code may call this before the object wakes; the second call must not start the automatic
    // clip again.
    if (std::exchange(_initialized, true))
        return;
    if (!_animator)
        _animator = Get<ClipPlayer>();
    if (!_animator)
        _animator = GetSceneObject()->Add<ClipPlayer>();
    _animator->Prepare();
    _animator->IgnoresTimeScale = _updateMode == UpdateMode::UnscaledTime;
    _animator->StopsWhenHidden = _stopOnDisable;
    if (_playAutomatically)
        Play();
}

void QelAnimation::WhenDisabled()
{
    if (_stopOnDisable && _animator)
        Stop();
}

QelAnimationState QelAnimation::Play()
{
    const auto& states = _animator->States();
    return states.empty() ? QelAnimationState() : Play(states.front().Name);
}

QelAnimationState QelAnimation::Play(std::string_view stateName, int layer, float weight)
{
    QelAnimationState state = CrossFade(stateName, 0, layer);
    // Follows CrossFade(), which sets the weight to 1.
    _animator->SetWeight(stateName, weight);
    return state;
}

QelAnimationState QelAnimation::CrossFade(std::string_view stateName, float duration, int layer)
{
    // Lifts a pause even if the clip turns out not to exist.
    Resume();
    const ClipPlayer::State* state = _animator->Find(stateName);
    if (!state)
        return {};
    _animator->Restart(stateName, duration, layer);
    // Undoes a speed set through an earlier handle.
    _animator->SetSpeed(stateName, 1);
    _animator->SetWeight(stateName, 1);
    // Runs is read after Restart(), so it is the number of the new run.
    return {_animator, stateName, state->Runs};
}

QelAnimationState QelAnimation::CrossFadeQueued(std::string_view stateName, float duration, int layer)
{
    Resume();
    const ClipPlayer::State* state = _animator->Find(stateName);
    if (!state)
        return {};
    // Worked out before queueing, as the counter could already have moved if the clip began at
    // once.
    const int run = state->Runs + 1;
    _animator->PlayQueued(stateName, ClipPlayer::QueueMode::CompleteOthers, layer, duration);
    return {_animator, stateName, run};
}

void QelAnimation::Stop()
{
    _animator->Stop();
    // Applies the pose now, since a hidden object may get no further update.
    _animator->Sample();
}

QelAnimationState QelAnimation::GetState(std::string_view stateName) const
{
    const ClipPlayer::State* state = _animator->FindShown(stateName);
    // A clip that is shown with no weight counts as not seen.
    return state && GetWeight(stateName) > 0 ? QelAnimationState(_animator, stateName, state->Runs)
                                             : QelAnimationState();
}

int QelAnimation::GetLayer(std::string_view stateName) const
{
    const ClipPlayer::State* state = _animator->FindShown(stateName);
    return state ? state->Layer : -1;
}

bool QelAnimation::IsPlaying() const
{
    const auto& states = _animator->States();
    return !_animator->IsPaused
        && std::any_of(states.begin(), states.end(),
            [](const ClipPlayer::State& state) { return state.IsPlaying && !state.IsPaused; });
}

Ref<const Clip> QelAnimation::GetClip(std::string_view stateName) const
{
    const ClipPlayer::State* state = _animator->Find(stateName);
    return state ? state->Source : nullptr;
}

} // namespace App
