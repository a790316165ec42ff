#pragma once
#include "core/App.hpp"
#include "data/queries/ability/AbilityElementData.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/weapon_names.hpp"
#include "records/user/chara_names.hpp"

namespace App
{

List<Ref<const MstAbilityContainerRecord>> GetAbilityContainer(
    const MstAbilityRecord* ability, const MasterdataAccessor& master);
// None stands for an element that is missing.
List<Ref<const MstAbilityElementRecord>> GetAbilityElementList(
    const MstAbilityRecord* ability, const MasterdataAccessor& master);
List<AbilityElementData> GetAbilityElementDatas(
    const List<Ref<const MstAbilityElementRecord>>& elements, const MstAbilityRecord* ability);
// As the panels of a style have made them; absent while such a panel has no level.
List<AbilityElementData> GetAbilityElementList(const MstAbilityRecord* ability, const MasterdataAccessor& master,
    int64_t styleId, const List<Ref<AbilityPanelData>>& abilityPanels, int32_t addLevel);

Ref<const MstAbilityCategoryRecord> GetAbilityCategoryRecord(
    const MstAbilityRecord* ability, const MasterdataAccessor& master);
std::string GetAbilityParamText(const MstAbilityRecord* ability, const QueryContext& context = {}); // "+5%"
// Whether it works with this weapon and this element.
bool IsValid(const MstAbilityRecord* ability, const MstWeaponCategoryRecord* weaponCategory,
    MstAttributionEnum attribution, const MasterdataAccessor& master = MasterdataAccessor::Instance());

} // namespace App
