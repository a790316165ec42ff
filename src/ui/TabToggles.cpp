/*
 * Hands both concrete tab classes to the component macro.
 */
#include "ui/TabToggles.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(DayOfWeekTabToggle)
HOVRA_COMPONENT(RewardTypeTabToggle)

} // namespace App
