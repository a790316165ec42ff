// Tutorials, locked functions and what supports a party.
#pragma once
#include "core/App.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/mission_names.hpp"
#include "records/master/tutorial_names.hpp"

namespace App
{

// Looks at the value alone and not at the table, so a valid type can still be without a record.
bool IsValid(MstTutorialTypeEnum type);
// Overloaded by table: the same name finds a tutorial or a tutorial message, depending on which
// table and enum are passed.
Ref<const MstTutorialParamRecord> GetRecord(const MasterTable<MstTutorialParamRecord>& table, MstTutorialTypeEnum type);
List<Ref<const MstTutorialParamRecord>> GetPrioritySortRecords(
    const MasterTable<MstTutorialParamRecord>& table, MstTutorialSceneTypeEnum sceneType); // by priority, then id
// Ordered only as the set delivers them, unlike the lock conditions below, which are sorted by
// SubId.
List<Ref<const MstTutorialConditionRecord>> GetConditionRecords(
    const MstTutorialParamRecord* tutorial, const MasterdataAccessor& master);
// Empty when no condition names a quest.
List<int64_t> GetEndQuestIds(const MstTutorialParamRecord* tutorial, const MasterdataAccessor& master);
MstTutorialDataTypeEnum GetDataType(
    MstTutorialTypeEnum type, const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetDataPath(MstTutorialTypeEnum type, const MasterdataAccessor& master = MasterdataAccessor::Instance());
Ref<const MstTutorialMessageParamRecord> GetRecord(
    const MasterTable<MstTutorialMessageParamRecord>& table, MstTutorialMessageTypeEnum type);

// The accessor comes first here and last in the tutorial overload.
List<Ref<const MstLockConditionRecord>> GetConditionRecords(
    const MasterdataAccessor& master, MstLockFunctionEnum function);

std::string GetDisplayName(const MasterTable<MstItemPartySupportRecord>& table, int64_t itemId);
// Null is accepted and counts as not healing.
FixedValueInt64 GetHpRecoveryRate(const MstItemPartySupportRecord* item); // 0 for what doesn't heal

} // namespace App
