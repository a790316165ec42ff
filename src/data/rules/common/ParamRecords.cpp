#include "data/rules/common/ParamRecords.hpp"

#include "data/rules/common/Find.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/player.hpp"
#include "records/master/settings.hpp"
#include "records/master/text.hpp"

namespace Shared
{

Ref<const MstAbilityEffectParamRecord> GetRecord(
    const MasterTable<MstAbilityEffectParamRecord>& table, MstAbilityEffectEnum effect)
{
    return FindBy(table, &MstAbilityEffectParamRecord::AbilityEffect, effect);
}

Ref<const MstBasicItemIdParamRecord> GetRecord(
    const MasterTable<MstBasicItemIdParamRecord>& table, MstBasicItemIdEnum basicItemId)
{
    return FindBy(table, &MstBasicItemIdParamRecord::BasicItemId, basicItemId);
}

Ref<const MstBattleSystemTypeParamRecord> GetBattleSystemTypeParamRecord(
    const MasterTable<MstBattleSystemTypeParamRecord>& table, MstBattleSystemTypeEnum systemType)
{
    return FindBy(table, &MstBattleSystemTypeParamRecord::SystemType, systemType);
}

Ref<const MstCommonSettingParamRecord> GetRecord(
    const MasterTable<MstCommonSettingParamRecord>& table, MstCommonSettingTypeEnum settingType)
{
    return FindBy(table, &MstCommonSettingParamRecord::SettingType, settingType);
}

Ref<const MstDungeonItemParamRecord> GetRecord(
    const MasterTable<MstDungeonItemParamRecord>& table, MstDungeonItemEnum itemType)
{
    return FindBy(table, &MstDungeonItemParamRecord::ItemId, itemType);
}

Ref<const MstMessageRecord> GetRecord(const MasterTable<MstMessageRecord>& table, MstMessageTypeEnum type)
{
    return FindBy(table, &MstMessageRecord::MsgType, type);
}

Ref<const MstPlayerSystemTypeParamRecord> GetRecord(
    const MasterTable<MstPlayerSystemTypeParamRecord>& table, MstPlayerSystemTypeEnum systemType)
{
    return FindBy(table, &MstPlayerSystemTypeParamRecord::SystemType, systemType);
}

Ref<const MstStaminaRecord> GetRecord(const MasterTable<MstStaminaRecord>& table, MstStaminaTypeEnum staminaType)
{
    return FindBy(table, &MstStaminaRecord::StaminaType, staminaType);
}

} // namespace Shared
