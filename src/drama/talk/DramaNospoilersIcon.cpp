#include "drama/talk/DramaNospoilersIcon.hpp"

namespace App
{

HOVRA_COMPONENT(DramaNospoilersIcon)

} // namespace App
