#include "kit/icons/WeaponTypeIcon.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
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
    const auto category = MasterdataAccessor::Instance().Get<MstWeaponCategoryRecord>().Get(weaponCategoryId);
    const std::string name = FieldOf(category, &MstWeaponCategoryRecord::SpriteContainerName);
    UIUtil::SetDisplay(_weaponTypeIconImage, !name.empty());
    if (_weaponTypeIconImage && !name.empty())
        _weaponTypeIconImage->Picture = "icon/" + name;
    _arrows.Show(type);
}

StatusType WeaponTypeIcon::CalcStatusType(MstAttributionEnum attribution, const List<MstAttributionEnum>& recommended)
{
    if (attribution == MstAttributionEnum::None)
        return StatusType::None;
    const auto count = std::ranges::count(recommended, attribution);
    return count > 1 ? StatusType::Up02 : count == 1 ? StatusType::Up01 : StatusType::None;
}

} // namespace App
