// Living people for screens: templates out of bundles, which their callers make copies of.
//   SpineManager::LoadSpineByImageId(image, SpineManager::Type::Normal, _loadInfo, {this, &Bench::OnPerson});
#pragma once
#include "assets/LoadState.hpp"
#include "base/Text.hpp"
#include "engine/Template.hpp"

#include <vector>

namespace App::SpineManager
{

enum class Type
{
    Large,
    Normal
};

using Load = Ref<LoadState<Template>>;
using Loaded = Callback<void(Load)>; // none when nobody is painted there

struct SpineLoadRequest
{
    bool Requested = false;
    Ref<App::LoadState<Template>> LoadState;
    Type SpineType = Type::Normal;
    std::string Path;
    Loaded OnComplete; // of whoever asked last
};

// What one part of a screen shows: it keeps the templates until Unload or its end.
struct LoadInfo
{
    std::vector<SpineLoadRequest> LoadRequests; // one a path, in the order of the first requests

    LoadInfo() = default;
    LoadInfo(LoadInfo&&) = default;
    ~LoadInfo() { Unload(); }

    SpineLoadRequest* GetRequest(const std::string& path); // null when there is none
    bool IsDone() const; // also an empty one
    void Cancel(); // nobody is told of what is under way
    void Unload();
};

void LoadSpineByImageId(int64_t imageId, Type type, LoadInfo& loadInfo, const Loaded& onComplete);
void LoadSpineBySpineId(int64_t spineId, Type type, LoadInfo& loadInfo, const Loaded& onComplete);
// In the clothes that the player has chosen.
void LoadSpineByUserDataStyle(int64_t styleId, Type type, LoadInfo& loadInfo, const Loaded& onComplete);
void LoadSpines(const List<int64_t>& styleIds, Type type, LoadInfo& loadInfo, const Loaded& onComplete);
std::string GetSpinePath(int64_t spineId, Type type); // empty for nobody
Routine WaitForLoading(const LoadInfo& loadInfo); // of what it asks for now

} // namespace App::SpineManager
