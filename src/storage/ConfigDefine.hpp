#pragma once
#include "storage/QelPrefs.hpp"

namespace App
{

namespace Config
{

QelPrefs& Prefs(); // the store of the settings, there from the first use to the end

} // namespace Config

// The keys of that store.
namespace ConfigDefine
{

inline constexpr const char* AppVersion = "AppVersion"; // of the last start, and so is the next
inline constexpr const char* BuildNumber = "BuildNumber";
inline constexpr const char* GameSettingInitialized = "GameSettingInitialized";
inline constexpr const char* GraphicSpec = "GraphicSpec";
inline constexpr const char* BgmVolume = "BgmVolume";
inline constexpr const char* AmbVolume = "AmbVolume";
inline constexpr const char* SeVolume = "SeVolume";
inline constexpr const char* VoiceVolume = "VoiceVolume";
inline constexpr const char* OptionFlag = "OptionFlag";
inline constexpr const char* Language = "Language";
inline constexpr const char* PrologueSkipEnable = "PrologueSkipEnable";

void Clear(); // the next start writes the user settings anew
void SetPrologueSkipEnable(bool isEnabled);
bool IsPrologueSkipEnable();

} // namespace ConfigDefine
} // namespace App
