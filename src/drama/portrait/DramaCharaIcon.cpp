#include "drama/portrait/DramaCharaIcon.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCharaIcon)

} // namespace App
