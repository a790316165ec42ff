/*
 * Looks up tutorials and locked functions by their enum value, and the conditions attached to
 * each. Both kinds of condition are reached through a CondSetId on the parameter record and pass
 * through WithoutRowZero, so rows without a positive id never reach a caller. GetEndQuestIds
 * builds on the filtered tutorial conditions. Two small readers for party support items stand at
 * the end.
 */
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/mission.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

namespace
{

// Takes the list by value, so the rows are erased from its own copy and the caller's list stays as
// it was.
template <class T>
List<Ref<const T>> WithoutRowZero(List<Ref<const T>> rows)
{
    std::erase_if(rows, [](const auto& row) { return row->Id <= 0; });
    return rows;
}

} // namespace

// The name test also turns away numbers that were cast to the enum but have no name in it.
bool IsValid(MstTutorialTypeEnum type) { return type != MstTutorialTypeEnum::Invalid && !NameOf(type).empty(); }

Ref<const MstTutorialParamRecord> GetRecord(const MasterTable<MstTutorialParamRecord>& table, MstTutorialTypeEnum type)
{
    return FindBy(table, &MstTutorialParamRecord::TutorialType, type);
}

List<Ref<const MstTutorialParamRecord>> GetPrioritySortRecords(
    const MasterTable<MstTutorialParamRecord>& table, MstTutorialSceneTypeEnum sceneType)
{
    const auto tutorials = FindAllBy(table, &MstTutorialParamRecord::SceneType, sceneType);
    // The less important key is sorted first, so this needs Sorted to keep the order of equal
    // elements. Ids 5, 2 and 3 with priorities 1, 2 and 1 become 2, 3, 5 and then 3, 5, 2.
    return Sorted(Sorted(tutorials, &MstTutorialParamRecord::Id), &MstTutorialParamRecord::Priority);
}

List<Ref<const MstTutorialConditionRecord>> GetConditionRecords(
    const MstTutorialParamRecord* tutorial, const MasterdataAccessor& master)
{
    return WithoutRowZero(
        master.Get<MstTutorialConditionRecord>().GetSet(FieldOf(tutorial, &MstTutorialParamRecord::CondSetId)));
}

List<int64_t> GetEndQuestIds(const MstTutorialParamRecord* tutorial, const MasterdataAccessor& master)
{
    List<int64_t> ids = List<int64_t>::Empty();
    // Conditions that name no quest are skipped, while a quest named by two conditions appears
    // twice.
    for (const auto& condition : GetConditionRecords(tutorial, master))
        if (condition->EndQuestId > 0)
            ids.push_back(condition->EndQuestId);
    return ids;
}

MstTutorialDataTypeEnum GetDataType(MstTutorialTypeEnum type, const MasterdataAccessor& master)
{
    return FieldOf(GetRecord(master.Get<MstTutorialParamRecord>(), type), &MstTutorialParamRecord::DataType);
}

std::string GetDataPath(MstTutorialTypeEnum type, const MasterdataAccessor& master)
{
    return FieldOf(GetRecord(master.Get<MstTutorialParamRecord>(), type), &MstTutorialParamRecord::DataPath);
}

Ref<const MstTutorialMessageParamRecord> GetRecord(
    const MasterTable<MstTutorialMessageParamRecord>& table, MstTutorialMessageTypeEnum type)
{
    return FindBy(table, &MstTutorialMessageParamRecord::MsgType, type);
}

List<Ref<const MstLockConditionRecord>> GetConditionRecords(
    const MasterdataAccessor& master, MstLockFunctionEnum function)
{
    const auto lock = FindBy(master.Get<MstLockFunctionParamRecord>(), &MstLockFunctionParamRecord::Function, function);
    // An unknown function gives the same empty list as a lock without conditions, so callers can't
    // tell the two apart.
    if (!lock)
        return List<Ref<const MstLockConditionRecord>>::Empty();
    return Sorted(
        WithoutRowZero(master.Get<MstLockConditionRecord>().GetSet(lock->CondSetId)), &MstLockConditionRecord::SubId);
}

std::string GetDisplayName(const MasterTable<MstItemPartySupportRecord>& table, int64_t itemId)
{
    return FieldOf(table.Get(itemId), &MstItemPartySupportRecord::DisplayName);
}

FixedValueInt64 GetHpRecoveryRate(const MstItemPartySupportRecord* item)
{
    if (!item || item->SupportType != MstItemPartySupportTypeEnum::HpRecovery)
        return 0;
    // ParamValue is in hundredths: 150 becomes 1.5. Other support types may use the same column,
    // so the type is checked before it is read as a rate.
    return FixedValueInt64::OfHundredths(item->ParamValue);
}

} // namespace App
