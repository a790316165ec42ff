#include "drama/overlay/DramaMovie.hpp"

namespace App
{

HOVRA_COMPONENT(DramaMovie)

} // namespace App
