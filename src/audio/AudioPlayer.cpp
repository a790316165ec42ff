#include "audio/AudioPlayer.hpp"

#include "engine/Clock.hpp"

#include <algorithm>

namespace App
{

namespace
{

void Kill(const Handle<Tween>& tween)
{
    if (tween)
        tween->Kill();
}

} // namespace

void AudioPlayer::Initialize(std::string path)
{
    Clear();
    _path = std::move(path);
}

Ref<CueSheetResource> AudioPlayer::Load(const std::string& cueSheetName)
{
    const auto resource = CueSheetResource::Load(_path + cueSheetName);
    std::erase(_sheets, resource);
    _sheets.push_back(resource);
    if (_sheets.size() > _maxCueCount)
        _sheets.erase(_sheets.begin());
    return resource;
}

Ref<IAudioStatus> AudioPlayer::Begin(const AudioPlaySetting& setting, std::optional<float> crossFade)
{
    if (_path.empty())
        return nullptr;
    if (IsOneAtATime())
        GiveUpPending(); // it must not come late and take the place of this one
    const PendingPlay play{Load(setting.CueSheetName), MakeRef<CueAudioStatus>(), setting, crossFade};
    if (play.Resource->IsLoadFinished())
        Start(play);
    else
        _pendingPlays.push_back(play);
    return play.Status;
}

void AudioPlayer::Update()
{
    for (PendingPlay& play : std::exchange(_pendingPlays, {}))
        if (play.Resource->IsLoadFinished())
            Start(play);
        else
            _pendingPlays.push_back(std::move(play));
}

void AudioPlayer::Start(const PendingPlay& play)
{
    if (play.Status->Status() == PlayStatus::Removed) // stopped before it began
        return;
    const CueSheet* sheet = play.Resource->Sheet().get();
    const AudioPlaySetting& setting = play.Setting;
    const CueSheet::Cue* cue = !sheet ? nullptr
        : setting.CueName.empty()     ? sheet->Find(setting.CueId)
                                      : sheet->Find(setting.CueName);
    auto reader = cue ? sheet->Open(*cue) : nullptr;
    if (!reader)
        return play.Status->GiveUp();

    if (play.CrossFade)
    {
        FadeOut(*play.CrossFade);
        Fade(0, 1, *play.CrossFade);
    }
    else
    {
        if (IsOneAtATime())
            _sounds.Stop();
        Kill(_outgoingFade);
        _outgoing.Stop();
        Kill(_fade);
        SetShare(1);
    }
    const size_t startFrame = size_t(std::max(setting.StartTime, 0)) * SoundWave::Rate / 1000;
    std::shared_ptr<Voice>& voice = BegunNow(cue);
    if (IsOneAtATime() || !voice || voice->IsEnded())
    {
        voice = _sounds.Play(std::move(reader), startFrame);
        OnBegun(setting.CueName);
    }
    play.Status->Begin(voice, startFrame, cue->RoundFrames());
}

std::shared_ptr<Voice>& AudioPlayer::BegunNow(const CueSheet::Cue* cue)
{
    if (std::exchange(_frame, Clock::FrameCount()) != Clock::FrameCount())
        _begun.clear();
    return _begun[cue];
}

// ---- volume and end

void AudioPlayer::Set(float& factor, float value)
{
    factor = value;
    _sounds.SetVolume(_systemVolume * _volume * _share);
    _outgoing.SetVolume(_systemVolume * _volume * _outgoingShare);
}

void AudioPlayer::Fade(float from, float to, float duration)
{
    Kill(_fade);
    SetShare(from);
    _fade =
        Tween::Go(from, to, duration, {this, &AudioPlayer::SetShare}, {.Way = Ease::Linear, .IgnoresTimeScale = true});
}

void AudioPlayer::FadeOut(float duration)
{
    Kill(_fade);
    Kill(_outgoingFade);
    if (_sounds.IsPlaying()) // otherwise what fades already goes on from where it is
    {
        _outgoing.Stop();
        _outgoing = std::exchange(_sounds, {});
        _outgoingShare = _share;
        SetShare(1);
    }
    _outgoingFade = Tween::Go(_outgoingShare, 0.0f, duration, {this, &AudioPlayer::SetOutgoingShare},
        {.Way = Ease::Linear, .IgnoresTimeScale = true, .OnComplete = {this, [this] { _outgoing.Stop(); }}});
}

void AudioPlayer::GiveUpPending()
{
    for (const PendingPlay& play : std::exchange(_pendingPlays, {}))
        play.Status->GiveUp();
}

void AudioPlayer::Stop(float duration)
{
    GiveUpPending();
    if (duration > 0)
        return FadeOut(duration);
    _outgoing.Stop();
    _sounds.Stop();
}

void AudioPlayer::Clear()
{
    AudioPlayer::Stop();
    _sheets.clear();
}

} // namespace App
