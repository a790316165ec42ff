#include "ui/space/MaterialAnimator.hpp"

namespace App
{

HOVRA_COMPONENT(MaterialAnimator)

} // namespace App
