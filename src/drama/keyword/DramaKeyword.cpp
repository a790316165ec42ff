#include "drama/keyword/DramaKeyword.hpp"

namespace App
{

HOVRA_COMPONENT(DramaKeyword)

} // namespace App
