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
        bool IsPlaying = false;

        float Length() const { return Source->Length(); }
        float NormalizedTime() const { return Length() > 0 ? float(Time / double(Length())) : 0; }

    private:
        friend class ClipPlayer;
        std::vector<size_t> Channels; // one a track
        size_t NextEvent = 0; // counted through all rounds
        bool IsFresh = false; // shows its first moment before it moves on
    };
    enum class QueueMode
    {
        CompleteOthers, // a looping one ends its round
        PlayNow
    };

    bool IgnoresTimeScale = false;
    float Speed = 1;
    Event<const ClipEvent&> OnEvent; // besides the operation of the event's name on the player's object

    bool IsReady() const { return _isReady; } // once it was shown

    // In the place of whatever plays; one that plays already goes on. Nothing when there is no such clip.
    void Play(std::string_view name);
    void PlayQueued(std::string_view name, QueueMode mode);
    void Stop(); // leaves everything as it stands
    void Stop(std::string_view name);
    void Sample(); // shows the present moment at once; when nothing plays, the authored pose

    const State* Find(std::string_view name) const; // null when there is no such clip
    void SetNormalizedTime(std::string_view name, float time); // events in between are left out
    bool IsPlaying() const;
    // Also when it is missing, empty, looping or stopped, or hidden.
    bool IsFinished(std::string_view name) const;

    void AddClip(std::string name, Shared::Ref<const Clip> clip); // in the place of one of that name
    void RemoveClip(std::string_view name);

    // Reads the clips of the scene file and looks up what they move; it happens by itself.
    void Prepare();

    static void UpdateAll(); // the frame loop's part

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { Prepare(); }
    void WhenEnabled() override;
    void WhenDisabled() override;

    State* FindState(std::string_view name);
    void Start(State& state);
    size_t ChannelOf(const Clip::Track& track);
    void Update();
    std::vector<ClipEvent> Advance(State& state, double seconds); // returns the events that it passed
    void Show(const State& state);
    void Fire(const ClipEvent& event);

    static inline std::vector<Handle<ClipPlayer>> _running;

    Shared::Ref<const Shared::Json> _clips;
    bool _playsAutomatically = false; // the first one, whenever it is shown
    bool _isReady = false;
    std::deque<State> _states; // what a clip shows may add another
    std::vector<ClipChannel> _channels;
    std::deque<std::string> _queue;
};

} // namespace Engine
