#include "audio/BgmPlayer.hpp"

namespace App
{

Ref<IAudioStatus> BgmPlayer::Play(const AudioPlaySetting& setting)
{
    if (setting.StartTime < 1 && IsSamePlay(setting))
        return _status;
    return Remember(setting, AudioPlayer::Play(setting));
}

Ref<IAudioStatus> BgmPlayer::CrossFade(const AudioPlaySetting& setting, float duration)
{
    return IsSamePlay(setting) ? _status : Remember(setting, AudioPlayer::CrossFade(setting, duration));
}

Ref<IAudioStatus> BgmPlayer::Remember(const AudioPlaySetting& setting, Ref<IAudioStatus> status)
{
    _track = setting;
    _track.StartTime = 0;
    _status = std::move(status);
    return _status;
}

void BgmPlayer::Stop(float duration)
{
    _status = nullptr;
    AudioPlayer::Stop(duration);
}

void BgmPlayer::Clear()
{
    _status = nullptr;
    _savedTrack = {};
    AudioPlayer::Clear();
}

bool BgmPlayer::IsSamePlay(const AudioPlaySetting& setting) const
{
    return _status && _status->Status() != PlayStatus::Removed && !_status->IsPaused()
        && _track.CueSheetName == setting.CueSheetName && _track.CueName == setting.CueName
        && _track.CueId == setting.CueId;
}

void BgmPlayer::SavePlayInfo()
{
    if (_status)
        _savedTrack = _track;
}

} // namespace App
