// The small tables that have one row for each kind of something. The first row counts; none for a kind without one.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/chara_names.hpp"
#include "records/master/common_names.hpp"
#include "records/master/drama_names.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/event_names.hpp"
#include "records/master/item_names.hpp"
#include "records/master/message_ids_names.hpp"
#include "records/master/player_names.hpp"
#include "records/master/quest_names.hpp"
#include "records/master/settings_names.hpp"
#include "records/master/spirit_names.hpp"
#include "records/master/text_names.hpp"
#include "records/master/weapon_names.hpp"

namespace Shared
{

// The GetRecord overloads differ only in the types of table and enum, which have to belong
// together: a table with another table's enum doesn't compile. Check the result for null before
// reading a field.
Ref<const MstAbilityEffectParamRecord> GetRecord(
    const MasterTable<MstAbilityEffectParamRecord>& table, MstAbilityEffectEnum effect);
Ref<const MstBasicItemIdParamRecord> GetRecord(
    const MasterTable<MstBasicItemIdParamRecord>& table, MstBasicItemIdEnum basicItemId);
// Not reachable as GetRecord. Call it when the whole row is needed, or when a missing row must be
// told from a number of 0.
Ref<const MstBattleSystemTypeParamRecord> GetBattleSystemTypeParamRecord(
    const MasterTable<MstBattleSystemTypeParamRecord>& table, MstBattleSystemTypeEnum systemType);
// Takes the master data rather than a table and picks the table itself. A row holding 0 and a
// missing row look the same to the caller.
int64_t GetSystemParam(const MasterdataAccessor& master, MstBattleSystemTypeEnum systemType); // its number, or 0
Ref<const MstCommonSettingParamRecord> GetRecord(
    const MasterTable<MstCommonSettingParamRecord>& table, MstCommonSettingTypeEnum settingType);
Ref<const MstDungeonItemParamRecord> GetRecord(
    const MasterTable<MstDungeonItemParamRecord>& table, MstDungeonItemEnum itemType);
// Searches by the kind of message and returns the whole row, not the text alone.
Ref<const MstMessageRecord> GetRecord(const MasterTable<MstMessageRecord>& table, MstMessageTypeEnum type);
Ref<const MstPlayerSystemTypeParamRecord> GetRecord(
    const MasterTable<MstPlayerSystemTypeParamRecord>& table, MstPlayerSystemTypeEnum systemType);
Ref<const MstStaminaRecord> GetRecord(const MasterTable<MstStaminaRecord>& table, MstStaminaTypeEnum staminaType);
Ref<const MstWeaponMaterialParamRecord> GetRecord(
    const MasterTable<MstWeaponMaterialParamRecord>& table, MstWeaponMaterialEnum materialType);
Ref<const MstQuestTypeParamRecord> GetRecord(
    const MasterTable<MstQuestTypeParamRecord>& table, MstQuestTypeEnum questType);
Ref<const MstDramaSceneTypeParamRecord> GetRecord(
    const MasterTable<MstDramaSceneTypeParamRecord>& table, MstDramaSceneTypeEnum sceneType);
Ref<const MstSpiritMaterialRecord> GetRecord(
    const MasterTable<MstSpiritMaterialRecord>& table, MstSpiritMaterialTypeEnum materialType);
Ref<const MstSpiritSystemTypeParamRecord> GetRecord(
    const MasterTable<MstSpiritSystemTypeParamRecord>& table, MstSpiritSystemTypeEnum systemType);
// The key is the kind of setting, not a character or a layer.
Ref<const MstBondSystemTypeParamRecord> GetRecord(
    const MasterTable<MstBondSystemTypeParamRecord>& table, MstBondSystemTypeEnum systemType);
// The key is the kind of event, not a single event, so two events of the same kind get the same
// row.
Ref<const MstEventItemParamRecord> GetRecord(
    const MasterTable<MstEventItemParamRecord>& table, MstEventTypeEnum eventType);

} // namespace Shared
