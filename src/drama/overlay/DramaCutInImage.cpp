/*
 * Requests a character's picture and puts it on the panel's images when the callback brings it.
 * The load state is kept for as long as the picture is needed and unloaded when another replaces
 * it or the part is destroyed.
 */
#include "drama/overlay/DramaCutInImage.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCutInImage)

void DramaCutInImage::SetupSprite(int64_t charaId)
{
    _charaId = charaId;
    const auto old = std::exchange(_loadState,
        SpriteManager::GetCharaKneeUp(
            charaId, SpriteManager::CharaKneeUpPart::All, {this, &DramaCutInImage::SetupImage}));
    if (old)
        old->Unload();
}

void DramaCutInImage::SetupImage(Ref<const Picture> picture)
{
    for (const auto& image : _images)
        if (image)
            image->SetPicture(picture);
}

void DramaCutInImage::WhenDestroyed()
{
    if (_loadState)
        _loadState->Unload();
}

} // namespace App
