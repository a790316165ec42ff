#pragma once
#include "battle/hud/ClipMark.hpp"

namespace App
{

// On the ground around whoever the blow will hit.
class HitSign final : public ClipMark
{
};

} // namespace App
