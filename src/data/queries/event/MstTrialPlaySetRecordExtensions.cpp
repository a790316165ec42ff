/*
 * Finds the trial plays a player can still go on with, by setting the stored step of each open set
 * against the highest step in the master table. The filtered list of sets is the base: the next
 * steps, the earliest end and the style to show derive from it, so a change to its filter reaches
 * them too. Progress is read here, not written.
 */
#include "data/queries/event/MstTrialPlaySetRecordExtensions.hpp"

#include "data/rules/common/Sorted.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/gacha.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace App
{

List<Ref<const MstTrialPlaySetRecord>> GetPlayableTrialPlaySetRecords(const QueryContext& context)
{
    const auto open = context.Master.Get<MstTrialPlaySetRecord>().FindAll(
        [&](const auto& trialPlay)
        {
            if (trialPlay.Id <= 0 || !context.IsWithinPeriod(trialPlay.Start, trialPlay.End))
                return false;
            const auto played = GetTrialPlayData(context.User(), trialPlay.Id);
            return !played || played->TrialPlayStep != GetMaxStep(&trialPlay, context);
        });
    // The first sort by Id settles ties between equal End times, which relies on Sorted keeping
    // equal rows in place.
    return Sorted(Sorted(open, &MstTrialPlaySetRecord::Id), &MstTrialPlaySetRecord::End);
}

List<Ref<const MstTrialPlayRecord>> GetPlayableTrialPlayRecord(const QueryContext& context)
{
    auto steps = List<Ref<const MstTrialPlayRecord>>::Empty();
    for (const auto& trialPlay : GetPlayableTrialPlaySetRecords(context))
    {
        const auto played = GetTrialPlayData(context.User(), trialPlay->Id);
        // The stored step is the last one done, so 2 asks for step 3; a set not yet begun has no
        // stored data and asks for step 1.
        const int64_t next = FieldOf(played, &TrialPlayData::TrialPlayStep) + 1;
        auto step = context.Master.Get<MstTrialPlayRecord>().Find(
            [&](const auto& row) { return row.Id == trialPlay->Id && row.Step == next; });
        if (step)
            steps.push_back(std::move(step));
    }
    return steps;
}

Time GetPlayableTrialPlayEarliestTime(const QueryContext& context)
{
    Time earliest = MakeTime(9999, 12, 31, 23, 59, 59);
    // A set whose next step has no row does not count towards the time.
    for (const auto& step : GetPlayableTrialPlayRecord(context))
        if (const auto trialPlay = context.Master.Get<MstTrialPlaySetRecord>().Get(step->Id))
            earliest = std::min(earliest, trialPlay->End);
    return earliest;
}

int64_t GetDisplayStyleId(const QueryContext& context)
{
    const auto trialPlays = GetPlayableTrialPlaySetRecords(context);
    return trialPlays.empty() ? 0 : trialPlays.front()->StyleId;
}

int64_t GetMaxStep(const MstTrialPlaySetRecord* trialPlay, const MasterdataAccessor& master)
{
    // Stays 0 for a null set or one without steps.
    int64_t last = 0;
    if (trialPlay)
        for (const auto& step : master.Get<MstTrialPlayRecord>().Each(trialPlay->Id))
            last = std::max(last, step.Step);
    return last;
}

} // namespace App
