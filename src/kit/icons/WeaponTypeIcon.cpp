/*
 * Shows the picture of a weapon category with arrows for its suitability. CalcStatusType works out
 * the status from a list of recommendations, and the caller hands it to Initialize.
 */
#include "kit/icons/WeaponTypeIcon.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponTypeIcon)

void WeaponTypeIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_weaponTypeIconImage));
    _arrows.Bind(fields);
}

void WeaponTypeIcon::Initialize(int64_t weaponCategoryId, StatusType type)
{
    const auto category = Master().Get<MstWeaponCategoryRecord>().Get(weaponCategoryId);
    UIUtil::SetDisplay(_weaponTypeIconImage, category && category->Id > 0);
    // The row's id makes the path, so category 3 gives "icon/weapon_3". Without a valid row the
    // image is hidden and its old picture stays unseen.
    if (_weaponTypeIconImage && category && category->Id > 0)
        _weaponTypeIconImage->Picture = "icon/weapon_" + std::to_string(category->Id);
    _arrows.Show(type);
}

StatusType WeaponTypeIcon::CalcStatusType(MstAttributionEnum attribution, const List<MstAttributionEnum>& recommended)
{
    // Sorted out before the count, so a None within the recommended list earns no arrow.
    if (attribution == MstAttributionEnum::None)
        return StatusType::None;
    // Repeats in the list matter: with {A, B, A}, A gets Up02, B gets Up01 and anything else None.
    const auto count = std::ranges::count(recommended, attribution);
    return count > 1 ? StatusType::Up02 : count == 1 ? StatusType::Up01 : StatusType::None;
}

} // namespace App
