#pragma once
#include "hub/battle/BattleTotalizingData.hpp"
#include "hub/dungeon/DungeonTotalizingData.hpp"
#include "hub/HubBase.hpp"
#include "records/master/event.hpp"
#include "records/protocol/mission.hpp"
#include "records/user/mission.hpp"

#include <vector>

namespace App
{

// What missions count while a quest runs, and the missions themselves. Battles and dungeons add to the totals; these
// move into the counters, which are saved with the run and go out with its report.
class QuestTotals : public virtual HubBase
{
public:
    DungeonTotalizingData& DungeonTotals() { return _dungeonTotals; }
    void AddBattleTotalizingData(BattleTotalizingData battle) { _battleTotals.push_back(std::move(battle)); }
    void ClearQuestTotalizingData();
    std::vector<std::pair<int64_t, int64_t>> GetDamageSumTable() const; // by style, the most damage first

    Ref<Shared::QuestMissionCounter> QuestMissionCounter; // none before the first quest
    void InitQuestMissionCounter(); // for a new quest
    void UpdateQuestMissionCounter(); // takes the totals away, so that nothing counts twice

    struct TutorialMissions
    {
        bool IsAllComplete = true;
        int32_t BeforeReward = 0; // done, and not rewarded yet
    };
    TutorialMissions IsAllCompleteTutorialMission() const;
    int32_t GetMissionBadgeNum() const; // rewards that wait, of all kinds of missions
    List<Ref<const MstCommonEventRecord>> GetDuringLimitedTimeMission() const; // events with missions of their own
    AnswerTo<ProtocolMissionGetRewardByListRequest> SendGetMissionReward(List<Ref<MissionData>> missions);

protected:
    QuestTotals();

private:
    std::vector<BattleTotalizingData> _battleTotals; // since they last moved
    DungeonTotalizingData _dungeonTotals;
};

} // namespace App
