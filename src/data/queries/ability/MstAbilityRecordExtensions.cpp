/*
 * Walks from an ability through its containers to its elements, and draws the category, the value
 * text and the conditions of use from them. For a style, a panel found for the ability takes over,
 * and its elements follow the player's panels and the added levels. Without such a panel the
 * elements come unchanged from the master data, reduced to their ids.
 */
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/battle.hpp"
#include "records/master/weapon.hpp"

namespace App
{

List<Ref<const MstAbilityContainerRecord>> GetAbilityContainer(
    const MstAbilityRecord* ability, const MasterdataAccessor& master)
{
    // A ContainerKeyId below 1 stands for no containers, so the table is not asked.
    return ability && ability->ContainerKeyId >= 1
        ? master.Get<MstAbilityContainerRecord>().GetSet(ability->ContainerKeyId)
        : List<Ref<const MstAbilityContainerRecord>>::Empty();
}

List<Ref<const MstAbilityElementRecord>> GetAbilityElementList(
    const MstAbilityRecord* ability, const MasterdataAccessor& master)
{
    auto elements = List<Ref<const MstAbilityElementRecord>>::Empty();
    // Adds one entry for each container, in the same order, even when the element is none. Whoever
    // walks the list must allow for that.
    if (ability && ability->Id > 0)
        for (const auto& container : GetAbilityContainer(ability, master))
            elements.push_back(GetElementId(container, master));
    return elements;
}

List<AbilityElementData> GetAbilityElementDatas(
    const List<Ref<const MstAbilityElementRecord>>& elements, const MstAbilityRecord* ability)
{
    auto datas = List<AbilityElementData>::Empty();
    // Missing elements are dropped here, so the result can be shorter than the input and positions
    // need not match.
    for (const auto& element : elements)
        if (element)
            datas.push_back({.AbilityId = FieldOf(ability, &MstAbilityRecord::Id), .AbilityElementId = element->Id});
    return datas;
}

List<AbilityElementData> GetAbilityElementList(const MstAbilityRecord* ability, const MasterdataAccessor& master,
    int64_t styleId, const List<Ref<AbilityPanelData>>& abilityPanels, int32_t addLevel)
{
    if (const auto panel = AbilityPanelUtil::GetAbilityPanelSetRecord(ability, styleId, master))
        return AbilityPanelUtil::GetAbilityElementList(panel, master, styleId, abilityPanels, addLevel);
    // abilityPanels and addLevel have no effect on this path.
    return GetAbilityElementDatas(GetAbilityElementList(ability, master), ability);
}

Ref<const MstAbilityCategoryRecord> GetAbilityCategoryRecord(
    const MstAbilityRecord* ability, const MasterdataAccessor& master)
{
    // The first category with an Id of at least 1 wins. Elements without one are passed over.
    for (const auto& element : GetAbilityElementList(ability, master))
        if (auto category = GetAbilityCategoryRecord(element, master); category && category->Id >= 1)
            return category;
    return nullptr;
}

std::string GetAbilityParamText(const MstAbilityRecord* ability, const QueryContext& context)
{
    const auto elements = GetAbilityElementList(ability, context);
    // Only the first element speaks for the ability, even if there are more.
    return elements.empty() ? "" : GetValueText(elements[0], {}, context);
}

bool IsValid(const MstAbilityRecord* ability, const MstWeaponCategoryRecord* weaponCategory,
    MstAttributionEnum attribution, const MasterdataAccessor& master)
{
    // A condition that is missing, or whose Id is 0 or less, sets no limit. Both conditions must
    // hold: the weapon is compared by the category's Id, the element by its Attribution.
    const auto neededWeapon = GetConditionWeaponCategory(ability, master);
    if (neededWeapon && neededWeapon->Id > 0
        && neededWeapon->Id != FieldOf(weaponCategory, &MstWeaponCategoryRecord::Id))
        return false;
    const auto neededElement = GetConditionMagicAttribution(ability, master);
    return !neededElement || neededElement->Id <= 0 || neededElement->Attribution == attribution;
}

} // namespace App
