// A quest that is known well enough is skipped: its rewards at once, for tickets.
#include "core/util/CommonUtil.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/battle/QuestBattles.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "hub/quest/QuestResults.hpp"
#include "kit/events/StoryTourPointResult.hpp"
#include "map/DungeonSelectMap.hpp"
#include "map/MapHooks.hpp"
#include "map/widgets/DungeonSelectMapPostProcess.hpp"
#include "quest/detail/QuestSkip.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/quest.hpp"

namespace App
{

void DungeonSelectMap::OnSkipQuest(int64_t useSkipTicket)
{
    if (!_stateMachine.IsState(State::ShowDetail))
        return;
    _useSkipTicket = useSkipTicket;
    _stateMachine.Next(State::QuestSkip);
}

// The map's own picture lies in front of what a skip shows.
void DungeonSelectMap::SetMapPicturesActive(bool isActive)
{
    const auto back = _dungeonSelectMapBackData->GetBackObj();
    if (const auto post = back ? back->GetInChildren<DungeonSelectMapPostProcess>(true) : nullptr)
        post->SetPostProcess(isActive);
    SetSceneObjectActive(_dungeonSelectMapBackData->GetFrontObj(), isActive);
    SetSceneObjectActive(_overlaySafeArea, isActive);
}

Routine DungeonSelectMap::UpdateQuestSkip()
{
    const auto detail = GetQuestDetail();
    if (!detail || !_currentPlaceIcon)
    {
        _stateMachine.Next(State::Idle);
        co_return;
    }
    detail->SetQuestSkipState();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    SetMapPicturesActive(false);

    const auto quest = _currentPlaceIcon->GetIconData()->CacheQuestRecord;
    const int64_t dungeonId = FieldOf(GetDungeonRecord(quest, Master()), &MstDungeonRecord::Id);
    const int32_t partyNo = PartyStore::GetCurrentPartyNo();
    const auto party = Hub<ClientParties>()->GetClientPartyData(partyNo)->Clone();
    const auto before = Hub<QuestResults>()->CreateQuestResultDiffData(dungeonId);
    StoryTourPointResult::Setting tour{.ResultMode = StoryTourPointResult::ResultMode::MainStoryDungeon,
        .CurrentPartyData = party,
        .WorldLayerId = _currentLayerId,
        .EventItemDataList = Hub()->User().EventItems,
        .StoryTourInfoList = Hub()->User().StoryTourInfos};

    const auto response = co_await Hub<QuestEntry>()->SendUseSkipTicket(
        quest->Id, partyNo, _useSkipTicket, detail->GetContributionBonus());
    if (!IsSuccess(response))
    {
        co_yield DialogManager::TellFailure(response);
        SetMapPicturesActive(true);
        co_yield NowLoading::Instance()->HideAndWaitFinish();
        _stateMachine.Next(State::ShowDetail);
        co_return;
    }

    const auto result = QuestResults::CreateQuestResultData(dungeonId, response->UserExp, response->ItemModels, before,
        Hub<QuestResults>()->CreateQuestResultDiffData(dungeonId));
    result->WorldLayerId = _currentLayerId;
    result->QuestId = quest->Id;
    for (const auto& unit : party->ValidUnits())
        result->UsedStyleIds.push_back(unit->Style->StyleId);
    QuestBattles::CalcBattleResultSetting setting{.PartyData = party, .QuestId = quest->Id, .DungeonId = dungeonId};
    setting.TakeLessons(response->ItemModels);
    auto skip = Instantiate<QuestSkip>(_questSkipPrefab, _nullCanvas);
    co_yield skip->PlayStart({.AddCharaExp = setting.FixedExp,
        .AddSpiritExp = setting.FixedSpiritExp,
        .UseSkipTicketNum = _useSkipTicket,
        .QuestResultData = result,
        .ClientPartyBattleResult = QuestBattles::CalcBattleResult(setting)});
    CommonUtil::SafeDestroySceneObject(skip);
    tour.RewardList = response->ItemModels;
    co_yield StoryTourPointResult::Show(_nullCanvas, tour);
    SetMapPicturesActive(true);
    detail->EndSkip();
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    _stateMachine.Next(State::ShowDetail);
}

} // namespace App
