#pragma once
#include "audio/IAudioStatus.hpp"
#include "core/StateMachine.hpp"
#include "engine/SceneFields.hpp"
#include "records/audio/cues.hpp"

namespace App
{

// A sound that goes on as long as somebody asks for it, and a moment longer.
class PlayLoopSe final : public Component
{
public:
    enum class State
    {
        None,
        Idle,
        Loop
    };

    void Play() { _time = _playTime; }
    void StopSe();
    void SetBundleCue(SeMap::BundleCue bundleCue) { _seBundleCue = bundleCue; }

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_playTime, _seBundleCue)); }
    void WhenCreated() override;
    void WhenDestroyed() override { StopSe(); }
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateIdle();
    Routine UpdateLoop();

    float _playTime = 0.5f; // real seconds
    SeMap::BundleCue _seBundleCue{};
    Ref<IAudioStatus> _audioStatus;
    float _time = 0; // left
    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App
