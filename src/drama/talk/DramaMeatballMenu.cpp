#include "drama/talk/DramaMeatballMenu.hpp"

namespace App
{

HOVRA_COMPONENT(DramaMeatballMenu)

} // namespace App
