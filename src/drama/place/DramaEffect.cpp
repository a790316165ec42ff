#include "drama/place/DramaEffect.hpp"

namespace App
{

HOVRA_COMPONENT(DramaEffect)

} // namespace App
