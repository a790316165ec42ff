/*
 * Runs the buttons, banners and windows of the home screen through one state machine. Initialize
 * wires the parts and ends in Ready, and ToIdle then lets the player act. What opens a window goes
 * through Open, which keeps the window's routine in _window and enters its state; UpdateWindow
 * runs the routine and returns to Idle. News has states of its own, because a link in it can lead
 * on to another scene. Scene changes are reported to the owner through OnTranslateScene. _isBusy
 * and the idle state of _parent hold back taps that come while something else is under way.
 */
#include "home/HomeCanvas.hpp"

#include "dialogs/SimpleInformation.hpp"
#include "home/HomeHooks.hpp"
#include "home/HomeSequence.hpp"
#include "home/news/KolvaneCampaignDialogContent.hpp"
#include "home/present/PresentBoxWindow.hpp"
#include "home/SelectFavoriteStyleWindow.hpp"
#include "home/SystemMenu.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/home/HomeState.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "records/master/message_ids.hpp"
#include "shop/ShopManager.hpp"

namespace App
{

HOVRA_COMPONENT(HomeCanvas)

using Type = MstHomeButtonTypeEnum;
using StaticScene = SceneDefine::StaticScene;

void HomeCanvas::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _nullWindow, _homeHeader, _bannerSlider, _tutorialMissionBannerButton,
        _tutorialMissionBannerBadge, _contributionBanner, _quickSwipe, _homeArrow, _mainButtonSet, _subButtonSet,
        _systemButtonSet, _backFullScreenButton, _homeCharacterChangeButton, _systemMenuWindowPrefab,
        _presentBoxWindowPref, _homeCharacterChangeWindowPrefab));
}

void HomeCanvas::WhenCreated()
{
    // These states differ only in name and share one routine, which runs whatever Open has put
    // into _window. The separate names still matter to UpdateBadge and IsEnableTranslate.
    for (const State window : {State::Menu, State::Sns, State::PresentBox, State::ShowDialog, State::HomeCharacter,
             State::GemCharge, State::KolvaneCampaign})
        _stateMachine.Register(window, {this, &HomeCanvas::UpdateWindow});
    _stateMachine.Register(State::Information, {this, &HomeCanvas::UpdateInformation});
    _stateMachine.Register(State::InformationTranslation, {this, &HomeCanvas::UpdateInformationTranslation});
    UIUtil::AddListener(_backFullScreenButton, {this, [this] { ShowFullScreen(false); }});
    UIUtil::AddListener(_homeCharacterChangeButton,
        {this, [this] { Open(State::HomeCharacter, {this, &HomeCanvas::ShowHomeCharacterChange}); }});
    _quickSwipe->OnSwipe.Add({this, &HomeCanvas::OnSwipe});
    _badges = Hub<HomeState>();
    _badges->AddListenerHomeButtonInfo({this, &HomeCanvas::UpdateBadge});
}

void HomeCanvas::WhenDestroyed()
{
    // The listener belongs to this canvas and must be taken off with the same pair of object and
    // method, or HomeState would go on calling a canvas that is gone.
    if (_badges)
        _badges->RemoveListenerHomeButtonInfo({this, &HomeCanvas::UpdateBadge});
}

void HomeCanvas::Initialize(const Handle<HomeSequence>& parent)
{
    _parent = parent;
    const Callback<void(Way)> leave{this, [this](Way way) { GoTo(std::move(way)); }};
    for (HomeButtonSet* set : std::initializer_list<HomeButtonSet*>{_mainButtonSet, _subButtonSet, _systemButtonSet})
    {
        set->OnTranslateScene = leave;
        set->OnRelogin = {this, [this]
            {
                if (IsIdle())
                    _stateMachine.Next(State::Relogin);
            }};
    }
    // The answer tells the button set whether its menu may open. IsIdle is read before the state
    // changes, since afterwards it would be false.
    _subButtonSet->OpenUpgradeMenu = {this, [this]
        {
            const bool isIdle = IsIdle();
            if (isIdle)
                _stateMachine.Next(State::Upgrade);
            return isIdle;
        }};
    _subButtonSet->CloseUpgradeMenu = {this, [this]
        {
            if (_stateMachine.IsState(State::Upgrade)) // perhaps before the home has settled, which then calls ToIdle
                _stateMachine.Next(_parent && _parent->IsIdle() ? State::Idle : State::Ready);
        }};
    _systemButtonSet->OnTapSystemButton = {this, &HomeCanvas::OnTapSystemButton};
    // The arrows get the callbacks as they are now, so the owner has to set OnChangeStylePrev and
    // OnChangeStyleNext before Initialize.
    _homeArrow->OnTapLeft = OnChangeStylePrev;
    _homeArrow->OnTapRight = OnChangeStyleNext;

    _mainButtonSet->Initialize();
    _subButtonSet->Initialize(_nullWindow);
    _systemButtonSet->Initialize();
    InitializeBanners();

    _homeHeader->OnTapGemCharge = {this, [this] { Open(State::GemCharge, &ShopManager::ShowGemShopDialog); }};
    _homeHeader->OnTapApCharge = {this, [this] { Open(State::ShowDialog, &ShopManager::ShowMainApRecoverDialog); }};
    _homeHeader->OnTapFullScreen = {this, [this]
        {
            if (IsIdle())
                ShowFullScreen(true);
        }};
    _contributionBanner->OnTap = {this,
        [this] { Open(State::ShowDialog, {this, [this] { return HomeHooks::ShowContributionEvent(_nullWindow); }}); }};
    RefreshHomeHeader();
    // Still not open to taps that ask for IsIdle: that takes ToIdle, once the home has settled.
    _stateMachine.Next(State::Ready);
}

// Either the slider or the tutorial mission button is shown, never both. The slider is set up only
// when all tutorial missions are complete, and the button gets its listener only when they aren't.
void HomeCanvas::InitializeBanners()
{
    const auto missions = Hub<QuestTotals>()->IsAllCompleteTutorialMission();
    UIUtil::SetDisplay(_bannerSlider, missions.IsAllComplete);
    UIUtil::SetDisplay(_tutorialMissionBannerButton, !missions.IsAllComplete);
    _tutorialMissionBannerBadge->SetSimpleBadge(missions.BeforeReward > 0);
    if (missions.IsAllComplete)
    {
        _bannerSlider->OnTapBanner = {this, &HomeCanvas::OnTapBanner};
        _bannerSlider->Initialize();
        return;
    }
    UIUtil::AddListener(_tutorialMissionBannerButton, {this, [this] { GoTo(StaticScene::Mission); }});
}

void HomeCanvas::ToIdle()
{
    if (IsReady())
        _stateMachine.Next(State::Idle);
}

// Both sides have to be at rest: the canvas in its Idle state and the sequence that owns the home.
bool HomeCanvas::IsIdle() const { return _stateMachine.IsState(State::Idle) && _parent && _parent->IsIdle(); }

// Leaving is also allowed from Menu and Upgrade, since these offer ways to other scenes while they
// are open, and from InformationTranslation, which exists only to leave.
bool HomeCanvas::IsEnableTranslate() const
{
    return _stateMachine.IsState(State::Idle) || _stateMachine.IsState(State::Menu)
        || _stateMachine.IsState(State::InformationTranslation) || _stateMachine.IsState(State::Upgrade);
}

void HomeCanvas::SetBadge(bool isTutorial)
{
    _mainButtonSet->ShowNews(!isTutorial);
    _subButtonSet->SetBadge(isTutorial);
    _systemButtonSet->SetBadge(isTutorial);
}

void HomeCanvas::SetButton(bool enable)
{
    _mainButtonSet->SetButton(enable);
    _subButtonSet->SetButton(enable);
    _systemButtonSet->SetButton(enable);
}

void HomeCanvas::UpdateBadge()
{
    // Elsewhere a change isn't shown at once. UpdateWindow sets the badges again in any case when
    // a window closes.
    if (_stateMachine.IsState(State::Menu) || _stateMachine.IsState(State::Sns)
        || _stateMachine.IsState(State::PresentBox))
        SetBadge(false);
}

void HomeCanvas::RefreshHomeHeader()
{
    _homeHeader->Initialize(true);
    _contributionBanner->Initialize();
}

void HomeCanvas::HideBanner()
{
    UIUtil::SetDisplay(_bannerSlider, false);
    UIUtil::SetDisplay(_tutorialMissionBannerButton, false);
    UIUtil::SetDisplay(_contributionBanner, false);
}

// Enters Upgrade without asking IsIdle, unlike the player's own tap on the menu.
void HomeCanvas::ForceOpenUpgradeMenu()
{
    _stateMachine.Next(State::Upgrade);
    _subButtonSet->ForceUpgradeMenuOpen();
}

// ---- taps

void HomeCanvas::OnTapBack()
{
    // Back first leaves the full screen, and from Idle it leads to the title. In other states it
    // does nothing here.
    if (_stateMachine.IsState(State::FullScreen))
        ShowFullScreen(false);
    else if (_stateMachine.IsState(State::Idle))
        GoTo(StaticScene::Title);
}

void HomeCanvas::ShowFullScreen(bool isFull)
{
    if (isFull)
    {
        // The window and the arrows are dealt with before the root is hidden. Coming back restores
        // the root and Idle but doesn't bring the arrows back.
        OnHideWindow();
        _homeArrow->ForceHide();
    }
    UIUtil::SetDisplay(_root, !isFull);
    _stateMachine.Next(isFull ? State::FullScreen : State::Idle);
}

void HomeCanvas::GoTo(Way way, int64_t gachaId)
{
    if (std::exchange(_isBusy, true) || !IsEnableTranslate() || !_parent || !_parent->IsIdle())
        return;
    // The id matters only for the way to a gacha; OnTapBanner passes 0 with the other targets.
    OnTranslateScene({.Target = std::move(way), .GachaId = gachaId});
}

void HomeCanvas::OnTapSystemButton(Type type)
{
    if (type == Type::Mission)
        GoTo(StaticScene::Mission);
    else if (type == Type::Information && IsIdle() && !std::exchange(_isBusy, true))
        _stateMachine.Next(State::Information);
    else if (type == Type::SNS)
        Open(State::Sns, {this, [this] { return HomeHooks::ShowSnsPortal(_nullWindow); }});
    else if (type == Type::PresentBox)
        Open(State::PresentBox, {this, &HomeCanvas::ShowPresentBox});
    else if (type == Type::Menu)
        Open(State::Menu, {this, &HomeCanvas::ShowMenu});
}

void HomeCanvas::OnTapBanner(Ref<const MstHomeBannerRecord> banner)
{
    // _isBusy is only read here, not set: GoTo, Open and OnTapSystemButton set it themselves and
    // would refuse the tap if it were set already.
    if (!IsIdle() || _isBusy)
        return;
    const int64_t value = banner->TranslateTypeValue;
    HomeWay way;
    switch (banner->TranslateType)
    {
    case Type::Event: way = GetEventWay(MstEventTypeEnum(value)); break;
    case Type::WorldMap:
    case Type::DungeonSelect:
    case Type::Gacha:
    case Type::Party:
    case Type::Mission:
    case Type::WeaponCustom:
    case Type::SpiritCustom:
    case Type::RarityBreak: way = GetHomeWay(banner->TranslateType); break;
    case Type::KolvaneCampaign: return Open(State::KolvaneCampaign, &KolvaneCampaignDialogContent::ShowCampaign);
    // The page is noted before the news opens, as ShowOperatorInfoDialog picks it up from there.
    case Type::Information: _forceOpenBannerWebId = value; [[fallthrough]];
    case Type::SNS:
    case Type::PresentBox:
    case Type::Menu: return OnTapSystemButton(banner->TranslateType);
    default: return;
    }
    // A way without a scene can't be taken now, and the player gets its notice instead. For Gacha
    // the banner's value is the id to open; for Event it was the kind of event and is used up by
    // then.
    if (way.Scene)
        GoTo(*way.Scene, banner->TranslateType == Type::Gacha ? value : 0);
    else
        SimpleInformation::Tell(way.Notice);
}

void HomeCanvas::OnSwipe(const Swipe& swipe)
{
    // Strokes on the banner strip are left to the slider, which listens for swipes of its own.
    // Otherwise one stroke would turn the banner and change the character together.
    if (!swipe.Over || _bannerSlider->IsSwipeArea(swipe.Over))
        return;
    if (swipe.Direction == Swipe::Way::Left)
        ChangeStyle(OnChangeStyleNext);
    else if (swipe.Direction == Swipe::Way::Right)
        ChangeStyle(OnChangeStylePrev);
}

void HomeCanvas::ChangeStyle(const Callback<void()>& told)
{
    // The state is tested first, so a swipe at the wrong time doesn't set _isBusy.
    if (_stateMachine.IsState(State::Idle) && !std::exchange(_isBusy, true))
        told();
}

// ---- windows

void HomeCanvas::Open(State state, const Callback<Routine()>& window)
{
    // When the home isn't idle the second test isn't reached, and _isBusy stays as it was.
    if (!IsIdle() || std::exchange(_isBusy, true))
        return;
    // Has to be in place before the state changes, since UpdateWindow calls it.
    _window = window;
    _stateMachine.Next(state);
}

Routine HomeCanvas::UpdateWindow()
{
    // Runs until the window's routine is through, with the state kept for all that time. Each
    // window state therefore ends in Idle, whatever was done in the window.
    co_yield _window();
    _contributionBanner->Initialize(); // the player may have another name now
    SetBadge(false);
    _stateMachine.Next(State::Idle);
}

Routine HomeCanvas::ShowMenu()
{
    HomeCharacter::StopVoice();
    // The flag is shared with the callback, which holds its own copy of the Answer. The menu only
    // sets it, and is destroyed here after the wait rather than from within its own callback.
    const Answer<bool> isClosed;
    const auto menu = Instantiate<SystemMenu>(_systemMenuWindowPrefab, _nullWindow);
    menu->OnClose = {Always, [isClosed] { *isClosed = true; }};
    menu->OnTranslation = {this, [this](Way way) { GoTo(std::move(way)); }};
    while (!*isClosed)
        co_yield Frame();
    menu->GetSceneObject()->Destroy();
    // The menu is gone by now, but the state stays Menu until the character is up to date, so
    // nothing else can be opened before that.
    co_yield _parent->WaitUpdateHomeCharacterForStyleEffect();
}

// The box has no callback for closing here; IsFinish is asked once per frame instead.
Routine HomeCanvas::ShowPresentBox()
{
    const auto box = Instantiate<PresentBoxWindow>(_presentBoxWindowPref, _nullWindow);
    while (!box->IsFinish())
        co_yield Frame();
    box->GetSceneObject()->Destroy();
}

Routine HomeCanvas::ShowHomeCharacterChange()
{
    // Empty as long as the window is open; false is a real answer and means closed without a
    // change. That is why the loop tests the optional and the line after it takes the value
    // inside.
    const Answer<std::optional<bool>> isChanged;
    const auto window = Instantiate<SelectFavoriteStyleWindow>(_homeCharacterChangeWindowPrefab, _nullWindow);
    window->OnClose = {Always, [isChanged](bool isChange) { *isChanged = isChange; }};
    window->Initialize(SelectFavoriteStyleWindow::Mode::Home);
    while (!*isChanged)
        co_yield Frame();
    co_yield _parent->WaitUpdateHomeCharacter(**isChanged, true);
    // Destroyed only after the character has been updated, so the window stays in place during the
    // wait.
    window->GetSceneObject()->Destroy();
}

// ---- news

Reply<WebViewDefine::CustomSchemeInfo> HomeCanvas::ShowOperatorInfoDialog()
{
    // Serves as the dialog's callback and as the result. If no link was received, what goes back
    // is an info as it was first made.
    const Answer<WebViewDefine::CustomSchemeInfo> link;
    _systemButtonSet->SetBadgeButtonType(Type::Information, false);
    OperatorInfoDialogContent::Setting setting{.OnReceiveCustomSchemeInfo = link};
    // The exchange uses the noted page up, so the next opening by the button doesn't start there
    // again. An id of 0 matches no page, and then the dialog keeps its usual first page.
    const auto first = Master().Get<MstHomeBannerWebRecord>().Find(
        [id = std::exchange(_forceOpenBannerWebId, 0)](const auto& page) { return id > 0 && page.Id == id; });
    if (first && !first->LinkPath.empty())
    {
        setting.FirstInfoType = first->InfoType;
        setting.FirstUri = first->LinkPath;
    }
    co_yield OperatorInfoDialogContent::Show(std::move(setting));
    co_return *link;
}

Routine HomeCanvas::UpdateInformation()
{
    // Kept in a member because UpdateInformationTranslation reads the gacha id from it in the next
    // state.
    _informationLink = co_await ShowOperatorInfoDialog();
    const bool isLeaving = _informationLink.Target == WebViewDefine::TranslateTarget::Gacha;
    _stateMachine.Next(isLeaving ? State::InformationTranslation : State::Idle);
}

Routine HomeCanvas::UpdateInformationTranslation()
{
    // Reports to the owner directly instead of through GoTo. No next state is set: the canvas
    // stays here while the scene is left.
    OnTranslateScene({.Target = StaticScene::GachaMenu, .GachaId = _informationLink.GachaId});
    co_return;
}

} // namespace App
