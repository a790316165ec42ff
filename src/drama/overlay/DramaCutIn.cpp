#include "drama/overlay/DramaCutIn.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCutIn)

} // namespace App
