#include "kit/marks/SequentialSpriteList.hpp"

namespace App
{

HOVRA_COMPONENT(SequentialSpriteList)

std::vector<std::string> SequentialSpriteList::GetSprites() const
{
    auto sprites = _sprites;
    std::erase(sprites, "");
    return sprites;
}

} // namespace App
