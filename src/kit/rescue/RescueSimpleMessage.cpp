/*
 * Holds the component macro alone; the two animations are inline in the header.
 */
#include "kit/rescue/RescueSimpleMessage.hpp"

namespace App
{

HOVRA_COMPONENT(RescueSimpleMessage)

} // namespace App
