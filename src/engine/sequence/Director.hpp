#pragma once
#include "engine/Component.hpp"
#include "engine/sequence/SequenceTrack.hpp"

namespace Engine
{

// Plays a sequence: many things on one line of time.
//   "Director": {"playsOnWake": true, "OnMark": "Opening.OnMark", "tracks": [
//       {"name": "Crew", "tracks": [
//           {"name": "Tarry", "object": "Field/Tarry", "fade": 0.15, "clips": [[0.4, "Run"], [1.6, "Idle"]]}]},
//       {"name": "Gate", "object": "Gate", "clips": [[1, {".": {"shift": [[0, [0, 0]], [0.5, [0, 3]]]}}]]},
//       {"name": "Marks", "marks": [[0, 1], [1.6, 2, "the crew stands"], [4, 0]]},
//       {"name": "LoopTalk", "loop": [2, 3.5]}, {"name": "Skip01", "skip": [0, 1.6], "number": 1},
//       {"name": "Bell", "sound": 76, "at": [0.2]}, {"name": "Rain", "object": "Rain", "endless": [0, 4]}
//   ]}
// Clips are those of the object's ClipPlayer or are written here, and go with the sequence's time. What is endless has
// its own: paper, another Director, or the `clip` of a ClipPlayer. `music`, `ambience` and `voice` are sounds, too.
class Director final : public Component
{
public:
    bool IgnoresTimeScale = false;
    Event<const SequenceMark&> OnMark; // each once and in order, however fast it plays
    Event<SequenceSkip&> OnSkip; // in every frame within such a part
    static inline Callback<void(const SequenceSound&)> OnSound; // whoever makes sounds sets it

    void Play(); // on from where it is; from the beginning when it is over
    void Restart();
    void Stop(); // back to the beginning; everything stands as it is
    void Evaluate(); // shows the present moment at once, and tells no marks
    bool IsPlaying() const { return _isPlaying; }
    double Time() const { return _time; } // when it is over, its duration
    double Duration() const { return _duration; }
    // A jump ahead tells the marks on its way, in the next frame; one back, or while nothing plays, tells none.
    void SetTime(double time);
    static Routine WaitForFinished(Handle<Director> director); // also when it is stopped, hidden or destroyed

    // All by name, for this director alone and at once. Nothing happens when there is no such track.
    void BindObject(std::string_view track, SceneObject* object); // the first one; also what is endless
    void BindObjects(std::string_view track, SceneObject* object); // all of them
    void SetControlObject(std::string_view track, SceneObject* object); // the first one, if it is endless
    void SetMute(std::string_view track, bool isMuted); // all of them
    void SetRuntimeMute(std::string_view track); // the first one, until the sequence is stopped
    void SetMuteTrackGroup(std::string_view group, bool isMuted); // outermost ones, and those right below
    void SetMuteTrackGroupFromPath(std::string_view path, bool isMuted); // "Stars/Star03"
    void SetMuteTrackGroupAll(bool isMuted);
    void SetAnimationClip(std::string_view track, std::string_view name, const Shared::Ref<const Clip>& clip);
    void SetLoopCancelPlayableTrackAll(bool isCancelled) { _areLoopsOver = isCancelled; } // until it is stopped
    const std::vector<SequenceTrack>& Tracks() const { return _tracks; }

    void Prepare(); // reads the tracks; it happens by itself
    static void UpdateAll(); // the frame loop's part

private:
    struct Point // something that happens at a moment
    {
        enum class Kind // at the same one, in this order
        {
            Mark,
            Sound,
            SkipEnd,
            LoopEnd
        };
        double Time;
        Kind Is;
        SequenceTrack* Track;
        size_t Index = 0;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override { Prepare(); }
    void WhenEnabled() override;
    void WhenDisabled() override;

    void Measure(); // anew when other clips come: they may take longer
    template <class F>
    void ForEach(F&& visit); // every track that isn't a group
    SequenceTrack* FindTrack(std::string_view name); // the first of those; null when there is none
    size_t FirstFrom(double time) const;
    void Update();
    void MoveOn(double seconds);
    bool Pass(const Point& point, double& goal);
    void AskSkips();
    void Show(float seconds);
    void Rest();

    static inline std::vector<Handle<Director>> _running;

    std::vector<SequenceTrack> _tracks;
    std::vector<Point> _points; // in order
    bool _playsOnWake = false, _isReady = false;
    bool _isPlaying = false, _isFresh = false, _areLoopsOver = false;
    float _length = 0; // unless it ends with the last thing on it
    double _time = 0, _duration = 0;
    size_t _next = 0; // point
    int _jumps = 0; // so far
};

} // namespace Engine
