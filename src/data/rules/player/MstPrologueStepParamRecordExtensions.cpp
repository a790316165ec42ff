/*
 * Answers questions about the prologue by walking its rows in the order of their steps, which
 * GetRecordsOrderByStep sorts anew for each call. Progress is told by comparing step values, so
 * the order of the enum is the order of play.
 */
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "records/master/tutorial.hpp"

#include <algorithm>

namespace Shared
{

// Rows without an Id or with the step Invalid are dropped, so the walks below don't meet them.
List<Ref<const MstPrologueStepParamRecord>> GetRecordsOrderByStep(const MasterTable<MstPrologueStepParamRecord>& table)
{
    return Sorted(table.FindAll([](const MstPrologueStepParamRecord& row)
                      { return row.Id > 0 && row.Step != MstPrologueStepEnum::Invalid; }),
        &MstPrologueStepParamRecord::Step);
}

Ref<const MstPrologueStepParamRecord> GetRecord(
    const MasterTable<MstPrologueStepParamRecord>& table, MstPrologueStepEnum step)
{
    return FindBy(table, &MstPrologueStepParamRecord::Step, step);
}

// The step that asks for the name doesn't count itself; the player must be at a later one.
bool IsNameEntered(const MasterTable<MstPrologueStepParamRecord>& table, MstPrologueStepEnum step)
{
    return std::ranges::any_of(
        GetRecordsOrderByStep(table), [step](const auto& row) { return row->NameEntryFlag > 0 && row->Step < step; });
}

// Steps without a row are skipped. Invalid after the last one.
MstPrologueStepEnum GetNextStep(const MasterTable<MstPrologueStepParamRecord>& table, MstPrologueStepEnum step)
{
    for (const auto& row : GetRecordsOrderByStep(table))
        if (row->Step > step)
            return row->Step;
    return MstPrologueStepEnum::Invalid;
}

// Includes the given step. A keyword that several steps name is kept once, at its first place.
List<int64_t> GetKeywordIds(const MasterTable<MstPrologueStepParamRecord>& table, MstPrologueStepEnum step)
{
    List<int64_t> ids = List<int64_t>::Empty();
    for (const auto& row : GetRecordsOrderByStep(table))
        if (row->Step <= step && row->KeywordId > 0 && std::find(ids.begin(), ids.end(), row->KeywordId) == ids.end())
            ids.push_back(row->KeywordId);
    return ids;
}

List<Ref<const MstPrologueStepRewardSetRecord>> GetPrologueStepRewardSetRecords(
    const MasterdataAccessor& master, MstPrologueStepEnum step)
{
    const auto rewardTable = master.Get<MstPrologueStepRewardSetRecord>();
    auto rewards = List<Ref<const MstPrologueStepRewardSetRecord>>::Empty();
    // Rewards follow the order of the steps, and within one step that of the reward table. Their
    // Id is that of the step's row.
    for (const auto& row : GetRecordsOrderByStep(master.Get<MstPrologueStepParamRecord>()))
        if (row->Step <= step)
            for (const auto& reward : rewardTable)
                if (reward.Id == row->Id)
                    rewards.push_back(rewardTable.Of(reward));
    return rewards;
}

} // namespace Shared
