#include "drama/talk/DramaUI.hpp"

namespace App
{

HOVRA_COMPONENT(DramaUI)

} // namespace App
