#pragma once
#include "audio/AudioPlayer.hpp"

namespace App
{

// Music and ambience: one track at a time. Asking for the one that plays changes nothing, and a track can be kept in
// mind, to come back to.
class BgmPlayer final : public AudioPlayer
{
public:
    using AudioPlayer::AudioPlayer;

    // With a start time the track begins anew even if it plays.
    Ref<IAudioStatus> Play(const AudioPlaySetting& setting) override;
    Ref<IAudioStatus> CrossFade(const AudioPlaySetting& setting, float duration = DefaultDuration) override;
    void Stop(float duration = 0) override;
    void Clear() override;

    bool IsSamePlay(const AudioPlaySetting& setting) const; // it plays, or is about to

    void SavePlayInfo(); // what plays; otherwise the former one stays
    void ClearSavePlayInfo() { _savedTrack = {}; }
    const std::optional<AudioPlaySetting>& SavedPlayInfo() const { return _savedTrack; }

private:
    bool IsOneAtATime() const override { return true; }
    Ref<IAudioStatus> Remember(const AudioPlaySetting& setting, Ref<IAudioStatus> status);

    AudioPlaySetting _track;
    Ref<IAudioStatus> _status; // of the track; none after a stop
    std::optional<AudioPlaySetting> _savedTrack;
};

} // namespace App
