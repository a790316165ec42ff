/*
 * Picks the pictures of a card's ground and frame by rarity, and hides a part without one.
 */
#include "kit/marks/CommonRarityBase.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonRarityBase)

void CommonRarityBase::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_image));
    fields.BindOptional(NAMED(_frame));
}

void CommonRarityBase::Initialize(int64_t rarityId)
{
    const auto show = [rarityId](Image* image, const std::string& name)
    {
        // Rarity 3 gives "card/ground_3" and "card/frame_3".
        const std::string picture = name + std::to_string(rarityId);
        UIUtil::SetDisplay(image, Pictures::Exists(picture));
        // The frame is optional, so the image may be null.
        if (image && image->IsEnabled())
            image->Picture = picture;
    };
    show(_image, "card/ground_");
    show(_frame, "card/frame_");
}

} // namespace App
