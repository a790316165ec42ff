/*
 * Picks the row of an effect table that fits what happened, and looks up node names and paths by
 * id. The type of the table selects the GetRecord overload, and each overload compares all the
 * keys it is given for equality.
 */
#include "data/queries/battle/MstBattleVfxRecordExtensions.hpp"

#include "data/queries/motion/MstMotionRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/QueryContext.hpp"

namespace App
{

Ref<const MstBattleCharaStatusVfxRecord> GetRecord(const MasterTable<MstBattleCharaStatusVfxRecord>& table,
    MstBattleCharaStatusTypeEnum statusType, MstStatusAilmentEnum ailment, MstBattleVfxSizeEnum size)
{
    return table.Find([&](const auto& row)
        { return row.StatusType == statusType && row.StatusAilment == ailment && row.Size == size; });
}

Ref<const MstBattleCommonVfxRecord> GetRecord(
    const MasterTable<MstBattleCommonVfxRecord>& table, MstBattleCommonVfxTypeEnum vfxType)
{
    return FindBy(table, &MstBattleCommonVfxRecord::VfxType, vfxType);
}

Ref<const MstBattleHitVfxRecord> GetRecord(
    const MasterTable<MstBattleHitVfxRecord>& table, MstBattleHitTypeEnum hitType, MstAttributionEnum attribution)
{
    // Hit type and attribution must both match in one row; there is no second try with another
    // attribution when that row is missing.
    return table.Find([&](const auto& row) { return row.HitType == hitType && row.Attribution == attribution; });
}

Ref<const MstDungeonCharaCommonVfxRecord> GetRecord(
    const MasterTable<MstDungeonCharaCommonVfxRecord>& table, MstDungeonCharaCommonVfxTypeEnum vfxType)
{
    return FindBy(table, &MstDungeonCharaCommonVfxRecord::VfxType, vfxType);
}

Text GetVfxNodeName(int64_t nodeId, const MasterdataAccessor& master)
{
    // Node ids are looked up in the table of character nodes, so an id from another node table
    // doesn't belong here.
    return GetNodeName(master.Get<MstModelNodeCharaRecord>(), nodeId);
}

std::string GetPath(const MasterTable<MstVfxRecord>& table, int64_t vfxId)
{
    return FieldOf(table.Get(vfxId), &MstVfxRecord::Path);
}

} // namespace App
