/*
 * Covers the escape event from the choice of a course to its result: what the player has cleared,
 * what dashes earn in stamina and speed, and the requests that start and end a run. The bonuses
 * come from the DashCount of the player's record and the feather bonus of the course, with the
 * spirits of the party on top where asked for. SendEscapeEntry hands the new run to PlayingQuest;
 * SendEscapeDungeonResult reads it from there and clears it when the answer is stored.
 */
#include "hub/event/EscapeEvents.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "data/user/CompareRecords.hpp"
#include "hub/dungeon/DungeonResults.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/Rankings.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/ability.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

Ref<const MstEscapeDungeonSetRecord> CourseOf(int64_t eventId, int64_t dungeonId)
{
    return GetEscapeDungeonByDungeonId(Master().Get<MstEscapeRecord>().Get(eventId), Master(), dungeonId);
}

Ref<const MstEscapeFeatherBonusRecord> FeatherBonusOf(int64_t eventId, int64_t dungeonId)
{
    // The bonus hangs on the course and not on the event, so dungeons of one event can differ in
    // their limits and steps.
    const auto course = CourseOf(eventId, dungeonId);
    return course ? Master().Get<MstEscapeFeatherBonusRecord>().Get(course->FeatherBonusId) : nullptr;
}

Ref<const MstEscapeFeatherSpeedSetRecord> SpeedOf(const MstEscapeFeatherBonusRecord* bonus, int64_t step)
{
    // Without a bonus record, or at step 0, no row matches, and the callers fall back on their own
    // default.
    return Master().Get<MstEscapeFeatherSpeedSetRecord>().Find(
        [&](const auto& row) { return bonus && step > 0 && row.Id == bonus->SpeedSetId && row.Step == step; });
}

Span ToSpan(float seconds) // whole milliseconds
{
    // Fractions of a millisecond are cut off, not rounded. 83.25 seconds become 83 whole seconds
    // and 250 milliseconds, joined as ticks.
    const int64_t milliseconds = int64_t(seconds * 1000.0f) % 1000;
    return {int64_t(seconds) * TicksPerSecond + milliseconds * (TicksPerSecond / 1000)};
}

} // namespace

int64_t EscapeEvents::GetCurrentEscapeEventId()
{
    // Goes by the period in which an event is displayable, while GetPlayableEscapeEventId goes by
    // the playable one, so the two can differ at the same moment.
    const auto event = GetPeriodDisplayable(Master().Get<MstEscapeRecord>(), TimeUtil::ServerTime());
    return FieldOf(event, &MstEscapeRecord::Id);
}

int64_t EscapeEvents::GetPlayableEscapeEventId()
{
    const auto event = GetPeriodPlayable(Master().Get<MstEscapeRecord>(), TimeUtil::ServerTime());
    return FieldOf(event, &MstEscapeRecord::Id);
}

// ---- what the player has done

Ref<EscapeInfo> EscapeEvents::GetEscapeInfo(int64_t eventId) const
{
    // The record to compare with has only its EventId filled in, as that is what the search goes
    // by.
    return FindSame(User().EscapeInfos, EscapeInfo{.EventId = eventId});
}

List<Ref<EscapeData>> EscapeEvents::GetEscapeDataList(int64_t eventId) const
{
    // The two returns aren't alike: absent data gives a default-built list, a search without hits
    // gives List::Empty().
    if (User().Escapes.IsAbsent())
        return {};
    auto escapes = List<Ref<EscapeData>>::Empty();
    std::ranges::copy_if(User().Escapes, std::back_inserter(escapes),
        [eventId](const auto& escape) { return escape->EventId == eventId; });
    return escapes;
}

Ref<EscapeData> EscapeEvents::GetEscapeData(int64_t eventId, int64_t dungeonId) const
{
    // A course without a record gives null. The bonus and clear checks take that as no dashes and
    // no clear.
    const auto found = std::ranges::find_if(User().Escapes,
        [&](const auto& escape) { return escape->EventId == eventId && escape->DungeonId == dungeonId; });
    return found == User().Escapes.end() ? nullptr : *found;
}

int64_t EscapeEvents::GetEscapeEventItemNum(int64_t eventId) const
{
    return Hub<EventWindows>()->GetEventItemNum(MstEventTypeEnum::Escape, eventId);
}

bool EscapeEvents::IsClearedEscapeDungeon(int64_t eventId, int64_t dungeonId) const
{
    // A record alone doesn't mean a clear, since it also holds the dashes. Only a clear time above
    // 0 does.
    return FieldOf(GetEscapeData(eventId, dungeonId), &EscapeData::ClearTimeIsMillisecond) > 0;
}

MstEscapeClearRankTypeEnum EscapeEvents::GetEscapeClearRank(int64_t eventId, int64_t dungeonId, int64_t clearTime)
{
    const auto course = CourseOf(eventId, dungeonId);
    return course ? Shared::GetEscapeClearRank(*course, clearTime) : MstEscapeClearRankTypeEnum::None;
}

// ---- what feathers bring

int64_t EscapeEvents::GetEscapeDungeonStaminaBonus(int64_t eventId, int64_t dungeonId, bool isSpiritBonus) const
{
    const auto held = GetEscapeData(eventId, dungeonId);
    // A course without a record gets a blank one with just the ids. Passing null would give 0 at
    // once and lose the stamina that spirits add.
    const EscapeData untried{.EventId = eventId, .DungeonId = dungeonId};
    return GetEscapeDungeonStaminaBonus(held ? held.get() : &untried, isSpiritBonus);
}

int64_t EscapeEvents::GetEscapeDungeonStaminaBonus(const EscapeData* escapeData, bool isSpiritBonus) const
{
    if (!escapeData)
        return 0;
    const auto bonus = FeatherBonusOf(escapeData->EventId, escapeData->DungeonId);
    // The product is kept between 0 and StaminaLimit. At 5 a dash and a limit of 50, 8 dashes give
    // 40 and 12 give 50 instead of 60.
    const int64_t stamina =
        bonus ? std::min(std::max<int64_t>(escapeData->DashCount * bonus->AddStaminaValue, 0), bonus->StaminaLimit) : 0;
    // Spirits are added after the limit is applied, so the sum may exceed StaminaLimit. The main
    // spirit counts too, and `second` is the stamina half of the pair.
    return isSpiritBonus
        ? stamina + GetEscapeSpiritBonusSum(escapeData->EventId, PartyStore::GetCurrentPartyNo(), false).second
        : stamina;
}

bool EscapeEvents::IsEscapeStaminaMax(int64_t eventId, int64_t dungeonId) const
{
    const auto bonus = FeatherBonusOf(eventId, dungeonId);
    // Asks without spirits, because the limit is one for dashes; their stamina would make the
    // course look full too early.
    return bonus && GetEscapeDungeonStaminaBonus(eventId, dungeonId, false) >= bonus->StaminaLimit;
}

bool EscapeEvents::IsEscapeDungeonStaminaMax(const EscapeData* escapeData)
{
    const auto bonus = escapeData ? FeatherBonusOf(escapeData->EventId, escapeData->DungeonId) : nullptr;
    // Judges the record passed in, which needn't be the player's own, and compares before any
    // capping: 12 dashes at 5 make 60, which is enough for 50.
    return bonus && escapeData->DashCount * bonus->AddStaminaValue >= bonus->StaminaLimit;
}

int64_t EscapeEvents::GetDashCountMax(int64_t eventId, int64_t dungeonId)
{
    const auto bonus = eventId && dungeonId ? FeatherBonusOf(eventId, dungeonId) : nullptr;
    // A limit of 50 at 5 a dash gives 10. The test for an AddStaminaValue of 0 prevents a division
    // by zero.
    return bonus && bonus->AddStaminaValue ? bonus->StaminaLimit / bonus->AddStaminaValue : 0;
}

int64_t EscapeEvents::GetEscapeDungeonSpeedBonusStep(int64_t eventId, int64_t dungeonId, bool isSpiritBonus) const
{
    int64_t step = GetEscapeDungeonSpeedBonusStep(GetEscapeData(eventId, dungeonId));
    if (isSpiritBonus && Master().Get<MstEscapeRecord>().Get(eventId))
    {
        const auto bonuses = Master().Get<MstEscapeSpiritBonusRecord>().Each(eventId);
        // Spirits add one step at most, however many of them match, because the test yields just
        // true or false.
        step += std::any_of(bonuses.begin(), bonuses.end(),
            [this](const auto& row) { return IsPartyEquipSpirit(row.SpiritId, nullptr, false); });
    }
    return step;
}

int64_t EscapeEvents::GetEscapeDungeonSpeedBonusStep(const EscapeData* escapeData)
{
    const auto bonus = escapeData ? FeatherBonusOf(escapeData->EventId, escapeData->DungeonId) : nullptr;
    // Finds the row with the highest FeatherNum that the dashes have reached. As `reached` keeps
    // the best so far, the order of the rows doesn't matter. With rows at 5, 10 and 20, 12 dashes
    // give the step of row 10, and 4 dashes give 0.
    int64_t step = 0, reached = 0;
    if (bonus)
        for (const auto& row : Master().Get<MstEscapeFeatherStepSetRecord>().Each(bonus->SpeedUpStep))
            if (reached < row.FeatherNum && row.FeatherNum <= escapeData->DashCount)
            {
                step = row.Step;
                reached = row.FeatherNum;
            }
    return step;
}

bool EscapeEvents::IsEscapeFeatherMax(int64_t eventId, int64_t dungeonId) const
{
    // Step 3 or higher counts as full. Spirits are left out, as their extra step would let two
    // feather steps pass.
    return GetEscapeDungeonSpeedBonusStep(eventId, dungeonId, false) > 2;
}

std::pair<int64_t, int64_t> EscapeEvents::GetEscapeDungeonSpeedBonusRate(int64_t eventId, int64_t dungeonId) const
{
    // The step includes the one from spirits and is looked up exactly, not by the nearest lower
    // row. A speed set therefore needs a row for each sum that can occur, else the pair is 100 and
    // 100.
    const auto speed =
        SpeedOf(FeatherBonusOf(eventId, dungeonId), GetEscapeDungeonSpeedBonusStep(eventId, dungeonId, true));
    return speed ? std::pair(speed->SpeedUpRate, speed->StaminaDecreaseRate) : std::pair<int64_t, int64_t>(100, 100);
}

Ref<const MstAbilityRecord> EscapeEvents::GetEscapeDungeonFeatherAbility(int64_t eventId, int64_t dungeonId) const
{
    // Uses the same row as the speed rate, so the ability and the rates change at the same step.
    const auto speed =
        SpeedOf(FeatherBonusOf(eventId, dungeonId), GetEscapeDungeonSpeedBonusStep(eventId, dungeonId, true));
    return speed ? Master().Get<MstAbilityRecord>().Get(speed->AbilityId) : nullptr;
}

std::pair<int64_t, int64_t> EscapeEvents::GetEscapeSpiritBonusSum(
    int64_t eventId, int64_t partyNo, bool ignoreMain) const
{
    const auto party = Hub<PartyStore>()->GetPartyData(partyNo);
    const auto spirits = party ? Hub<PartyStore>()->GetPartySpirits(party, ignoreMain) : List<Ref<SpiritData>>();
    const auto bonus = GetEscapeSpiritBonus(eventId, spirits, Master());
    // The order matters, since callers read the pair by position: crystals first, stamina second.
    return {bonus.Crystals, bonus.Stamina};
}

bool EscapeEvents::IsPartyEquipSpirit(int64_t spiritId, const PartyData* partyData, bool ignoreMain) const
{
    return Hub<PartyStore>()->GetPartySpiritLimitBreakCount(spiritId, partyData, ignoreMain) > 0;
}

// ---- the run

Reply<std::pair<Ref<DungeonLotteryData>, EscapeEvents::CheckResult>> EscapeEvents::SendEscapeEntry(
    int64_t eventId, int64_t dungeonId)
{
    const auto [response, result] = co_await SendEscapeEntryBase(eventId, dungeonId);
    const Ref<DungeonExploringData> run = response ? response->DungeonExploring : nullptr;
    // Called even without an answer, and then with a null run.
    Hub<PlayingQuest>()->BeginDungeonExploring(run);
    // The CheckResult is Playable even if the request failed, so a caller has to look at the
    // lottery data, which is null then.
    co_return {run ? run->LotteryData : nullptr, result};
}

Reply<std::pair<Ref<ProtocolEscapeEntryResponse>, EscapeEvents::CheckResult>> EscapeEvents::SendEscapeEntryBase(
    int64_t eventId, int64_t dungeonId)
{
    ProtocolEscapeEntryRequest request;
    request.EventId = eventId;
    request.DungeonId = dungeonId;
    request.PartyNo = PartyStore::GetCurrentPartyNo();
    const auto answer = co_await Ask(std::move(request));
    // Lets a frame pass before the caller goes on, whether or not there was an answer.
    co_yield Frame{};
    co_return {answer, CheckResult::Playable};
}

Reply<std::pair<Ref<EscapeResultData>, int32_t>> EscapeEvents::SendEscapeDungeonResult(
    int64_t eventId, DungeonExploringResultType resultType, float clearTime, Ref<ClientPartyData>)
{
    PlayingQuest& playing = *Hub<PlayingQuest>();
    // A reference of its own keeps the run alive here, whatever happens to the one in
    // PlayingQuest.
    const Ref<DungeonExploringData> run = playing.DungeonExploring;
    if (!playing.IsValidDungeonExploring())
        co_return {};
    const Ref<DungeonData> dungeon = Hub<DungeonResults>()->GetResultDungeonData();
    // This and the update of the mission counter come before the request is filled, because it
    // takes the flags and the counter as they stand at that point.
    Hub<DungeonResults>()->ReportFlags(*run);
    QuestTotals& totals = *Hub<QuestTotals>();
    totals.UpdateQuestMissionCounter();

    using ResultTypeEnum = ProtocolQuestResultRequest::QuestResultTypeEnum;
    const bool isWon = resultType == DungeonExploringResultType::Win;
    ProtocolEscapeResultRequest request;
    request.EventId = eventId;
    request.DungeonId = run->DungeonId;
    request.PartyNo = PartyStore::GetCurrentPartyNo();
    request.ClearTime = ToSpan(clearTime);
    // Any result other than Win is sent as Lose here, while DungeonResult below carries the exact
    // type.
    request.QuestResultType = isWon ? ResultTypeEnum::Win : ResultTypeEnum::Lose;
    request.DungeonResult = MakeRef<ElementDungeonResult>(ElementDungeonResult{.ExploringData = run,
        .ResultType = resultType,
        .DungeonData = dungeon,
        .DungeonEventFlags = User().DungeonEventFlags});
    request.QuestMissionCounter = totals.QuestMissionCounter;
    request.DramaFlags = User().DramaFlags;
    request.Keywords = User().Keywords;

    // Made before sending and shared with the `store` step, which fills the same object that is
    // returned at the end.
    const auto result = MakeRef<EscapeResultData>();
    result->DungeonResultData = MakeRef<DungeonResultData>();
    result->DungeonResultData->ResultType = resultType;
    result->DungeonResultData->BondResult = MakeRef<CalcBond::Result>();
    // Has to be settled before the request goes out: once the answer is merged into the player's
    // data, the course may already look cleared.
    const bool isFirstClear = isWon && !IsClearedEscapeDungeon(eventId, run->DungeonId);
    // Runs before the merge. After a loss or a failing code the player's data is restored first,
    // so that what the run changed on this device doesn't stay.
    const auto restore = [this, isWon](const Ref<ProtocolEscapeResultResponse>& answer)
    {
        if (!isWon || !IsSuccess(answer->ResCode))
            RestoreUserData();
    };
    // The dungeon id is copied up front, as this step itself clears the run it comes from.
    const auto store = [=, dungeonId = run->DungeonId](const Ref<ProtocolEscapeResultResponse>& answer)
    {
        if (IsSuccess(answer->ResCode))
        {
            using enum EnumTagType;
            DungeonResults::FillGains(*result->DungeonResultData, answer->ItemModels);
            // Treasures form two groups by tag: chests with the rank and first clear rewards in
            // one, items picked up in the other.
            result->DungeonResultData->Treasures = DungeonResults::ExtractByTags(answer->ItemModels,
                {{AddTreasure, EscapeAchievedRankReward, EscapeFirstClearReward}, {AddDungeonPickedItem}});
            result->ActivityData = answer->ActivityData;
            if (isFirstClear)
                MarkNewQuests(eventId, dungeonId);
        }
        // Stands outside the success check, so a failing code ends the run as well. The ranking's
        // cached time is cleared too, since a new result can change the standings.
        Hub<PlayingQuest>()->ClearDungeonExploring();
        Hub<QuestTotals>()->ClearQuestTotalizingData();
        Hub<Rankings>()->ClearCachedRankingUpdateTime(MstEventTypeEnum::Escape, eventId);
    };
    const auto answer = co_await Ask(std::move(request), {.BeforeMerge = {this, restore}, .Store = {this, store}});
    if (!answer)
        co_return {};
    // With a failing code the result isn't null but lacks gains and treasures, so callers have to
    // check the code. Without an answer the result is null.
    co_return {result, answer->ResCode};
}

void EscapeEvents::MarkNewQuests(int64_t eventId, int64_t dungeonId)
{
    const auto course = CourseOf(eventId, dungeonId);
    if (!course)
        return;
    const auto courses = Master().Get<MstEscapeDungeonSetRecord>().Each(eventId);
    // Relies on levels counting up from 1 without gaps. With 3 courses, clearing level 2 marks
    // level 3 as new, and clearing level 3 marks nothing.
    const int64_t next = int64_t(course->Level) + 1;
    if (std::distance(courses.begin(), courses.end()) >= next)
    {
        auto levels = AppPrefs::GetNewEscapeQuest(eventId);
        levels.push_back(next);
        AppPrefs::SetNewEscapeQuest(eventId, levels);
    }
    // A clear of the DeepLayer course stands for the whole event; the other courses aren't
    // checked.
    if (course->Level == MstEscapeLayerTypeEnum::DeepLayer)
    {
        auto ids = AppPrefs::GetAllClearEscapeQuest(eventId);
        // The event is listed once at most, but the list is written back even if nothing was
        // added.
        if (std::ranges::find(ids, eventId) == ids.end())
            ids.push_back(eventId);
        AppPrefs::SetAllClearEscapeQuest(eventId, ids);
    }
}

} // namespace App
