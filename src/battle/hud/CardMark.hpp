#pragma once
#include "battle/hud/ClipMark.hpp"

namespace App
{

// A mark with nothing but its clips.
class CardMark final : public ClipMark
{
};

} // namespace App
