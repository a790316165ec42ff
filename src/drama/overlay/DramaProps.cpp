#include "drama/overlay/DramaProps.hpp"

namespace App
{

HOVRA_COMPONENT(DramaProps)

} // namespace App
