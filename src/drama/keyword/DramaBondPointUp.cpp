#include "drama/keyword/DramaBondPointUp.hpp"

namespace App
{

HOVRA_COMPONENT(DramaBondPointUp)

} // namespace App
