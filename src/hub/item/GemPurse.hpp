#pragma once
#include "core/App.hpp"

#include <cstdint>

namespace App
{

// Gems that the player found, and gems that they bought.
struct GemPurse
{
    int64_t Free = 0, Paid = 0;

    static GemPurse Held();
    // What is left of them. `canFree`: those that were found are spent, and first.
    GemPurse After(int64_t useGem, bool canFree) const;
    bool IsEnough() const { return Paid >= 0; }
};

} // namespace App
