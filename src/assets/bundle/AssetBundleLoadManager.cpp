/*
 * Keeps one shared load request and one shared download request for each bundle path and drives
 * them from Update. Load makes the requests of a bundle and its dependencies and links them before
 * any starts. Finished loads leave the working list but stay in the map for later callers until
 * Clear drops them, while finished downloads are forgotten at once.
 */
#include "assets/bundle/AssetBundleLoadManager.hpp"

#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleDownloadError.hpp"
#include "assets/bundle/AssetBundleLoadError.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/bundle/AssetBundleTreeExtensions.hpp"
#include "core/ErrorManager.hpp"

#include <algorithm>

namespace App
{

void AssetBundleLoadManager::Initialize()
{
    AssetManager::Instance()->OnClear.Add({this, &AssetBundleLoadManager::Clear});
}

Ref<AssetBundleLoadRequest> AssetBundleLoadManager::Load(
    const Ref<const AssetBundleTree>& bundles, const Ref<AssetBundleNode>& bundle, bool isStatic)
{
    if (!_loadResources.contains(bundle->Path))
        Open(bundles, bundle);
    const auto request = _loadResources[bundle->Path];
    if (isStatic)
        request->MakeStatic();
    return request;
}

void AssetBundleLoadManager::Open(const Ref<const AssetBundleTree>& bundles, const Ref<AssetBundleNode>& bundle)
{
    const auto nodeAt = [&bundles](int32_t place) { return bundles->Nodes[size_t(place)]; };
    const auto requestAt = [&](int32_t place) { return _loadResources[nodeAt(place)->Path]; };

    std::vector<Ref<AssetBundleNode>> nodes{bundle};
    for (const int32_t place : FindDependencies(bundles, bundle))
        nodes.push_back(nodeAt(place));
    // All requests are made before any is linked, because bundles may need each other in a circle
    // and requestAt must find a request for each place. Those already open are reused and not
    // started again.
    std::vector<Ref<AssetBundleLoadRequest>> added;
    for (const auto& node : nodes)
        if (auto& request = _loadResources[node->Path]; !request)
        {
            OnLoadRequest(node);
            added.push_back(request = MakeRef<AssetBundleLoadRequest>(node));
        }

    for (const auto& request : added)
    {
        const AssetBundleNode* node = request->Bundle();
        for (const int32_t place : FindDependencies(bundles, node))
            request->AddDependency(requestAt(place));
        // A dependency may have been opened from an earlier list. If its request carries hash A
        // and the present list says B, this bundle fails instead of working with the wrong
        // version.
        const bool areSame = std::all_of(node->Dependencies.begin(), node->Dependencies.end(),
            [&](int32_t place) { return requestAt(place)->Bundle()->Hash == nodeAt(place)->Hash; });
        areSame ? request->Load() : request->FailByDependency();
    }
    _loadRequests.insert(_loadRequests.end(), added.begin(), added.end());
}

Ref<AssetBundleDownloadRequest> AssetBundleLoadManager::Download(const Ref<AssetBundleNode>& bundle, int groupId)
{
    // A second caller gets the running request, so the group of the first one counts.
    auto& request = _downloadRequests[bundle->Path];
    if (!request)
    {
        OnDownloadRequest(bundle);
        request = MakeRef<AssetBundleDownloadRequest>(bundle, groupId);
    }
    return request;
}

void AssetBundleLoadManager::ClearDownloadRequests()
{
    // The map is emptied before the first Abort. Loads that wait for these requests see the abort
    // in their own Update.
    for (const auto& [path, request] : std::exchange(_downloadRequests, {}))
        request->Abort();
}

void AssetBundleLoadManager::Update()
{
    // Open puts a bundle ahead of its dependencies, so going backwards updates those first and the
    // bundle can complete in the same pass.
    for (size_t i = _loadRequests.size(); i-- > 0;)
    {
        const Ref<AssetBundleLoadRequest> request = _loadRequests[i];
        request->Update();
        if (request->TakeError())
            ErrorManager::Instance()->RequestError(MakeRef<AssetBundleLoadError>(request));
    }
    std::erase_if(_loadRequests, [](const auto& request) { return request->IsDone(); });
    if (DownloadEnable)
        UpdateDownloads();
}

void AssetBundleLoadManager::UpdateDownloads()
{
    // The record of an old file goes before the new one can take its place.
    bool isChanged = false;
    // The deletion stands before the "or", since the other way round it would be skipped after the
    // first change. A request that still waits for a server has no record left on the next pass,
    // so nothing is saved again.
    for (const auto& [path, request] : _downloadRequests)
        if (request->Status() == AssetBundleDownloadRequest::SeqStatus::None)
            isChanged = AssetBundleManager::Instance()->DeleteLocalHash(path, false) || isChanged;
    if (isChanged)
        AssetBundleManager::Instance()->SaveHash();

    for (const auto& [path, request] : _downloadRequests)
    {
        request->Update();
        if (request->TakeError())
            ErrorManager::Instance()->RequestError(MakeRef<AssetBundleDownloadError>(request));
    }
    // Once a finished request is gone, a later Download of the same path starts a new one.
    std::erase_if(_downloadRequests, [](const auto& entry) { return entry.second->IsDone(); });
}

void AssetBundleLoadManager::Clear(bool excludeStatic, bool isForced)
{
    // Static requests stay if excludeStatic is set, even in a forced clear. Otherwise force drops
    // a request though it is in use, and without force only free ones go.
    const auto isKept = [&](const auto& request)
    { return (excludeStatic && request->IsStatic()) || (!isForced && !request->IsFree()); };
    std::erase_if(_loadRequests, [&](const auto& request) { return !isKept(request); });

    std::map<std::string, Ref<AssetBundleLoadRequest>> kept;
    std::vector<Ref<AssetBundleLoadRequest>> dropped;
    for (const auto& [path, request] : _loadResources)
        if (isKept(request))
            kept.emplace(path, request);
        else
            dropped.push_back(request);
    // The map holds just the kept requests before the first Unload runs, so Load can't hand out
    // one that is being closed.
    _loadResources = std::move(kept);
    for (const auto& request : dropped)
        request->Unload();
}

} // namespace App
