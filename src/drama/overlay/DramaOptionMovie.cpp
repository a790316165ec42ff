#include "drama/overlay/DramaOptionMovie.hpp"

namespace App
{

HOVRA_COMPONENT(DramaOptionMovie)

} // namespace App
