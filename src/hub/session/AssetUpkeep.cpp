/*
 * Gives the rest of the game static calls for freeing unused assets and for the shader cache. The
 * asset calls look up the hub and hand over to its UnloadUnusedAssetsControl; without a hub the
 * request is dropped and the waits come back as an empty routine, so callers need no check. The
 * shader calls depend on settings in the design data and on the device's flags.
 */
#include "hub/session/AssetUpkeep.hpp"

#include "base/Flags.hpp"
#include "core/CoreHooks.hpp"
#include "data/rules/settings/MstCommonSettingParamRecordExtensions.hpp"
#include "engine/Platform.hpp"
#include "hub/HubHooks.hpp"
#include "storage/FileUtil.hpp"

namespace App
{

namespace
{

bool IsOn(MstCommonSettingTypeEnum type) { return GetLongParam(Master(), type, 1, 0) > 0; }

// Lasts as long as the process and takes what the hook returns, so a false result lets the next
// call try again.
bool IsShaderWarmUpFinished = false;

} // namespace

void AssetUpkeep::RequestUnloadUnusedAssets(bool callGc)
{
    if (const auto hub = Hub<AssetUpkeep>())
        hub->_unloadUnusedAssetsControl.Request(callGc);
}

Routine AssetUpkeep::WaitUnloadUnusedAssets()
{
    const auto hub = Hub<AssetUpkeep>();
    return hub ? hub->_unloadUnusedAssetsControl.Wait() : Routine();
}

Routine AssetUpkeep::RequestAndWaitUnloadUnusedAssets(bool callGc)
{
    RequestUnloadUnusedAssets(callGc);
    return WaitUnloadUnusedAssets();
}

Routine AssetUpkeep::CheckHovraAutoUnload()
{
    const auto hub = Hub<AssetUpkeep>();
    return hub ? hub->_unloadUnusedAssetsControl.CheckHovraAutoUnloadByTime() : Routine();
}

void AssetUpkeep::DeleteShaderCache() { FileUtil::DeleteFile(Folders::Cache() + "/vulkan_pso_cache.bin"); }

void AssetUpkeep::DeleteShaderCache(MstCommonSettingTypeEnum settingType)
{
    // Relies on the order of the enum: both ends of this range count as occasions, and a setting
    // outside it deletes nothing, whatever its value.
    const bool isOccasion = MstCommonSettingTypeEnum::CacheClearWithShader <= settingType
        && settingType <= MstCommonSettingTypeEnum::ShaderCacheClearByAccountDelete;
    if (isOccasion && IsOn(settingType))
        DeleteShaderCache();
}

void AssetUpkeep::SaveDeleteShaderCacheSetting(MstDeviceCustomFlags custom)
{
    const bool isOn = IsOn(MstCommonSettingTypeEnum::ShaderCacheClearByAppStart)
        || HasFlag(custom, MstDeviceCustomFlags::ShaderCacheAutoClear);
    Preferences::SetNumber("AndroidDeleteShaderCacheEnable", isOn); // the platform's part of the app reads it
}

Routine AssetUpkeep::WarmUpShader(MstDeviceCustomFlags custom)
{
    if (!HasFlag(custom, MstDeviceCustomFlags::ShaderWarmUp) || IsShaderWarmUpFinished)
        co_return;
    IsShaderWarmUpFinished = co_await HubHooks::WarmUpShaders("Shader/ShaderWarmUpSetting.asset");
}

} // namespace App
