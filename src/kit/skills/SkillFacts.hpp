// What every view of a skill shows alike.
#pragma once
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/SkillIcon.hpp"
#include "records/master/common.hpp"

namespace App
{

std::string GetSlotText(MstPlayerSkillSlotEnum slot); // "1" to "3", "OD"
// How the skill strikes; the icon is hidden when it only has elements, or none.
void ShowWeaponAttribution(AttributionIcon* icon, const MstSkillRecord* skill);

} // namespace App
