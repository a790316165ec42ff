/*
 * Makes DramaCharaEffect a component; its lookups stand in the header.
 */
#include "drama/portrait/DramaCharaEffect.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCharaEffect)

} // namespace App
