#include "drama/keyword/DramaNotification.hpp"

namespace App
{

HOVRA_COMPONENT(DramaNotification)

} // namespace App
