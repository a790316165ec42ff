#include "drama/portrait/DramaDepthOfField.hpp"

namespace App
{

HOVRA_COMPONENT(DramaDepthOfField)

} // namespace App
