#include "drama/overlay/DramaOverlayImage.hpp"

namespace App
{

HOVRA_COMPONENT(DramaOverlayImage)

} // namespace App
