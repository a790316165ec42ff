/*
 * Changes the look of one icon on the small map: picture, tint, size, rotation and extra images.
 * The methods act at once on the bound parts and mostly do nothing when an optional part is
 * absent, so one class can serve icons that are built differently.
 */
#include "dungeon/minimap/DungeonMiniMapIcon.hpp"

#include "ui/containers/Containers.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonMiniMapIcon)

void DungeonMiniMapIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_icon));
    fields.BindOptional(NAMED(_sprites, _treasureSpriteContainer, _images, _objects, _angleRoot));
}

void DungeonMiniMapIcon::SetIconImageSize(float width, float height)
{
    if (!_icon)
        return;
    _icon->GetRect()->SetWidth(width);
    _icon->GetRect()->SetHeight(height);
}

void DungeonMiniMapIcon::SetColor(Colour color) { UIUtil::SetColor(_icon, color); }

void DungeonMiniMapIcon::SetColorAlpha(float alpha)
{
    if (_icon)
        _icon->Tint.A = alpha;
}

void DungeonMiniMapIcon::SetRotate(Quaternion rotation)
{
    if (_angleRoot)
        _angleRoot->GetTransform()->SetLocalRotation(rotation);
}

void DungeonMiniMapIcon::SetActive(int index)
{
    // Shows the object at this index and hides the rest; an index outside the list, such as -1,
    // hides them all.
    for (size_t i = 0; i < _objects.size(); ++i)
        UIUtil::SetDisplay(_objects[i], int(i) == index);
}

void DungeonMiniMapIcon::SetSprite(int index)
{
    // The index is clamped: with three sprites, 5 gives the last and -1 the first. The check for
    // an empty list must come before, as there would be no valid index.
    if (_icon && !_sprites.empty())
        _icon->Picture = _sprites[size_t(std::clamp(index, 0, int(_sprites.size()) - 1))];
}

void DungeonMiniMapIcon::SetTreasureSprite(const std::string& containerName)
{
    constexpr Colour normal = Colour::Of(0x45C7FF);
    // An empty name hides the icon and its disc.
    const bool isShown = _treasureSpriteContainer && !containerName.empty();
    UIUtil::SetDisplay(_icon, isShown);
    SetActive(isShown ? 0 : -1); // the disc below it
    if (!isShown || !_icon)
        return;
    // Only Normal gets its own tint; for other names the tint is set back to the default, so that
    // none remains from an earlier call.
    _icon->Tint = containerName == "Normal" ? normal : Colour();
    _icon->Picture = _treasureSpriteContainer->GetSprite(containerName);
}

Image* DungeonMiniMapIcon::GetImage(int index) const
{
    // Clamped like the sprites; without images it is null, and the two setters below then do
    // nothing.
    return _images.empty() ? nullptr : _images[size_t(std::clamp(index, 0, int(_images.size()) - 1))];
}

void DungeonMiniMapIcon::SetImageWidth(int index, float width)
{
    if (Image* image = GetImage(index))
        image->GetRect()->SetWidth(width);
}

void DungeonMiniMapIcon::SetImageAlpha(int index, float alpha)
{
    if (Image* image = GetImage(index))
        image->Tint.A = alpha;
}

} // namespace App
