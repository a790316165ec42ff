#include "drama/talk/DramaChoices.hpp"

namespace App
{

HOVRA_COMPONENT(DramaChoices)

} // namespace App
