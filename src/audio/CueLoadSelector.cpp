#include "audio/CueLoadSelector.hpp"

#include "audio/CueAudioLoader.hpp"
#include "core/define/FileExtensionDefine.hpp"

namespace App
{

Ref<AssetLoader> CueLoadSelector::Select(const QelAssetAddress& address)
{
    using namespace FileExtensionDefine;
    const std::string& path = address.Path;
    if (!path.ends_with(Acb) && !path.ends_with(Awb) && !path.ends_with(Usm))
        return nullptr;
    const bool isBuiltIn = path.find(StreamingAssetsKey) != path.npos || !CreateAssetBundleDownloader;
    return isBuiltIn ? MakeRef<CueAudioLoader>() : CreateAssetBundleDownloader();
}

} // namespace App
