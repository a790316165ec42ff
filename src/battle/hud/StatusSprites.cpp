/*
 * Looks up a status picture in the sprite container, giving an empty string without the container.
 */
#include "battle/hud/StatusSprites.hpp"

#include "ui/containers/Containers.hpp"

namespace App
{

std::string GetStatusPicture(const std::string& name)
{
    const auto sprites = KeepBuiltIn<SpriteContainer>("battle/StatusSprites");
    return sprites ? sprites->GetSprite(name) : "";
}

} // namespace App
