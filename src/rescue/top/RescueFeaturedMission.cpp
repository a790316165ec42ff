/*
 * Choose walks the player's rescue missions and keeps the one with the highest display priority.
 * Setup shows its text, count, gauge and first reward, or hides the panel when nothing qualifies.
 * Both look the step up with the same keys, so Setup can read the step of a chosen mission without
 * another check.
 */
#include "rescue/top/RescueFeaturedMission.hpp"

#include "base/Format.hpp"
#include "data/queries/mission/MstMissionSetRecordExtensions.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "hub/HubBase.hpp"
#include "records/master/item.hpp"
#include "records/master/rescue.hpp"
#include "records/user/mission.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RescueFeaturedMission)

Ref<MissionData> RescueFeaturedMission::Choose(int64_t rescueId)
{
    Ref<MissionData> best;
    int64_t bestPriority = 0;
    for (const auto& mission : Hub()->User().RescueMissions)
    {
        const auto row = Master().Get<MstRescueMissionRecord>().Get(mission->MissionId);
        const auto step = GetMissionSetRecord(
            Master().Get<MstRescueMissionSetRecord>(), rescueId, mission->MissionId, mission->NowMissionSubId);
        if (mission->EventId != rescueId || mission->State != MissionState::AWAKING || !row || row->TopDisplay <= 0
            || !step)
            continue;
        // The same mission can be present in several steps; they share one priority, so the
        // comparison below would keep whichever came first. This lets the lower step replace it:
        // step 3 gives way to step 2.
        const bool isEarlier =
            best && best->MissionId == mission->MissionId && mission->NowMissionSubId < best->NowMissionSubId;
        // A tie keeps the earlier entry: with priorities 5, 5 and 8 the first stays until the 8
        // comes.
        if (best && !isEarlier && row->TopDisplayPriority <= bestPriority)
            continue;
        best = mission;
        bestPriority = row->TopDisplayPriority;
    }
    return best;
}

void RescueFeaturedMission::Setup(int64_t rescueId)
{
    const auto mission = Choose(rescueId);
    UIUtil::SetDisplay(_root, bool(mission));
    if (!mission)
        return;
    const auto step = GetMissionSetRecord(
        Master().Get<MstRescueMissionSetRecord>(), rescueId, mission->MissionId, mission->NowMissionSubId);
    UIUtil::SetText(_textTitle, Format(step->Text, {step->ClearCount}));
    UIUtil::SetText(_textNumerator, std::to_string(mission->Count));
    UIUtil::SetText(_textDenominator, Format("/{0}", {step->ClearCount}));
    UIUtil::SetGaugeValue(_gauge, float(mission->Count) / float(step->ClearCount));

    const auto rewards = GetRewardRecords(step, Master());
    const auto item = rewards.empty() ? nullptr : CreateItemModel(rewards.front());
    UIUtil::SetDisplay(_iconReward, bool(item));
    if (item)
        _iconReward->Initialize(item);
}

} // namespace App
