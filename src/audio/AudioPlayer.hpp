#pragma once
#include "audio/CueAudioStatus.hpp"
#include "audio/CueSheetResource.hpp"
#include "engine/sound/SoundGroup.hpp"
#include "engine/Tween.hpp"

#include <map>
#include <optional>

namespace App
{

struct AudioPlaySetting
{
    std::string CueSheetName;
    std::string CueName; // when empty, the cue is asked for by its id
    int32_t CueId = 0;
    int32_t StartTime = 0; // ms
};

// Plays the cues of its own folder. A cue sheet is loaded when it is first asked for; those used last are kept. All
// that a player plays has one volume and ends together.
class AudioPlayer : public Tracked
{
public:
    static constexpr float DefaultDuration = 1; // seconds of a fade

    explicit AudioPlayer(size_t maxCueCount = 10) : _maxCueCount(maxCueCount) {}

    void Initialize(std::string path); // "Audio/Se/"; until then it plays nothing
    void Update(); // once a frame
    Ref<CueSheetResource> Load(const std::string& cueSheetName);

    // The answer is none only before the start. What can't be played has ended at once.
    virtual Ref<IAudioStatus> Play(const AudioPlaySetting& setting) { return Begin(setting, std::nullopt); }
    virtual Ref<IAudioStatus> CrossFade(const AudioPlaySetting& setting, float duration = DefaultDuration)
    {
        return Begin(setting, duration);
    }
    virtual void Stop(float duration = 0); // also what still waits for its sheet
    virtual void Clear(); // at once, and the sheets go

    void Fade(float from, float to, float duration = DefaultDuration); // silent, it still plays on
    void Pause() { _sounds.SetPaused(true); }
    void Resume() { _sounds.SetPaused(false); }
    bool IsPlaying() const { return _sounds.IsPlaying(); }

    static inline Callback<void(const std::string& cueName)> OnBegun; // for whoever notes what is heard

    float Volume() const { return _volume; } // the player's wish
    void SetVolume(float volume) { Set(_volume, volume); }
    float SystemVolume() const { return _systemVolume; } // the game's part in it
    void SetSystemVolume(float volume) { Set(_systemVolume, volume); }

protected:
    virtual bool IsOneAtATime() const { return false; } // then a new sound takes the place of the present one

private:
    struct PendingPlay
    {
        Ref<CueSheetResource> Resource;
        Ref<CueAudioStatus> Status;
        AudioPlaySetting Setting;
        std::optional<float> CrossFade;
    };

    Ref<IAudioStatus> Begin(const AudioPlaySetting& setting, std::optional<float> crossFade);
    void Start(const PendingPlay& play);
    std::shared_ptr<Voice>& BegunNow(const CueSheet::Cue* cue);
    void GiveUpPending();
    void FadeOut(float duration); // what plays now; what comes next is not touched
    void SetShare(float share) { Set(_share, share); }
    void SetOutgoingShare(float share) { Set(_outgoingShare, share); }
    void Set(float& factor, float value); // of the volume

    const size_t _maxCueCount;
    std::string _path;
    std::vector<Ref<CueSheetResource>> _sheets; // the one used last stands last
    std::vector<PendingPlay> _pendingPlays;
    // What several ask for in one frame, as four gauges do or a blow that hits everybody, is heard once.
    std::map<const CueSheet::Cue*, std::shared_ptr<Voice>> _begun;
    int64_t _frame = 0;

    SoundGroup _sounds, _outgoing;
    Handle<Tween> _fade, _outgoingFade;
    float _volume = 1, _systemVolume = 1;
    float _share = 1, _outgoingShare = 1; // of that, while it fades
};

} // namespace App
