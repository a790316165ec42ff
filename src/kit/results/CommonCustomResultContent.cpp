/*
 * Lists how the player's materials changed when weapons or spirits were taken apart. MakeSetting
 * wraps the numbers in a dialog setting without a header, with this class as the content.
 * Initialize shows the titles of one kind and hides those of the other, then gives the changes to
 * that kind's rows. ShowChange decides on each row it gets: a count that stayed the same hides it.
 */
#include "kit/results/CommonCustomResultContent.hpp"

#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonCustomDismantleResultItem)
HOVRA_COMPONENT(CommonCustomResultContent)

void CommonCustomDismantleResultItem::Initialize(MstItemTypeEnum type, int64_t id, int64_t beforeNum, int64_t afterNum)
{
    _icon->Initialize(MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id, .ItemCount = afterNum}), false);
    UIUtil::SetText(_beforeNum, std::to_string(beforeNum));
    UIUtil::SetText(_afterNum, std::to_string(afterNum));
}

void CommonCustomResultContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullWeaponMaterial, _titleWeapon, _weaponMaterialItems, _goldItem, _nullSpiritMaterial,
        _titleSpirit, _spiritMaterialItems));
}

Ref<Dialog::Setting> CommonCustomResultContent::MakeSetting(const Setting& setting)
{
    const auto dialog = MakeRef<Dialog::Setting>("", "kit/CustomResultContent");
    dialog->EnableHeader = false;
    dialog->InitializeContent<CommonCustomResultContent>(setting);
    return dialog;
}

void CommonCustomResultContent::Initialize(const Setting& setting)
{
    const bool isWeapon = setting.ResultType == Type::Weapon;
    for (SceneObject* part : {_nullWeaponMaterial, _titleWeapon})
        UIUtil::SetDisplay(part, isWeapon);
    for (SceneObject* part : {_nullSpiritMaterial, _titleSpirit})
        UIUtil::SetDisplay(part, !isWeapon);
    if (isWeapon)
    {
        ShowMaterials(_weaponMaterialItems, MstItemTypeEnum::WeaponMaterial, setting.WeaponMaterialNum);
        // Gold is a basic item and no weapon material, so it has a row of its own outside the
        // list.
        ShowChange(_goldItem, MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::Gold), setting.GoldNum);
    }
    else
        ShowMaterials(_spiritMaterialItems, MstItemTypeEnum::SpiritMaterial, setting.SpiritMaterialNum);
}

// The template can be defined here because only Initialize uses it, once with the weapon enum and
// once with plain ids; the casts to int64_t serve both.
template <class Id>
void CommonCustomResultContent::ShowMaterials(
    const Rows& rows, MstItemTypeEnum type, const std::map<Id, Change>& changes)
{
    auto row = rows.begin();
    // Rows are filled in the order of the ids. Ids of zero or less take no row, and changes beyond
    // the last row are dropped. An unchanged entry still uses up its row: of ids 1, 2 and 3 with 2
    // unchanged, the first and third rows show and the second is hidden.
    for (const auto& [id, change] : changes)
        if (int64_t(id) > 0 && row != rows.end())
            ShowChange(*row++, type, int64_t(id), change);
}

void CommonCustomResultContent::ShowChange(
    CommonCustomDismantleResultItem* row, MstItemTypeEnum type, int64_t id, Change change)
{
    UIUtil::SetDisplay(row, change.first != change.second);
    if (change.first != change.second)
        row->Initialize(type, id, change.first, change.second);
}

} // namespace App
