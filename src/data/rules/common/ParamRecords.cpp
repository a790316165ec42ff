/*
 * Finds the row for one kind in the small master tables. Each lookup hands its table, the key
 * field and the wanted value to FindBy, and the types of table and enum pick the GetRecord
 * overload at compile time. GetSystemParam goes one step further: it takes its table from the
 * master data and reads a single number out of the row. No state is kept here between calls.
 */
#include "data/rules/common/ParamRecords.hpp"

#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/player.hpp"
#include "records/master/quest.hpp"
#include "records/master/settings.hpp"
#include "records/master/spirit.hpp"
#include "records/master/text.hpp"
#include "records/master/weapon.hpp"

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

// Does the same as the GetRecord overloads under a name of its own; GetSystemParam builds on it.
Ref<const MstBattleSystemTypeParamRecord> GetBattleSystemTypeParamRecord(
    const MasterTable<MstBattleSystemTypeParamRecord>& table, MstBattleSystemTypeEnum systemType)
{
    return FindBy(table, &MstBattleSystemTypeParamRecord::SystemType, systemType);
}

// FieldOf turns the row, or its absence, into a plain number, so callers need no null check.
int64_t GetSystemParam(const MasterdataAccessor& master, MstBattleSystemTypeEnum systemType)
{
    return FieldOf(GetBattleSystemTypeParamRecord(master.Get<MstBattleSystemTypeParamRecord>(), systemType),
        &MstBattleSystemTypeParamRecord::Param);
}

Ref<const MstCommonSettingParamRecord> GetRecord(
    const MasterTable<MstCommonSettingParamRecord>& table, MstCommonSettingTypeEnum settingType)
{
    return FindBy(table, &MstCommonSettingParamRecord::SettingType, settingType);
}

// The key field is named ItemId but is compared with an MstDungeonItemEnum, not with a numeric
// item id.
Ref<const MstDungeonItemParamRecord> GetRecord(
    const MasterTable<MstDungeonItemParamRecord>& table, MstDungeonItemEnum itemType)
{
    return FindBy(table, &MstDungeonItemParamRecord::ItemId, itemType);
}

Ref<const MstMessageRecord> GetRecord(const MasterTable<MstMessageRecord>& table, MstMessageTypeEnum type)
{
    return FindBy(table, &MstMessageRecord::MsgType, type);
}

// The battle, player, spirit and bond tables all have a SystemType, each with its own enum type,
// so a kind of one table can't be passed to the lookup of another by mistake.
Ref<const MstPlayerSystemTypeParamRecord> GetRecord(
    const MasterTable<MstPlayerSystemTypeParamRecord>& table, MstPlayerSystemTypeEnum systemType)
{
    return FindBy(table, &MstPlayerSystemTypeParamRecord::SystemType, systemType);
}

Ref<const MstStaminaRecord> GetRecord(const MasterTable<MstStaminaRecord>& table, MstStaminaTypeEnum staminaType)
{
    return FindBy(table, &MstStaminaRecord::StaminaType, staminaType);
}

Ref<const MstWeaponMaterialParamRecord> GetRecord(
    const MasterTable<MstWeaponMaterialParamRecord>& table, MstWeaponMaterialEnum materialType)
{
    return FindBy(table, &MstWeaponMaterialParamRecord::MaterialType, materialType);
}

Ref<const MstQuestTypeParamRecord> GetRecord(
    const MasterTable<MstQuestTypeParamRecord>& table, MstQuestTypeEnum questType)
{
    return FindBy(table, &MstQuestTypeParamRecord::QuestType, questType);
}

Ref<const MstDramaSceneTypeParamRecord> GetRecord(
    const MasterTable<MstDramaSceneTypeParamRecord>& table, MstDramaSceneTypeEnum sceneType)
{
    return FindBy(table, &MstDramaSceneTypeParamRecord::SceneType, sceneType);
}

// Weapon materials have a MaterialType as well; the different enum types keep the two overloads
// apart.
Ref<const MstSpiritMaterialRecord> GetRecord(
    const MasterTable<MstSpiritMaterialRecord>& table, MstSpiritMaterialTypeEnum materialType)
{
    return FindBy(table, &MstSpiritMaterialRecord::MaterialType, materialType);
}

Ref<const MstSpiritSystemTypeParamRecord> GetRecord(
    const MasterTable<MstSpiritSystemTypeParamRecord>& table, MstSpiritSystemTypeEnum systemType)
{
    return FindBy(table, &MstSpiritSystemTypeParamRecord::SystemType, systemType);
}

Ref<const MstBondSystemTypeParamRecord> GetRecord(
    const MasterTable<MstBondSystemTypeParamRecord>& table, MstBondSystemTypeEnum systemType)
{
    return FindBy(table, &MstBondSystemTypeParamRecord::SystemType, systemType);
}

// IsUseEventItemParam is true only for Rescue, Escape and WallDefense. This lookup doesn't ask it
// and searches for whatever type it is given.
Ref<const MstEventItemParamRecord> GetRecord(
    const MasterTable<MstEventItemParamRecord>& table, MstEventTypeEnum eventType)
{
    return FindBy(table, &MstEventItemParamRecord::EventType, eventType);
}

} // namespace Shared
