#include "drama/keyword/DramaKeywordUpgrade.hpp"

namespace App
{

HOVRA_COMPONENT(DramaKeywordUpgrade)

} // namespace App
