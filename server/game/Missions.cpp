/*
 * Counts what players do towards their missions and hands out the rewards. MissionsOf joins the
 * design tables into one list of the missions that are on now; counting, fetching and logging in
 * walk that list and find the player's records with FindSame. CountStep raises a record and marks
 * it BEFORE_REWARD, GetReward moves it on to the next step or to COMPLETE, and rewards left too
 * long are sent instead. Records are copied, altered and handed to Command::Change, not edited
 * where they lie. BeginMissions prepares all this at login: it creates missing records and
 * restarts the daily ones.
 */
#include "server/game/Missions.hpp"

#include "data/rules/common/ResCodes.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/CompareRecords.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/mission.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"
#include "records/protocol/mission.hpp"
#include "records/user/item_model.hpp"
#include "records/user/user_data.hpp"
#include "server/game/Items.hpp"
#include "server/game/People.hpp"
#include "server/game/Reached.hpp"

#include <algorithm>
#include <limits>

namespace Server
{

namespace
{

struct Step
{
    // ClearCount is the total at which the step is done; RewardSet is the key of its rows in
    // MstMissionRewardSetRecord.
    int64_t SubId, ClearCount, RewardSet;
};

// A mission that the player can work on, or be rewarded for, now.
struct Mission
{
    List<Ref<MissionData>> UserData::* Held;
    MstEventTypeEnum EventType;
    int64_t EventId, Id;
    MstMissionCategoryEnum Category;
    // With a record for each step, every step counts by itself; otherwise one record moves from
    // step to step and keeps its count. IsCounting is false between an event's End and RewardEnd,
    // when rewards can still be fetched but deeds no longer count.
    bool HasRecordForEachStep, IsCounting;
    MstMissionActionTypeEnum Action;
    int64_t Target, Group; // 0: none
    // MissionsOf sorts them by SubId and drops missions without any, so front() is there for all
    // who take the list from it.
    std::vector<Step> Steps; // by rising counts
};

template <class Row>
Mission MissionOf(const Row& row, List<Ref<MissionData>> UserData::* held, MstEventTypeEnum type, int64_t eventId)
{
    int64_t group = 0;
    if constexpr (requires { row.MissionGroup; })
        group = row.MissionGroup;
    return {held, type, eventId, row.Id, row.MissionCategory, row.SetDisplay != 0, true, row.ActionType,
        row.ActionTarget, group, {}};
}

template <class Event, class Row, class Set>
void AddMissions(std::vector<Mission>& missions, const Command& command, MstEventTypeEnum type,
    List<Ref<MissionData>> UserData::* held)
{
    const auto rows = command.Master().Get<Row>();
    for (const Event& event : command.Master().Get<Event>())
    {
        // An event stays listed until RewardEnd, not End. At RewardEnd itself it is gone here, and
        // SendLateRewards takes over from the same moment.
        if (event.Id < 1 || event.Start > command.Now() || event.RewardEnd <= command.Now())
            continue;
        const size_t first = missions.size();
        for (const Set& step : command.Master().Get<Set>().Each(event.Id))
        {
            // Searches from `first` on, among this event's own missions, so that a mission which
            // two events share is listed once for each.
            auto mission = std::find_if(missions.begin() + std::ptrdiff_t(first), missions.end(),
                [&step](const Mission& one) { return one.Id == step.MissionId; });
            if (mission == missions.end())
            {
                const auto row = rows.Get(step.MissionId);
                if (!row)
                    continue;
                missions.push_back(MissionOf(*row, held, type, event.Id));
                mission = missions.end() - 1;
                mission->IsCounting = command.Now() < event.End;
            }
            mission->Steps.push_back({step.SubId, step.ClearCount, step.RewardSet});
        }
    }
}

std::vector<Mission> MissionsOf(const Command& command)
{
    std::vector<Mission> missions;
    const auto steps = command.Master().Get<MstMissionSetRecord>();
    for (const MstMissionRecord& row : command.Master().Get<MstMissionRecord>())
    {
        // There is no end to check here: a normal mission that has begun stays on.
        if (row.Start > command.Now())
            continue;
        missions.push_back(MissionOf(row, &UserData::Missions, MstEventTypeEnum::Normal, 0));
        for (const MstMissionSetRecord& step : steps.Each(row.Id))
            missions.back().Steps.push_back({step.SubId, step.ClearCount, step.RewardSet});
    }
    AddMissions<MstRescueRecord, MstRescueMissionRecord, MstRescueMissionSetRecord>(
        missions, command, MstEventTypeEnum::Rescue, &UserData::RescueMissions);
    AddMissions<MstEscapeRecord, MstEscapeMissionRecord, MstEscapeMissionSetRecord>(
        missions, command, MstEventTypeEnum::Escape, &UserData::EscapeMissions);
    AddMissions<MstWdRecord, MstWdMissionRecord, MstWdMissionSetRecord>(
        missions, command, MstEventTypeEnum::WallDefense, &UserData::WalldefenseMissions);
    AddMissions<MstCommonEventRecord, MstCommonEventMissionRecord, MstCommonEventMissionSetRecord>(
        missions, command, MstEventTypeEnum::CommonEvent, &UserData::CommonEventMissions);
    for (Mission& mission : missions)
        std::ranges::stable_sort(mission.Steps, {}, &Step::SubId);
    std::erase_if(missions, [](const Mission& mission) { return mission.Steps.empty(); });
    return missions;
}

// As the player begins it.
MissionData BlankOf(const Mission& mission, int64_t subId)
{
    return {.EventTypeEnum = mission.EventType,
        .EventId = mission.EventId,
        .MissionId = mission.Id,
        .NowMissionSubId = subId,
        .SetDisplay = mission.HasRecordForEachStep};
}

int64_t Added(MstMissionActionTypeEnum action, int64_t held, int64_t count)
{
    // These four keep the best value, so 300 after 500 leaves 500. The rest are summed: 5 and 3
    // give 8, and the sum stops at the largest int64_t instead of overflowing.
    const bool isReached = action == MstMissionActionTypeEnum::PartyCombatPower
        || action == MstMissionActionTypeEnum::WdEnemyWeakBossLvDestroy
        || action == MstMissionActionTypeEnum::WdApostleBestDamage
        || action == MstMissionActionTypeEnum::ContributionBestPoint;
    return isReached ? std::max(held, count)
                     : held + std::min(count, std::numeric_limits<int64_t>::max() - held); // the others are gathered
}

void CountStep(Command& command, const Mission& mission, const Step& step, int64_t count)
{
    const MissionData blank = BlankOf(mission, step.SubId);
    const auto held = FindSame(command.User().*mission.Held, blank);
    // A count of 0 is of use too: it creates a record that is missing, and checks the state of an
    // old one again. BeginMissions relies on both.
    const auto record = MakeRef<MissionData>(held ? *held : blank);
    if (record->State == MissionState::COMPLETE)
        return;
    record->Count = Added(mission.Action, record->Count, count);
    // The record's own step decides, not `step`: a mission with one record may be further on than
    // the step it was looked up with.
    const auto now = std::ranges::find(mission.Steps, record->NowMissionSubId, &Step::SubId);
    if (now != mission.Steps.end() && record->Count >= now->ClearCount)
        record->State = MissionState::BEFORE_REWARD;
    if (!held || held->Count != record->Count || held->State != record->State)
        command.Change(mission.Held, record);
}

// Lines of a list that were ticked off before there was the list.
int64_t CountMissed(const Command& command, const std::vector<Mission>& missions, const Mission& list, int64_t subId)
{
    if (list.Action != MstMissionActionTypeEnum::GroupedMissionClearCount)
        return 0;
    // Adds up the steps whose rewards were fetched: those of a record that is COMPLETE, and those
    // before the step where a record stands.
    int64_t missed = 0;
    for (const Mission& mission : missions)
        if (mission.Group && (!list.Target || list.Target == mission.Group))
            missed += std::ranges::count_if(mission.Steps,
                [&](const Step& step)
                {
                    const auto held = FindSame(command.User().*mission.Held, BlankOf(mission, step.SubId));
                    return held && (held->State == MissionState::COMPLETE || step.SubId < held->NowMissionSubId);
                });
    // What the list has counted already comes off: 5 fetched lines and a count of 3 leave 2. More
    // counted than found gives 0, so the count isn't lowered.
    if (const auto held = FindSame(command.User().*list.Held, BlankOf(list, subId)))
        missed -= held->Count;
    return std::max<int64_t>(missed, 0);
}

void GetReward(Command& command, const ProtocolMissionGetRewardByListRequest& request,
    ProtocolMissionGetRewardByListResponse& response)
{
    Gifts gifts;
    const auto missions = MissionsOf(command);
    for (const auto& wish : request.TargetMissionDatas)
    {
        const auto mission = std::ranges::find_if(missions,
            [&wish](const Mission& one)
            {
                return wish && one.Id == wish->MissionId && one.EventId == wish->EventId
                    && one.EventType == wish->EventTypeEnum;
            });
        if (mission == missions.end())
            return command.Refuse("no such chore is on", ResCodeOver);
        // Looked up for each wish, not once for the request, because a wish before this one may
        // have moved the same record on or raised it.
        const auto held = FindSame(command.User().*mission->Held, BlankOf(*mission, wish->NowMissionSubId));
        if (!held || held->State != MissionState::BEFORE_REWARD)
            return command.Refuse("a chore isn't done");
        // The reward is that of the step in the player's record; the step in the request serves
        // for the lookup alone.
        const auto step = std::ranges::find(mission->Steps, held->NowMissionSubId, &Step::SubId);
        if (step == mission->Steps.end())
            return command.Refuse("a chore has no such step");
        for (const auto& row : command.Master().Get<MstMissionRewardSetRecord>().Each(step->RewardSet))
            if (!GiveReward(command, row.RewardId, gifts, EnumTagType::MissionReward, mission->EventId))
                return command.Refuse("a reward can't be given");
        const auto record = MakeRef<MissionData>(*held);
        record->State = MissionState::COMPLETE;
        // The count isn't reset between steps. With steps at 10, 30 and 50 and a count of 35,
        // fetching the first makes the second ready at once; fetching that one leaves the third
        // AWAKING.
        if (const auto next = step + 1; !mission->HasRecordForEachStep && next != mission->Steps.end())
        {
            record->NowMissionSubId = next->SubId;
            record->State = record->Count >= next->ClearCount ? MissionState::BEFORE_REWARD : MissionState::AWAKING;
        }
        // Stored before the counting below, which may concern this very mission: a copy stored
        // afterwards would undo what was counted.
        command.Change(mission->Held, record);
        CountMissions(command, MstMissionActionTypeEnum::MissionCategoryClear, 1, int64_t(mission->Category));
        if (mission->Group)
            CountMissions(command, MstMissionActionTypeEnum::GroupedMissionClearCount, 1, mission->Group);
    }
    response.GetItemModels = gifts;
}

// What was done and not fetched in time is sent.
template <class StepRow>
void SendLateReward(Command& command, const MissionData& held, const StepRow& step, const Text& title)
{
    // Skips steps that weren't reached and those that the record isn't about. With one record,
    // steps before the current one were fetched already: at step 2 with a count of 60, steps 2 and
    // 3 at 30 and 50 are sent, step 1 isn't.
    if (step.ClearCount > held.Count
        || (held.SetDisplay ? step.SubId != held.NowMissionSubId : step.SubId < held.NowMissionSubId))
        return;
    for (const auto& row : command.Master().Get<MstMissionRewardSetRecord>().Each(step.RewardSet))
        SendReward(command, row.RewardId, title, held.EventId);
}

template <class Event, class Set>
void SendLateRewards(Command& command, List<Ref<MissionData>> UserData::* missions)
{
    // Walks a copy, as Change may alter the list on the way.
    for (const auto& held : List<Ref<MissionData>>(command.User().*missions))
    {
        const auto event =
            held->State == MissionState::BEFORE_REWARD ? command.Master().Get<Event>().Get(held->EventId) : nullptr;
        if (!event || command.Now() < event->RewardEnd)
            continue;
        for (const Set& step : command.Master().Get<Set>().Each(event->Id))
            if (step.MissionId == held->MissionId)
                SendLateReward(command, *held, step, event->Title);
        // COMPLETE keeps the next login from sending the rewards again.
        const auto done = MakeRef<MissionData>(*held);
        done->State = MissionState::COMPLETE;
        command.Change(missions, done);
    }
}

void SendLateRewards(Command& command)
{
    SendLateRewards<MstRescueRecord, MstRescueMissionSetRecord>(command, &UserData::RescueMissions);
    SendLateRewards<MstEscapeRecord, MstEscapeMissionSetRecord>(command, &UserData::EscapeMissions);
    SendLateRewards<MstWdRecord, MstWdMissionSetRecord>(command, &UserData::WalldefenseMissions);
    SendLateRewards<MstCommonEventRecord, MstCommonEventMissionSetRecord>(command, &UserData::CommonEventMissions);
}

// A chore of the day begins anew with each of them.
void BeginDay(Command& command, const Mission& mission, const Step& step)
{
    const MissionData blank = BlankOf(mission, step.SubId);
    const auto held = FindSame(command.User().*mission.Held, blank);
    // The old record must be paid out before the blank one replaces it, since its count tells
    // which steps are owed.
    if (held && held->State == MissionState::BEFORE_REWARD)
    {
        for (const Step& done : mission.Steps)
            SendLateReward(command, *held, done, ChoreOfOtherDay.In(command.Game.Language()));
        // Sent rewards count as fetched, once for the record however many steps were sent.
        CountMissions(command, MstMissionActionTypeEnum::MissionCategoryClear, 1, int64_t(mission.Category));
    }
    command.Change(mission.Held, MakeRef<MissionData>(blank));
}

// What a report adds to the one before. A smaller number is all new: the game was closed, and began to count anew.
QuestMissionCounter Since(QuestMissionCounter counter, const QuestMissionCounter& before)
{
    // Each count is judged by itself: 8 after 5 adds 3, while 2 after 5 adds 2.
    const auto subtract = [](auto& count, auto earlier) { count -= count < earlier ? 0 : earlier; };
    using Counter = QuestMissionCounter;
    for (const auto field :
        {&Counter::FirstAttack, &Counter::Dash, &Counter::AutoRun, &Counter::RareEnemyDestroy, &Counter::HealItemCount})
        subtract(counter.*field, before.*field);
    subtract(counter.GoldCount, before.GoldCount);
    for (const auto field : {&Counter::ChainCountList, &Counter::StyleOverDriveCountList,
             &Counter::SpiritMaterialCountList, &Counter::BlackAlternativeDestroyList})
        for (auto& [key, count] : counter.*field)
            if (const auto earlier = (before.*field).find(key); earlier != (before.*field).end())
                subtract(count, earlier->second);
    // BattlePower is left as reported, because PartyCombatPower keeps the highest value and isn't
    // summed.
    return counter;
}

} // namespace

void CountMissions(Command& command, MstMissionActionTypeEnum action, int64_t count, int64_t target)
{
    if (count < 1)
        return;
    for (const Mission& mission : MissionsOf(command))
    {
        if (mission.Action != action || !mission.IsCounting || (mission.Target && mission.Target != target))
            continue;
        // One record gets the count once, looked up by the first step; separate records each get
        // the whole of it.
        if (!mission.HasRecordForEachStep)
            CountStep(command, mission, mission.Steps.front(), count);
        else
            for (const Step& step : mission.Steps)
                CountStep(command, mission, step, count);
    }
}

void CountReached(Command& command)
{
    for (const Mission& mission : MissionsOf(command))
    {
        const auto reached =
            mission.IsCounting ? GetReached(command, mission.Action, mission.Target, mission.EventId) : std::nullopt;
        for (const Step& step : mission.Steps)
        {
            const auto held = FindSame(command.User().*mission.Held, BlankOf(mission, step.SubId));
            // CountStep adds, so it is given the difference: 7 reached and 3 held adds 4. An empty
            // `reached` compares as smaller than any number and adds nothing, and a value that has
            // fallen since leaves the count as it is.
            if (reached > (held ? held->Count : 0))
                CountStep(command, mission, step, *reached - (held ? held->Count : 0));
            if (!mission.HasRecordForEachStep)
                break;
        }
    }
}

void CountMissions(Command& command, const Ref<QuestMissionCounter>& counter)
{
    if (!counter)
        return;
    const auto run = command.Account->Run;
    const QuestMissionCounter fresh = Since(*counter, run && run->Counted ? *run->Counted : QuestMissionCounter());
    // Keeps the whole report, not the difference, as the next one starts from the beginning again.
    // It must follow Since, which would otherwise subtract the report from itself.
    if (run)
        run->Counted = counter;
    using enum MstMissionActionTypeEnum;
    const auto sum = [](const Map<int64_t, int32_t>& counts)
    {
        int64_t total = 0;
        for (const auto& [key, count] : counts)
            total += std::max(count, 0);
        return total;
    };
    for (const auto& [action, count] : {std::pair<MstMissionActionTypeEnum, int64_t>(FirstAttack, fresh.FirstAttack),
             {Dash, fresh.Dash}, {AutoRun, fresh.AutoRun}, {RareEnemyDestroy, fresh.RareEnemyDestroy},
             {GetDungeonHealtemBottom, fresh.HealItemCount}, {GetDungeonGold, fresh.GoldCount},
             {GetDungeonSpiritMaterial, sum(fresh.SpiritMaterialCountList)},
             {OverDriveCount, sum(fresh.StyleOverDriveCountList)},
             {BlackAlternativeDestroy, sum(fresh.BlackAlternativeDestroyList)}, {PartyCombatPower, fresh.BattlePower}})
        CountMissions(command, action, count);
    // A long chain counts for the shorter lengths too. With two chains of 10 blows and one of 30,
    // the row for 10 gets 3 and the row for 30 gets 1; the row's Id is the target that missions
    // name.
    for (const auto& length : command.Master().Get<MstMissionChainSettingRecord>())
    {
        int64_t chains = 0;
        for (const auto& [blows, count] : fresh.ChainCountList)
            chains += blows >= length.ChainCount ? std::max(count, 0) : 0;
        CountMissions(command, NChainCount, chains, length.Id);
    }
}

Ref<ActivityData> HearOfFriend(Command& command, MstEventTypeEnum eventType, int64_t eventId)
{
    // One entry for each finished step of each friend, so those who have done more are more likely
    // to be drawn.
    std::vector<ActivityData> news;
    const auto missions = MissionsOf(command);
    for (const auto& known : command.User().Friends)
    {
        const auto profile = GetProfileOf(command.Game, known->FriendId);
        const auto account = command.Game.Accounts().FindByUserId(known->FriendId);
        const auto isDone = [&account](const Mission& mission, const Step& step)
        {
            if (!account)
                return true; // neighbours have all the time
            // Done means reached, whether or not the reward was fetched: a step behind the current
            // one, or the current one in any state but AWAKING.
            const auto held = FindSame((*account->UserData).*mission.Held, BlankOf(mission, step.SubId));
            return held
                && (step.SubId < held->NowMissionSubId
                    || (step.SubId == held->NowMissionSubId && held->State != MissionState::AWAKING));
        };
        for (const Mission& mission : missions)
            for (const Step& step : mission.Steps)
                if (profile && mission.EventType == eventType && mission.EventId == eventId && isDone(mission, step))
                    news.push_back({.UserId = profile->UserId,
                        .UserName = profile->UserName,
                        .StyleId = profile->PublicFavoriteStyle,
                        .EventType = eventType,
                        .EventId = eventId,
                        .MissionId = mission.Id,
                        .MissionSubId = step.SubId});
    }
    return news.empty() ? nullptr
                        : MakeRef<ActivityData>(news[size_t(command.Game.Rand().NextInt(int32_t(news.size())))]);
}

void BeginMissions(Command& command)
{
    // Has to be worked out before MissionDay is overwritten in the next line.
    const bool isNewDay = !SharedAppTimeUtil(command.Now()).IsTodayOrigin(command.Account->MissionDay);
    command.Account->MissionDay = command.Now();
    SendLateRewards(command);
    const auto missions = MissionsOf(command);
    for (const Mission& mission : missions)
        for (const Step& step : mission.Steps)
        {
            const bool isDaily = mission.Category == MstMissionCategoryEnum::DAILY
                || mission.Category == MstMissionCategoryEnum::VIP_DAILY;
            if (isDaily && isNewDay)
                BeginDay(command, mission, step);
            // Begins a new one. An old one may ask for less than it did, which was done long ago.
            CountStep(command, mission, step, CountMissed(command, missions, mission, step.SubId));
            if (!mission.HasRecordForEachStep)
                break;
        }
    // Counted after the daily records were blanked, or today's login would be lost to them.
    if (isNewDay)
        CountMissions(command, MstMissionActionTypeEnum::LoginCount, 1);
    // Last, so that new and blanked records take up at once what the player already has.
    CountReached(command);
}

void AddMissionCommands(GameServer& game) { game.ForPlayers(GetReward); }

} // namespace Server
