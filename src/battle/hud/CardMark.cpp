#include "battle/hud/CardMark.hpp"

namespace App
{

HOVRA_COMPONENT(CardMark)

} // namespace App
