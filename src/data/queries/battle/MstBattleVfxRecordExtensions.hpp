// Which visual effect plays for what happens to somebody, and where on them: GetVfxId(GetRecord(table, …)).
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/Maths.hpp"
#include "records/master/battle.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/model_names.hpp"

#include <algorithm>

namespace App
{

// None when no row fits; another size doesn't stand in.
Ref<const MstBattleCharaStatusVfxRecord> GetRecord(const MasterTable<MstBattleCharaStatusVfxRecord>& table,
    MstBattleCharaStatusTypeEnum statusType, MstStatusAilmentEnum ailment, MstBattleVfxSizeEnum size);
Ref<const MstBattleCommonVfxRecord> GetRecord(
    const MasterTable<MstBattleCommonVfxRecord>& table, MstBattleCommonVfxTypeEnum vfxType);
Ref<const MstBattleHitVfxRecord> GetRecord(
    const MasterTable<MstBattleHitVfxRecord>& table, MstBattleHitTypeEnum hitType, MstAttributionEnum attribution);
Ref<const MstDungeonCharaCommonVfxRecord> GetRecord(
    const MasterTable<MstDungeonCharaCommonVfxRecord>& table, MstDungeonCharaCommonVfxTypeEnum vfxType);

// Every effect of a table, each once, to be loaded before the battle.
template <class T>
    requires requires(T row) { row.VfxId; }
List<int64_t> GetVfxIds(const MasterTable<T>& table)
{
    auto ids = List<int64_t>::Empty();
    for (const T& row : table)
        if (std::find(ids.begin(), ids.end(), row.VfxId) == ids.end())
            ids.push_back(row.VfxId);
    return ids;
}

// ---- of one row; zero for none

template <class T>
    requires requires(T row) { row.VfxId; }
int64_t GetVfxId(const Ref<const T>& row)
{
    return row ? row->VfxId : 0;
}
template <class T>
    requires requires(T row) { row.PosX; }
Vector3 GetVfxPos(const Ref<const T>& row)
{
    return row ? Vector3(row->PosX, row->PosY, row->PosZ) : Vector3();
}
Text GetVfxNodeName(int64_t nodeId, const MasterdataAccessor& master); // empty when it is missing
template <class T>
    requires requires(T row) { row.Node; }
Text GetVfxNode(const Ref<const T>& row, const MasterdataAccessor& master = MasterdataAccessor::Instance())
{
    return row ? GetVfxNodeName(row->Node, master) : Text(); // absent for no row
}

std::string GetPath(const MasterTable<MstVfxRecord>& table, int64_t vfxId);

} // namespace App
