/*
 * Hands out a list of sprite names and the texts of the labels below the component.
 */
#include "kit/marks/SequentialSpriteList.hpp"

#include "engine/ui/Label.hpp"

namespace App
{

HOVRA_COMPONENT(SequentialSpriteList)

std::vector<std::string> SequentialSpriteList::GetSprites() const
{
    // Erases from a copy, so _sprites and GetSpriteNum still include the entries left out.
    auto sprites = _sprites;
    std::erase(sprites, "");
    return sprites;
}

std::vector<std::string> SequentialSpriteList::GetCaptions() const
{
    std::vector<std::string> captions;
    for (const auto& label : GetSceneObject()->GetAllInChildren<Label>())
        captions.push_back(label->Text);
    return captions;
}

} // namespace App
