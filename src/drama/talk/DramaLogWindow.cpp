#include "drama/talk/DramaLogWindow.hpp"

namespace App
{

HOVRA_COMPONENT(DramaLogWindow)

} // namespace App
