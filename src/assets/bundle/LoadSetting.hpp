#pragma once
#include "core/define/EnvSettingConstant.hpp"
#include "records/protocol/account.hpp"

// Where this build has its bundles.
namespace App::LoadSetting
{

enum class LoadMode
{
    DownloadBundle,
    LocalBundle // all of them come with the app
};
constexpr LoadMode CurLoadMode = LoadMode::DownloadBundle;

inline std::string GetSuffix(LanguageType language)
{
    return language == LanguageType::Japanese ? "Ja" : language == LanguageType::English ? "En" : "";
}

// The folder of a language's bundles, on the device and on the content server.
inline std::string GetAssetBundleCachePath(LanguageType language) { return "Android_" + GetSuffix(language); }
inline std::string GetAssetBundleRootPath(LanguageType language)
{
    return std::string(EnvSettingConstant::DownloadSubPath) + "/" + GetAssetBundleCachePath(language);
}

} // namespace App::LoadSetting
