/*
 * Swaps the neighbouring image's picture once, on creation, if the running drama is by night.
 */
#include "drama/place/ByNight.hpp"

#include "drama/player/DramaManager.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

HOVRA_COMPONENT(ByNight)

void ByNight::WhenCreated()
{
    if (const auto drama = DramaManager::Instance(); drama && drama->IsByNight())
        Get<Image>()->Picture = _picture;
}

} // namespace App
