/*
 * Shows a picture by its path: a built-in name is set on the image directly, while another goes
 * through SpriteManager with this component's slot.
 */
#include "art/sprites/AssetImage.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AssetImage)

void AssetImage::Show(const std::string& path)
{
    if (path == _path && !path.empty())
        return;
    _path = path;
    // Comes before the built-in case too, so that an earlier load can't arrive late over the new
    // picture.
    _slot.Unload();
    const Handle<Image> image = GetSceneObject()->Get<Image>();
    const bool isBuiltIn = Pictures::Exists(path);
    if (isBuiltIn)
        image->Picture = path;
    UIUtil::SetDisplay(image, isBuiltIn);
    if (path.empty() || isBuiltIn)
        return;
    const auto get = [path](const SpriteManager::Loaded& loaded) { return SpriteManager::GetSprite(path, {}, loaded); };
    SpriteManager::SetImage(image, 0, _slot, {Always, get});
}

void ShowPicture(Image* image, const std::string& path)
{
    if (!image)
        return;
    Handle<AssetImage> shown = image->GetSceneObject()->Get<AssetImage>();
    if (!shown)
        shown = image->GetSceneObject()->Add<AssetImage>();
    shown->Show(path);
}

} // namespace App
