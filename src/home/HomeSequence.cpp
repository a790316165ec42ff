/*
 * Runs the home scene from arrival to departure as a chain of states. Init fetches the home data,
 * LoginBonus and HomeEvent play what is waiting, Wait brings in the character and the news, Idle
 * gives the player the turn, and two Translate states lead away. _homeEventList is shared:
 * HomeEvent plays and removes the dramas, Wait shows the rest as dialogs. _translateSceneInfo
 * carries a request from the canvas, or a link from the news, into the Translate states, which
 * fall back to Idle if the canvas doesn't allow leaving.
 */
#include "home/HomeSequence.hpp"

#include "assets/AssetManager.hpp"
#include "assets/download/DownloadManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/home/MstHomeTalkRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ImageDialogContent.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "drama/player/DramaManager.hpp"
#include "home/HomeHooks.hpp"
#include "home/login/LoginBonus.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "hub/event/RescueEvents.hpp"
#include "hub/home/HomeState.hpp"
#include "hub/HubHooks.hpp"
#include "hub/map/MapMarks.hpp"
#include "hub/session/AccountCommands.hpp"
#include "hub/session/TemporaryData.hpp"
#include "kit/marks/SequentialSpriteList.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/home.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/chara.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(HomeSequence)

void HomeSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _nullBackground, _nullCanvas, _cameraCanvas, _characterCanvas, _homeCharacter, _homeCanvas,
        _2dRootAnimation, _homeToDungeonSelectLoading, _loginBonusPrefab));
}

void HomeSequence::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &HomeSequence::UpdateInit});
    _stateMachine.Register(State::LoginBonus, {this, &HomeSequence::UpdateLoginBonus});
    _stateMachine.Register(State::HomeEvent, {this, &HomeSequence::UpdateHomeEvent});
    _stateMachine.Register(State::Wait, {this, &HomeSequence::UpdateWait});
    _stateMachine.Register(State::Idle, {this, &HomeSequence::UpdateIdle});
    _stateMachine.Register(State::Translate, {this, &HomeSequence::UpdateTranslate});
    _stateMachine.Register(State::TranslateToDungeonSelect, {this, &HomeSequence::UpdateTranslateToDungeonSelect});

    _homeCanvas->OnTranslateScene = {this, &HomeSequence::OnTranslateScene};
    _homeCanvas->OnHideWindow = {this, [this] { _homeCharacter->ForceClose(); }};
    // The canvas knows nothing of the character, so its wishes pass through here. Swipes count
    // only while IsIdle holds, so that nobody is swapped during the arrival or on the way out.
    _homeCanvas->OnChangeStyleNext = {this, [this]
        {
            if (IsIdle())
                _homeCharacter->ChangeNextStyle();
        }};
    _homeCanvas->OnChangeStylePrev = {this, [this]
        {
            if (IsIdle())
                _homeCharacter->ChangePrevStyle();
        }};
    _homeCharacter->OnSetBackgroundObj = {this, &HomeSequence::SetBackgroundObj};
    _homeCharacter->OnDispArrow = {this, [this] { _homeCanvas->GetHomeArrow()->Disp(); }};
    Hub<TemporaryData>()->ClearStaticData();
}

void HomeSequence::WhenDestroyed()
{
    // ShowTheWay turns the relogin check off and leaves it off, so it has to come back on when the
    // scene goes.
    AppTimeUtil::EnableCheckRelogin = true;
    TutorialManager::LetGo();
}

void HomeSequence::SetDisplay(bool isShown) { UIUtil::SetDisplay(_root, isShown); }

void HomeSequence::SetCanvasCamera(bool isShown)
{
    // _root isn't touched here, because PlayHomeEvents needs it as the screen of its dramas while
    // these two canvases are hidden.
    UIUtil::SetDisplay(_cameraCanvas, isShown);
    UIUtil::SetDisplay(_characterCanvas, isShown);
}

void HomeSequence::SetBackgroundObj(const Ref<const Template>& background)
{
    // The old view goes first, so two never lie behind each other. An empty background just clears
    // the place.
    if (_backgroundObject)
        _backgroundObject->Destroy();
    _backgroundObject = background ? Instantiate(background, _nullBackground) : nullptr;
}

// ---- the arrival

Routine HomeSequence::UpdateInit()
{
    if (!IsPrologueFinish(&Hub()->User()))
    {
        // No next state is set: the machine stays in Init, and whoever takes over drives the home
        // from here on.
        HomeHooks::StartPrologueHome(this);
        co_return;
    }
    AppTimeUtil::EnableCheckRelogin = true;
    constexpr int32_t StaysFreshSec = 60;
    const auto info = co_await Hub<HomeState>()->SendHomeGetInfo(StaysFreshSec);
    co_yield DialogManager::TellFailure(info);

    // Off from here until the end of UpdateHomeEvent, which turns it on again once
    // StartContributionResult is through.
    AppTimeUtil::EnableCheckContributionEventInit = false; // until the old season's result was seen
    co_yield CheckReloginAndWait();

    Hub<MapMarks>()->CheckWorldQuestNewMark();
    _homeCanvas->Initialize(this);
    _homeCanvas->SetBadge(false);
    _homeEventList = GetCurrentHomeEvent();
    const bool hasLoginBonus = !Hub<AccountCommands>()->LoginBonusData().empty();
    // Home events start by stopping the music, so with events ahead and no bonus before them it
    // doesn't start at all. A login bonus comes first and gets the home music in any case.
    if (hasLoginBonus || _homeEventList.empty())
        PlayHomeBgm();
    else
        AudioManager::StopBgmAll();
    _stateMachine.Next(State::LoginBonus);
}

Routine HomeSequence::UpdateLoginBonus()
{
    const auto bonuses = Hub<AccountCommands>()->LoginBonusData();
    // Cleared before playing, so the next arrival doesn't bring the same bonuses again.
    Hub<AccountCommands>()->ClearLoginBonusData();
    co_yield PlayLoginBonus(bonuses);
    co_yield DownloadManager::Instance()->CheckReloginByCheckSum();
    _stateMachine.Next(State::HomeEvent);
}

Routine HomeSequence::PlayLoginBonus(List<Ref<LoginBonusData>> bonuses)
{
    if (bonuses.empty())
        co_return;
    // The loading screen is fully up before the canvases change, so the player doesn't see them
    // vanish.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    UIUtil::SetDisplay(_homeCanvas, false);
    UIUtil::SetDisplay(_characterCanvas, false);
    const auto player = Instantiate<LoginBonus>(_loginBonusPrefab, _cameraCanvas);
    player->SetGetItemCanvas(_nullCanvas);
    player->Play(std::move(bonuses));
    while (!player->IsFinish())
        co_yield Frame();
    // The player object was made here and is removed here, before the home canvases return to
    // view.
    player->GetSceneObject()->Destroy();
    UIUtil::SetDisplay(_homeCanvas, true);
    UIUtil::SetDisplay(_characterCanvas, true);
}

Routine HomeSequence::UpdateHomeEvent()
{
    if (!_homeEventList.empty())
        co_yield PlayHomeEvents();

    const Answer<bool> hasResult;
    // The hooks call hide only when they have something to show, so it also notes that there was a
    // result. The flag is read after both hooks have ended.
    const Callback<void()> hide{this, [this, hasResult]
        {
            *hasResult = true;
            UIUtil::SetDisplay(_root, false);
        }};
    const Callback<void()> show{this, [this] { UIUtil::SetDisplay(_root, true); }};
    co_yield HomeHooks::StartRankingResult(hide, show);
    const bool hasLoginBonus = co_await HomeHooks::StartContributionResult(hide, show);
    if (*hasResult) // it has put something into the present box
    {
        co_yield Hub<HomeState>()->SendHomeGetInfo(MstHomeButtonTypeEnum::PresentBox, 0);
        _homeCanvas->SetBadge(false);
    }
    _homeCanvas->RefreshHomeHeader();
    const auto season = ContributionEvents::GetCurrentContributionRankSetting();
    // The season's own bonus needs three things: the hook reported one, a season is running, and
    // that season names a bonus. It takes the same path as the daily ones, as a list with a single
    // entry.
    if (hasLoginBonus && season && season->CurrentPeriodLoginBonusId > 0)
        co_yield PlayLoginBonus(
            {MakeRef<LoginBonusData>(LoginBonusData{.Id = season->CurrentPeriodLoginBonusId, .Idx = 1})});
    AppTimeUtil::EnableCheckContributionEventInit = true;
    _stateMachine.Next(State::Wait);
}

// ---- what somebody has to tell

Routine HomeSequence::PlayHomeEvents()
{
    AudioManager::StopBgmAll();
    co_yield BringHomeCharacter(); // and with them the view out of the window, which lies behind what is told
    SetCanvasCamera(false);
    // An event without a dialog prefab is a drama and is played now. Those with one stay in the
    // list for ShowDialogs, after the character has come in.
    for (const auto& event : _homeEventList)
        if (event->DialogPrefabName.empty())
        {
            UIUtil::SetDisplay(_root, true);
            co_yield DramaManager::Instance()->PlayToEnd(
                Hub<DramaSettings>()->CreateDramaSetting(0, {}, event->DramaScene), {.Screen = _root});
            // Reported only after the drama has ended, so one that was broken off isn't counted as
            // seen.
            co_yield ReportEvent(event->Id);
        }
    // Removed after the loop, because erasing inside it would invalidate the iteration.
    std::erase_if(_homeEventList, [](const auto& event) { return event->DialogPrefabName.empty(); });
    SetCanvasCamera(true);
    UIUtil::SetDisplay(_root, true);
    PlayHomeBgm();
}

Routine HomeSequence::ReportEvent(int64_t eventId)
{
    const auto answer = co_await Hub<HomeState>()->SendHomeEventDramaPlay(eventId);
    co_yield DialogManager::TellFailure(answer); // then it comes again another time
}

Routine HomeSequence::ShowDialogs()
{
    // The list is emptied as it is taken, so passing through Wait again shows nothing twice.
    for (const auto& event : std::exchange(_homeEventList, {}))
    {
        const auto pages =
            AssetManager::Instance()->Load<Template>("2D/Banner/HomeEvent/Prefab/" + event->DialogPrefabName);
        co_yield pages;
        // Pages that can't be loaded are skipped without a report, so the server isn't told that
        // they were seen.
        if (pages->IsError())
            continue;
        const Handle<SceneObject> list = Instantiate(pages->Result());
        const auto pictures = list->Get<SequentialSpriteList>();
        ImageDialogContent::Setting content{
            .Sprites = pictures->GetSprites(), .Captions = pictures->GetCaptions(), .IsHomeEvent = true};
        // The object served only to read the pictures and captions. The loaded pages themselves
        // must stay until the dialog has closed, since it still shows their sprites.
        list->Destroy();
        co_yield ImageDialogContent::Show({}, std::move(content));
        pages->Unload();
        co_yield ReportEvent(event->Id);
    }
}

// ---- who is there, and what is new

Routine HomeSequence::UpdateWait()
{
    // Decided here but played in UpdateIdle, because the greeting below depends on it: nobody
    // greets when a lesson or the upgrade menu follows.
    _needTutorialType = ForceOpenUpgradeMenu ? MstTutorialTypeEnum::Invalid // it would play below the menu
                                             : HubHooks::GetNeedTutorial(MstTutorialSceneTypeEnum::Home, 0);
    const bool isGreeting = !ForceOpenUpgradeMenu && _needTutorialType == MstTutorialTypeEnum::Invalid;
    co_yield BringHomeCharacter();
    // The loading screen lifts only when the character is ready; the dialogs come next, and the
    // greeting waits until they are closed.
    NowLoading::Instance()->Hide();
    co_yield ShowDialogs();
    if (isGreeting)
        _homeCharacter->PlayVoice(false);

    HomeCanvas::TranslateSceneInfo link;
    // Read and reset at once, so the menu opens for a single arrival. The news are left out then,
    // link stays empty and the next state is Idle.
    if (std::exchange(ForceOpenUpgradeMenu, false))
        _homeCanvas->ForceOpenUpgradeMenu();
    else
    {
        UIUtil::PlaySafe(_2dRootAnimation, "In");
        co_yield NowLoading::Instance()->WaitFinish();
        link = co_await ShowOperatorInfo();
    }
    co_yield ConfirmRescue();
    if (link.IsValid())
        _translateSceneInfo = link;
    _stateMachine.Next(link.IsValid() ? State::Translate : State::Idle);
}

Routine HomeSequence::BringHomeCharacter()
{
    _homeCharacter->Initialize();
    // Initialize only starts the loading. With an unchanged image there is nothing to load and
    // this wait is short.
    while (!_homeCharacter->IsReady())
        co_yield Frame();
}

Reply<HomeCanvas::TranslateSceneInfo> HomeSequence::ShowOperatorInfo()
{
    const Time seen = AppPrefs::GetOperatorInfoLastCheckTime(), now = TimeUtil::ServerTime();
    // The news stay closed until the first relogin time after they were last seen. If that is
    // 04:00 tomorrow, nothing opens at 23:00 today, but it does at 05:00 tomorrow. A stored time
    // two days ahead of the server fails the first test, so the news open.
    if (seen < now + Span{TicksPerDay} // a clock that was far ahead doesn't count
        && now <= AppTimeUtil::GetNextReloginTime(seen))
        co_return {};
    const auto link = co_await _homeCanvas->ShowOperatorInfoDialog();
    // Only a link to the draws leads away from home; after any other the arrival goes on. The
    // request is forced, so CanLeave doesn't ask the canvas.
    if (link.Target != WebViewDefine::TranslateTarget::Gacha)
        co_return {};
    co_return {.Target = SceneDefine::StaticScene::GachaMenu, .GachaId = link.GachaId, .ForceTranslate = true};
}

Routine HomeSequence::ConfirmRescue()
{
    if (AppPrefs::GetRescuerEventId() == RescueEvents::GetPlayableRescueEventId()) // told before, or there is none
        co_return;
    if (!co_await Hub<RescueEvents>()->SendRescueConfirm())
        co_return;
    constexpr float Duration = 3;
    SimpleInformation::Tell(MstMessageTypeEnum::MsgTeamArrivalHome, Duration);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Info_01);
}

Routine HomeSequence::WaitUpdateHomeCharacter(bool isChange, bool playVoice)
{
    // Even if the same styles are invited, the image of the one on show may have changed, so that
    // is checked instead.
    if (!isChange)
    {
        co_yield WaitUpdateHomeCharacterForStyleEffect();
        co_return;
    }
    // The old index belonged to the former list, so a new selection starts with its first style.
    _homeCharacter->ResetStyleIdx();
    co_yield BringHomeCharacter();
    if (playVoice)
        _homeCharacter->PlayVoice(false);
    SimpleInformation::Tell(
        Message::Get(MstMessageTypeEnum::ChangeResult, {Message::Get(MstMessageTypeEnum::HomeCharacter)}));
}

Routine HomeSequence::WaitUpdateHomeCharacterForStyleEffect()
{
    const int64_t imageId = _homeCharacter->GetCurrentImageId();
    const auto style = GetStyleData(&Hub()->User(), _homeCharacter->GetCurrentStyleId());
    // Initialize reloads only for a different image id, so this is the one case worth the wait. An
    // id of 0 means that nobody has been brought in yet.
    if (imageId > 0 && style && style->ImageId != imageId)
        co_yield BringHomeCharacter();
}

// ---- the player's turn

Routine HomeSequence::UpdateIdle()
{
    _homeCanvas->ToIdle();
    co_yield ShowTutorial();
}

void HomeSequence::OnTranslateScene(HomeCanvas::TranslateSceneInfo info)
{
    // Accepting a request leaves Idle, so a second tap right after the first is dropped here.
    if (!info.IsValid() || !IsIdle())
        return;
    const bool isToMap = info.Target->Scene == SceneDefine::StaticScene::DungeonSelectMap;
    _translateSceneInfo = std::move(info);
    _stateMachine.Next(isToMap ? State::TranslateToDungeonSelect : State::Translate);
}

// On false the request is already cleared and the state set back to Idle, so the caller only has
// to return. Clearing also drops ForceTranslate, which would otherwise let the next request
// through unasked.
bool HomeSequence::CanLeave()
{
    if (_translateSceneInfo.ForceTranslate || _homeCanvas->IsEnableTranslate())
        return true;
    _translateSceneInfo = {};
    _stateMachine.Next(State::Idle);
    return false;
}

Routine HomeSequence::UpdateTranslate()
{
    if (!CanLeave())
        co_return;
    HomeCharacter::StopVoice();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    // The draws go through the hook because it takes the id of the one to open, with 0 for any.
    // Other scenes need no more than their target.
    if (_translateSceneInfo.Target->Scene == SceneDefine::StaticScene::GachaMenu)
        co_yield HomeHooks::GotoGachaMenu(_translateSceneInfo.GachaId);
    else
        Screen::GoTo(*_translateSceneInfo.Target);
}

Routine HomeSequence::UpdateTranslateToDungeonSelect()
{
    if (!CanLeave())
        co_return;
    HomeCharacter::StopVoice();
    UIUtil::PlaySafe(_2dRootAnimation, "Out");
    // Gives "Out" a frame to begin before the loading screen is called for.
    co_yield Frame();
    co_yield NowLoading::Instance()->ShowAndWaitFinish({.Content = {.CustomContent = _homeToDungeonSelectLoading}});
    Screen::GoTo(*_translateSceneInfo.Target);
}

// ---- lessons

Routine HomeSequence::ForceInitialize()
{
    // Sets up canvas and character without the states: no request to the server, no bonuses,
    // events or news. It returns when the character is ready.
    _homeCanvas->Initialize(this);
    _homeCanvas->SetBadge(true);
    _homeCanvas->HideBanner();
    co_yield BringHomeCharacter();
}

Handle<HomeButton> HomeSequence::GetHomeButton(TargetButtonType type) const
{
    const auto main = _homeCanvas->GetMainButtonSet();
    const auto sub = _homeCanvas->GetSubButtonSet();
    switch (type)
    {
    case TargetButtonType::Gacha: return sub->Find(MstHomeButtonTypeEnum::Gacha);
    case TargetButtonType::PartyEdit: return sub->Find(MstHomeButtonTypeEnum::Party);
    case TargetButtonType::MainStory: return main->Find(MstHomeButtonTypeEnum::DungeonSelect);
    case TargetButtonType::WorldMap: return main->Find(MstHomeButtonTypeEnum::WorldMap);
    }
    return nullptr;
}

Routine HomeSequence::FocusButton(TargetButtonType type, Callback<void()> onClick)
{
    const Handle<HomeButton> target = GetHomeButton(type);
    if (!target)
        co_return;
    // ShowTheWay has switched off all buttons, so the one to be tapped must be enabled again on
    // its own.
    target->SetInteractable(true);
    if (onClick)
        UIUtil::AddListener(target->GetButton(), onClick);
    co_yield TutorialManager::Instance()->ShowRectBlock(TutorialManager::RectBlockSetting::Around(target->GetButton()));
}

Routine HomeSequence::ShowTutorial()
{
    using Messages = std::vector<MstTutorialMessageTypeEnum>;
    // Taken out of the field, so a return to Idle after a refused departure doesn't repeat the
    // lesson.
    const MstTutorialTypeEnum lesson = std::exchange(_needTutorialType, MstTutorialTypeEnum::Invalid);
    if (lesson == MstTutorialTypeEnum::HomeGoWorldQuestIntroduction)
        co_yield ShowTheWay(TargetButtonType::WorldMap,
            Messages{MstTutorialMessageTypeEnum::HomeGoWorldQuestIntroduction_01,
                MstTutorialMessageTypeEnum::HomeGoWorldQuestIntroduction_02});
    else if (lesson == MstTutorialTypeEnum::HomeGoStory)
    {
        // Marked before it is shown, since the button it points to leads out of this scene. The
        // world quest lesson isn't marked here.
        TutorialManager::Instance()->SetPlayedTutorial(lesson);
        co_yield ShowTheWay(TargetButtonType::MainStory, Messages{MstTutorialMessageTypeEnum::HomeGoStory_01});
    }
}

Routine HomeSequence::ShowTheWay(TargetButtonType target, std::vector<MstTutorialMessageTypeEnum> messages)
{
    // Must come before input is blocked: without the button there would be nothing to tap to get
    // out of the lesson.
    if (!GetHomeButton(target))
        co_return;
    const Handle<TutorialManager> tutorials = TutorialManager::Instance();
    AppTimeUtil::EnableCheckRelogin = false;
    _homeCharacter->ForceClose();
    tutorials->SetExternalInput(false);
    _homeCanvas->SetButton(false);
    // The block stays up through all messages and is lifted only after FocusButton is done, so
    // stray taps can't get between them.
    tutorials->SetTransparentBlock(true);
    for (const auto message : messages)
        co_yield tutorials->ShowMessage(message);
    co_yield tutorials->HideMessage();
    co_yield FocusButton(target, {Always, &TutorialManager::LetGo});
    tutorials->SetTransparentBlock(false); // that button leads away
}

} // namespace App
