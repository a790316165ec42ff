/*
 * Turns the player's mission records into sorted rows for each tab, and looks up steps and rewards
 * in the same design tables. For CreateMissionTable, GetMissionList adds the steps already passed,
 * Extend joins each step with its design rows, TabOf picks the tab and SortMissions orders it.
 * WithTables chooses the record types by event type, so that the rest is written once for all
 * kinds. A step is known by its KeyOf: event type, event id, mission id and step id.
 */
#include "missions/MissionTable.hpp"

#include "base/Format.hpp"
#include "data/queries/mission/MstMissionSetRecordExtensions.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/event/EventMissions.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/item.hpp"
#include "records/master/mission.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"

#include <set>
#include <tuple>

namespace App
{

namespace
{

using TabType = MissionEntry::TabType;

// The design tables of one kind of missions. Those of events have rows for every run of theirs.
template <class MissionRow, class SetRow, class EventRow = void>
struct Kind
{
    using Mission = MissionRow;
    using Set = SetRow;
    using Event = EventRow;
    static constexpr bool IsOfEvent = !std::is_void_v<EventRow>;

    template <class F>
    static void EachStep(const MissionData& mission, F&& f)
    {
        // The mission id alone doesn't settle it for events, as rows of several runs can share it;
        // the Id of the set has to be the EventId too.
        if constexpr (IsOfEvent)
        {
            for (const Set& step : Master().template Get<Set>().Each(&Set::MissionId, mission.MissionId))
                if (step.Id == mission.EventId)
                    f(step);
        }
        else
            for (const Set& step : Master().template Get<Set>().Each(mission.MissionId))
                f(step);
    }
    static const Set* FindStep(const MissionData& mission) // valid as long as the table is
    {
        const Set* found = nullptr;
        EachStep(mission,
            [&](const Set& step)
            {
                if (!found && step.SubId == mission.NowMissionSubId)
                    found = &step;
            });
        return found;
    }
};

// Passes f an empty Kind object, whose type alone carries the tables. For other event types f
// isn't called at all, so callers need a fitting result set beforehand.
template <class F>
void WithTables(MstEventTypeEnum type, F&& f)
{
    switch (type)
    {
    case MstEventTypeEnum::Normal: return f(Kind<MstMissionRecord, MstMissionSetRecord>());
    case MstEventTypeEnum::Escape: return f(Kind<MstEscapeMissionRecord, MstEscapeMissionSetRecord, MstEscapeRecord>());
    case MstEventTypeEnum::Rescue: return f(Kind<MstRescueMissionRecord, MstRescueMissionSetRecord, MstRescueRecord>());
    case MstEventTypeEnum::WallDefense: return f(Kind<MstWdMissionRecord, MstWdMissionSetRecord, MstWdRecord>());
    case MstEventTypeEnum::CommonEvent:
        return f(Kind<MstCommonEventMissionRecord, MstCommonEventMissionSetRecord, MstCommonEventRecord>());
    default: return;
    }
}

// ---- steps that lie behind the player

auto KeyOf(const MissionData& mission)
{
    return std::tuple(mission.EventTypeEnum, mission.EventId, mission.MissionId, mission.NowMissionSubId);
}

// The player's data have one record of a mission, that of its present step, unless they keep one for each step.
List<Ref<MissionData>> GetCompleteMission(const MissionData& mission)
{
    auto steps = List<Ref<MissionData>>::Empty();
    if (mission.NowMissionSubId > 1)
        WithTables(mission.EventTypeEnum,
            [&]<class K>(K)
            {
                const auto row = Master().Get<typename K::Mission>().Get(mission.MissionId);
                if (!row || row->SetDisplay)
                    return;
                K::EachStep(mission,
                    [&](const auto& step)
                    {
                        if (step.SubId >= mission.NowMissionSubId)
                            return;
                        // With step 3 as the present one, steps 1 and 2 are made here. Each needs
                        // its own copy, since a change to the mission itself would alter the
                        // player's record. The count becomes the step's goal, so that its
                        // AchieveRate is 1.
                        const auto done = MakeRef<MissionData>(mission);
                        done->NowMissionSubId = step.SubId;
                        done->Count = step.ClearCount;
                        done->State = MissionState::COMPLETE;
                        steps.push_back(done);
                    });
            });
    return steps;
}

List<Ref<MissionData>> GetMissionList(const List<Ref<MissionData>>& missions)
{
    auto steps = List<Ref<MissionData>>::Empty();
    std::set<decltype(KeyOf(MissionData()))> known;
    const auto add = [&](const Ref<MissionData>& step)
    {
        // The first of equal keys stays, so a step filled in above isn't listed again when the
        // player's data hold it as well.
        if (known.insert(KeyOf(*step)).second)
            steps.push_back(step);
    };
    for (const auto& mission : missions)
    {
        for (const auto& done : GetCompleteMission(*mission))
            add(done);
        add(mission);
    }
    return steps;
}

// ---- what is listed

// What is done stays for a while after an event, and its rewards a little longer.
bool CheckEventTime(MissionState state, Time now, Time playEnd, Time displayEnd, Time rewardEnd)
{
    // With ends at 10, 20 and 30: before 10 every state is listed, at 15 all but AWAKING, at 25
    // only BEFORE_REWARD, and at 31 nothing. Both limits of each span belong to it, so at 20 the
    // first rule still holds.
    if (playEnd <= now && now <= displayEnd)
        return state != MissionState::AWAKING;
    if (playEnd <= now && now <= rewardEnd)
        return state == MissionState::BEFORE_REWARD;
    return now < rewardEnd;
}

// None when its event has no place for it any more.
template <class K>
Ref<ExtendMissionData> Extend(K, const Ref<MissionData>& data, Time now)
{
    auto row = MakeRef<ExtendMissionData>();
    row->Data = data;
    const auto* step = K::FindStep(*data);
    const auto mission = Master().Get<typename K::Mission>().Get(data->MissionId);
    // Lacking design rows, it returns a row with nothing but its Data. That isn't null, which
    // stands for an event that is over and makes ExtendAll drop the step.
    if (!step || !mission)
        return row;
    if constexpr (K::IsOfEvent)
        if (const auto event = Master().Get<typename K::Event>().Get(data->EventId))
        {
            if (!CheckEventTime(data->State, now, event->End, event->MissionDisplayEnd, event->RewardEnd))
                return nullptr;
            row->RewardEndTime = event->RewardEnd;
        }
    if constexpr (requires { mission->ForceViewTab; })
        row->ForceViewTab = mission->ForceViewTab;
    row->Category = mission->MissionCategory;
    row->TagId = mission->MissionTag;
    row->BorderNum = step->ClearCount;
    // 3 of 10 gives 0.3, and 12 of 10 is cut to 1. A goal of 0 counts as reached, which also
    // avoids a division by zero.
    row->AchieveRate =
        step->ClearCount > 0 ? std::clamp(float(data->Count) / float(step->ClearCount), 0.0f, 1.0f) : 1.0f;
    row->Priority = step->Priority;
    row->HideFlag = step->HideFlag;
    row->Title = Format(step->Text, {Format("{0:#,0}", {step->ClearCount})});
    row->Quote = step->Quote;
    return row;
}

MissionRows ExtendAll(const List<Ref<MissionData>>& missions, MstEventTypeEnum type, Time now)
{
    MissionRows rows;
    WithTables(type,
        [&](auto kind)
        {
            // A step with HideFlag is left out at 4 of 5 and comes in at 5 of 5.
            for (const auto& step : GetMissionList(missions))
                if (const auto row = Extend(kind, step, now); row && (!row->HideFlag || row->AchieveRate >= 1))
                    rows.push_back(row);
        });
    return rows;
}

TabType TabOf(const ExtendMissionData& row)
{
    if (row.Data->EventTypeEnum == MstEventTypeEnum::CommonEvent)
        return row.ForceViewTab == MstMissionTabEnum::ContributionEvent ? TabType::Contribution : TabType::LimitedTime;
    if (row.Data->EventTypeEnum != MstEventTypeEnum::Normal)
        return TabType::Event;
    // Categories and tabs don't match by name: TUTORIAL goes to Beginner, and BEGINNER to
    // Training. Max means that no tab lists the row.
    switch (row.Category)
    {
    case MstMissionCategoryEnum::TUTORIAL: return TabType::Beginner;
    case MstMissionCategoryEnum::BEGINNER: return TabType::Training;
    case MstMissionCategoryEnum::DAILY:
    case MstMissionCategoryEnum::VIP_DAILY: return TabType::Daily;
    case MstMissionCategoryEnum::FOREVER_COUNT:
    case MstMissionCategoryEnum::GROUPED: return TabType::Normal;
    default: return TabType::Max;
    }
}

int RankOf(MissionState state)
{
    return state == MissionState::BEFORE_REWARD ? 0 : state == MissionState::AWAKING ? 1 : 2;
}

} // namespace

ExtendMissionData::ListType ExtendMissionData::GetListType() const
{
    // Measured in UTF-16 units: 32 is still Small, 33 to 64 are Medium, and 65 is Large.
    const size_t length = CountUtf16(Title);
    return length > 64 ? ListType::Large : length > 32 ? ListType::Medium : ListType::Small;
}

MissionTable CreateMissionTable(const UserData& user, Time now)
{
    MissionTable table;
    // Rows with Max have to be dropped, because Max is also the length of the table and would
    // index one past its end.
    for (const auto& [missions, type] : {std::pair(&user.Missions, MstEventTypeEnum::Normal),
             {&user.EscapeMissions, MstEventTypeEnum::Escape}, {&user.RescueMissions, MstEventTypeEnum::Rescue},
             {&user.WalldefenseMissions, MstEventTypeEnum::WallDefense},
             {&user.CommonEventMissions, MstEventTypeEnum::CommonEvent}})
        for (auto& row : ExtendAll(*missions, type, now))
            if (const TabType tab = TabOf(*row); tab != TabType::Max)
                table[size_t(tab)].push_back(std::move(row));
    for (MissionRows& rows : table)
        SortMissions(rows);
    return table;
}

// ---- order

bool MissionDataCompare(const ExtendMissionData& a, const ExtendMissionData& b)
{
    if (a.Data->State != b.Data->State)
        return RankOf(a.Data->State) < RankOf(b.Data->State);
    if (a.Data->State != MissionState::AWAKING && a.RewardEndTime != b.RewardEndTime)
        return a.RewardEndTime < b.RewardEndTime;
    // This rule can close a circle. Take three rows of equal state and end: a daily one with
    // priority 1, an endless one with 5 and a third of another category with 3. Daily stands above
    // endless by rule, endless above the third by priority, and the third above daily by priority.
    const auto isEndless = [](const auto& row) { return row.Category == MstMissionCategoryEnum::FOREVER_COUNT; };
    if (IsDaily(a.Category) && isEndless(b))
        return true;
    if (isEndless(a) && IsDaily(b.Category))
        return false;
    // Negated so that the higher priority comes first; equal ones go by ascending mission id and
    // then step id.
    return std::tuple(-a.Priority, a.Data->MissionId, a.Data->NowMissionSubId)
        < std::tuple(-b.Priority, b.Data->MissionId, b.Data->NowMissionSubId);
}

// Merges by itself, since the order may run in a circle, which the standard's sorts don't bear.
void SortMissions(MissionRows& rows)
{
    MissionRows merged(rows.size());
    // Runs of 1, 2, 4 and so on are merged in pairs, so 5 rows take three passes. The number of
    // steps depends on the number of rows alone, which is why a circle in the order can't keep it
    // from ending.
    for (size_t run = 1; run < rows.size(); run *= 2)
    {
        for (size_t first = 0; first < rows.size(); first += 2 * run)
        {
            // The limits are cut to the size: with 5 rows and runs of 2, the last pair has middle
            // and last at 5, and its one row is just copied.
            const size_t middle = std::min(first + run, rows.size()), last = std::min(middle + run, rows.size());
            for (size_t left = first, right = middle, to = first; to < last; ++to)
            {
                // The right row goes first only if it stands strictly above the left one, so equal
                // rows keep their order.
                const bool isRight = left == middle || (right < last && MissionDataCompare(*rows[right], *rows[left]));
                merged[to] = rows[isRight ? right++ : left++];
            }
        }
        rows.swap(merged);
    }
}

// ---- rewards

bool IsSameStep(const MissionData& a, const MissionData& b) { return KeyOf(a) == KeyOf(b); }

List<Ref<MissionData>> GetContinuousGetReward(const List<Ref<MissionData>>& asked, const UserData& user)
{
    auto next = List<Ref<MissionData>>::Empty();
    for (const auto& step : asked)
        for (const auto* missions : {&user.Missions, &user.EscapeMissions, &user.RescueMissions,
                 &user.WalldefenseMissions, &user.CommonEventMissions})
        {
            // Takes the first later step that waits in this list. Asked for steps 1 and 2 of a
            // mission whose step 3 waits, it finds step 3 twice, and the check below adds it once.
            const auto later = std::ranges::find_if(*missions,
                [&](const auto& mission)
                {
                    return mission->State == MissionState::BEFORE_REWARD
                        && mission->EventTypeEnum == step->EventTypeEnum && mission->EventId == step->EventId
                        && mission->MissionId == step->MissionId && mission->NowMissionSubId > step->NowMissionSubId;
                });
            if (later != missions->end()
                && std::ranges::none_of(next, [&](const auto& one) { return IsSameStep(*one, **later); }))
                next.push_back(*later);
        }
    return next;
}

MissionRewards GetMissionRewards(const MissionData& mission)
{
    MissionRewards rewards;
    WithTables(mission.EventTypeEnum,
        [&]<class K>(K)
        {
            const auto* step = K::FindStep(mission);
            // Tells a step that is in the tables but has no rewards from one that isn't there.
            rewards.IsStepThere = step;
            for (const auto& reward : GetRewardRecords(step, Master()))
                if (const auto item = CreateItemModel(reward))
                    rewards.Items.push_back(item);
        });
    return rewards;
}

bool HasMissions(MstEventTypeEnum type, int64_t eventId)
{
    bool hasAny = false;
    WithTables(type,
        [&]<class K>(K)
        {
            using Set = K::Set;
            // Normal missions belong to no event, so for them the answer stays false, as it does
            // for types without tables.
            if constexpr (K::IsOfEvent)
                hasAny = !Master().Get<Set>().Each(&Set::Id, eventId).IsEmpty();
        });
    return hasAny;
}

} // namespace App
