#pragma once
#include "assets/BatchLoader.hpp"
#include "base/Log.hpp"
#include "drama/player/DramaLoadRequestTable.hpp"
#include "drama/portrait/DramaCharaManager.hpp"

namespace App
{

// Loads all requests of one type through `loader` and hands each asset to whoever takes its kind. The receivers live as
// long as their owner.
template <class T>
void LoadDramaResources(const Tracked* owner, const std::vector<DramaLoadRequest>& requests,
    const std::map<DramaResourceType, IDramaResourceLoadable<T>*>& receivers, BatchLoader& loader)
{
    using AssetType = DramaLoadRequest::AssetType;
    for (const DramaLoadRequest& request : requests)
    {
        if ((request.ActualType == AssetType::Picture) != std::is_same_v<T, Picture>)
            continue;
        const auto found = receivers.find(request.Resource);
        IDramaResourceLoadable<T>* const receiver = found == receivers.end() ? nullptr : found->second;
        const auto onLoaded = [receiver, id = request.Id](Ref<LoadState<T>> state)
        {
            if (receiver)
                receiver->OnLoaded(id, state);
        };
        if (DramaCharaManager::PrefabExists(request.Path))
            loader.Load<T>(request.Path, {owner, onLoaded});
        else
            Log::Warning("drama", "nobody has made ", request.Path);
    }
}

} // namespace App
