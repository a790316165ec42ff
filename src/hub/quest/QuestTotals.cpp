/*
 * Gathers what battles and dungeons count during a quest and answers questions about missions.
 * Totals pile up in _battleTotals and _dungeonTotals until UpdateQuestMissionCounter adds them to
 * QuestMissionCounter and clears them. The damage table is built from the battle totals alone, so
 * it has to be read before they are moved or cleared. The mission methods don't touch these
 * totals; they read the user data and the master records.
 */
#include "hub/quest/QuestTotals.hpp"

#include "data/queries/event/MstCommonEventRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/mission.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Keys that keyOf maps to the same value add up, and a key that is new to the counter starts at 0.
// Two members of style 7 with counts 2 and 3 give 5 under 7.
template <class Totals, class KeyOf>
void AddTo(Map<int64_t, int32_t>& counter, const Totals& totals, KeyOf keyOf)
{
    for (const auto& [key, count] : totals)
        counter[keyOf(key)] += count;
}

constexpr auto Itself = [](int64_t key) { return key; };
constexpr auto StyleOf = [](const BattleTotalizingData::Member& member) { return member.first; };

} // namespace

QuestTotals::QuestTotals()
{
    _onClearWorkData.Add({this, [this]
        {
            // The counter goes along with the totals, so that the next session doesn't carry on
            // counting where the last one stopped.
            QuestMissionCounter = nullptr;
            ClearQuestTotalizingData();
        }});
}

void QuestTotals::ClearQuestTotalizingData()
{
    _battleTotals.clear();
    _dungeonTotals.Clear();
}

void QuestTotals::InitQuestMissionCounter()
{
    using Counts = Map<int64_t, int32_t>;
    // A new object, not a reset one: whoever still holds the old counter, such as a request, keeps
    // its numbers.
    QuestMissionCounter = MakeRef<Shared::QuestMissionCounter>();
    QuestMissionCounter->ChainCountList = QuestMissionCounter->StyleOverDriveCountList = Counts::Empty();
    QuestMissionCounter->SpiritMaterialCountList = QuestMissionCounter->BlackAlternativeDestroyList = Counts::Empty();
}

void QuestTotals::UpdateQuestMissionCounter()
{
    // Makes the call valid at any time, also when no quest has set up a counter.
    if (!QuestMissionCounter)
        InitQuestMissionCounter();
    Shared::QuestMissionCounter& counter = *QuestMissionCounter;
    counter.FirstAttack += _dungeonTotals.FirstAttackNum;
    counter.Dash += _dungeonTotals.DashNum;
    counter.AutoRun += _dungeonTotals.AutoRunNum;
    counter.HealItemCount += _dungeonTotals.GetHealItemNum;
    counter.GoldCount += _dungeonTotals.GetGold;
    counter.RareEnemyDestroy += _dungeonTotals.RareEnemyDestoryNum;
    // Set, not added, unlike the counts around it: after moves with 500 and 700 it is 700, not
    // 1200.
    counter.BattlePower = _dungeonTotals.BattlePower;
    AddTo(counter.SpiritMaterialCountList, _dungeonTotals.SpiritMaterialTable, Itself);
    AddTo(counter.BlackAlternativeDestroyList, _dungeonTotals.BlackAlternativeDestroyTable, Itself);
    for (const BattleTotalizingData& battle : _battleTotals)
    {
        AddTo(counter.ChainCountList, battle.ChainCount, Itself);
        AddTo(counter.StyleOverDriveCountList, battle.OverDriveCount, StyleOf);
    }
    ClearQuestTotalizingData();
}

std::vector<std::pair<int64_t, int64_t>> QuestTotals::GetDamageSumTable() const
{
    std::vector<std::pair<int64_t, int64_t>> sums;
    for (const BattleTotalizingData& battle : _battleTotals)
        for (const auto& [member, damage] : battle.DamageDictionary)
        {
            // Searching a vector keeps the styles in the order in which they first appear, which
            // decides between equal sums below.
            auto sum = std::ranges::find(sums, member.first, [](const auto& entry) { return entry.first; });
            if (sum == sums.end())
                sum = sums.insert(sum, {member.first, 0});
            sum->second += damage.GetDamageSum();
        }
    // Stable, so equal sums stay in that order. If style 7 does 100 and 50 in two battles and
    // style 9 does 120, the table is (7, 150), (9, 120).
    std::ranges::stable_sort(sums, std::greater(), [](const auto& entry) { return entry.second; });
    return sums;
}

// ---- missions

QuestTotals::TutorialMissions QuestTotals::IsAllCompleteTutorialMission() const
{
    TutorialMissions missions;
    for (const MstMissionRecord& row : Master().Get<MstMissionRecord>())
    {
        const auto mission =
            row.MissionCategory == MstMissionCategoryEnum::TUTORIAL ? GetMissionData(&User(), row.Id) : nullptr;
        // A mission the player has no data for doesn't stand in the way of completion, and neither
        // does one of another category.
        if (!mission || mission->State == MissionState::COMPLETE)
            continue;
        missions.IsAllComplete = false;
        // Adds 1 or 0. A mission that waits for its reward counts here and also keeps
        // IsAllComplete false until it is COMPLETE.
        missions.BeforeReward += mission->State == MissionState::BEFORE_REWARD;
    }
    return missions;
}

int32_t QuestTotals::GetMissionBadgeNum() const
{
    const UserData& user = User();
    int32_t count = 0;
    for (const auto* missions : {&user.Missions, &user.RescueMissions, &user.EscapeMissions, &user.WalldefenseMissions,
             &user.CommonEventMissions})
        count += int32_t(std::ranges::count(
            *missions, MissionState::BEFORE_REWARD, [](const auto& mission) { return mission->State; }));
    return count;
}

List<Ref<const MstCommonEventRecord>> QuestTotals::GetDuringLimitedTimeMission() const
{
    auto events = GetOpenRecords();
    // Of the open events, those without a mission are dropped; the list may end up empty.
    std::erase_if(events, [](const auto& event) { return !ExistsMission(event, Master()); });
    return events;
}

AnswerTo<ProtocolMissionGetRewardByListRequest> QuestTotals::SendGetMissionReward(List<Ref<MissionData>> missions)
{
    ProtocolMissionGetRewardByListRequest request;
    request.TargetMissionDatas = std::move(missions);
    return Ask(std::move(request));
}

} // namespace App
