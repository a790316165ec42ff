#pragma once
#include "engine/ClipChannel.hpp"
#include "engine/Component.hpp"

#include <deque>

namespace Engine
{

// Plays named clips on its object and what stands below. In a scene file:
//   "ClipPlayer": {"clips": {"In": {…}, "Loop": {…}}}   or   "clips": "panel", for the file clips/panel.json
// A clip moves only while the player's object is shown; whoever waits for one asks IsFinished().
class ClipPlayer final : public Component
{
public:
    struct State
    {
        std::string Name;
        Shared::Ref<const Clip> Source;
        double Time = 0; // seconds since the start, through all rounds of a loop
        float Speed = 1; // besides the player's
        float Weight = 1; // against the layers below
        int Layer = 0;
        bool IsPlaying = false;
        bool IsPaused = false; // until it begins anew
        int Runs = 0; // how often it has begun

        float Length() const { return Source->Length(); }
        float NormalizedTime() const { return Length() > 0 ? float(Time / double(Length())) : 0; }

    private:
        friend class ClipPlayer;
        std::vector<size_t> Channels; // one a track
        size_t NextEvent = 0; // counted through all rounds
        bool IsFresh = false; // shows its first moment before it moves on
        bool Stands = false; // nothing has come in its place yet
        float Growth = 1, FadeSeconds = 0; // out of what stood there before
    };
    enum class QueueMode
    {
        CompleteOthers, // a looping one ends its round
        PlayNow
    };

    bool IgnoresTimeScale = false;
    bool IsPaused = false;
    bool StopsWhenHidden = true;
    float Speed = 1;
    Event<const ClipEvent&> OnEvent; // besides the operation of the event's name on the player's object

    bool IsReady() const { return _isReady; } // once it was shown

    // In the place of whatever plays in that layer; one that plays already goes on. Nothing when there is no such clip.
    // A clip of a higher layer lies over the lower ones, in what it moves.
    void Play(std::string_view name, int layer = 0);
    // The same, but it grows out of what stands there; what the new clip leaves alone goes back to rest.
    void CrossFade(std::string_view name, float seconds, int layer = 0);
    void Restart(std::string_view name, float fadeSeconds = 0, int layer = 0); // the same, always from its beginning
    void PlayQueued(std::string_view name, QueueMode mode, int layer = 0, float fadeSeconds = 0);
    void Stop(); // leaves everything as it stands
    void Stop(std::string_view name);
    void Sample(); // shows the present moment at once; when nothing plays, the authored pose

    const State* Find(std::string_view name) const; // null when there is no such clip
    const State* FindShown(std::string_view name) const; // also one that others grow out of; null when it left no trace
    const std::deque<State>& States() const { return _states; } // in the order of their coming
    void SetSpeed(std::string_view name, float speed);
    void SetPaused(std::string_view name, bool isPaused); // what is queued behind it doesn't wait
    void SetWeight(std::string_view name, float weight); // 0 to 1
    float GetWeight(std::string_view name) const; // as it is seen now, also while it grows
    void SetNormalizedTime(std::string_view name, float time); // events in between are left out
    bool IsPlaying() const;
    bool IsQueued(std::string_view name) const;
    // Also when it is missing, empty, looping or stopped, or hidden.
    bool IsFinished(std::string_view name) const;

    void AddClip(std::string name, Shared::Ref<const Clip> clip); // in the place of one of that name
    void RemoveClip(std::string_view name);

    // Whoever keeps the time for it, a sequence, shows this moment of the clip and tells the events on the way there;
    // the player doesn't move on by itself until nobody has done so for a frame.
    void Lead(std::string_view name, double time, float fadeSeconds, float seconds);

    // Reads the clips of the scene file and looks up what they move; it happens by itself.
    void Prepare();

    static void UpdateAll(); // the frame loop's part

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { Prepare(); }
    void WhenEnabled() override;
    void WhenDisabled() override;

    struct Queued
    {
        std::string Name;
        int Layer;
        float FadeSeconds;
    };

    State* FindState(std::string_view name);
    void Start(State& state, int layer, float fadeSeconds);
    bool IsPlaying(int layer) const;
    void ClearQueue(int layer);
    size_t ChannelOf(const Clip::Track& track);
    void Update();
    void MoveOn(double seconds);
    void Advance(State& state, double seconds);
    void Pass(State& state); // notes the events up to its time
    void GoTo(State& state, double time); // events in between are left out
    void Fade(float seconds);
    void Show();
    void Mix(const State& state);
    void Fire();

    static inline std::vector<Handle<ClipPlayer>> _running;

    Shared::Ref<const Shared::Json> _clips;
    bool _playsAutomatically = false; // the first one, whenever it is shown
    bool _isReady = false;
    std::deque<State> _states; // what a clip shows may add another
    std::vector<ClipChannel> _channels;
    std::vector<State> _leaving; // what others grow out of, the oldest first
    std::vector<ClipEvent> _passed; // not told yet
    std::deque<Queued> _queue;
    int _topLayer = 0;
    int64_t _ledUntil = -1; // this frame somebody else moves it on
};

} // namespace Engine
