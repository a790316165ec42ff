#include "drama/keyword/DramaKeywordCollect.hpp"

namespace App
{

HOVRA_COMPONENT(DramaKeywordCollect)

} // namespace App
