#include "drama/talk/DramaOption.hpp"

namespace App
{

HOVRA_COMPONENT(DramaOption)

} // namespace App
