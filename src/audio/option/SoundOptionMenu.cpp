/*
 * Ties rows of sound controls to the stored game settings: moving a slider or tapping mute writes
 * to GameSetting and then calls ApplyVolume. A fixed table gives each row, by its position, a
 * volume, a mute flag and the sounds that let the player judge the change. Initialize may run
 * again to show changed settings, because it replaces the rows' callbacks instead of adding to
 * them.
 */
#include "audio/option/SoundOptionMenu.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/player.hpp"
#include "storage/GameSetting.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SoundOptionMenu)

namespace
{

constexpr int64_t SpeakingStyle = 1101000;

void PlayHomeMusic()
{
    AudioManager::StopAmbAll();
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Home);
}

void PlayAmbience()
{
    AudioManager::PlayAmb(AmbMap::BundleCue::Amb_Dungeon_Forest);
    AudioManager::StopBgmAll();
}

void PlayEffect() { AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Fix); }
void PlayVoice() { AudioManager::PlayVoice(SpeakingStyle, VoiceMap::BundleStyleCue::Favorite01); }

// What is heard while a kind's slider is moved.
struct Kind
{
    // A reference, so that the copy of a Kind held by a slider's callback still writes to the
    // setting itself.
    float& Volume;
    MstOptionFlags Mute;
    Callback<void()> OnChange, OnPointerDown, OnPointerUp;
};

} // namespace

void SoundOptionMenu::WhenCreated()
{
    UIUtil::AddListener(_defaultButton, {this, [this] { OnTapDefault(); }});
}

void SoundOptionMenu::WhenDestroyed()
{
    // The ambience may still be playing when the menu goes, so the home music is put back here
    // too.
    if (AudioManager::Instance())
        PlayHomeMusic();
}

void SoundOptionMenu::Initialize()
{
    const Kind kinds[] = {
        {GameSetting::BgmVolume, MstOptionFlags::BgmMute, {}, {}, {}},
        {GameSetting::AmbVolume, MstOptionFlags::AmbMute, {}, &PlayAmbience, &PlayHomeMusic},
        {GameSetting::SeVolume, MstOptionFlags::SeMute, &PlayEffect, {}, {}},
        {GameSetting::VoiceVolume, MstOptionFlags::VoiceMute, {}, {}, &PlayVoice},
    };
    // Rows and kinds are paired by index up to the shorter of the two, so a surplus on either side
    // is left alone.
    for (size_t i = 0; i < std::min(std::size(kinds), _soundOptionMenuItems.size()); ++i)
    {
        const Kind& kind = kinds[i];
        const Handle<SoundOptionMenuItem> item = _soundOptionMenuItems[i];
        item->Initialize(kind.Volume, GameSetting::IsOn(kind.Mute));
        // Storing and applying come before OnChange, so that the sample effect is played at the
        // new volume.
        item->OnChangeValue = {Always, [kind](float volume)
            {
                kind.Volume = volume;
                GameSetting::ApplyVolume();
                kind.OnChange();
            }};
        item->OnChangeMute = {Always, [mute = kind.Mute](bool isMute)
            {
                GameSetting::SetFlag(mute, isMute);
                GameSetting::ApplyVolume();
            }};
        item->OnPointerDown = kind.OnPointerDown;
        item->OnPointerUp = kind.OnPointerUp;
    }
}

} // namespace App
