#include "drama/destiny/DestinyChoiceManager.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceManager)

} // namespace App
