#pragma once
#include "engine/Maths.hpp"

#include <optional>
#include <string_view>

namespace Engine
{

// "#FFD27A", "#FFD27A80", a role of the game's look ("lamp"), or a role with its opacity ("ink 50%").
std::optional<Colour> ParseColour(std::string_view text);

} // namespace Engine
