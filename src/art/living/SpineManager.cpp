/*
 * Turns image, style or spine ids into template paths and loads them. The other loading functions
 * all end in LoadSpineBySpineId, which keeps one request for each path in the caller's LoadInfo.
 * That LoadInfo owns the loads, so it must live as long as the templates are needed.
 */
#include "art/living/SpineManager.hpp"

#include "art/sprites/SpriteManager.hpp"
#include "assets/AssetManager.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "records/master/model.hpp"
#include "records/master/player_style.hpp"

#include <algorithm>

namespace App::SpineManager
{

namespace
{

// The vector is taken by value, so the routine holds its own references while it waits.
Routine WaitForAll(std::vector<Load> loads)
{
    for (const Load& load : loads)
        co_yield load;
}

} // namespace

SpineLoadRequest* LoadInfo::GetRequest(const std::string& path)
{
    const auto found = std::ranges::find(LoadRequests, path, &SpineLoadRequest::Path);
    return found == LoadRequests.end() ? nullptr : &*found;
}

bool LoadInfo::IsDone() const
{
    return std::ranges::all_of(LoadRequests, [](const auto& request) { return request.LoadState->IsDone(); });
}

void LoadInfo::Cancel()
{
    for (const auto& request : LoadRequests)
        request.LoadState->Cancel();
}

void LoadInfo::Unload()
{
    // The list is emptied before anything is unloaded, so the destructor finds nothing left after
    // an explicit Unload.
    for (const auto& request : std::exchange(LoadRequests, {}))
        request.LoadState->Unload();
}

void LoadSpineByImageId(int64_t imageId, Type type, LoadInfo& loadInfo, const Loaded& onComplete)
{
    const auto image = Master().Get<MstPlayerImageRecord>().Get(imageId);
    LoadSpineBySpineId(FieldOf(image, &MstPlayerImageRecord::SpineId), type, loadInfo, onComplete);
}

void LoadSpineBySpineId(int64_t spineId, Type type, LoadInfo& loadInfo, const Loaded& onComplete)
{
    const std::string path = GetSpinePath(spineId, type);
    if (path.empty())
    {
        // Called before this function returns, and no request is stored.
        onComplete(nullptr);
        return;
    }
    // This points into a vector, so it is good only until another request is added.
    SpineLoadRequest* request = loadInfo.GetRequest(path);
    if (!request)
        request = &loadInfo.LoadRequests.emplace_back(SpineLoadRequest{.SpineType = type, .Path = path});
    request->OnComplete = onComplete;
    // Asking again for a path cancels the earlier load, so only the last callback is told. Two
    // styles with the same path therefore share one request.
    if (request->LoadState)
        request->LoadState->Cancel();
    request->Requested = true;
    request->LoadState = AssetManager::Instance()->Load<Template>(path, onComplete);
}

void LoadSpineByUserDataStyle(int64_t styleId, Type type, LoadInfo& loadInfo, const Loaded& onComplete)
{
    LoadSpineByImageId(SpriteManager::GetStyleImageId(styleId), type, loadInfo, onComplete);
}

void LoadSpines(const List<int64_t>& styleIds, Type type, LoadInfo& loadInfo, const Loaded& onComplete)
{
    // The callback is handed on for each style, not once for the whole list.
    for (const int64_t styleId : styleIds)
        LoadSpineByUserDataStyle(styleId, type, loadInfo, onComplete);
}

std::string GetSpinePath(int64_t spineId, Type type)
{
    const auto spine = Master().Get<MstSpineImageRecord>().Get(spineId);
    switch (type)
    {
    case Type::Large: return GetSpineLargePath(spine);
    case Type::Normal: return GetSpineNormalPath(spine);
    }
    return "";
}

Routine WaitForLoading(const LoadInfo& loadInfo)
{
    // Collected at the call, so requests added later are not waited for.
    std::vector<Load> loads;
    for (const auto& request : loadInfo.LoadRequests)
        loads.push_back(request.LoadState);
    return WaitForAll(std::move(loads));
}

} // namespace App::SpineManager
