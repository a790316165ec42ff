#include "drama/keyword/DramaKeywordChoice.hpp"

namespace App
{

HOVRA_COMPONENT(DramaKeywordChoice)

} // namespace App
