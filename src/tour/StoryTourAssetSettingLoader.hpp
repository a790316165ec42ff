#pragma once
#include "assets/LoadState.hpp"
#include "engine/Template.hpp"
#include "hub/event/StoryTourAssetFolderPathList.hpp"

#include <optional>
#include <vector>

namespace App
{

// Finds out which pictures a story tour brings itself and which are those of all tours. It holds the answer for the
// last tour that was asked for.
class StoryTourAssetSettingLoader : public Tracked
{
public:
    using PathCallback = Callback<void(StoryTourAssetFolderPathList paths)>;

    ~StoryTourAssetSettingLoader() { Unload(); }

    // Whoever still waits for another tour gets this one's. Nobody is told of a failure.
    void Load(int64_t storyTourId, PathCallback callback);
    void Unload();
    const std::optional<StoryTourAssetFolderPathList>& GetFolderPathList() const { return _folderPathList; }

private:
    void Tell(StoryTourAssetFolderPathList paths);

    Ref<LoadState<Template>> _loadState;
    std::optional<StoryTourAssetFolderPathList> _folderPathList;
    std::vector<PathCallback> _onCompleteQueue;
};

} // namespace App
