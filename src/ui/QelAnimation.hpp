#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// One run of a clip. It is invalid once the clip begins anew, has left no trace, or its player is gone.
class QelAnimationState
{
public:
    enum class Play
    {
        Paused,
        Playing
    };

    QelAnimationState() = default;
    QelAnimationState(ClipPlayer* player, std::string_view name, int run) : _player(player), _name(name), _run(run) {}

    bool IsValid() const;
    bool IsPlaying() const; // not paused, and not over
    Play PlayState() const;
    Ref<const Engine::Clip> Clip() const;
    double Time() const; // seconds, through all rounds of a loop
    void SetTime(double seconds);
    float Speed() const;
    void SetSpeed(float speed);
    void Pause() { SetPaused(true); }
    void Resume() { SetPaused(false); }

private:
    const ClipPlayer::State* Find() const; // none while it waits in a queue
    void SetPaused(bool isPaused);

    Handle<ClipPlayer> _player;
    std::string _name;
    int _run = 0;
};

// Another face of the ClipPlayer on its object, whose clips these are: each play is a run of its own, begins at the
// beginning and can be held. Without such a player it makes one, which gets its clips from code.
class QelAnimation final : public QelComponent
{
public:
    static constexpr float DefaultDuration = 0.3f; // seconds

    enum class UpdateMode
    {
        Normal,
        AnimatePhysics, // the same: nothing here moves in fixed steps
        UnscaledTime
    };

    void Initialize(); // by itself when it wakes

    // Each answers with an invalid state when there is no such clip.
    QelAnimationState Play(); // the first one
    QelAnimationState Play(std::string_view stateName, int layer = 0, float weight = 1);
    QelAnimationState PlayQueued(std::string_view stateName, int layer = 0)
    {
        return CrossFadeQueued(stateName, 0, layer);
    }
    QelAnimationState CrossFade(std::string_view stateName, float duration = DefaultDuration, int layer = 0);
    QelAnimationState CrossFadeQueued(std::string_view stateName, float duration = DefaultDuration, int layer = 0);
    void Pause() { _animator->IsPaused = true; } // all of it, until something is played
    void Resume() { _animator->IsPaused = false; }
    void Stop(); // back to the authored pose
    void Sample() { _animator->Sample(); }

    QelAnimationState GetState(std::string_view stateName) const; // of one that is seen
    int GetLayer(std::string_view stateName) const; // -1 when it doesn't play
    float GetWeight(std::string_view stateName) const { return _animator->GetWeight(stateName); }
    bool IsPlaying() const;

    void AddClip(std::string stateName, Ref<const Clip> clip)
    {
        _animator->AddClip(std::move(stateName), std::move(clip));
    }
    void RemoveClip(std::string_view stateName) { _animator->RemoveClip(stateName); }
    Ref<const Clip> GetClip(std::string_view stateName) const;

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { Initialize(); }
    void WhenDisabled() override;

private:
    Handle<ClipPlayer> _animator;
    bool _playAutomatically = false, _stopOnDisable = true;
    UpdateMode _updateMode = UpdateMode::Normal;
    bool _initialized = false;
};

} // namespace App

ENUM_MEMBERS(App::QelAnimation::UpdateMode, {"Normal", 0}, {"AnimatePhysics", 1}, {"UnscaledTime", 2});
