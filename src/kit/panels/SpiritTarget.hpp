// For whom something of a spirit is: those with a kind of weapon, or of an element.
#pragma once
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"

namespace App
{

// Shows the one or the other, or none for everybody. Answers with its name.
std::string ShowTarget(WeaponTypeIcon* weaponTypeIcon, AttributionIcon* attributionIcon, int64_t weaponCategoryId,
    int64_t magicAttributionId);

} // namespace App
