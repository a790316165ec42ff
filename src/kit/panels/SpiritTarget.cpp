/*
 * Decides whether something is meant for a kind of weapon, for an element or for everybody, shows
 * the matching icon and returns the name, which is empty for everybody.
 */
#include "kit/panels/SpiritTarget.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "records/master/battle.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

std::string ShowTarget(WeaponTypeIcon* weaponTypeIcon, AttributionIcon* attributionIcon, int64_t weaponCategoryId,
    int64_t magicAttributionId)
{
    const auto& master = Master();
    const auto category = weaponCategoryId > 0 ? master.Get<MstWeaponCategoryRecord>().Get(weaponCategoryId) : nullptr;
    // The weapon wins: the element is looked up only if no category was found, so at most one icon
    // is on. Either icon may be null, and the name is returned all the same.
    const auto element =
        !category && magicAttributionId > 0 ? master.Get<MstMagicAttributionRecord>().Get(magicAttributionId) : nullptr;
    UIUtil::SetDisplay(weaponTypeIcon, bool(category));
    UIUtil::SetDisplay(attributionIcon, bool(element));
    if (category && weaponTypeIcon)
        weaponTypeIcon->Initialize(category->Id);
    if (element && attributionIcon)
        attributionIcon->Initialize(element->Attribution);
    return category ? std::string(category->DisplayName) : element ? GetDisplayName(element->Attribution) : "";
}

} // namespace App
