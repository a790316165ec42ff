// From a place on the story map into its quest.
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "hub/session/TemporaryData.hpp"
#include "map/DungeonSelectMap.hpp"
#include "quest/QuestManager.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace App
{

namespace
{

void Notify(const std::string& message)
{
    constexpr float Duration = 2; // seconds
    SimpleInformation::Tell(message, Duration);
}

} // namespace

// ---- taps

void DungeonSelectMap::OnTapPlaceIcon(Handle<DungeonSelectMapPlaceIcon> icon)
{
    const auto* data = icon ? icon->GetIconData() : nullptr;
    if (!data)
        return;
    if (data->BranchRouteConditionPlace && data->PlaceIconState == StoryMap::PlaceState::Tapable)
    {
        const auto quest = GetPlaceQuest(data->BranchRouteConditionPlace, Master(), _currentDifficulty);
        Notify(Message::Get(
            MstMessageTypeEnum::MsgNeedBranchPlace, {std::string(FieldOf(quest, &MstQuestRecord::DisplayName))}));
        return;
    }
    if (!IsIdle() && !_stateMachine.IsState(State::ShowDetail))
        return;
    if (icon->IsPlayable())
        return SelectPlace(icon);
    AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Cannot);
    Notify(GetMapPlaceCondition(data->CachePlaceRecord, _currentDifficulty));
}

void DungeonSelectMap::SelectPlace(Handle<DungeonSelectMapPlaceIcon> icon)
{
    using enum MstQuestElementTypeEnum;
    SetCurrentPlace(icon);
    _dungeonSelectMapBackData->SetCursor(icon->GetPlaceId(), false);
    const auto type = icon->GetIconData()->QuestType;
    const auto quest = icon->GetIconData()->CacheQuestRecord;
    if (type == Treasure && Hub<QuestEntry>()->IsAchieveQuest(quest->Id))
        return Notify(Message::Get(MstMessageTypeEnum::MsgPlayableCountOver)); // it is empty
    if (type == Drama || type == Treasure) // there is nothing to tell before
        _stateMachine.Next(State::ToQuest);
    else if (QuestDetail::IsFought(quest) && _stateMachine.IsState(State::ShowDetail))
        _stateMachine.Restart();
    else if (QuestDetail::IsFought(quest))
        _stateMachine.Next(State::ShowDetail);
}

void DungeonSelectMap::OnTapToQuest()
{
    if (_stateMachine.IsState(State::ShowDetail))
        _stateMachine.Next(State::ToQuest);
}

void DungeonSelectMap::OnTapChangeDungeon(bool isPrev)
{
    if (!_stateMachine.IsState(State::ShowDetail) || !_currentPlaceIcon)
        return;
    const auto& map = *_dungeonSelectMapBackData;
    auto icon = _currentPlaceIcon;
    do // past those that have nothing to show
        icon = isPrev ? map.GetPrevIcon(icon->GetPlaceId()) : map.GetNextIcon(icon->GetPlaceId());
    while (icon && icon != _currentPlaceIcon && !QuestDetail::IsFought(icon->GetIconData()->CacheQuestRecord));
    if (icon && icon != _currentPlaceIcon)
        OnTapPlaceIcon(icon);
}

// ---- the quest's detail

Handle<QuestDetail> DungeonSelectMap::GetQuestDetail()
{
    if (!_questDetail)
        _questDetail = Instantiate<QuestDetail>(_questDetailPrefab, _nullPlaceDetail);
    return _questDetail;
}

Routine DungeonSelectMap::UpdateShowDetail()
{
    SetUpQuestDetail();
    co_return;
}

void DungeonSelectMap::SetUpQuestDetail()
{
    const auto* data = _currentPlaceIcon ? _currentPlaceIcon->GetIconData() : nullptr;
    const auto detail = data && QuestDetail::IsFought(data->CacheQuestRecord) ? GetQuestDetail() : nullptr;
    if (!detail)
    {
        _stateMachine.Next(State::Idle);
        return;
    }
    detail->Initialize({.HeaderName = GetLayerPlaceName(CurrentMap()),
        .DetailMode = QuestDetail::Mode::Main,
        .QuestRecord = data->CacheQuestRecord,
        .PlaceRecord = data->CachePlaceRecord,
        .OnTapBack = {this, &DungeonSelectMap::OnTapHide},
        .OnTapLeft = {this, [this] { OnTapChangeDungeon(true); }},
        .OnTapRight = {this, [this] { OnTapChangeDungeon(false); }},
        .OnTapToQuest = {this, &DungeonSelectMap::OnTapToQuest},
        .OnSkipQuest = {this, &DungeonSelectMap::OnSkipQuest}});
}

// ---- into the quest

Ref<QuestStartData> DungeonSelectMap::MakeQuestStartData() const
{
    const auto* data = _currentPlaceIcon->GetIconData();
    const auto map = GetMapMasterRecord(data->CacheQuestRecord, Master()).first;
    const auto start = MakeRef<QuestStartData>();
    start->WorldLayerId = FieldOf(map, &MstMapRecord::WorldLayerId);
    start->MapPlaceId = _currentPlaceIcon->GetPlaceId();
    start->QuestId = data->CacheQuestRecord->Id;
    start->ReturnSceneName = SceneDefine::GetName(SceneDefine::StaticScene::DungeonSelectMap);
    start->DungeonDepth = _dungeonSelectMapBackData->GetDepth();
    start->ContributionBonus = _questDetail->GetContributionBonus();
    return start;
}

bool DungeonSelectMap::HasParty() const
{
    const auto party = Hub<PartyStore>()->GetCurrentPartyData();
    return party && std::ranges::any_of(party->Units, [](const auto& unit) { return unit && unit->StyleId >= 1; });
}

bool DungeonSelectMap::IsQuestInterrupted(const MstQuestRecord* quest) const
{
    const auto played = GetQuestData(&Hub()->User(), quest->Id);
    return played && played->ElementSubId > 0
        && size_t(played->ElementSubId) < GetQuestElements(quest, Master()).size();
}

Routine DungeonSelectMap::UpdateToQuest()
{
    const auto detail = GetQuestDetail();
    if (!_currentPlaceIcon || !detail)
    {
        _stateMachine.Next(State::Idle);
        co_return;
    }
    _dungeonSelectMapBackData->SetScrollEnable(false);
    const auto start = MakeQuestStartData();
    const auto quest = _currentPlaceIcon->GetIconData()->CacheQuestRecord;
    const auto elements = GetQuestElements(quest, Master());
    const bool hasTreasure = std::ranges::any_of(
        elements, [](const auto& element) { return element->ElementType == MstQuestElementTypeEnum::Treasure; });
    const auto leave = [icon = _currentPlaceIcon] // from then on it can't be tapped
    {
        if (icon->IsRoute())
            icon->PlayRouteOutAnim();
    };
    if (hasTreasure && elements.size() == 1)
    {
        leave();
        co_yield TakeTreasure(start);
        co_return;
    }
    if (hasTreasure) // it could be taken here only by itself
    {
        _stateMachine.Next(State::Idle);
        co_return;
    }

    while (!detail->IsClose())
        co_yield Frame{};
    if (!HasParty())
    {
        co_yield DialogManager::OpenErrorModal(Message::Get(MstMessageTypeEnum::MsgPartyEmpty));
        _stateMachine.Next(State::ShowDetail);
        co_return;
    }
    leave();
    if (IsQuestInterrupted(quest))
        co_yield DialogManager::OpenNotice("", Message::Get(MstMessageTypeEnum::MsgQuestReturn));
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_yield QuestManager::Instance()->StartQuest(start);
    _dungeonSelectMapBackData->SetScrollEnable(true);
}

// Only something to take: the map stays, and shows the way on.
Routine DungeonSelectMap::TakeTreasure(Ref<QuestStartData> start)
{
    SetSceneObjectActive(_overlaySafeArea, false);
    _dungeonSelectMapBackData->SetTouchCover(true);
    co_yield QuestManager::Instance()->StartQuestReward(start);
    SetSceneObjectActive(_overlaySafeArea, true);
    _dungeonSelectMapBackData->SetTouchCover(false);
    _currentPlaceIcon->SetRouteClose();
    _currentPlaceIcon->SetNewMark(false);

    const auto next = GetNextPlace(_currentPlaceIcon->GetIconData()->CachePlaceRecord, Master());
    if (!next.empty() && IsFloorPlace(next[0]))
    {
        co_yield _dungeonSelectMapBackData->RouteOpen(start->MapPlaceId, next[0]->Id, false);
        if (const auto icon = _dungeonSelectMapBackData->GetIcon(next[0]->Id))
            icon->SetButton(true);
        Hub<TemporaryData>()->ClientTemporaryData.NewOpenPlaceId = 0;
    }
    UpdateMapDataUi();
    _stateMachine.Next(State::PrepareIdle);
    _dungeonSelectMapBackData->SetScrollEnable(true);
}

} // namespace App
