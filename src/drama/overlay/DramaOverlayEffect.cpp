#include "drama/overlay/DramaOverlayEffect.hpp"

namespace App
{

HOVRA_COMPONENT(DramaOverlayEffect)

} // namespace App
