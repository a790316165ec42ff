#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"

namespace App
{

// Shows a picture on the image beside it, whether it comes with the app ("item/copper") or lies in a bundle
// ("2D/Weapon/WeaponIcon/WeaponIcon10001"). It is fetched when it is first asked for, and let go of for the next one.
class AssetImage final : public QelComponent
{
public:
    void Show(const std::string& path); // nothing for an empty one. Until the picture is there the image is hidden
    const Ref<LoadState<Picture>>& Loading() const { return _slot.LoadState; } // none for one that comes with the app

private:
    std::string _path;
    SpriteManager::LoadInfo _slot;
};

// For images that have no such component yet: ShowPicture(_icon, GetPicturePath(item))
void ShowPicture(Image* image, const std::string& path);

} // namespace App
