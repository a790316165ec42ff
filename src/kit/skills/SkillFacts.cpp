/*
 * Turns a slot into its label and shows the icon for the first weapon attribution of a skill.
 */
#include "kit/skills/SkillFacts.hpp"

#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/master/battle.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

std::string GetSlotText(MstPlayerSkillSlotEnum slot)
{
    // The other labels are the numbers of the enum itself, so its values show on screen.
    return slot == MstPlayerSkillSlotEnum::Slot4 ? "OD" : std::to_string(int(slot));
}

void ShowWeaponAttribution(AttributionIcon* icon, const MstSkillRecord* skill)
{
    const auto attributions = GetAttributionEnums(skill, Master());
    // This relies on the order of the enum: what lies after Earth, up to and including Magic,
    // counts as a weapon attribution. The first match wins.
    const auto found = std::ranges::find_if(attributions,
        [](MstAttributionEnum one) { return one > MstAttributionEnum::Earth && one <= MstAttributionEnum::Magic; });
    UIUtil::SetDisplay(icon, found != attributions.end());
    // The icon may be null, as CharaInfoSkillButton binds its own as optional.
    if (icon && found != attributions.end())
        icon->Initialize(*found);
}

} // namespace App
