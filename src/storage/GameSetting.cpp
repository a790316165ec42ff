/*
 * Keeps the player's settings in memory and carries them between the prefs store and the parts
 * that act on them. Load() lays the stored values over the defaults; SetFlag(), SetVolume() and
 * SetLang() change memory alone, and Save() writes the result back. ApplyVolume() and
 * ApplyGraphicSpec() pass the current values on through StorageHooks, so a change of either needs
 * its own call after it.
 */
#include "storage/GameSetting.hpp"

#include "core/Message.hpp"
#include "data/user/OptionDataExtensions.hpp"
#include "engine/TextLanguage.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/ConfigDefine.hpp"
#include "storage/StorageHooks.hpp"

namespace App
{

namespace
{

constexpr MstOptionFlags Mutes[] = {
    MstOptionFlags::BgmMute, MstOptionFlags::AmbMute, MstOptionFlags::SeMute, MstOptionFlags::VoiceMute};

// No mute flag is among them, so a first start is audible.
constexpr int64_t DefaultFlags = int64_t(MstOptionFlags::PublicTwitterHashTag)
    | int64_t(MstOptionFlags::PublicFriendSearch) | int64_t(MstOptionFlags::EnableTweetFriendCode)
    | int64_t(MstOptionFlags::NotificationOperator);

} // namespace

bool GameSetting::IsOn(MstOptionFlags flag) { return Shared::IsOn(&Option, flag); }
void GameSetting::SetFlag(MstOptionFlags flag, bool isOn) { Shared::SetFlag(&Option, flag, isOn); }

void GameSetting::SetVolume(float volume)
{
    // A mute flag would still silence its channel in ApplyVolume(), whatever the volume:
    // SetVolume(0.5) has to clear all four for 0.5 to be heard.
    for (const MstOptionFlags mute : Mutes)
        SetFlag(mute, false);
    BgmVolume = AmbVolume = SeVolume = VoiceVolume = volume;
}

void GameSetting::Load()
{
    QelPrefs& prefs = Config::Prefs();
    // Set before the store is read: the first Save() below writes these flags, and GetLong() falls
    // back on them.
    Option.OptionFlag = DefaultFlags;
    // Static, because SetLang() overwrites TextLanguage: a second Load() still falls back on the
    // language found at the first one.
    static const LanguageType first = TextLanguage == "ja" ? LanguageType::Japanese : LanguageType::English;
    const auto chosen = LanguageType(prefs.GetInt(ConfigDefine::Language));
    SetLang(chosen == LanguageType::None || NameOf(chosen).empty() ? first : chosen);
    // At the first start the defaults are stored before the reads below, which then return the
    // same values. The language is already set by now, so it is stored too.
    if (!prefs.GetBool(ConfigDefine::GameSettingInitialized))
    {
        prefs.SetBool(ConfigDefine::GameSettingInitialized, true);
        Save();
    }
    GraphicSpec = OptionData::Graphic(prefs.GetInt(ConfigDefine::GraphicSpec, int32_t(GraphicSpec)));
    BgmVolume = prefs.GetFloat(ConfigDefine::BgmVolume, BgmVolume);
    AmbVolume = prefs.GetFloat(ConfigDefine::AmbVolume, AmbVolume);
    SeVolume = prefs.GetFloat(ConfigDefine::SeVolume, SeVolume);
    VoiceVolume = prefs.GetFloat(ConfigDefine::VoiceVolume, VoiceVolume);
    // The stored number replaces the whole set of flags; it isn't merged with the defaults.
    Option.OptionFlag = prefs.GetLong(ConfigDefine::OptionFlag, Option.OptionFlag);
    Correct(&Option);
    SkipTwitterMoveCheck = AppPrefs::GetSkipTwitterMoveCheck();
}

void GameSetting::SetLang(LanguageType language)
{
    Lang = language;
    TextLanguage = language == LanguageType::Japanese ? "ja" : "en";
}

void GameSetting::Save()
{
    // False, so that the file is written once, at the end, with everything in it.
    SaveVolume(false);
    Config::Prefs().SetInt(ConfigDefine::GraphicSpec, int32_t(GraphicSpec));
    Config::Prefs().SetInt(ConfigDefine::Language, int32_t(Lang));
    Config::Prefs().Save();
}

void GameSetting::SaveVolume(bool isWriting)
{
    QelPrefs& prefs = Config::Prefs();
    prefs.SetFloat(ConfigDefine::BgmVolume, BgmVolume);
    prefs.SetFloat(ConfigDefine::AmbVolume, AmbVolume);
    prefs.SetFloat(ConfigDefine::SeVolume, SeVolume);
    prefs.SetFloat(ConfigDefine::VoiceVolume, VoiceVolume);
    prefs.SetLong(ConfigDefine::OptionFlag, Option.OptionFlag);
    if (isWriting)
        prefs.Save();
}

Ref<OptionData> GameSetting::GetOptionData() { return MakeRef<OptionData>(Option); }

void GameSetting::SetOptionData(const OptionData* option)
{
    if (!option)
        return;
    // Assigned into the same object, so GraphicSpec, BgmVolume and the other references into
    // Option stay good and show the new values.
    Option = *option;
    Save();
}

void GameSetting::ApplyGraphicSpec()
{
    // A stored number is cast unchecked in Load(), so a level without a name is replaced by Medium
    // here; GraphicSpec itself keeps it.
    StorageHooks::ApplyGraphicSpec(NameOf(GraphicSpec).empty() ? OptionData::Graphic::Medium : GraphicSpec);
}

void GameSetting::ApplyVolume()
{
    // Only the value passed on becomes 0. With BgmVolume at 0.8 and BgmMute on, 0 goes out and 0.8
    // returns once the flag is cleared.
    const auto heard = [](float volume, MstOptionFlags mute) { return IsOn(mute) ? 0 : volume; };
    StorageHooks::ApplyVolume(heard(BgmVolume, MstOptionFlags::BgmMute), heard(AmbVolume, MstOptionFlags::AmbMute),
        heard(SeVolume, MstOptionFlags::SeMute), heard(VoiceVolume, MstOptionFlags::VoiceMute));
}

std::string GameSetting::GetGraphicStr(OptionData::Graphic level)
{
    switch (level)
    {
    case OptionData::Graphic::Low: return Message::Get(MstMessageTypeEnum::Low);
    case OptionData::Graphic::Medium: return Message::Get(MstMessageTypeEnum::Medium);
    case OptionData::Graphic::High: return Message::Get(MstMessageTypeEnum::High);
    }
    // Reached by a number that is none of the three levels.
    return {};
}

} // namespace App
