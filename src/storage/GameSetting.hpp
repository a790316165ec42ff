#pragma once
#include "core/App.hpp"
#include "records/master/player_names.hpp"
#include "records/protocol/account.hpp"
#include "records/user/profile.hpp"

#include <string>

// The player's settings. They are read and changed here, in memory, and are there at the next start once Save() was
// called. The profile on the server has its own copy, which comes with the player's data and wins.
namespace App::GameSetting
{

inline OptionData Option;
inline OptionData::Graphic& GraphicSpec = Option.GraphicSpec;
inline OptionData::WDHomeBgType& WdHomeBg = Option.WDHomeBg;
inline float& BgmVolume = Option.BgmVolume;
inline float& AmbVolume = Option.AmbVolume;
inline float& SeVolume = Option.SeVolume;
inline float& VoiceVolume = Option.VoiceVolume;
bool IsOn(MstOptionFlags flag); // BgmMute, NotificationEvent, …
void SetFlag(MstOptionFlags flag, bool isOn);
void SetVolume(float volume); // of all four, none muted

inline LanguageType Lang = LanguageType::Japanese;
void SetLang(LanguageType language); // also of every text that is read from now on
inline bool SkipTwitterMoveCheck = false; // leaves for the microblog without asking

void Load();
void Save();
void SaveVolume(bool isWriting); // volumes and flags only; to the file when asked

Ref<OptionData> GetOptionData(); // a copy
void SetOptionData(const OptionData* option); // takes a copy and saves it

void ApplyGraphicSpec();
void ApplyVolume();

std::string GetGraphicStr(OptionData::Graphic level); // for players

} // namespace App::GameSetting
