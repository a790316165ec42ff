/*
 * Holds the component macro for DramaFaceVariant, whose code is all in its header.
 */
#include "drama/portrait/DramaFaceVariant.hpp"

namespace App
{

HOVRA_COMPONENT(DramaFaceVariant)

} // namespace App
