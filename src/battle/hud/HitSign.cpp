#include "battle/hud/HitSign.hpp"

namespace App
{

HOVRA_COMPONENT(HitSign)

} // namespace App
