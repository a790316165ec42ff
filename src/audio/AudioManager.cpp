#include "audio/AudioManager.hpp"

#include "assets/AssetManager.hpp"
#include "audio/BgmPlayer.hpp"
#include "audio/CueLoadSelector.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/audio/MstAudioFileRecordExtensions.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/sequence/Director.hpp"
#include "records/master/drama.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(AudioManager)

namespace
{

constexpr float DuckedVolume = 0.4f; // 8 dB less
constexpr float DuckSeconds = 0.2f;

struct CueInfo
{
    bool IsSystem = false; // built in
    AudioPlaySetting Setting;
};

// One kind of sound: the player of the app's own cue sheets and that of the downloaded ones.
template <class Player>
struct Category
{
    Player System, Bundle;

    Player& Of(const CueInfo& cue) { return cue.IsSystem ? System : Bundle; }
    Ref<IAudioStatus> Play(const std::optional<CueInfo>& cue)
    {
        if (!cue)
            return nullptr;
        if constexpr (std::is_same_v<Player, BgmPlayer>) // no two tunes at once
            (cue->IsSystem ? Bundle : System).Stop(AudioPlayer::DefaultDuration);
        return Of(*cue).Play(cue->Setting);
    }
    Ref<IAudioStatus> CrossFade(const std::optional<CueInfo>& cue, float duration)
    {
        if (!cue)
            return nullptr;
        (cue->IsSystem ? Bundle : System).Stop(duration);
        return Of(*cue).CrossFade(cue->Setting, duration);
    }
    void Stop(float duration)
    {
        System.Stop(duration);
        Bundle.Stop(duration);
    }
    void SetVolume(float volume)
    {
        System.SetVolume(volume);
        Bundle.SetVolume(volume);
    }
    void SetSystemVolume(float volume)
    {
        System.SetSystemVolume(volume);
        Bundle.SetSystemVolume(volume);
    }
};

// Each with the number of cue sheets that it keeps.
Category<BgmPlayer> Bgm{BgmPlayer(1), BgmPlayer(2)};
Category<BgmPlayer> Amb{BgmPlayer(1), BgmPlayer(2)};
Category<AudioPlayer> Se{AudioPlayer(1), AudioPlayer(10)};
Category<AudioPlayer> Voices{AudioPlayer(1), AudioPlayer(8)};
AudioPlayer Ducking(1); // apart from the effects, so that ending those doesn't end it

// What people say: music and ambience step back under it, but not under a roar.
struct Line
{
    std::string Speaker;
    Ref<IAudioStatus> Sound;
};
std::vector<Line> Lines;

template <class Cue>
CueInfo SystemCue(const char* sheetName, Cue cue)
{
    return {true, {sheetName, std::string(NameOf(cue))}};
}

template <class Record>
MasterTable<Record> Table()
{
    return Master().Get<Record>();
}

std::optional<CueInfo> FindCue(int64_t fileId, const std::string& cueName)
{
    const auto file = Table<MstAudioFileRecord>().Get(fileId);
    const AudioName name = GetAudioName(file);
    if (name.CueSheetName.empty())
        return std::nullopt;
    return CueInfo{IsSystem(file), {name.CueSheetName, cueName}};
}

template <class Record>
std::optional<CueInfo> FindCue(const Ref<const Record>& row)
{
    return row ? FindCue(row->FileId, row->CueName) : std::nullopt;
}

template <class Record>
std::optional<CueInfo> FindCue(int64_t id)
{
    return id ? FindCue(Table<Record>().Get(id)) : std::nullopt;
}

Ref<IAudioStatus> Say(const std::optional<CueInfo>& cue)
{
    if (!cue)
        return nullptr;
    const std::string& name = cue->Setting.CueName; // Voice11012_Glad
    const std::string speaker = name.substr(0, name.find('_'));
    for (const Line& line : Lines)
        if (line.Speaker == speaker)
            line.Sound->Stop(); // nobody talks over themselves
    const auto sound = Voices.Play(cue);
    if (sound)
        Lines.push_back({speaker, sound});
    return sound;
}

template <class Record, class Cue>
std::optional<CueInfo> FindVoice(int64_t ownerId, Cue cue)
{
    return FindCue(
        GetVoiceRecord(Table<Record>(), ownerId, "Voice" + std::to_string(ownerId) + "_" + std::string(NameOf(cue))));
}

std::optional<CueInfo> FindDramaVoice(int64_t dramaSceneId, const std::string& cueName)
{
    const auto scene = Table<MstDramaSceneRecord>().Get(dramaSceneId);
    return scene && scene->VoiceFileId ? FindCue(scene->VoiceFileId, cueName) : std::nullopt;
}

} // namespace

void AudioManager::Initialize()
{
    const std::string builtIn(CueLoadSelector::StreamingAssetsKey);
    Bgm.System.Initialize(builtIn + "Audio/Bgm/");
    Se.System.Initialize(builtIn + "Audio/Se/");
    Ducking.Initialize(builtIn + "Audio/Se/");
    Voices.System.Initialize(builtIn + "Audio/Voice/");
    Amb.System.Initialize(builtIn + "Audio/Amb/");
    Bgm.Bundle.Initialize("Audio/Bgm/");
    Se.Bundle.Initialize("Audio/Se/");
    Voices.Bundle.Initialize("Audio/Voice/");
    Amb.Bundle.Initialize("Audio/Amb/");
    AssetManager::Instance()->LoadSelectors.push_back(MakeRef<CueLoadSelector>());
    Director::OnSound = &AudioManager::OnPlayActionFromTimeline;
}

void AudioManager::EachFrame()
{
    for (AudioPlayer* player : std::initializer_list<AudioPlayer*>{&Bgm.System, &Bgm.Bundle, &Amb.System, &Amb.Bundle,
             &Se.System, &Se.Bundle, &Voices.System, &Voices.Bundle, &Ducking})
        player->Update();

    std::erase_if(Lines, [](const Line& line) { return line.Sound->Status() == PlayStatus::Removed; });
    const bool isSpeaking = Voices.Bundle.Volume() > 0 // else the music would sink for nothing
        && std::ranges::any_of(Lines, [](const Line& line) { return line.Sound->Status() == PlayStatus::Playing; });
    const bool isDucked = isSpeaking || Ducking.IsPlaying();
    const float volume = Bgm.System.SystemVolume();
    const float step = Clock::RealDeltaTime() / DuckSeconds * (1 - DuckedVolume);
    const float next = std::clamp(isDucked ? DuckedVolume : 1, volume - step, volume + step);
    Bgm.SetSystemVolume(next);
    Amb.SetSystemVolume(next);
}

// ---- music

Ref<IAudioStatus> AudioManager::PlayBgm(int64_t bgmId, int32_t startTime)
{
    auto cue = FindCue<MstAudioBgmRecord>(bgmId);
    if (cue)
        cue->Setting.StartTime = startTime;
    return Bgm.Play(cue);
}

Ref<IAudioStatus> AudioManager::PlayBgm(Pellor::SystemBgm::Cue cue) { return Bgm.Play(SystemCue("SystemBgm", cue)); }

Ref<IAudioStatus> AudioManager::CrossFadeBgm(int64_t bgmId, float fadeSec)
{
    return Bgm.CrossFade(FindCue<MstAudioBgmRecord>(bgmId), fadeSec);
}

bool AudioManager::IsSamePlayBgm(int64_t bgmId)
{
    const auto cue = FindCue<MstAudioBgmRecord>(bgmId);
    return cue && Bgm.Of(*cue).IsSamePlay(cue->Setting);
}

void AudioManager::StopBgmAll(float duration) { Bgm.Stop(duration); }
void AudioManager::SetVolumeBgm(float volume) { Bgm.SetVolume(volume); }
void AudioManager::SaveBundleBgmPlayInfo() { Bgm.Bundle.SavePlayInfo(); }

Ref<IAudioStatus> AudioManager::PlayBundleBgmBySaveInfo(BgmMap::BundleCue fallbackCue)
{
    const auto& saved = Bgm.Bundle.SavedPlayInfo();
    return saved ? Bgm.Play(CueInfo{false, *saved}) : PlayBgm(fallbackCue);
}

void AudioManager::ClearSavePlayInfo()
{
    for (BgmPlayer* player : {&Bgm.System, &Bgm.Bundle, &Amb.System, &Amb.Bundle})
        player->ClearSavePlayInfo();
}

// ---- ambience

Ref<IAudioStatus> AudioManager::PlayAmb(int64_t ambId) { return Amb.Play(FindCue<MstAudioAmbRecord>(ambId)); }

Ref<IAudioStatus> AudioManager::CrossFadeAmb(int64_t ambId, float fadeSec)
{
    return Amb.CrossFade(FindCue<MstAudioAmbRecord>(ambId), fadeSec);
}

void AudioManager::StopAmbAll(float duration) { Amb.Stop(duration); }
void AudioManager::SetVolumeAmb(float volume) { Amb.SetVolume(volume); }

// ---- effects

Ref<IAudioStatus> AudioManager::PlaySe(int64_t seId) { return Se.Play(FindCue<MstAudioSeRecord>(seId)); }

// A button's tap gives way to the sound of what it does: a page that turns, a refusal.
Ref<IAudioStatus> AudioManager::PlaySe(Pellor::SystemSe::Cue cue)
{
    static Ref<IAudioStatus> tap;
    static int64_t frame = 0;
    const auto sound = Se.Play(SystemCue("SystemSe", cue));
    if (cue == Pellor::SystemSe::Cue::Se_Tap)
    {
        tap = sound;
        frame = Clock::FrameCount();
    }
    else if (tap && frame == Clock::FrameCount())
    {
        tap->Pause(); // so that nothing of it is heard
        tap->Stop();
    }
    return sound;
}

void AudioManager::StopSeAll(float duration, bool excludeSystemSe)
{
    if (!excludeSystemSe)
        Se.System.Stop(duration);
    Se.Bundle.Stop(duration);
}

void AudioManager::SetVolumeSe(float volume) { Se.SetVolume(volume); }

// ---- voices

Ref<IAudioStatus> AudioManager::PlayVoice(MstAudioVoiceCategoryEnum category, int64_t voiceId)
{
    switch (category)
    {
    case MstAudioVoiceCategoryEnum::Chara: return Say(FindCue<MstAudioVoiceCharaRecord>(voiceId));
    case MstAudioVoiceCategoryEnum::Style: return Say(FindCue<MstAudioVoiceStyleRecord>(voiceId));
    case MstAudioVoiceCategoryEnum::Enemy: return Voices.Play(FindCue<MstAudioVoiceEnemyRecord>(voiceId));
    default: return nullptr;
    }
}

Ref<IAudioStatus> AudioManager::PlayVoice(int64_t charaId, VoiceMap::BundleCharaCue cue)
{
    return Say(FindVoice<MstAudioVoiceCharaRecord>(charaId, cue));
}

Ref<IAudioStatus> AudioManager::PlayVoice(int64_t styleId, VoiceMap::BundleStyleCue cue)
{
    return Say(FindVoice<MstAudioVoiceStyleRecord>(styleId, cue));
}

Ref<IAudioStatus> AudioManager::PlayVoice(int64_t enemyId, VoiceMap::BundleEnemyCue cue)
{
    return Voices.Play(
        FindCue(GetVoiceRecord(Table<MstAudioVoiceEnemyRecord>(), enemyId, "Voice_" + std::string(NameOf(cue)))));
}

Ref<IAudioStatus> AudioManager::PlayVoiceDrama(int64_t dramaSceneId, const std::string& cueName)
{
    return Say(FindDramaVoice(dramaSceneId, cueName));
}

Routine AudioManager::LoadVoiceDramaCueInfoList(
    int64_t dramaSceneId, Callback<void(std::vector<AudioCueInfo>)> callback)
{
    std::vector<AudioCueInfo> infos;
    if (const auto cue = FindDramaVoice(dramaSceneId, ""))
    {
        const auto sheet = Voices.Of(*cue).Load(cue->Setting.CueSheetName);
        co_yield sheet;
        infos = sheet->GetCueInfoList();
    }
    callback(infos);
}

void AudioManager::StopVoiceAll(float duration) { Voices.Stop(duration); }
void AudioManager::SetVolumeVoice(float volume) { Voices.SetVolume(volume); }

// ---- all

void AudioManager::PlayDucking()
{
    Ducking.Play(SystemCue("SystemSe", Pellor::SystemSe::Cue::Se_Ducking_Silent).Setting);
}
void AudioManager::StopDucking(float duration) { Ducking.Stop(duration); }

void AudioManager::StopAll(float duration, bool excludeSystemSe)
{
    StopBgmAll(duration);
    StopSeAll(duration, excludeSystemSe);
    StopVoiceAll(duration);
    StopAmbAll(duration);
    StopDucking();
}

void AudioManager::StopAndClearBundle()
{
    for (AudioPlayer* player :
        std::initializer_list<AudioPlayer*>{&Bgm.Bundle, &Se.Bundle, &Voices.Bundle, &Amb.Bundle})
        player->Clear();
}

void AudioManager::OnPlayActionFromTimeline(const SequenceSound& sound)
{
    switch (sound.Is)
    {
    case SequenceSound::Kind::Music: PlayBgm(sound.Id); return;
    case SequenceSound::Kind::Ambience: PlayAmb(sound.Id); return;
    case SequenceSound::Kind::Effect: PlaySe(sound.Id); return;
    case SequenceSound::Kind::Voice: PlayVoice(MstAudioVoiceCategoryEnum(sound.Category), sound.Id); return;
    }
}

} // namespace App
