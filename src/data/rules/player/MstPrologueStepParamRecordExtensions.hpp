// The first play, step by step, and what the player has earned up to one of its steps.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/tutorial_names.hpp"

namespace Shared
{

List<Ref<const MstPrologueStepParamRecord>> GetRecordsOrderByStep(const MasterTable<MstPrologueStepParamRecord>& table);
Ref<const MstPrologueStepParamRecord> GetRecord(
    const MasterTable<MstPrologueStepParamRecord>& table, MstPrologueStepEnum step);
// Whether the player has been past the step that asks for a name.
bool IsNameEntered(const MasterTable<MstPrologueStepParamRecord>& table, MstPrologueStepEnum step);
MstPrologueStepEnum GetNextStep(const MasterTable<MstPrologueStepParamRecord>& table, MstPrologueStepEnum step);

List<int64_t> GetKeywordIds(const MasterTable<MstPrologueStepParamRecord>& table, MstPrologueStepEnum step);
List<Ref<const MstPrologueStepRewardSetRecord>> GetPrologueStepRewardSetRecords(
    const MasterdataAccessor& master, MstPrologueStepEnum step);

} // namespace Shared
