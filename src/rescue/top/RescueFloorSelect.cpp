/*
 * Runs the screen of one rescue: it shows the layer in view with its floor icons, map, missions
 * and footer, and turns taps into routines or into calls of the owner's callbacks. Setup stores
 * the Setting, shows the layer the progress has open, then tells the news. ShowLayer and
 * ShowFloors draw whatever _currentLayerId names, so a change of layer only sets that id and draws
 * again. Setup has to come first, since the drawing methods read _setting and _progress.
 */
#include "rescue/top/RescueFloorSelect.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/event/MstCommonEventRecordExtensions.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/user/CompareRecords.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "hub/event/EventWindows.hpp"
#include "kit/rescue/RescueComInfoSpiritBuff.hpp"
#include "party/PartyEdit.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/mission.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RescueFloorSelect)

using StaticScene = SceneDefine::StaticScene;

namespace
{

constexpr auto Rescue = MstEventTypeEnum::Rescue;

} // namespace

void RescueFloorSelect::Bind(SceneFields& fields)
{
    EventTopCanvas::Bind(fields);
    fields.Bind(NAMED(_badgeMission, _iconRoot, _btnMissionShortcut, _animWipe, _textEventPoint, _layerInfo,
        _mapBackGround, _proof, _featuredMission, _rescueRequesting, _storyBanner, _floorIconPrefab));
}

void RescueFloorSelect::WhenCreated()
{
    EventTopCanvas::WhenCreated();
    UIUtil::AddListener(_btnMissionShortcut, Leads(&EventTopCanvas::OnTransMission));
}

// ---- what is shown

Routine RescueFloorSelect::Setup(Setting setting)
{
    _setting = std::move(setting);
    UIUtil::SetDisplay(_root, true);
    const MstRescueRecord& rescue = *_setting.RescueRecord;
    // Built anew on each Setup, which also brings the view back to the open layer if the player
    // was looking at another.
    _progress.emplace(rescue.Id);
    _currentLayerId = _progress->OpenLayerId();
    ShowEvent({.Type = Rescue,
        .Id = rescue.Id,
        .Title = rescue.Title,
        .Start = rescue.Start,
        .End = rescue.End,
        .HelpWebUrl = rescue.HelpWebUrl});
    UIUtil::SetText(_textEventPoint, std::to_string(Hub<EventWindows>()->GetEventItemNum(Rescue, rescue.Id)));
    ShowMissions();
    ShowProof();
    ShowBanner();
    // The layer is drawn before the news because TellNews is what takes the loading screen away.
    co_yield ShowLayer();
    co_yield TellNews();
}

Routine RescueFloorSelect::ShowLayer()
{
    const auto& playing = Hub()->User().RescuePlayingData;
    // Retiring is offered only with a challenge under way, that is with a ChallengeLayerId above
    // 0; without playing data it is off.
    _layerInfo->Setup({.EventName = _setting.RescueRecord->Detail,
                          .CurrentLayerId = _currentLayerId,
                          .RetireEnable = playing && playing->ChallengeLayerId > 0,
                          .OnClickRetireCallback = Opens({this, &RescueFloorSelect::AskRetire}),
                          .OnClickLayerIconCallback = {this, [this](int64_t layerId)
                              { Do({this, [this, layerId] { return ChangeLayer(layerId); }}); }}},
        *_progress);
    // The floors come first, as they yield the x position the map is built with. A layer id
    // without a record leaves the map as it is.
    const float next = ShowFloors();
    if (const auto layer = Master().Get<MstRescueLayerRecord>().Get(_currentLayerId))
        co_yield _mapBackGround->CreateObject(layer, next);
}

Routine RescueFloorSelect::ChangeLayer(int64_t layerId)
{
    _currentLayerId = layerId;
    // The old icons are destroyed and the new ones made between the two clips, so the swap falls
    // in the middle of the wipe.
    co_yield UIUtil::WaitForPlayAnimation(_animWipe, "In");
    co_yield ShowLayer();
    co_yield UIUtil::WaitForPlayAnimation(_animWipe, "Out");
}

float RescueFloorSelect::ShowFloors()
{
    // The member is emptied before the loop, so it holds no handle to an icon already destroyed.
    for (const auto& icon : std::exchange(_floorIcons, {}))
        icon->GetSceneObject()->Destroy();
    const auto floors = GetLayerFloorRecords(Master().Get<MstRescueLayerFloorRecord>(), _currentLayerId);
    const auto known = Hub<RescueEvents>()->GetRescueLayerClearDatas(_currentLayerId);
    const int64_t next = _progress->GetFloorToChallenge(_currentLayerId);
    const auto& playing = Hub()->User().RescuePlayingData;
    // Starts at the first floor, or 0 in an empty layer, and moves only if a floor is next: with
    // floors at 0, 200 and 400 and the second one next, the result is 200.
    float focus = floors.empty() ? 0 : floors.front()->PosX;
    for (const auto& floor : floors)
    {
        const bool isNext = floor->FloorIdx == next;
        if (isNext)
            focus = floor->PosX;
        const RescueClearData* state =
            FindFirst(known, [&](const RescueClearData& one) { return one.FloorId == floor->FloorIdx; });
        // A call belongs to the icon only if layer and floor both match; of several calls for one
        // floor the first in the list is shown.
        const auto caller = std::ranges::find_if(_setting.AppealUsers,
            [&](const auto& one) { return one->LayerId == floor->Id && one->FloorId == floor->FloorIdx; });
        // The first-clear reward hangs on the last floor of the list alone, and only until the
        // layer's first clear is done.
        const bool hasReward = floor == floors.back() && !_progress->IsFirstClearDone(_currentLayerId);
        const auto icon = _floorIcons.emplace_back(Instantiate<RescueFloorIcon>(_floorIconPrefab, _iconRoot));
        icon->GetRect()->AnchoredPosition = {floor->PosX, floor->PosY};
        icon->Setup({.FloorIdx = floor->FloorIdx,
            .IsChallenging = isNext,
            .IsWaiting = playing && playing->RescueRequested,
            .ClearStatus = state ? state->FloorClearState : RescueFloorClearState::INVALID,
            .AppealUser = caller == _setting.AppealUsers.end() ? nullptr : *caller,
            .RewardItemModel = hasReward ? RescueProgress::GetFirstClearReward(floor) : nullptr,
            .OnClickMainCallback = {
                this, [this](int64_t floorIdx) { Do({this, [this, floorIdx] { return AskEntry(floorIdx); }}); }}});
    }
    return focus;
}

void RescueFloorSelect::ShowMissions()
{
    const auto isDone = [](const auto& mission) { return mission->State == MissionState::BEFORE_REWARD; };
    UIUtil::SetDisplay(_badgeMission, std::ranges::any_of(Hub()->User().RescueMissions, isDone));
    _featuredMission->Setup(_setting.RescueRecord->Id);
}

void RescueFloorSelect::ShowProof()
{
    const auto open = [this]
    {
        if (IsIdle())
            _proof->ShowDetail();
    };
    _proof->Setup({.Held = FieldOf(Hub<RescueEvents>()->GetRescueChallengeInfo(), &RescueChallengeInfo::RescueItems),
        .OnClick = {this, open}});
}

void RescueFloorSelect::ShowFooter()
{
    auto footer = MakeFooter();
    const RescueInfo* info = FindFirst(
        Hub()->User().RescueInfos, [&](const RescueInfo& one) { return one.EventId == _setting.RescueRecord->Id; });
    // Points and rank are taken together, so both come from the same record. A footer that already
    // has rank 12 keeps its own.
    if (info && footer.RankingNum < 1) // the ranking hasn't been looked at yet
    {
        footer.Point = info->RescuePointSum;
        footer.RankingNum = info->Ranking;
    }
    footer.PartyCharaDatas =
        FieldOf(Hub<RescueEvents>()->GetRescueChallengeInfo(), &RescueChallengeInfo::PartyCharaDatas);
    footer.OnClickHistoryCallback = {this, [this]
        {
            if (IsIdle())
                OnHistory();
        }};
    footer.OnClickPartyCallback = {this, [this](bool) { Do({this, &RescueFloorSelect::EditParty}); }};
    // The detail window is kept between openings, so its party number has to be cleared when the
    // party changes. Before the first opening there is no window to tell.
    footer.OnChangeParty = {this, [this]
        {
            if (_questDetail)
                _questDetail->ClearCurrentPartyNo();
        }};
    footer.OnClickSpiritInfoCallback = {
        this, [this](float rate) { Do({this, [this, rate] { return ShowSpiritInfo(rate); }}); }};
    _eventCmnFooter->UpdateCurrentParty();
    _eventCmnFooter->Setup(std::move(footer));
}

// The story of the event, on the coast; while the ferry goes, on board.
void RescueFloorSelect::ShowBanner()
{
    const auto place = Master().Get<MstWorldMapEventPlaceRecord>().Get(_setting.RescueRecord->WorldMapEventPlaceId);
    const bool isOpen = place && place->Id > 0 && AppTimeUtil::IsWithinPeriod(place->Start, place->End);
    UIUtil::SetDisplay(_storyBanner, isOpen);
    if (!isOpen)
        return;
    _storyBanner->OnTapBanner = {this, [this](const auto& tapped)
        {
            // The story tour record only picks the scene; the tapped place's id goes along either
            // way.
            if (IsIdle())
                OnTransStory(
                    GetAcquiredPointStoryTourRecord() ? StaticScene::StoryTour : StaticScene::WorldMap, tapped->Id);
        }};
    _storyBanner->Initialize(place);
}

// ---- down to a floor, and up for good

Routine RescueFloorSelect::AskEntry(int64_t floorIdx)
{
    const auto floor = GetLayerFloorRecord(Master().Get<MstRescueLayerFloorRecord>(), _currentLayerId, floorIdx);
    // The search key carries only layer and floor; a missing record and one marked INVALID both
    // count as not cleared yet.
    const auto known =
        FindSame(Hub()->User().RescueClears, RescueClearData{.LayerId = _currentLayerId, .FloorId = floorIdx});
    // Copies of an Answer share one value: the lambdas capture theirs by copy, yet the loop below
    // sees what they set.
    const Answer<bool> isBack, isGoing;
    if (!_questDetail)
        _questDetail = Instantiate<QuestDetail>(Template::Find("rescue/FloorDetail"), _infoRoot);
    _questDetail->Initialize({.HeaderName = Message::Get(MstMessageTypeEnum::RescueEvent),
        .EventInfo = {.EventType = Rescue, .RescueRecord = _setting.RescueRecord, .RescueLayerFloorRecord = floor},
        .AchievedFirstClear = known && known->FloorClearState != RescueFloorClearState::INVALID,
        .OnTapBack = {Always, [isBack] { *isBack = true; }},
        .OnTapToQuest = {Always, [isGoing] { *isGoing = true; }},
        .Root = _root});
    // Ends with whichever tap comes first; should both be set within one frame, going wins,
    // because only isGoing is asked afterwards.
    while (!*isBack && !*isGoing)
        co_yield Frame();
    ShowFooter(); // the party may be another one
    if (*isGoing)
        OnEntry(_currentLayerId, floorIdx);
}

Routine RescueFloorSelect::AskRetire()
{
    if (co_await DialogManager::OpenQuestion(
            Message::Get(MstMessageTypeEnum::MsgAskRetire), Message::Get(MstMessageTypeEnum::CautionAskRetire)))
        OnRetire();
}

// ---- windows over it

Routine RescueFloorSelect::EditParty()
{
    co_yield PartyEdit::Show({.QuestInfo = MakeRef<PartyEditQuestInfo>(
                                  PartyEditQuestInfo{.EventType = Rescue, .RescueRecord = _setting.RescueRecord})},
        _root);
    ShowFooter();
}

Routine RescueFloorSelect::ShowHistory(RescueEvents::RescueHistoryData history)
{
    // The sorting is shared with the window, so the order chosen there is still set the next time
    // it opens.
    return RescueHistoryList::Show(_infoRoot, std::move(history), _historySorting);
}

Routine RescueFloorSelect::ShowSpiritInfo(float rate)
{
    const auto window =
        Instantiate<RescueComInfoSpiritBuff>(Template::Find("rescue/RescueComInfoSpiritBuff"), _infoRoot);
    // The window is destroyed through this callback, and that is what the wait below ends on.
    window->Setup(_setting.RescueRecord->Id, rate, {window, [window] { window->GetSceneObject()->Destroy(); }});
    co_yield WaitUntilClosed(window);
}

} // namespace App
