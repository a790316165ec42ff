/*
 * Reads the rows that tune a dungeon's field: area effects, kinds of items, values for actions and
 * the signs for level differences. For a sign, GetDiffLvRecords filters and sorts the candidates,
 * and GetBuffLvRecord returns the first that IsConditionOk accepts.
 */
#include "data/queries/dungeon/MstDungeonParamRecordExtensions.hpp"

#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"

namespace App
{

Ref<const MstDungeonAreaEffectParamRecord> GetRecord(
    const MasterTable<MstDungeonAreaEffectParamRecord>& table, MstDungeonAreaEffectEnum areaEffect)
{
    return FindBy(table, &MstDungeonAreaEffectParamRecord::EffectType, areaEffect);
}

// The buff is tested first, so it wins if both ids are the same. With a buff of 5 for element 1
// and a debuff of -3 for element 2, element 1 gets 5, element 2 gets -3 and element 3 gets 0.
// DebuffAddLv is returned as stored, so its sign has to be in the data.
int32_t GetAddLv(const MstDungeonAreaEffectParamRecord* areaEffect, int64_t ownMagicAttributionId)
{
    if (!areaEffect)
        return 0;
    if (ownMagicAttributionId == areaEffect->BuffMagicAttributionId)
        return areaEffect->BuffAddLv;
    return ownMagicAttributionId == areaEffect->DebuffMagicAttributionId ? areaEffect->DebuffAddLv : 0;
}

bool IsEnemyHide(const MstDungeonAreaEffectParamRecord* areaEffect) { return areaEffect && areaEffect->EnemyHide > 0; }

Ref<const MstDungeonItemKindParamRecord> GetRecord(
    const MasterTable<MstDungeonItemKindParamRecord>& table, MstDungeonItemKindEnum itemKind)
{
    return FindBy(table, &MstDungeonItemKindParamRecord::Kind, itemKind);
}

int32_t GetParamValue(const MasterTable<MstDungeonActionParamRecord>& table, MstDungeonActionParamCategoryEnum category,
    MstDungeonActionParamTypeEnum type)
{
    return FieldOf(table.Find([&](const auto& row) { return row.Category == category && row.Type == type; }),
        &MstDungeonActionParamRecord::ParamValue);
}

List<Ref<const MstDungeonCharaStatusTypeParamRecord>> GetDiffLvRecords(
    const MasterTable<MstDungeonCharaStatusTypeParamRecord>& table)
{
    // The order by Priority decides the result of GetBuffLvRecord, which stops at the first match.
    return Sorted(
        FindAllBy(table, &MstDungeonCharaStatusTypeParamRecord::StatusType, MstDungeonCharaStatusTypeEnum::DiffLv),
        &MstDungeonCharaStatusTypeParamRecord::Priority);
}

Ref<const MstDungeonCharaStatusTypeParamRecord> GetBuffLvRecord(
    const MasterTable<MstDungeonCharaStatusTypeParamRecord>& table, int32_t diffLv)
{
    // A sign with condition None fits any difference, so signs sorted behind it are never reached.
    for (auto& sign : GetDiffLvRecords(table))
        if (IsConditionOk(sign, diffLv))
            return sign;
    return nullptr;
}

bool IsConditionOk(const MstDungeonCharaStatusTypeParamRecord* sign, int32_t targetValue)
{
    // With None the expression is not evaluated and ConditionValue plays no part.
    return sign
        && (sign->ConditionType == MstDungeonCharaStatusConditionTypeEnum::None
            || IsOk(sign->Expression, targetValue, sign->ConditionValue));
}

} // namespace App
