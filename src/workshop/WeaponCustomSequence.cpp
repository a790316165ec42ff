/*
 * Runs the workshop screen as a state machine. Init leads to Wait, and from there to the menu in
 * Idle or, if a custom setting names a tab, on to TabWait. A tab is entered through TabWait,
 * TabInit and Tab, and its OnClose leads back to Idle. _tab must be set before TabWait or TabInit,
 * since both look up InfoOf(_tab). Tabs are built on first use and kept; their callbacks update
 * the header and the buttons, and set _isExecute, which a custom setting receives on the way out.
 */
#include "workshop/WeaponCustomSequence.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/item/Belongings.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "menus/home/HomeVisit.hpp"
#include "records/master/home.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/tutorial.hpp"
#include "sns/SnsManager.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/text/FontSetting.hpp"
#include "ui/UIUtil.hpp"
#include "workshop/upgrade/WeaponUpgrade.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponCustomSequence)

namespace
{

using CharaAnimation = CommonNavigateCharacter::CharaAnimationState;

// What the screen must know of a tab before it is built: the template for CreateTab, the animation
// that UpdateTabWait waits for and the title for the header.
struct TabInfo
{
    const char* Source;
    CharaAnimation Way; // of whoever works here
    MstMessageTypeEnum Title;
};

const TabInfo& InfoOf(WeaponCustomSequence::Tab tab)
{
    // Indexed by the tab's number, so the entries must keep the order of the enum. Tab::None has
    // no entry, which is why UpdateHeader tests for it first.
    static constexpr TabInfo Infos[] = {
        {"workshop/WeaponUpgrade", CharaAnimation::Pos01ToPos02Upgrade, MstMessageTypeEnum::WeaponCustomUpgrade},
        {"workshop/WeaponLimitBreak", CharaAnimation::Pos01ToPos02LimitBreak,
            MstMessageTypeEnum::WeaponCustomLimitBreak},
        {"workshop/WeaponDismantle", CharaAnimation::Pos01ToPos02Dismantle, MstMessageTypeEnum::WeaponCustomDismantle},
        {"workshop/MagicStoneGenerate", CharaAnimation::Pos01ToPos02MagicStoneGenerate,
            MstMessageTypeEnum::MagicStoneCreate},
        {"workshop/MagicStoneRecycle", CharaAnimation::Pos01ToPos02MagicStoneRecycle,
            MstMessageTypeEnum::MagicStoneCompose},
        {"workshop/MagicStoneEquip", CharaAnimation::Pos01ToPos02EquipMagicStone, MstMessageTypeEnum::MagicStoneEquip},
    };
    return Infos[size_t(tab)];
}

} // namespace

// ---- life

void WeaponCustomSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _headerRoot, _nullTop, _tabButtons, _tabRoots, _buttonDismantle, _titleText, _materials,
        _weaponCustomCharacter, _menuAnimation, _commonMenu, _captureScreenButton));
    fields.BindOperations(this, NAMED(&WeaponCustomSequence::OnTapBack, &WeaponCustomSequence::OnTapTransDismantle));
}

void WeaponCustomSequence::WhenCreated()
{
    CustomSetting = FindWhatWasTold<CustomOpenSetting>();
    _stateMachine.Register(State::Init, {this, &WeaponCustomSequence::UpdateInit});
    _stateMachine.Register(State::Wait, {this, &WeaponCustomSequence::UpdateWait});
    _stateMachine.Register(State::Idle, {this, &WeaponCustomSequence::UpdateIdle});
    _stateMachine.Register(State::TabWait, {this, &WeaponCustomSequence::UpdateTabWait});
    _stateMachine.Register(State::TabInit, {this, &WeaponCustomSequence::UpdateTabInit});
    _stateMachine.Register(State::Tab, {this, &WeaponCustomSequence::UpdateTab});
    _stateMachine.Register(State::TransDismantle, {this, &WeaponCustomSequence::UpdateTransDismantle});
    // Each listener copies its own i; a reference would outlive the loop.
    for (size_t i = 0; i < TabCount; ++i)
        UIUtil::AddListener(_tabButtons[i], {this, [this, i] { OnTapTab(Tab(i)); }});
    UpdateDisp();
}

void WeaponCustomSequence::WhenDestroyed() { CustomSetting = nullptr; }

void WeaponCustomSequence::EachFrame()
{
    Screen::EachFrame();
    _stateMachine.Update();
}

// ---- what is shown

void WeaponCustomSequence::UpdateDisp()
{
    // In TransDismantle this is false and _nullTop is hidden as well, so neither menu nor tab is
    // seen while the character moves over.
    const bool isTab = _stateMachine.IsState(State::TabInit) || _stateMachine.IsState(State::Tab);
    UIUtil::SetDisplay(_nullTop, !IsCustom() && !isTab && !_stateMachine.IsState(State::TransDismantle));
    for (size_t i = 0; i < TabCount; ++i)
        UIUtil::SetDisplay(_tabRoots[i], isTab && _tab == Tab(i));
    // The shortcut to dismantling belongs to the upgrade tab alone and goes away while an upgrade
    // runs. GetTab() is tested because UpdateTabInit calls this before CreateTab, when a first
    // visit has no tab yet.
    UIUtil::SetDisplay(_buttonDismantle,
        !IsCustom() && isTab && _tab == Tab::Upgrade && !_isLed && !(GetTab() && GetTab()->IsExecute()));
    UpdateHeader();
}

void WeaponCustomSequence::UpdateHeader()
{
    UIUtil::SetText(
        _titleText, Message::Get(_tab == Tab::None ? MstMessageTypeEnum::WeaponCustomTop : InfoOf(_tab).Title));
    const auto hub = Hub<Belongings>();
    // Slot 0 is gold, which is no weapon material, so the colours start at 1. _added has the same
    // layout as _materials.
    _materials[0].Show(hub->GetGold(), _added[0]);
    for (size_t colour = 1; colour < _materials.size(); ++colour) // as MstWeaponMaterialEnum counts them
        _materials[colour].Show(hub->GetWeaponMaterialData(int64_t(colour))->CurrentCnt, _added[colour]);
}

void WeaponCustomSequence::Material::Show(int64_t held, int64_t added) const
{
    // Shows the total as it would become: 1200 held and 300 added give 1500 in the raised style
    // with the arrow, while 0 added gives a plain 1200.
    UIUtil::SetText(Num, StringExtensions::WithComma(held + added));
    SetFontMaterial(Num, added > 0 ? "Status_Up" : "Status_Normal");
    UIUtil::SetDisplay(Arrow, added > 0);
}

// ---- the menu of tabs

Routine WeaponCustomSequence::UpdateInit()
{
    SetUpCaptureButton();
    if (!IsCustom())
        AppPrefs::DeleteWeaponCustomBalloon(); // before the menu tells of it
    _commonMenu->Initialize({.OpenCommonMenu = {this, &WeaponCustomSequence::OnOpenCommonMenu},
        .CloseCommonMenu = {this, &WeaponCustomSequence::OnCloseCommonMenu},
        .OnTranslation = {this, &WeaponCustomSequence::Translate}});
    _weaponCustomCharacter->Initialize(MstNavigatorTypeEnum::WeaponCustom, SpineManager::Type::Normal);
    // A custom opening skips the menu's entrance and the home music. It also returns before the
    // Hide of NowLoading further down.
    if (IsCustom())
    {
        _tab = GetStartTab(CustomSetting->CustomOpenMode);
        // Kept until UpdateTabInit passes it to the first tab.
        _forceCustomWeaponData = CustomSetting->CustomWeaponData;
        _stateMachine.Next(State::Wait);
        co_return;
    }

    HomeVisit::PlayHomeBgm();
    while (!_weaponCustomCharacter->IsReady())
        co_yield Frame();
    _weaponCustomCharacter->DispMessage(true);
    UIUtil::PlaySafe(_menuAnimation, "Default");
    co_yield _weaponCustomCharacter->WaitForPlayAnimation(CharaAnimation::Default);
    UIUtil::PlaySafe(_menuAnimation, "Loop");
    NowLoading::Instance()->Hide(); // both have come in
    _stateMachine.Next(State::Wait);
}

Routine WeaponCustomSequence::UpdateWait()
{
    UpdateDisp();
    const auto tutorials = TutorialManager::Instance();
    // Only the bare menu can start this tutorial. The flag stays set until UpdateTabInit takes it,
    // and keeps the character's message hidden in UpdateTabWait.
    _isTutorial = tutorials && _tab == Tab::None
        && tutorials->GetReserveTemporaryTutorial() == MstTutorialTypeEnum::QuestClearUpgradeWeapon;
    // Started beside the state machine and not waited for, as this state moves on in the same
    // pass.
    if (_isTutorial)
        Run(ShowTutorialUpgradeWeapon());
    _stateMachine.Next(_tab == Tab::None ? State::Idle : State::TabWait);
    // Makes this a coroutine, as the Routine return type needs; there is nothing to wait for.
    co_return;
}

Routine WeaponCustomSequence::UpdateIdle()
{
    // Both resets come before UpdateDisp, or the header would still carry the title and the
    // preview amounts of the tab just left.
    _tab = Tab::None;
    _added = {};
    UpdateDisp();
    if (!_weaponCustomCharacter->IsPlayingMessageAnimation("Loop"))
        _weaponCustomCharacter->PlayMessageAnimation("Default", MstNavigatorTalkTypeEnum::Top, false);
    // The entrance plays only if the loop is not running. After UpdateInit it already runs and is
    // left alone; after UpdateTabWait has played "Out" the menu has to come in again.
    if (const auto* loop = _menuAnimation->Find("Loop"); !loop || !loop->IsPlaying)
        co_yield UIUtil::WaitForPlayAnimation(_menuAnimation, "Default");
    UIUtil::PlaySafe(_menuAnimation, "Loop");
}

void WeaponCustomSequence::OnTapTab(Tab tab)
{
    // Taps during a change of state, or while the side menu is open, are dropped.
    if (!_stateMachine.IsState(State::Idle))
        return;
    _tab = tab;
    _stateMachine.Next(State::TabWait);
}

// ---- tabs

WeaponCustomSequence::Tab WeaponCustomSequence::GetStartTab(CustomOpenSetting::CustomMode mode)
{
    using enum CustomOpenSetting::CustomMode;
    // Weapons and accessories share the dismantle tab. A mode not listed gives Tab::None, which
    // UpdateWait sends to Idle.
    switch (mode)
    {
    case Upgrade: return Tab::Upgrade;
    case LimitBreak: return Tab::LimitBreak;
    case DismantleWeapon:
    case DismantleAccessory: return Tab::Dismantle;
    case EquipMagicStone: return Tab::EquipMagicStone;
    }
    return Tab::None;
}

Routine WeaponCustomSequence::UpdateTabWait()
{
    while (!_weaponCustomCharacter->IsReady())
        co_yield Frame();
    _weaponCustomCharacter->DispMessage(!_isTutorial); // the guide alone speaks then
    UpdateDisp();
    // In a custom opening the menu has not come in, so there is nothing to send out.
    if (!IsCustom())
    {
        UIUtil::PlaySafe(_menuAnimation, "Out");
        _weaponCustomCharacter->PlayMessageAnimation("Out", MstNavigatorTalkTypeEnum::Invalid, false);
    }
    // The tab is built only after the character has finished this move.
    co_yield _weaponCustomCharacter->WaitForPlayAnimation(InfoOf(_tab).Way);
    _stateMachine.Next(State::TabInit);
}

void WeaponCustomSequence::CreateTab()
{
    const size_t place = size_t(_tab);
    // A second visit finds the tab of the first one, with its callbacks still set; only Initialize
    // runs again.
    if (_tabs[place])
        return;
    _tabs[place] = Instantiate<WorkshopTab>(Template::Find(InfoOf(_tab).Source), _tabRoots[place]);
    SetCallbacks(*GetTab());
}

Routine WeaponCustomSequence::UpdateTabInit()
{
    UpdateDisp();
    CreateTab();
    // The exchanges give the weapon and the tutorial flag to the first tab alone: one opened later
    // on the same screen gets nullptr and false.
    GetTab()->Initialize({.Parent = GetSceneObject(),
        .RootCanvas = _canvas,
        .WeaponCustomCharacter = _weaponCustomCharacter,
        .CurrentWeapon = std::exchange(_forceCustomWeaponData, nullptr),
        .IsTutorial = std::exchange(_isTutorial, false)});
    co_yield ShowTutorial(_tab);
    _stateMachine.Next(State::Tab);
}

Routine WeaponCustomSequence::ShowTutorial(Tab tab)
{
    using Scene = MstTutorialSceneTypeEnum;
    using Type = MstTutorialTypeEnum;
    const auto show = &TutorialManager::ShowImageIfNeeded;
    switch (tab)
    {
    case Tab::LimitBreak:
        // Each lesson is waited for, so the second cannot cover the first.
        co_yield show(Scene::WeaponLimitBreak, Type::WeaponLimitBreakSelectMulti);
        co_yield show(Scene::WeaponLimitBreak, Type::WeaponLimitBreakIntroduction);
        break;
    case Tab::MagicStoneGenerate: co_yield show(Scene::MagicStoneGenerate, Type::MagicStoneGenerateIntroduction); break;
    case Tab::MagicStoneRecycle: co_yield show(Scene::MagicStoneRecycle, Type::MagicStoneRecycleIntroduction); break;
    case Tab::EquipMagicStone: co_yield show(Scene::MagicStoneEquip, Type::MagicStoneEquipIntroduction); break;
    default: co_yield Frame();
    }
}

Routine WeaponCustomSequence::UpdateTab()
{
    UpdateDisp();
    // Without a co_yield or co_return this is a plain function, whose body runs on the call
    // itself; the empty Routine leaves nothing to wait for.
    return {};
}

void WeaponCustomSequence::SetCallbacks(WorkshopTab& tab)
{
    tab.OnExecute = {this, &WeaponCustomSequence::OnExecute};
    tab.OnUpgradeWait = {this, &WeaponCustomSequence::OnUpgradeWait};
    tab.OnUpgradeTapScreen = {this, &WeaponCustomSequence::OnUpgradeTapScreen};
    tab.OnUpgrade = {this, &WeaponCustomSequence::OnUpgradeFinish};
    tab.OnDismantle = {this, &WeaponCustomSequence::OnDismantleExec};
    tab.OnUpdateMaterial = {this, &WeaponCustomSequence::OnUpdateMaterial};
    tab.OnUpdateHeader = {this, &WeaponCustomSequence::UpdateHeader};
    tab.OnClose = {this, &WeaponCustomSequence::OnCloseTab};
    tab.OnTapWeaponInfoTransScene = {this, &WeaponCustomSequence::OnTapWeaponInfoTransScene};
}

void WeaponCustomSequence::OnCloseTab()
{
    if (_stateMachine.IsState(State::Tab) || _stateMachine.IsState(State::TabInit)) // its lesson may still fade
        ReturnToMenu();
}

void WeaponCustomSequence::ReturnToMenu()
{
    // Not waited for: Idle begins while the character is still on the way back. _tab keeps its old
    // value until UpdateIdle clears it.
    _weaponCustomCharacter->PlayAnimation(std::string(NameOf(CharaAnimation::Pos02To01)));
    _weaponCustomCharacter->PlayMessageAnimation("Out", MstNavigatorTalkTypeEnum::Invalid, false);
    _stateMachine.Next(State::Idle);
}

void WeaponCustomSequence::OnExecute()
{
    if (!IsIn(Tab::Upgrade) && !IsIn(Tab::MagicStoneGenerate) && !IsIn(Tab::MagicStoneRecycle))
        return;
    // OnUpgradeTapScreen brings these back. UpdateDisp does not touch _commonMenu, so without that
    // call the side menu would stay hidden.
    UIUtil::SetDisplay(_buttonDismantle, false);
    UIUtil::SetDisplay(_commonMenu, false);
}

void WeaponCustomSequence::OnUpgradeTapScreen()
{
    UIUtil::SetDisplay(_captureScreenButton, false);
    UIUtil::SetDisplay(_commonMenu, true);
    UIUtil::SetDisplay(_buttonDismantle, IsIn(Tab::Upgrade) && !_isLed);
    UpdateHeader();
}

// ---- a picture of the result, for others

void WeaponCustomSequence::OnUpgradeWait(Ref<WeaponCustomSnsSetting> result, Handle<SceneObject> tapScreen)
{
    // A report that arrives after the work has ended must not bring up the button. In State::Tab
    // there is a tab to ask, since UpdateTabInit has created it before going there.
    if (!result || _isLed || !_stateMachine.IsState(State::Tab) || !GetTab()->IsExecute())
        return;
    // Both are kept for later: TellResult describes the result, and SetCaptured hides the tap
    // screen.
    _snsResult = result;
    _snsTapScreenObject = tapScreen;
    UIUtil::SetDisplay(_captureScreenButton, true);
}

void WeaponCustomSequence::SetUpCaptureButton()
{
    // Sharing starts from the finish callback; the two callbacks before it hide and restore what
    // must not be in the picture.
    _captureScreenButton->Setup({.CaptureRenderRoot = GetSceneObject(),
        .PreExec = {this, [this] { SetCaptured(true); }},
        .PostExec = {this, [this] { SetCaptured(false); }},
        .OnFinishCallback = {this, [this] { Run(ShareResult()); }}});
    // Stays hidden until OnUpgradeWait has a result to share.
    UIUtil::SetDisplay(_captureScreenButton, false);
}

void WeaponCustomSequence::SetCaptured(bool isCaptured)
{
    // The button hides itself as well, or it would be in its own picture.
    for (const auto& part :
        {_headerRoot, _snsTapScreenObject, Handle<SceneObject>(_captureScreenButton->GetSceneObject())})
        UIUtil::SetDisplay(part, !isCaptured);
}

SnsContents::Data WeaponCustomSequence::TellResult() const
{
    // Needs a stored result, which holds because OnUpgradeWait stores one before it shows the
    // button.
    const WeaponCustomSnsSetting& result = *_snsResult;
    // The first recipe that is set decides the kind of message: upgrade, then generating, and
    // recycling if neither is there.
    if (const auto& recipe = result.UpgradeRecipe)
        return SnsContents::GetWeaponUpgradeSuccess(recipe->Id, GetSuccessRateWithRankBonus(*recipe));
    if (const auto& recipe = result.MagicStoneGenerateRecipe)
        return SnsContents::GetMagicStoneGenerateSuccess(recipe->Id, result.GenerateMagicStones);
    return SnsContents::GetMagicStoneRecycleSuccess(
        FieldOf(result.MagicStoneRecycleRecipe, &MstMagicStoneRecycleRecipeRecord::Id),
        FieldOf(result.RecycleMstMagicStone, &ItemModel::ItemId),
        FieldOf(result.RecycleMstMagicStoneMaterial, &ItemModel::ItemId));
}

Routine WeaponCustomSequence::ShareResult()
{
    co_yield SnsManager::ShareScreenShot(TellResult());
    // Only after the share routine has ended, so the button counts as busy until then.
    _captureScreenButton->SetFinish();
}

// ---- what a tab tells

void WeaponCustomSequence::OnUpgradeFinish(bool isSuccess) { _isExecute |= isSuccess && IsIn(Tab::Upgrade); }

void WeaponCustomSequence::OnDismantleExec()
{
    if (!IsIn(Tab::Dismantle))
        return;
    // The preview has served its purpose; once the yield is among the belongings, keeping it would
    // add the same amounts twice.
    _added = {};
    _isExecute = true;
    UpdateHeader();
}

void WeaponCustomSequence::OnUpdateMaterial(int64_t gold, int64_t blue, int64_t green, int64_t red)
{
    // The order must match the slots that UpdateHeader reads: gold at 0, then blue, green and red.
    // The last slot has no preview.
    _added = {gold, blue, green, red, 0};
    UpdateHeader();
}

void WeaponCustomSequence::OnTapTransDismantle()
{
    // SetTransDismantle is called on WeaponUpgrade, hence the cast, which gives null for another
    // tab or none. The tab must also be idle, so a running upgrade cannot be left this way.
    const auto upgrade = dynamic_cast<WeaponUpgrade*>(GetTab());
    if (!IsIn(Tab::Upgrade) || !upgrade || !upgrade->IsIdle())
        return;
    upgrade->SetTransDismantle();
    // Set before the state changes, because TabInit builds whatever _tab names. TabWait is passed
    // over, as the character goes straight from one place to the other.
    _tab = Tab::Dismantle;
    _stateMachine.Next(State::TransDismantle);
}

Routine WeaponCustomSequence::UpdateTransDismantle()
{
    UpdateDisp();
    co_yield _weaponCustomCharacter->WaitForPlayAnimation(CharaAnimation::Pos02To01TransDismantle);
    _stateMachine.Next(State::TabInit);
}

// ---- ways out

void WeaponCustomSequence::OnTapBack()
{
    // Inside a tab the tap belongs to the tab, which may have a step of its own to take back; it
    // leaves through OnClose.
    if (_stateMachine.IsState(State::Tab) && GetTab())
        return GetTab()->OnTapBack();
    if (!_stateMachine.IsState(State::Idle))
        return;
    // Whoever opened the screen decides where to go, and learns from _isExecute whether an upgrade
    // succeeded or something was dismantled.
    if (const auto request = CustomSetting)
        return request->OnTapBack(_isExecute);
    // Set before the change of scene, so that it is in place when Home comes up.
    HomeVisit::ForceOpenUpgradeMenu = true;
    Translate(SceneDefine::StaticScene::Home);
}

void WeaponCustomSequence::Translate(Way way)
{
    // Comes first: back, the tabs and the side menu act only in states such as Idle or Tab, so
    // further taps do nothing while the scene changes.
    _stateMachine.Next(State::Translate);
    GoTo(std::move(way));
}

void WeaponCustomSequence::OnTapWeaponInfoTransScene(Way way)
{
    // Only the info screen and the dungeon choice may lead away; a request that comes in another
    // state of the tab is ignored.
    if (_stateMachine.IsState(State::Tab) && GetTab() && (GetTab()->IsShowInfo() || GetTab()->IsTransDungeonSelect()))
        Translate(std::move(way));
}

// ---- the side menu

void WeaponCustomSequence::OnOpenCommonMenu()
{
    // A tab that was visited earlier still exists, so it counts only while State::Tab is current.
    WorkshopTab* tab = _stateMachine.IsState(State::Tab) ? GetTab() : nullptr;
    if (tab && (tab->IsExecute() || tab->IsShowInfo() || tab->IsShowAnyDialog()))
        return;
    // The tab goes into its own menu state, so that it rests along with the screen. With no tab
    // the menu opens from Idle only.
    if (tab)
        tab->SetCommonMenu();
    else if (!_stateMachine.IsState(State::Idle))
        return;
    // Taken before the switch; it is Tab or Idle, and OnCloseCommonMenu goes back to it.
    _nextState = _stateMachine.Current();
    _commonMenu->Show();
    _stateMachine.Next(State::CommonMenu);
}

void WeaponCustomSequence::OnCloseCommonMenu()
{
    if (!_stateMachine.IsState(State::CommonMenu))
        return;
    // Only a tab that was put aside for the menu is set back; one left over from an earlier visit
    // keeps its state.
    if (WorkshopTab* tab = GetTab(); tab && tab->IsStateCommonMenu())
        tab->BackState();
    _commonMenu->Hide();
    // Going back to Tab skips TabInit, so the tab is not initialized again and what was picked is
    // not reset from here.
    _stateMachine.Next(_nextState);
}

} // namespace App
