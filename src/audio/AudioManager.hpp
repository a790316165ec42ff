#pragma once
#include "audio/CueMaps.hpp"
#include "audio/CueSheetResource.hpp"
#include "audio/IAudioStatus.hpp"
#include "core/SingletonComponent.hpp"
#include "engine/sequence/SequenceTrack.hpp"
#include "records/master/audio_names.hpp"

namespace App
{

// All that the game makes heard: music (Bgm), ambience (Amb), effects (Se) and voices. Sounds are asked for by the id
// of their design row or by their name, and come from the app itself or from what was downloaded. They go on over every
// change of the scene. The answer is none when the tables have no such sound. Durations are seconds.
class AudioManager final : public SingletonComponent<AudioManager>
{
public:
    static void Initialize(); // once, at the start; before that nothing is heard

    // One tune at a time. The one that plays already goes on, unless it is asked for with a start time (ms).
    static Ref<IAudioStatus> PlayBgm(int64_t bgmId, int32_t startTime = 0);
    static Ref<IAudioStatus> PlayBgm(Pellor::SystemBgm::Cue cue);
    static Ref<IAudioStatus> PlayBgm(BgmMap::BundleCue cue) { return PlayBgm(BgmMap::GetId(cue)); }
    static Ref<IAudioStatus> CrossFadeBgm(int64_t bgmId, float fadeSec);
    static bool IsSamePlayBgm(int64_t bgmId);
    static void StopBgmAll(float duration = 0);
    static void SetVolumeBgm(float volume); // 0 to 1, as all volumes

    // The music of a map waits while a side screen plays its own; it begins anew unless it never stopped.
    static void SaveBundleBgmPlayInfo();
    static Ref<IAudioStatus> PlayBundleBgmBySaveInfo(BgmMap::BundleCue fallbackCue);
    static void ClearSavePlayInfo();

    static Ref<IAudioStatus> PlayAmb(int64_t ambId);
    static Ref<IAudioStatus> PlayAmb(AmbMap::BundleCue cue) { return PlayAmb(AmbMap::GetId(cue)); }
    static Ref<IAudioStatus> CrossFadeAmb(int64_t ambId, float fadeSec);
    static void StopAmbAll(float duration = 0);
    static void SetVolumeAmb(float volume);

    static Ref<IAudioStatus> PlaySe(int64_t seId);
    static Ref<IAudioStatus> PlaySe(Pellor::SystemSe::Cue cue);
    static Ref<IAudioStatus> PlaySe(SeMap::SystemType systemType) { return PlaySe(SeMap::GetCue(systemType)); }
    static Ref<IAudioStatus> PlaySe(SeMap::BundleCue cue) { return PlaySe(SeMap::GetId(cue)); }
    static void StopSeAll(float duration = 0, bool excludeSystemSe = false);
    static void SetVolumeSe(float volume);

    static Ref<IAudioStatus> PlayVoice(MstAudioVoiceCategoryEnum category, int64_t voiceId);
    static Ref<IAudioStatus> PlayVoice(int64_t charaId, VoiceMap::BundleCharaCue cue);
    static Ref<IAudioStatus> PlayVoice(int64_t styleId, VoiceMap::BundleStyleCue cue);
    static Ref<IAudioStatus> PlayVoice(int64_t enemyId, VoiceMap::BundleEnemyCue cue);
    static Ref<IAudioStatus> PlayVoiceDrama(int64_t dramaSceneId, const std::string& cueName);
    static Routine LoadVoiceDramaCueInfoList(int64_t dramaSceneId, Callback<void(std::vector<AudioCueInfo>)> callback);
    static void StopVoiceAll(float duration = 0);
    static void SetVolumeVoice(float volume);

    static void PlayDucking(); // music and ambience step back until it is stopped, as they do while somebody speaks
    static void StopDucking(float duration = 0);

    static void StopAll(float duration = 0, bool excludeSystemSe = false);
    static void StopAndClearBundle(); // before downloaded files are deleted or replaced

    static void OnPlayActionFromTimeline(const SequenceSound& sound); // a sequence has come to it

private:
    void EachFrame() override;
};

} // namespace App
