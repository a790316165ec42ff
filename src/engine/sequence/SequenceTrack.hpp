#pragma once
#include "engine/ClipChannel.hpp"

#include <optional>

namespace Engine
{

class ClipPlayer;

// What a sequence tells when it passes a certain moment.
struct SequenceMark
{
    double Time = 0;
    int Tag = 0;
    std::string Memo;
};

// A part that the player may leave out. Whoever is asked sets what he wants.
struct SequenceSkip
{
    double Start = 0, End = 0;
    int Number = 0;
    bool Waits = false; // at its end, until this is cleared
    bool Skip = false; // on to its end, once
    bool IsOver = false; // it was left out, or has passed
};

struct SequenceSound
{
    enum class Kind
    {
        Music,
        Ambience,
        Effect,
        Voice
    };
    Kind Is = Kind::Effect;
    int64_t Id = 0; // of its design row
    int Category = 0; // of a voice
};

// One line of a sequence, or a group of them. Director.hpp shows its form in a file.
class SequenceTrack
{
public:
    struct Span
    {
        double Start = 0, End = 0;
        bool Has(double time) const { return time >= Start && time <= End; }
    };

    std::string Name;
    Handle<SceneObject> Object; // that it moves
    std::vector<SequenceTrack> Tracks; // of a group
    bool IsMuted = false; // silences all below it, too
    bool IsCutOff = false; // until the sequence is stopped

    std::vector<SequenceMark> Marks; // in the order of their times
    std::optional<Span> Loop;
    std::optional<SequenceSkip> Skip;
    std::optional<SequenceSound> Sound;
    std::vector<float> SoundTimes;

    bool IsEndless() const { return _running.has_value(); }
    bool IsSilent() const { return IsMuted || IsCutOff || (_group && _group->IsSilent()); }

    // The director's part.
    void Bind(SceneFields& fields);
    void Prepare(SequenceTrack* group = nullptr); // reads what the file says, here and below
    void SetObject(SceneObject* object);
    void SetClip(std::string_view name, const Shared::Ref<const Clip>& clip); // for the first one of that name
    double End() const; // of the last thing on it
    void Show(double time, float seconds, bool isPlaying); // that moment; the frame took so long
    void Rest(); // what has its own time ends

private:
    struct Entry
    {
        double Start = 0;
        std::string Name; // of a clip of the object's player, if it isn't its own
        Shared::Ref<const Clip> Own;
    };
    struct Channel // a property that its own clips move
    {
        struct Use
        {
            double Start;
            const Clip* Source;
            const Clip::Track* Keys;
        };
        ClipChannel Property;
        std::vector<Use> Uses; // in the order of their times
        bool IsMoved = false;
    };

    void ReadClips();
    void FindChannels();
    void SetRunning(bool isRunning);
    ClipPlayer* Player() const;

    Shared::Ref<const Shared::Json> _clips, _marks, _loop, _skip, _endless, _music, _ambience, _sound, _voice;
    std::string _clip; // that is endless
    int _number = 0, _category = 0;
    bool _waits = false;
    float _fade = 0;

    SequenceTrack* _group = nullptr;
    std::vector<Entry> _entries; // in the order of their times
    std::vector<Channel> _channels;
    std::optional<Span> _running; // when what has its own time runs
    bool _isRunning = false;
};

} // namespace Engine
