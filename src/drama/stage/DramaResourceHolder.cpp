/*
 * Applies the component macro; the rest of the class is inline.
 */
#include "drama/stage/DramaResourceHolder.hpp"

namespace App
{

HOVRA_COMPONENT(DramaResourceHolder)

} // namespace App
