/*
 * Holds the component macro alone; the animations are started inline in the header.
 */
#include "kit/results/CommonCustomParamUp.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(CommonCustomParamUp)

} // namespace App
