/*
 * Shows one weapon material with its picture, the amount held and the amount to be used. Changes
 * of the amount run through SetUseNum, which keeps number and label in step.
 */
#include "workshop/upgrade/WeaponMaterialItem.hpp"

#include "art/sprites/AssetImage.hpp"
#include "art/sprites/PicturePaths.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponMaterialItem)

void WeaponMaterialItem::Initialize(int64_t materialId)
{
    // Must come first, since GetMaxNum reads the limit from it.
    _material = GetWeaponMaterialData(QueryContext().User(), materialId);
    const auto item = MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::WeaponMaterial, .ItemId = materialId});
    ShowPicture(_materialIcon, GetPicturePath(item));
    UIUtil::SetText(_maxNum, GetMaxNum() > 0 ? "/" + std::to_string(GetMaxNum()) : "");
    SetUseNum(0);
}

void WeaponMaterialItem::SetUseNum(int64_t num)
{
    // With 5 held, 8 becomes 5 and -2 becomes 0.
    _currentUseNum = std::clamp<int64_t>(num, 0, GetMaxNum());
    UIUtil::SetText(_useNum, std::to_string(_currentUseNum));
}

void WeaponMaterialItem::SetMark(bool isMarked) { UIUtil::SetDisplay(_markIcon, isMarked); }

} // namespace App
