/*
 * Puts what came of a single story into the forms that others need: a line of text about how it
 * was played, the event sets that unlock further stories, the record of reading it, and the report
 * that joins these last two with the bond targets.
 */
#include "hub/drama/DramaSetting.hpp"

#include "base/Format.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/rules.hpp"

#include <algorithm>

namespace App
{

std::string DramaResult::AnalysisInfo::GetInfoStr() const
{
    return Format("Drama Info Skip:{0} FastForward:{1} Time:{2}",
        {DramaSkip, TextFastForward, int64_t((EndTime - StartTime).Seconds())});
}

bool DramaResult::IsExistDramaEventId(int64_t dramaEventId) const
{
    return std::ranges::find(DramaEvents, dramaEventId) != DramaEvents.end();
}

List<Ref<CalcDramaUnlock::DramaEventSet>> DramaResult::GetDramaEventSets() const
{
    auto sets = List<Ref<CalcDramaUnlock::DramaEventSet>>::Empty();
    if (!DramaEvents.empty())
        sets.push_back(MakeRef<CalcDramaUnlock::DramaEventSet>(
            CalcDramaUnlock::DramaEventSet{.DramaSceneId = DramaSceneId, .DramaEventIds = DramaEvents}));
    return sets;
}

Ref<ReadDramaData> DramaResult::GetReadDramaData() const
{
    return MakeRef<ReadDramaData>(ReadDramaData{
        .DramaSceneId = DramaSceneId, .StillIds = StillIds, .ReadFlags = ChoiceReadData, .Skip = Analysis.DramaSkip});
}

Ref<DramaResultUnit> DramaResult::CreateReport() const
{
    const auto report = MakeRef<DramaResultUnit>();
    report->ReadDramaDatas.push_back(GetReadDramaData());
    // The scene set goes in even if no bond target was named, whereas the event sets stay empty
    // without events. A caller that wants no empty set has to replace it.
    report->SceneSets.push_back(MakeRef<CalcBondTarget::SceneSet>(
        CalcBondTarget::SceneSet{.DramaSceneId = DramaSceneId, .DramaBondTargetIds = BondTargets}));
    report->DramaEventSets = GetDramaEventSets();
    return report;
}

} // namespace App
