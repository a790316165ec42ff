#pragma once
#include "base/Enum.hpp"

namespace App
{

// What the cards of a party tell of their members; the player goes through them.
enum class DispStatusType
{
    Level,
    Hp,
    Attack,
    CharacterName,
    Roll,
    Story,
    Spirit, // what the party's own spirit gives each place
    Max // none chosen yet
};

} // namespace App
