#pragma once
#include "hub/HubBase.hpp"
#include "hub/session/UnloadUnusedAssetsControl.hpp"
#include "records/master/settings.hpp"

namespace App
{

// Memory between two scenes, and the cache of the graphics driver.
class AssetUpkeep : public virtual HubBase
{
public:
    static void RequestUnloadUnusedAssets(bool callGc);
    static Routine WaitUnloadUnusedAssets();
    static Routine RequestAndWaitUnloadUnusedAssets(bool callGc);
    static Routine CheckHovraAutoUnload(); // before a scene that loads much

    static void DeleteShaderCache();
    static void DeleteShaderCache(MstCommonSettingTypeEnum settingType); // if the design data want it on that occasion
    // `custom` are the flags of the device's row in the design data, None without one.
    static void SaveDeleteShaderCacheSetting(MstDeviceCustomFlags custom);
    static Routine WarmUpShader(MstDeviceCustomFlags custom); // once, on devices that need it

protected:
    UnloadUnusedAssetsControl _unloadUnusedAssetsControl;
};

} // namespace App
