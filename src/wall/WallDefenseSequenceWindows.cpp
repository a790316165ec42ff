/*
 * Sets up the footer, the story banner and the buttons, and runs the windows that they open. A
 * click checks whether the screen may react and then either moves the state machine or leaves
 * through LeaveFor. The Update routines each do the work of one state and choose the state after
 * it, in several cases _next, which must therefore be set before the state is entered. A friend
 * request passes from the asking window to UpdateRequestFriend through _friendRequestUserId and
 * _friendRequestStyleId.
 */
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "dialogs/Screen.hpp"
#include "events/EventCmnFooter.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/Rankings.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/session/AccountCommands.hpp"
#include "kit/coast/WorldMapBanner.hpp"
#include "kit/coast/WorldMapEntry.hpp"
#include "kit/events/WallDefenseSpiritBuff.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "menus/MissionEntry.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "menus/StoryTourEntry.hpp"
#include "net/api/ResCode.hpp"
#include "party/PartyEdit.hpp"
#include "platform/WebViewManager.hpp"
#include "rankings/RankingList.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/master/shop.hpp"
#include "records/master/web.hpp"
#include "shop/ShopManager.hpp"
#include "wall/fight/WallDefenseLogDialogContent.hpp"
#include "wall/fight/WallDefenseTargetList.hpp"
#include "wall/WallDefenseParty.hpp"
#include "wall/WallDefenseSequence.hpp"

namespace App
{

using StaticScene = SceneDefine::StaticScene;

void WallDefenseSequence::SetupFooter()
{
    const int64_t eventId = Model()->GetEventId();
    const auto info = Model()->GetInfo();
    // Where a cached ranking entry exists, both place and points come from it, so the footer
    // doesn't mix two sources. Otherwise the event info supplies both.
    const auto* listed = Hub<Rankings>()->GetCachedRankingEventInfo(MstEventTypeEnum::WallDefense, eventId);
    // Makes a callback for a given state. Whether the screen is idle is checked at the click, not
    // here.
    const auto open = [this](State state)
    { return Callback<void()>(this, [this, state] { OpenFromMainSelect(state); }); };
    _eventCmnFooter->Setup({.EventType = MstEventTypeEnum::WallDefense,
        .EventId = eventId,
        .RankingNum = listed ? listed->Order : FieldOf(info, &WalldefenseInfo::Ranking),
        .Point = listed ? listed->Score : FieldOf(info, &WalldefenseInfo::Score),
        .OnClickTradeCallback = {this, &WallDefenseSequence::OnClickTrade},
        .OnClickLogCallback = open(State::RewardLogDialog),
        .OnClickMissionCallback = {this, &WallDefenseSequence::OnClickMission},
        .OnClickHelpCallback = open(State::HowToPlay),
        .OnClickReportCallback = open(State::EliminationReport),
        .OnClickRankingCallback = open(State::ShowRanking),
        .OnClickEventBuffCallback = {this, &WallDefenseSequence::OnClickSpiritBuffInfoButton}});
    UIUtil::SetDisplay(_eventCmnFooter, _stateMachine.IsState(State::MainSelect));
}

void WallDefenseSequence::SetupStoryEventBanner()
{
    const auto place = Master().Get<MstWorldMapEventPlaceRecord>().Get(Model()->WdRecord()->WorldMapEventPlaceId);
    // The place record has to exist, have a positive id and be within its period at this moment.
    _hasStoryEvent = place && place->Id > 0 && AppTimeUtil::IsWithinPeriod(place->Start, place->End);
    if (!_hasStoryEvent)
        return;
    _storyEventBanner->Initialize(place);
    _storyEventBanner->OnTapBanner = {this, [this](const auto&) { OnClickStoryEventBanner(); }};
}

// ---- buttons. Nothing opens while the side menu lies over them, and nobody leaves while the field loads.

bool WallDefenseSequence::IsMainSelectIdle() const
{
    // The spirit buff window is no state of its own, so its object has to be looked at. It is null
    // until it is first opened.
    return _stateMachine.IsState(State::MainSelect) && !_isShowCommonMenu
        && (!_spiritBuffInfo || !_spiritBuffInfo->GetSceneObject()->IsActive());
}

void WallDefenseSequence::OpenFromMainSelect(State state)
{
    if (!IsMainSelectIdle())
        return;
    // Set before the change of state, because windows such as the party edit return to _next when
    // they close.
    _next = State::MainSelect;
    _stateMachine.Next(state);
}

// Goes back one step at a time: QuestDetail, TargetList, MainSelect, then Home. In other states a
// press does nothing.
void WallDefenseSequence::OnClickBack()
{
    if (_isDisabledTransition)
        return;
    switch (_stateMachine.Current())
    {
    case State::QuestDetail:
        _wallDefenseParty->Initialize();
        _targetList->Back();
        return _stateMachine.Next(State::TargetList);
    case State::TargetList: _targetList->Out(); return _stateMachine.Next(State::MainSelect);
    case State::MainSelect: return LeaveFor(StaticScene::Home);
    default: return;
    }
}

void WallDefenseSequence::OnClickCutInSkip()
{
    _isSkipCutIn = true;
    // Hidden after one press; WaitForHelpNotifications shows it again for the next batch with
    // news.
    UIUtil::SetDisplay(_buttonCutInSkip, false);
}

void WallDefenseSequence::OnClickFrontTapArea()
{
    // Only a tap during Notify asks for the gauge effect to be skipped, and the |= keeps an
    // earlier request. In other states the tap just removes the area.
    _isSkipWaveInfo |= _stateMachine.IsState(State::Notify);
    UIUtil::SetDisplay(_frontTapArea, false);
}

void WallDefenseSequence::OnClickMission()
{
    // Being idle isn't enough for a button that leaves the screen: transitions must be allowed as
    // well.
    if (!IsMainSelectIdle() || _isDisabledTransition)
        return;
    LeaveFor(MissionEntry{.ReturnScene = StaticScene::WallDefense});
}

void WallDefenseSequence::OnClickTrade()
{
    if (!IsMainSelectIdle() || _isDisabledTransition)
        return;
    _exchangeId =
        GetExchangeId(Master().Get<MstShopExchangeRecord>(), MstEventTypeEnum::WallDefense, Model()->GetEventId());
    LeaveFor(StaticScene::Shop);
}

void WallDefenseSequence::OnClickStoryEventBanner()
{
    if (!IsMainSelectIdle())
        return;
    // A playable story tour goes first. Without one, the world map opens at the place tied to this
    // event.
    if (EventWindows::GetEventTimeInfoList(false).GetPlayable(MstEventTypeEnum::StoryTour))
        LeaveFor(StoryTourEntry{.ReturnScene = StaticScene::WallDefense});
    else
        LeaveFor(WorldMapEntry{.ForceOpenEventPlaceId = Model()->WdRecord()->WorldMapEventPlaceId});
}

void WallDefenseSequence::OnClickSpiritBuffInfoButton()
{
    if (!IsMainSelectIdle())
        return;
    // Built on the first click and afterwards only hidden, so later clicks show the same object
    // again.
    if (!_spiritBuffInfo)
    {
        _spiritBuffInfo = Instantiate<WallDefenseComInfoSpiritBuff>(
            Template::Find("events/WallDefenseComInfoSpiritBuff"), _nullWindowMainOverlay);
        _spiritBuffInfo->Initialize({this, [this] { UIUtil::SetDisplay(_spiritBuffInfo, false); }});
    }
    UIUtil::SetDisplay(_spiritBuffInfo, true);
}

void WallDefenseSequence::OnClickStaminaRefill()
{
    // Stamina can be refilled from three states: the idle main screen, the target list, and the
    // quest detail once it is ready. In the last two the side menu must be closed.
    const bool isReady = IsMainSelectIdle()
        || (!_isShowCommonMenu
            && (_stateMachine.IsState(State::TargetList)
                || (_stateMachine.IsState(State::QuestDetail) && IsQuestDetailReady())));
    if (!isReady)
        return;
    // The current state has to be noted before it changes, as UpdateApRecover returns to it.
    _next = _stateMachine.Current();
    _stateMachine.Next(State::ApRecover);
}

void WallDefenseSequence::OnClickParty(int32_t partyNo)
{
    if (!IsMainSelectIdle() || _isDisabledTransition)
        return;
    // Set before the edit opens, because UpdatePartyEdit passes on no party number of its own.
    PartyStore::SetCurrentWdPartyNo(partyNo);
    OpenFromMainSelect(State::PartyEdit);
}

void WallDefenseSequence::OnTapReload(int64_t id)
{
    if (!Model()->CanReloadSingle() || !_stateMachine.IsState(State::TargetList) || _isShowCommonMenu)
        return;
    _reloadId = id;
    _stateMachine.Next(State::Reload);
}

void WallDefenseSequence::OnTapReloadAll()
{
    // Unlike a single reload, this needs no id, so the state change is all there is to do.
    if (Model()->CanReloadWhole() && _stateMachine.IsState(State::TargetList) && !_isShowCommonMenu)
        _stateMachine.Next(State::ReloadAll);
}

// ---- what lies over the screen for a while

void WallDefenseSequence::RequestFriend(int64_t userId, int64_t styleId)
{
    // From the log the request is only noted: UpdateRewardLogDialog finds the id after closing and
    // moves on to RequestFriend. From the target list the state changes at once. Other states and
    // ids below 1 are ignored.
    const bool isFromLog = _stateMachine.IsState(State::RewardLogDialog); // which has to close first
    if (userId < 1 || (!isFromLog && !_stateMachine.IsState(State::TargetList)))
        return;
    _friendRequestUserId = userId;
    _friendRequestStyleId = styleId;
    if (isFromLog)
        return;
    _next = State::TargetList;
    _stateMachine.Next(State::RequestFriend);
}

Routine WallDefenseSequence::UpdateRequestFriend()
{
    // Taken and set to 0 in one step. A leftover id would make the reward log open this request
    // again at its next close.
    const int64_t userId = std::exchange(_friendRequestUserId, 0);
    auto profile = Model()->GetProfileDisplayData(userId);
    // A profile that the model already holds saves the request; a fetched one is added for the
    // next time.
    if (!profile)
    {
        const auto answer = co_await Hub<AccountCommands>()->SendGetProfileDisplayData(userId);
        Model()->AddProfileDisplayData(profile = answer);
    }
    // The log passes style 0, so a voice is heard only for requests that name a style.
    if (const int64_t styleId = std::exchange(_friendRequestStyleId, 0); styleId > 0)
        AudioManager::PlayVoice(styleId, VoiceMap::BundleStyleCue::WallDefense_Friend);
    UIUtil::SetDisplay(_commonMenu, false);
    // Without a profile nothing is offered, but the menu still comes back and the state still
    // moves on. The title about asking for help appears only when _next is TargetList.
    if (profile)
        co_yield PlayerHooks::OfferFriends(_nullWindowMainOverlay,
            {.Title = _next == State::TargetList ? Message::Get(MstMessageTypeEnum::FriendWhoRequestForHelp) : "",
                .FriendDatas = {MakeRef<FriendData>(FriendData{.FriendId = userId, .ProfileDisplayData = profile})},
                .DispGoodButton = true});
    UIUtil::SetDisplay(_commonMenu, true);
    _stateMachine.Next(_next);
}

Routine WallDefenseSequence::UpdateRewardLogDialog()
{
    const auto answer = co_await Hub<WallDefenses>()->SendWalldefenseGetRewardLog();
    co_yield CheckAnswer(CodeOf(answer));
    co_yield WallDefenseLogDialogContent::Show(
        answer->RewardLogList, {this, [this](int64_t userId) { RequestFriend(userId, 0); }});
    // The log has now been seen, so its mark is cleared before the badges are drawn afresh.
    WallDefenses::SetUpdateWdRewardLog(false);
    ShowBadges();
    // An id above 0 means that the player asked for a friend inside the log.
    _stateMachine.Next(_friendRequestUserId > 0 ? State::RequestFriend : _next);
}

Routine WallDefenseSequence::UpdateShowRanking()
{
    UIUtil::SetDisplay(_nullHeader, false);
    UIUtil::SetDisplay(_commonMenu, false);
    // A place and score updated in the ranking list are passed to the footer, so the two agree
    // when the list closes.
    co_yield RankingList::Show(_nullWindowMainOverlay,
        {.EventType = MstEventTypeEnum::WallDefense,
            .EventId = Model()->GetEventId(),
            .OnUpdateRanking = {this, [this](int64_t order, int64_t score)
                { _eventCmnFooter->UpdateRankingOrder(MstEventTypeEnum::WallDefense, order, score); }}});
    UIUtil::SetDisplay(_nullHeader, true);
    UIUtil::SetDisplay(_commonMenu, true);
    _stateMachine.Next(State::MainSelect);
}

Routine WallDefenseSequence::UpdateHowToPlay()
{
    // An event without a help page opens nothing and goes straight on to _next.
    if (const Text page = Model()->WdRecord()->HelpWebUrl; !page.empty())
        co_yield WebViewManager::Open(Message::Get(MstMessageTypeEnum::HowToPlay),
            {.Uri = WebViewManager::GetUri(MstWebTypeEnum::EventHelp) + page, .EnableRetryCancel = true});
    _stateMachine.Next(_next);
}

Routine WallDefenseSequence::UpdatePartyEdit()
{
    ShowField(false);
    co_yield PartyEdit::Show(
        {.QuestInfo = MakeRef<PartyEditQuestInfo>(PartyEditQuestInfo{.EventType = MstEventTypeEnum::WallDefense,
             .WallDefenseRecord = Model()->WdRecord(),
             .WallDefenseTargetData = Model()->GetData(_targetId)})},
        _root, "party/PartyEditWallDefense");
    ShowField(true);
    // The party may have changed in the edit, so its display is set up again before the state
    // moves on.
    _wallDefenseParty->Initialize();
    _stateMachine.Next(_next);
}

Routine WallDefenseSequence::UpdateApRecover()
{
    co_yield ShopManager::ShowApRecoverDialog(MstStaminaTypeEnum::WallDefense);
    _stateMachine.Next(_next);
}

Routine WallDefenseSequence::UpdateEliminationReport()
{
    // Forced, so it opens even without new progress. It also stores the level, which keeps the
    // automatic report from repeating it.
    co_yield OpenEliminationReport(_cutInRoot, true);
    _stateMachine.Next(State::MainSelect);
}

} // namespace App
