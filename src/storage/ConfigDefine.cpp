/*
 * Opens the one settings store on first use and changes its start flags, saving after each change.
 */
#include "storage/ConfigDefine.hpp"

#include "storage/FileUtil.hpp"

namespace App
{

QelPrefs& Config::Prefs()
{
    // Built once, even when several threads ask first.
    static QelPrefs prefs(FileUtil::GetConfigPath() + "/Sm000");
    return prefs;
}

void ConfigDefine::Clear()
{
    Config::Prefs().SetBool(GameSettingInitialized, false);
    Config::Prefs().Save();
}

void ConfigDefine::SetPrologueSkipEnable(bool isEnabled)
{
    Config::Prefs().SetBool(PrologueSkipEnable, isEnabled);
    Config::Prefs().Save();
}

bool ConfigDefine::IsPrologueSkipEnable() { return Config::Prefs().GetBool(PrologueSkipEnable); }

} // namespace App
