#include "audio/CueAudioLoader.hpp"

#include "audio/CueLoadSelector.hpp"
#include "engine/Platform.hpp"

namespace App
{

void CueAudioLoader::Load(const QelAssetAddress& address)
{
    std::string path = address.Path;
    if (const size_t key = path.find(CueLoadSelector::StreamingAssetsKey); key != path.npos)
        path.erase(key, CueLoadSelector::StreamingAssetsKey.size());
    Begin(Folders::BuiltIn() + "/" + path);
    Complete();
}

} // namespace App
