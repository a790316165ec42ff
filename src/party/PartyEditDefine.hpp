// What the screens and rows about parties share.
#pragma once
#include "core/App.hpp"
#include "hub/party/PartyEditMode.hpp"
#include "party/rows/DispStatusType.hpp"

namespace App
{

// Whether the player's own parties are changed.
constexpr bool IsPartyEditMode(PartyEditMode mode) { return mode != PartyEditMode::Dungeon; }

enum class PartyEditParamType // whose hit points and overdrive are shown
{
    Home, // everybody is well
    Dungeon,
    WallDefense
};

} // namespace App
