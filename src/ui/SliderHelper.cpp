#include "ui/SliderHelper.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(SliderHelper)

} // namespace App
