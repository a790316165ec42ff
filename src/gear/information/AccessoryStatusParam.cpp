/*
 * Shows the attack, defense and abilities that the master record of an accessory gives, with a
 * text in place of whatever it lacks.
 */
#include "gear/information/AccessoryStatusParam.hpp"

#include "data/queries/gear/MstAccessoryRecordExtensions.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AccessoryStatusParam)

void AccessoryStatusParam::Initialize(const AccessoryData* accessory)
{
    const auto record = GetAccessoryRecord(accessory);
    const int64_t attack = FieldOf(record, &MstAccessoryRecord::Atk),
                  defense = FieldOf(record, &MstAccessoryRecord::Def);
    UIUtil::SetDisplay(_atkAccessoryParamText, attack > 0);
    UIUtil::SetDisplay(_defAccessoryParamText, defense > 0);
    _atkAccessoryParamText->Initialize(MstCharaStatusTypeEnum::Attack, attack);
    _defAccessoryParamText->Initialize(MstCharaStatusTypeEnum::Defense, defense);
    // With Atk 0 and Def 12 only the defense row shows; with both 0 this text takes their place.
    // Without a record it stays hidden too.
    UIUtil::SetDisplay(_statusEmptyText, record && attack < 1 && defense < 1);

    const auto elements = GetAbilityElementRecords(record);
    // The handler keeps its own copy of the list, and a tap passes on the whole of it.
    ShowAbilityElements(_abilityItems, elements, {this, [this, elements] { OnTapAbility(elements); }});
    UIUtil::SetDisplay(_abilityEmptyText, elements.empty());
}

} // namespace App
