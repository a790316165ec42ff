#include "drama/portrait/DramaChara.hpp"

namespace App
{

HOVRA_COMPONENT(DramaChara)

} // namespace App
