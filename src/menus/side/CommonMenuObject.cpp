/*
 * Drives the common menu with a state machine: Close, In, Open, Out and back to Close, with
 * ShowDialog and Upgrade as side trips that start from Open and return there. Taps are checked
 * against the current state, so those that come during a clip are dropped. The open and close
 * buttons do not switch states themselves but call the owner's callbacks in Setting; Show and Hide
 * then make the move.
 */
#include "menus/side/CommonMenuObject.hpp"

#include "hub/home/HomeState.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/home.hpp"
#include "shop/ShopManager.hpp"

namespace App
{

HOVRA_COMPONENT(CommonMenuObject)

void CommonMenuObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_mainMenu, _subMenu, _openedUi, _closedUi, _backGround, _openButton, _closeButton, _homeButton,
        _nullWindow, _commonBadge, _animation, _homeHeader));
}

void CommonMenuObject::WhenCreated()
{
    // Upgrade gets no routine here: that state is simply held until CloseUpgradeMenu ends it.
    _stateMachine.Register(State::Close, {this, &CommonMenuObject::UpdateClose});
    _stateMachine.Register(State::In, {this, &CommonMenuObject::UpdateIn});
    _stateMachine.Register(State::Open, {this, &CommonMenuObject::UpdateOpen});
    _stateMachine.Register(State::Out, {this, &CommonMenuObject::UpdateOut});
    _stateMachine.Register(State::ShowDialog, {this, &CommonMenuObject::UpdateShowDialog});
    UIUtil::SetDisplay(_openedUi, false);
    UIUtil::SetDisplay(_closedUi, true);
    UIUtil::AddListener(_openButton, {this, &CommonMenuObject::OnTapOpen});
    for (AppButton* button : {_backGround, _closeButton})
        UIUtil::AddListener(button, {this, &CommonMenuObject::OnTapClose});
    UIUtil::AddListener(_homeButton, {this, &CommonMenuObject::OnTapHome});
}

void CommonMenuObject::Initialize(const Setting& setting)
{
    _setting = setting;
    // Closing and changing scenes have defaults, OpenCommonMenu has none and must come from the
    // owner.
    if (!_setting.CloseCommonMenu)
        _setting.CloseCommonMenu = {this, &CommonMenuObject::Hide};
    if (!_setting.OnTranslation)
        _setting.OnTranslation = &Screen::GoTo;
    // The callbacks are set before the two sets are initialized. The sub menu later passes its
    // OnTranslateScene on to the upgrade menu.
    _mainMenu->OnTranslateScene = _subMenu->OnTranslateScene = _setting.OnTranslation;
    _subMenu->OpenUpgradeMenu = {this, &CommonMenuObject::OpenUpgradeMenu};
    _subMenu->CloseUpgradeMenu = {this, &CommonMenuObject::CloseUpgradeMenu};
    _mainMenu->Initialize();
    _subMenu->Initialize(_nullWindow);
    ShowNews();
    // Both dialogs go through ShowDialog, so the menu leaves Open and ignores its own buttons
    // while one is up.
    _homeHeader->OnTapApCharge = {this, [this] { ShowDialog(&ShopManager::ShowMainApRecoverDialog); }};
    _homeHeader->OnTapGemCharge = {this, [this] { ShowDialog(&ShopManager::ShowGemShopDialog); }};
    _homeHeader->Initialize(false);
}

void CommonMenuObject::ShowNews()
{
    // Remembers which state of HomeState the signs were drawn from; UpdateClose compares against
    // it.
    _newsOf = Hub<HomeState>()->Changes();
    _mainMenu->ShowNews(true);
    _subMenu->SetBadge(false);
    // Comes after SetBadge, because it reads the badge set there.
    _commonBadge->SetSimpleBadge(_subMenu->GetAnyBadgeActive());
}

// ---- opening and closing

void CommonMenuObject::Show()
{
    // Accepted only when fully closed; a call during the "Out" clip has no effect.
    if (!IsClose())
        return;
    ShowNews();
    _stateMachine.Next(State::In);
}

void CommonMenuObject::Hide()
{
    if (_stateMachine.IsState(State::Open))
        _stateMachine.Next(State::Out);
}

Routine CommonMenuObject::UpdateClose()
{
    UIUtil::PlaySafe(_animation, "Default");
    // Runs as long as the menu is closed and checks once per frame. _newsOf is tested first, so
    // nothing is refreshed before Initialize has drawn the signs once.
    for (;; co_yield Frame{})
        if (_newsOf && _newsOf != Hub<HomeState>()->Changes()) // something may have come up on its screen
            ShowNews();
}

Routine CommonMenuObject::UpdateIn()
{
    // Pushed before the clip and popped only after "Out". During both clips OnTapClose finds a
    // state other than Open and does nothing.
    _backKey.Push(this, {this, &CommonMenuObject::OnTapClose});
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    _stateMachine.Next(State::Open);
}

Routine CommonMenuObject::UpdateOpen()
{
    // Nothing to wait for: the state lasts until a tap or a call moves it on.
    UIUtil::PlaySafe(_animation, "Loop");
    return {};
}

Routine CommonMenuObject::UpdateOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    _backKey.Pop(this);
    _stateMachine.Next(State::Close);
}

Routine CommonMenuObject::UpdateShowDialog()
{
    // _dialog has to be set before this state is entered, as ShowDialog does.
    co_yield _dialog();
    _stateMachine.Next(State::Open);
}

// Only watches and opens nothing itself; if nobody calls Show, it keeps waiting.
Routine CommonMenuObject::WaitOpen()
{
    while (!_stateMachine.IsState(State::Open))
        co_yield Frame{};
}

// ---- taps

void CommonMenuObject::OnTapOpen()
{
    if (IsClose())
        _setting.OpenCommonMenu();
}

void CommonMenuObject::OnTapClose()
{
    if (_stateMachine.IsState(State::Open))
        _setting.CloseCommonMenu();
}

void CommonMenuObject::OnTapHome()
{
    if (_stateMachine.IsState(State::Open))
        _setting.OnTranslation(SceneDefine::StaticScene::Home);
}

void CommonMenuObject::ShowDialog(const Callback<Routine()>& dialog)
{
    if (!_stateMachine.IsState(State::Open))
        return;
    _dialog = dialog;
    _stateMachine.Next(State::ShowDialog);
}

// A yes has already moved the menu to Upgrade, so the caller must then really create the upgrade
// menu. Its closing is what leads back to Open.
bool CommonMenuObject::OpenUpgradeMenu()
{
    if (!_stateMachine.IsState(State::Open))
        return false;
    _stateMachine.Next(State::Upgrade);
    return true;
}

void CommonMenuObject::CloseUpgradeMenu()
{
    // An upgrade menu forced open never asked, so the state may be a different one when it closes.
    if (_stateMachine.IsState(State::Upgrade))
        _stateMachine.Next(State::Open);
}

// The third entry is null while no upgrade menu exists, so callers test each set.
std::array<HomeButtonSet*, 3> CommonMenuObject::GetButtonSets() const
{
    const auto upgrade = _subMenu->GetUpgradeMenu();
    return {_mainMenu, _subMenu, upgrade ? upgrade->GetButtons() : nullptr};
}

Handle<AppButton> CommonMenuObject::GetTargetButton(MstHomeButtonTypeEnum type) const
{
    // The first set that has the type wins, in the order main, sub, upgrade.
    for (const HomeButtonSet* set : GetButtonSets())
        if (const HomeButton* button = set ? set->Find(type) : nullptr)
            return button->GetButton();
    return {};
}

Routine CommonMenuObject::FocusButton(MstHomeButtonTypeEnum type, Callback<void()> onClick)
{
    // All buttons are switched off first and the target on again afterwards; the other way round
    // it would be switched off too. If no button has the type, all stay off and the routine ends
    // without a block.
    for (HomeButtonSet* set : GetButtonSets())
        if (set)
            set->SetButton(false);
    const auto target = GetTargetButton(type);
    if (!target)
        co_return;
    UIUtil::SetButtonInteractable(target, true);
    if (onClick)
        UIUtil::AddListener(target, onClick);
    co_yield TutorialManager::Instance()->ShowRectBlock(TutorialManager::RectBlockSetting::Around(target));
}

} // namespace App
