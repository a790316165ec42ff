// How the field of a dungeon is tuned.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterTable.hpp"
#include "records/master/dungeon_names.hpp"

namespace App
{

Ref<const MstDungeonAreaEffectParamRecord> GetRecord(
    const MasterTable<MstDungeonAreaEffectParamRecord>& table, MstDungeonAreaEffectEnum areaEffect);
// Levels that a character of this element gains or loses there.
int32_t GetAddLv(const MstDungeonAreaEffectParamRecord* areaEffect, int64_t ownMagicAttributionId);
bool IsEnemyHide(const MstDungeonAreaEffectParamRecord* areaEffect);

Ref<const MstDungeonItemKindParamRecord> GetRecord(
    const MasterTable<MstDungeonItemKindParamRecord>& table, MstDungeonItemKindEnum itemKind);
int32_t GetParamValue(const MasterTable<MstDungeonActionParamRecord>& table, MstDungeonActionParamCategoryEnum category,
    MstDungeonActionParamTypeEnum type); // hundredths

// ---- the sign over an enemy that tells how its level compares; the first that fits counts

List<Ref<const MstDungeonCharaStatusTypeParamRecord>> GetDiffLvRecords(
    const MasterTable<MstDungeonCharaStatusTypeParamRecord>& table);
Ref<const MstDungeonCharaStatusTypeParamRecord> GetBuffLvRecord(
    const MasterTable<MstDungeonCharaStatusTypeParamRecord>& table, int32_t diffLv);
bool IsConditionOk(const MstDungeonCharaStatusTypeParamRecord* sign, int32_t targetValue);

} // namespace App
