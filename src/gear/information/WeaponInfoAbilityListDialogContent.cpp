/*
 * Builds a dialog that lists abilities with name, value and description. MakeSetting ties the list
 * to the dialog's content, whose Initialize then makes one row for each element, and the row turns
 * the element into text.
 */
#include "gear/information/WeaponInfoAbilityListDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "kit/panels/AbilityValue.hpp"
#include "records/master/ability.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponInfoAbilityListItem)
HOVRA_COMPONENT(WeaponInfoAbilityListDialogContent)

void WeaponInfoAbilityListItem::Initialize(const MstAbilityElementRecord* ability)
{
    UIUtil::SetText(_abilityName, GetShortText(ability));
    UIUtil::SetText(_description, GetFullText(ability));
    // The value label and the percent mark go in together, since one value text decides how both
    // look.
    AbilityValue(GetValueText(ability)).ShowOn(_abilityValue, _percent);
}

Ref<Dialog::Setting> WeaponInfoAbilityListDialogContent::MakeSetting(
    const List<Ref<const MstAbilityElementRecord>>& abilityElements)
{
    const auto setting =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::Ability), "gear/WeaponInfoAbilityListDialogContent");
    setting->InitializeContent<WeaponInfoAbilityListDialogContent>(abilityElements);
    return setting;
}

void WeaponInfoAbilityListDialogContent::Initialize(const List<Ref<const MstAbilityElementRecord>>& abilityElements)
{
    auto there = abilityElements;
    // Null elements are taken out of a copy, as the rows build their texts from the element and
    // the caller's list is const.
    std::erase(there, nullptr);
    UIUtil::SetDisplay(_emptyText, abilityElements.empty());
    _itemList.Show(_row, _contentRoot, there, [](auto* row, const auto& element) { row->Initialize(element); });
}

} // namespace App
