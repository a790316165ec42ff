/*
 * Follows the player through a rescue event: which event is on, how the party stands, how far each
 * layer has come, and the commands to the server. SendRescueEntry starts a run in PlayingQuest,
 * and SendRescueResult needs that run and ends it. In between, AddRescuedUserId fills
 * _rescuedUserIds, which adds gifts to the item list, goes out with the result and is then
 * cleared. Most other answers are worked out on demand from the user data and the master data.
 * Appeals are held for a while, filled by their own request and by each successful result.
 */
#include "hub/event/RescueEvents.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "data/rules/event/RescueDef.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "data/user/Clone.hpp"
#include "data/user/CompareRecords.hpp"
#include "hub/dungeon/DungeonResults.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/Rankings.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "hub/session/AccountCommands.hpp"
#include "hub/TellRefusal.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/ability.hpp"
#include "records/master/rescue.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr Span RescueAppealUpdateInterval{10 * TicksPerMinute};

// A floor cleared again after a reset counts as well; one that is merely reset doesn't.
bool IsCleared(const RescueClearData& floor)
{
    return floor.FloorClearState == RescueFloorClearState::CLEARED
        || floor.FloorClearState == RescueFloorClearState::RESETTED_CLEARED;
}

} // namespace

RescueEvents::RescueEvents()
{
    // Resetting the appeals leaves an empty list, which makes the next SendRescueRequestAppeal ask
    // again.
    _onClearWorkData.Add({this, [this]
        {
            ClearRescuedList();
            _cachedRescueAppealData = {};
        }});
}

int64_t RescueEvents::GetCurrentRescueEventId()
{
    return FieldOf(GetPeriodDisplayable(Master().Get<MstRescueRecord>(), TimeUtil::ServerTime()), &MstRescueRecord::Id);
}

int64_t RescueEvents::GetPlayableRescueEventId()
{
    return FieldOf(GetPeriodPlayable(Master().Get<MstRescueRecord>(), TimeUtil::ServerTime()), &MstRescueRecord::Id);
}

// ---- on this floor

bool RescueEvents::AddRescuedUserId(int64_t userId)
{
    // Keeps each id once in the list that goes out with the result.
    if (std::ranges::find(_rescuedUserIds, userId) != _rescuedUserIds.end())
        return false;
    _rescuedUserIds.push_back(userId);
    return true;
}

// Gives the entry from the user data itself, not a clone, so changes to it would show there. Null
// without a challenge or for somebody who isn't among its requesters.
Ref<RescueRequestUserDisplayData> RescueEvents::GetRescueeDisplayData(int64_t userId) const
{
    const auto challenge = GetRescueChallengeInfo();
    if (challenge)
        for (const auto& user : challenge->RescueRequestUsers)
            if (user->UserId == userId)
                return user;
    return nullptr;
}

// ---- the way down

Ref<RescueChallengeInfo> RescueEvents::GetRescueChallengeInfo() const
{
    return FieldOf(User().RescuePlayingData, &RescuePlayingData::RescueChallengeInfo);
}

List<Ref<RescueItemModel>> RescueEvents::GetCurrentRescueItemList() const
{
    auto items = List<Ref<RescueItemModel>>::Empty();
    const auto playing = Clone(User().RescuePlayingData); // sums must not reach the player's data
    const auto challenge = FieldOf(playing, &RescuePlayingData::RescueChallengeInfo);
    if (!challenge)
        return items;
    std::ranges::copy(challenge->RescueItems, std::back_inserter(items));
    // Goes through the requesters, not the rescued ids, because the gift hangs on the requester.
    // Somebody still waiting, or without a gift, adds nothing.
    for (const auto& user : challenge->RescueRequestUsers)
        if (user->DropRescueItem && std::ranges::find(_rescuedUserIds, user->UserId) != _rescuedUserIds.end())
            AddGift(items, *user->DropRescueItem);
    return items;
}

// An item counts with its whole PercentSum, once, if any element of its ability raises maximum hit
// points. Items of 5 and 10 that do and one of 20 that doesn't give 15. Items without a master row
// or ability are passed over.
int64_t RescueEvents::GetProofHpEffectAddRate() const
{
    int64_t rate = 0;
    for (const auto& item : GetCurrentRescueItemList())
    {
        const auto row = Master().Get<MstRescueItemRecord>().Get(item->RescueItemId);
        const auto ability = row ? Master().Get<MstAbilityRecord>().Get(row->TargetAbility) : nullptr;
        if (ability
            && std::ranges::any_of(GetAbilityElementList(ability, Master()), [](const auto& element)
                { return element && element->TargetParam == MstCharaStatusTypeEnum::MaxHitPoint; }))
            rate += item->PercentSum;
    }
    return rate;
}

// The rate is a percentage on top of the full value, and the fraction is cut off: 333 hit points
// at 15 give 382.95, so 382. The sum runs in single precision and through int32_t, so the result
// has to fit there.
int64_t RescueEvents::CalcRescueBufUnitHp(int64_t srcHp, FixedValueInt64 buffRate)
{
    return int32_t((buffRate.ToSingle() + 100.0f) / 100.0f * float(srcHp));
}

// True means that a challenge exists, which CreateChallengeParty relies on when it reads the
// challenge without another test.
bool RescueEvents::IsRescuePartyFixed() const
{
    const auto challenge = GetRescueChallengeInfo();
    return challenge && !challenge->PartyCharaDatas.empty();
}

// Also true without any challenge, since the missing field then reads as 0.
bool RescueEvents::IsRescueFirstOrResetFirst() const
{
    return FieldOf(GetRescueChallengeInfo(), &RescueChallengeInfo::FirstFloorEntryHp) < 1;
}

bool RescueEvents::IsNeedHpInitialized() const
{
    // The order matters: without a challenge the left side is already true, so the right side
    // isn't reached with a null one.
    return IsRescueFirstOrResetFirst() || GetRescueChallengeInfo()->RescueCharaStatusDatas.empty();
}

// The member on loan is found by its owner's user id among the kept statuses. The clone lets the
// caller change it without touching the user data.
Ref<CharaStatusData> RescueEvents::GetRentalStatusData() const
{
    const auto challenge = GetRescueChallengeInfo();
    if (challenge && challenge->RentalPartyUnitData)
        for (const auto& status : challenge->RescueCharaStatusDatas)
            if (status->UserId == challenge->RentalPartyUnitData->UserId)
                return Clone(status);
    return nullptr;
}

Ref<ClientPartyData> RescueEvents::CreateChallengeParty() const
{
    const auto challenge = GetRescueChallengeInfo();
    return IsRescuePartyFixed() ? Hub<ClientParties>()->GetClientPartyData(challenge->PartyCharaDatas,
                                      challenge->RescueCharaStatusDatas, challenge->PartyExtraData)
                                : nullptr;
}

Ref<ClientPartyUnitData> RescueEvents::CreateRentalUnit() const
{
    const auto rental = FieldOf(GetRescueChallengeInfo(), &RescueChallengeInfo::RentalPartyUnitData);
    // A record with a user id below 1 stands for nobody on loan.
    if (!rental || rental->UserId < 1)
        return nullptr;
    const auto parties = Hub<ClientParties>();
    const auto fixed = CreateChallengeParty();
    // The unit is built with the main spirit of the party it joins: the fixed one once there is
    // one, until then the party ClientParties gives by default.
    const auto party = fixed ? fixed : parties->GetClientPartyData();
    const auto unit = parties->GetClientPartyUnitData(rental, party ? party->MainSpirit : nullptr);
    // Puts the kept status in place of the fresh one, so losses from earlier floors stay. Without
    // a kept status the unit remains as built.
    if (const auto status = GetRentalStatusData(); status && unit)
        unit->Status = status;
    return unit;
}

// ---- layers and floors

List<Ref<RescueClearData>> RescueEvents::GetRescueLayerClearDatas(int64_t layerId) const
{
    auto floors = List<Ref<RescueClearData>>::Empty();
    std::ranges::copy_if(User().RescueClears, std::back_inserter(floors),
        [layerId](const auto& floor) { return floor->LayerId == layerId; });
    // Sorts the new list, so the order in the user data stays as it is.
    std::ranges::stable_sort(floors, {}, [](const auto& floor) { return floor->FloorId; });
    return floors;
}

// Compares cleared floors with the number of floors in the master data. Of five floors, four
// cleared and one reset aren't enough.
bool RescueEvents::IsRescueLayerCleared(int64_t layerId) const
{
    const auto floors = GetRescueLayerClearDatas(layerId);
    return std::ranges::count_if(floors, [](const auto& floor) { return IsCleared(*floor); })
        == std::ssize(GetLayerFloorRecords(Master().Get<MstRescueLayerFloorRecord>(), layerId));
}

// First means that there is no record yet or that the floor was cleared without a reset since.
// After a reset it is false, even when the floor has been cleared again.
bool RescueEvents::IsRescueFloorFirstClear(int64_t layerId, int64_t floorId) const
{
    const auto floor = FindSame(User().RescueClears, RescueClearData{.LayerId = layerId, .FloorId = floorId});
    return !floor || floor->FloorClearState == RescueFloorClearState::CLEARED;
}

RescueEvents::RescueLayerPlayStatus RescueEvents::CheckLayerPlayStatus(
    int64_t layerId, const List<Ref<RescueClearData>>& allClearDatas)
{
    const auto floorNum = std::ssize(GetLayerFloorRecords(Master().Get<MstRescueLayerFloorRecord>(), layerId));
    ptrdiff_t known = 0, cleared = 0, reset = 0;
    for (const auto& floor : allClearDatas)
    {
        if (floor->LayerId != layerId)
            continue;
        // One such floor settles the whole layer, whatever the others say.
        if (floor->FloorClearState == RescueFloorClearState::INVALID)
            return RescueLayerPlayStatus::Playing;
        ++known;
        cleared += IsCleared(*floor);
        reset += floor->FloorClearState == RescueFloorClearState::RESETTED;
    }
    if (!known)
        return RescueLayerPlayStatus::NotPlay;
    // Take three floors after a reset: with one cleared again and two still reset, the layer is
    // being played.
    if (cleared && reset)
        return RescueLayerPlayStatus::Playing;
    // All three reset means that the layer had been finished before, so it keeps Clear. Two reset
    // and a third without a record count as not begun.
    if (reset)
        return reset == floorNum ? RescueLayerPlayStatus::Clear : RescueLayerPlayStatus::NotPlay;
    // No floor is reset here: three cleared of three give Clear, two give Playing.
    return cleared >= floorNum ? RescueLayerPlayStatus::Clear : RescueLayerPlayStatus::Playing;
}

// Lists the layers in the order of their master rows, with Step counting from 0. The layer being
// challenged counts as Playing whatever its floors say.
std::vector<RescueEvents::RescueLayerPlayData> RescueEvents::CreateLayerPlayDatas(
    int64_t rescueId, int64_t challengingLayerId) const
{
    const auto rows = GetLayerRecords(Master().Get<MstRescueLayerRecord>(), rescueId);
    std::vector<RescueLayerPlayData> layers;
    for (const auto& row : rows)
        layers.push_back({.LayerId = row->Id,
            .Step = int32_t(layers.size()),
            .Status = row->Id == challengingLayerId ? RescueLayerPlayStatus::Playing
                                                    : CheckLayerPlayStatus(row->Id, User().RescueClears)});
    const auto playing = std::ranges::find(layers, RescueLayerPlayStatus::Playing, &RescueLayerPlayData::Status);
    for (size_t i = 0; i < layers.size(); ++i)
    {
        RescueLayerPlayData& layer = layers[i];
        // While a layer is being played all others are locked, even finished ones. If several look
        // played, the first wins. Otherwise IsLayerOpen decides for each; rows and layers share
        // their index.
        layer.IsLocked =
            playing != layers.end() ? playing->Step != layer.Step : !IsLayerOpen(*rows[i], User(), Master());
        layer.LockInfo = Hub<EventWindows>()->IsEventLayerEntryLock(rows[i]->EntryCondition).Message;
        // Each unlocked layer takes the mark from those before it, so the last unlocked one ends
        // up active. With layers 0 and 1 open and 2 locked, 0 is marked first, then 1, and 1
        // stays.
        if (!layer.IsLocked)
            for (size_t j = 0; j <= i; ++j)
                layers[j].IsActive = j == i;
    }
    return layers;
}

// ---- commands

Reply<std::pair<Ref<DungeonLotteryData>, int32_t>> RescueEvents::SendRescueEntry(
    int64_t partyNo, int64_t layerId, int64_t floorId, bool isHpInitialized)
{
    ProtocolRescueEntryRequest request;
    request.PartyNo = partyNo;
    request.LayerId = layerId;
    request.FloorId = floorId;
    request.CharaStatusData = List<Ref<CharaStatusData>>::Empty();
    int64_t totalHp = 0;
    // Without isHpInitialized there is no party here: the status list goes out empty and the sum
    // stays 0.
    if (const auto party = isHpInitialized ? Hub<ClientParties>()->GetClientPartyData(int32_t(partyNo)) : nullptr)
        for (const auto& [position, unit] : party->Units)
            if (const auto status = unit ? Clone(unit->Status) : nullptr)
            {
                totalHp += status->Hp;
                // The clone is changed, not the party: its present hit points become its maximum
                // for the server.
                status->MaxHp = status->Hp;
                request.CharaStatusData.push_back(status);
            }
    // Must be made from the same hit points that are in the list: members with 1200, 800 and 0
    // give 2000.
    request.EntryToken = RescueDef::GetEntryToken(totalHp);
    // The previous run and its counts go before the request, so nothing of them is left even if
    // the entry is refused.
    Hub<PlayingQuest>()->ClearDungeonExploring();
    Hub<QuestTotals>()->InitQuestMissionCounter();
    Hub<QuestTotals>()->ClearQuestTotalizingData();

    const auto answer = co_await Ask(std::move(request));
    // After a refusal the run is null and is handed on as such; the caller gets no lottery data
    // and the code that tells why.
    const Ref<DungeonExploringData> run = IsSuccess(answer) ? answer->DungeonExploring : nullptr;
    Hub<PlayingQuest>()->BeginDungeonExploring(run);
    co_return {run ? run->LotteryData : nullptr, CodeOf(answer)};
}

Reply<std::pair<Ref<RescueResultData>, int32_t>> RescueEvents::SendRescueResult(int64_t rescueId, int64_t layerId,
    int64_t floorId, DungeonExploringResultType dungeonResultType, Ref<ClientPartyData> partyData,
    RescueMopUpTypeEnum mopupType, std::map<MstDungeonItemEnum, int64_t> holdGimmickDict)
{
    using ResultTypeEnum = ProtocolQuestResultRequest::QuestResultTypeEnum;
    const Ref<DungeonExploringData> run = Hub<PlayingQuest>()->DungeonExploring;
    // Without a valid run nothing is sent, and the caller gets a null result with code 0.
    if (!Hub<PlayingQuest>()->IsValidDungeonExploring())
        co_return {};
    const bool isWon = dungeonResultType == DungeonExploringResultType::Win;
    // Has to be worked out before the request, while the clear records still show the state before
    // this win.
    const bool isLayerFirstClear = isWon && IsRescueFloorFirstClear(layerId, floorId)
        && IsLastFloor(Master().Get<MstRescueLayerFloorRecord>(), layerId, floorId);
    // Has to come before the request is filled: after anything but a win, nobody counts as rescued
    // and the list goes out empty.
    if (isWon)
        Hub<DungeonResults>()->ReportFlags(*run);
    else
        ClearRescuedList();
    QuestTotals& totals = *Hub<QuestTotals>();
    totals.UpdateQuestMissionCounter();

    ProtocolRescueResultRequest request;
    request.DungeonResult = MakeRef<ElementDungeonResult>(ElementDungeonResult{.ExploringData = run,
        .ResultType = dungeonResultType,
        .DungeonData = Hub<DungeonResults>()->GetResultDungeonData(),
        .DungeonEventFlags = User().DungeonEventFlags});
    // Every outcome but a win is reported as Lose here; the exact one travels in DungeonResult.
    request.ResultType = isWon ? ResultTypeEnum::Win : ResultTypeEnum::Lose;
    request.QuestMissionCounter = totals.QuestMissionCounter;
    request.RescueeUserIds = _rescuedUserIds;
    const auto leader = partyData ? partyData->GetFirstMainUnit() : nullptr;
    request.MyLeaderUnitData = leader ? leader->CreateRentalPartyUnitData() : nullptr;
    request.GimmickTreasureIdCountDic = Map<int64_t, int64_t>::Empty();
    for (const auto& [item, count] : holdGimmickDict)
        request.GimmickTreasureIdCountDic[int64_t(item)] = count;
    request.RescueMopUpType = mopupType;
    request.DramaFlags = User().DramaFlags;
    request.Keywords = User().Keywords;

    // Cloned before the request, because the answer may change the play data and the result screen
    // still needs those who were waiting on this floor.
    const auto challenge = FieldOf(Clone(User().RescuePlayingData), &RescuePlayingData::RescueChallengeInfo);
    const auto requesters = FieldOf(challenge, &RescueChallengeInfo::RescueRequestUsers);
    // Has to run before the merge: afterwards it would take back what the server has just sent as
    // well. A loss is rolled back even when the server accepts it.
    const auto restore = [this, isWon](const Ref<ProtocolRescueResultResponse>& answer)
    {
        if (!isWon || !IsSuccess(answer->ResCode))
            RestoreUserData();
    };
    // Shared with the lambda below, which captures by value yet fills what is returned at the end.
    // It stays null if the server refuses.
    const Answer<Ref<RescueResultData>> result;
    const auto store = [=, this](const Ref<ProtocolRescueResultResponse>& answer)
    {
        if (!IsSuccess(answer->ResCode))
            return;
        if (isLayerFirstClear)
            AppPrefs::SetRescueLayerFirstFistClear(layerId);
        // The win may have moved the player, so the pages of this event are to be fetched anew.
        Hub<Rankings>()->ClearCachedRankingUpdateTime(MstEventTypeEnum::Rescue, rescueId);
        *result = MakeRef<RescueResultData>(RescueResultData{
            .IsUpdateBestRanking = answer->IsUpdateBestRanking,
            .Info = Clone(FindSame(User().RescueInfos, RescueInfo{.EventId = rescueId})),
            .PointDetail = answer->RescuePointDetail,
            .RescueeUserDisplayDatas = requesters,
            .ProfileDisplayDatas = answer->RescueeUserDisplayDataList,
            .RescuedUserIds = _rescuedUserIds,
            .RewardItemModels = answer->ItemModels,
            .ActivityData = answer->ActivityData,
        });
        // The answer brings fresh appeals, which also starts their ten minutes again.
        KeepAppeals(answer->RescueRequestAppealList);
    };
    const auto answer = co_await Ask(std::move(request), {.BeforeMerge = {this, restore}, .Store = {this, store}});
    // Done whatever the answer was, so a failed result ends the run too. The rescued list is
    // cleared last, since the lambda above still reads it.
    Hub<PlayingQuest>()->ClearDungeonExploring();
    Hub<QuestTotals>()->ClearQuestTotalizingData();
    ClearRescuedList();
    co_return {*result, CodeOf(answer)};
}

AnswerTo<ProtocolRescueResetRequest> RescueEvents::SendRescueReset()
{
    // Unlike after a result, local changes are dropped here without looking at the answer's code.
    const auto restore = [this](const auto&) { RestoreUserData(); };
    return Ask(ProtocolRescueResetRequest(), {.BeforeMerge = {this, restore}});
}

Reply<Ref<ProfileDisplayData>> RescueEvents::SendRescueConfirm()
{
    const auto playing = User().RescuePlayingData;
    const int64_t eventId = FieldOf(playing, &RescuePlayingData::EventId);
    // The test for null is needed on its own: with neither play data nor a playable event both ids
    // are 0 and would match.
    if (!playing || GetPlayableRescueEventId() != eventId)
        co_return nullptr;
    // While the request for help is open, the server is asked each time. Once a rescuer is known,
    // the id is saved with the event, so the profile can still be found after the request has
    // closed.
    if (playing->RescueRequested)
    {
        const auto store = [eventId](const Ref<ProtocolRescueConfirmStateResponse>& answer)
        {
            if (const auto& rescuer = answer->RescuerUserDisplayData; rescuer && rescuer->UserId > 0)
                AppPrefs::SetRescuerUserInfo(eventId, rescuer->UserId, answer->RescuerOrder);
        };
        const auto answer = co_await Ask(ProtocolRescueConfirmStateRequest(), {.Store = {Always, store}});
        co_return answer ? answer->RescuerUserDisplayData : nullptr;
    }
    // The saved rescuer counts just for the event it was saved with; one from an earlier event is
    // ignored.
    if (eventId < 1 || AppPrefs::GetRescuerEventId() != eventId)
        co_return nullptr;
    co_return co_await Hub<AccountCommands>()->SendGetProfileDisplayData(AppPrefs::GetRescuerUserId());
}

Reply<RescueEvents::RescueHistoryData> RescueEvents::SendRescueHistory()
{
    const auto answer = co_await Ask(ProtocolRescueGetRescuerRescueeListRequest());
    co_yield TellRefusal(answer);
    RescueHistoryData history;
    // Without an answer the history keeps its zero counts and empty lists, so callers always have
    // lists to show.
    if (answer)
    {
        history.RescueeNum = answer->RescueeNum;
        history.RescuerNum = answer->RescuerNum;
        std::ranges::copy(answer->RescueeList, std::back_inserter(history.RescueeList));
        std::ranges::copy(answer->RescuerList, std::back_inserter(history.RescuerList));
    }
    co_return history;
}

Reply<List<Ref<RescueRequestAppeal>>> RescueEvents::SendRescueRequestAppeal(
    int64_t eventId, int64_t layerId, int64_t floorIdx)
{
    // Appeals kept at 12:00 are reused until just before 12:10, though another layer or floor is
    // asked for. An empty list isn't reused, so with no appeals each call asks again.
    const auto& cached = _cachedRescueAppealData;
    if (!cached.RescueRequestAppeals.empty()
        && TimeUtil::ServerTime() - cached.LastUpdateTime < RescueAppealUpdateInterval)
        co_return cached.RescueRequestAppeals;
    ProtocolRescueGetAppealRequest request;
    request.EventId = eventId;
    request.LayerId = layerId;
    request.FloorId = floorIdx;
    const auto answer = co_await Ask(std::move(request));
    // A failure leaves the held appeals and their time untouched.
    if (!IsSuccess(answer))
        co_return {};
    KeepAppeals(answer->RescueRequestAppealList);
    co_return answer->RescueRequestAppealList;
}

void RescueEvents::KeepAppeals(const List<Ref<RescueRequestAppeal>>& appeals)
{
    // Filled by position, so the order must follow the fields of CachedRescueAppealData: first the
    // time, then the list.
    _cachedRescueAppealData = {TimeUtil::ServerTime(), appeals};
}

} // namespace App
