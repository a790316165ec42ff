/*
 * Brings a picture from its path onto an image. SetImage asks the slot whether the request is new,
 * drops the old load and starts the given one; GetSprite makes such a load and lets Find pick the
 * wanted picture when it is done. The slot owns the load, so that a newer request can cancel it.
 */
#include "art/sprites/SpriteManager.hpp"

#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "ui/UIUtil.hpp"

namespace App::SpriteManager
{

namespace
{

std::string FileNameOf(const std::string& path) { return path.substr(path.rfind('/') + 1); }

// The first picture in a file bears the file's name. The name of a part adds something to that, as its own file does:
// "11010_knee.png" and "11010_knee_Face.png" come as "StyleKneeUp1101000_000" and "StyleKneeUp1101000_000_Face".
Ref<const Picture> Find(const LoadState<Picture>& state, const std::string& targetName)
{
    const std::string fileName = FileNameOf(state.Address().Path);
    const std::vector<Asset> assets = state.Results();
    if (!targetName.empty() && !targetName.starts_with(fileName))
        return nullptr;
    // With nothing left over the first asset is taken; otherwise the rest, such as "_Face", is
    // added to the first asset's name.
    const std::string part = targetName.empty() ? "" : targetName.substr(fileName.size());
    for (const Asset& asset : assets)
        if (part.empty() || asset.Name() == assets.front().Name() + part)
            return asset.As<Picture>();
    return nullptr;
}

void Show(Image* image, const Ref<const Picture>& picture, bool isVisible)
{
    image->SetPicture(picture);
    UIUtil::SetDisplay(image, isVisible);
}

} // namespace

void LoadInfo::SetRequest(int64_t targetId)
{
    LastId = targetId;
    Requested = true;
}

void LoadInfo::Cancel()
{
    LastId = 0;
    Requested = false;
    // The slot is emptied before the load is cancelled, so it never holds a cancelled one.
    if (const auto state = std::exchange(LoadState, nullptr))
        state->Cancel();
}

void LoadInfo::Unload()
{
    // Kept aside, as Cancel empties the slot.
    const auto state = LoadState;
    Cancel();
    if (state)
        state->Unload();
}

void SetImage(Image* image, int64_t targetId, LoadInfo& loadInfo, const Callback<Load(Loaded)>& getFunc,
    const std::string& targetName, bool autoDisplay)
{
    if (!image)
        return;
    if (!loadInfo.IsAllowRequest(targetId))
    {
        // While the load still runs nothing is done here; its own callback shows the picture.
        if (loadInfo.LoadState && loadInfo.LoadState->IsDone() && Find(*loadInfo.LoadState, {}))
            Show(image, Find(*loadInfo.LoadState, targetName), autoDisplay);
        return;
    }
    loadInfo.Cancel();
    // Has to come before getFunc: if the load calls back at once, hiding afterwards would undo it.
    UIUtil::SetDisplay(image, false);
    const auto show = [image, autoDisplay](const Ref<const Picture>& picture) { Show(image, picture, autoDisplay); };
    loadInfo.LoadState = getFunc({image, show});
    // Without a load the id isn't remembered, so the next call may try again.
    if (loadInfo.LoadState)
        loadInfo.SetRequest(targetId);
}

Load GetSprite(const std::string& path, const std::string& targetName, const Loaded& callback)
{
    const auto tell = [targetName, callback](const Load& state) { callback(Find(*state, targetName)); };
    return AssetManager::Instance()->Load<Picture>(path, {Always, tell});
}

bool PngExists(const std::string& path)
{
    return !path.empty() && AssetBundleManager::Instance()->ExistsInBundles(path);
}

} // namespace App::SpriteManager
