/*
 * Turns touches on the attack, dash, hold-dash and auto buttons into calls of OnAction, and keeps
 * the look of those buttons in step with cooldowns and saved toggles. Setup has to come before
 * LoadAutoMode, which reports at once and reads the preferences under the mode that Setup stored.
 * Whether a lasting button is on lives in its icon's ToggleFlag, changed here through Switch;
 * _autoMode beside it says which way is meant. EachFrame runs the cooldowns and sets the attack
 * and dash icons anew.
 */
#include "dungeon/hud/DungeonActionList.hpp"

#include "core/Message.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "engine/Clock.hpp"
#include "hub/HubBase.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/profile.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonActionList)

void DungeonActionList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_attackIcon, _dashIcon, _autoIcon, _holdDashIcon, _autoSubBtn, _rectInOut));
}

void DungeonActionList::WhenCreated()
{
    const auto& profile = Hub()->User().Profile;
    if (profile && profile->PrologueStep == MstPrologueStepEnum::Quest02) // it teaches to walk first
    {
        // EachFrame would enable the dash icon again in the next frame; with this flag it leaves
        // attack and dash alone.
        _forceButtonDisable = true;
        _attackIcon->ForceDisable();
        _dashIcon->ForceDisable();
        _holdDashIcon->SetButtonEnable(false);
    }
    _attackIcon->OnPointerDown = {this, &DungeonActionList::OnPointerDownAttack};
    // The release goes out without asking IsHeeding, so an attack that was let through still gets
    // its end when the buttons are turned off under the finger.
    _attackIcon->OnPointerUp = {this, [this] { Report(ActionIcon::Attack, false); }};
    _attackIcon->OnPointerEnter = {this, &DungeonActionList::OnPointerEnterAttack};
    _attackIcon->OnPointerDownCover = {this, &DungeonActionList::OnPointerDownCover};
    _dashIcon->SetPointerExitKeepPress(true); // a finger may slide on to the other button
    _dashIcon->OnPointerDown = {this, &DungeonActionList::OnPointerDownDash};
    _dashIcon->OnPointerUp = {this, &DungeonActionList::OnPointerUpDash};
    _dashIcon->OnPointerDownCover = {this, &DungeonActionList::OnPointerDownCover};
    _autoIcon->OnPointerDownMain = {this, &DungeonActionList::OnPointerDownAutoMain};
    _autoIcon->SetButtonName(Message::Get(MstMessageTypeEnum::DungeonAutoRun));
    _holdDashIcon->OnPointerDownMain = {this, &DungeonActionList::OnPointerDownHoldDashMain};
    _holdDashIcon->SetButtonName(Message::Get(MstMessageTypeEnum::DungeonHoldDash));
    _autoSubBtn->OnPointerDownExit = {this, [this] { OnPointerDownAutoSub(AutoMode::Exit); }};
    _autoSubBtn->OnPointerDownSearch = {this, [this] { OnPointerDownAutoSub(AutoMode::Search); }};
}

void DungeonActionList::Setup(
    DungeonDefine::SystemMode systemMode, const Callback<void(ActionIcon, bool, AutoMoveType)>& onAction)
{
    _dungeonSystemMode = systemMode;
    OnAction = onAction;
}

void DungeonActionList::SetDisplay(ActionIcon icon, bool isShown)
{
    if (icon == ActionIcon::Attack)
        UIUtil::SetDisplay(_attackIcon, isShown);
    else if (icon == ActionIcon::Dash)
        UIUtil::SetDisplay(_dashIcon, isShown);
    else if (icon == ActionIcon::Auto)
        UIUtil::SetDisplay(_autoIcon, isShown);
}

// From here on IsHeeding is false: presses of attack, dash and hold-dash are dropped, and touches
// on the covers are reported instead. The auto buttons ask only _buttonEnable and go on working.
void DungeonActionList::SetActionInvalidation()
{
    _attackIcon->SetInvalidation();
    _dashIcon->SetInvalidation();
    _actionInvalidation = true;
}

void DungeonActionList::Report(ActionIcon icon, bool isOn, AutoMoveType type) const { OnAction(icon, isOn, type); }

void DungeonActionList::EachFrame()
{
    if (!_forceButtonDisable)
        UpdateAttackCoolTime();
    if (_actionInvalidation)
    {
        if (_coverCoolTime > 0)
            _coverCoolTime -= Clock::DeltaTime();
    }
    else if (!_forceButtonDisable)
    {
        // While the run is locked on, the dash button has nothing to do. This is set in each
        // frame, so turning the lock off brings the button back by itself.
        if (IsHoldDashToggleOn())
            _dashIcon->ForceDisable();
        else
            _dashIcon->ForceEnable();
    }
}

// ---- blows

void DungeonActionList::OnPointerDownAttack()
{
    // _onPressAttack stands for the cooldown, not for the finger: UpdateAttackCoolTime clears it
    // when the time is up, and until then a further press is dropped.
    if (!IsHeeding() || _onPressAttack)
        return;
    Report(ActionIcon::Attack, true);
    const auto ways = Dungeon<FieldWays>();
    _attackCoolTime = ways ? ways->GetActionParamValue(MstDungeonActionParamCategoryEnum::NormalAttack,
                                     MstDungeonActionParamTypeEnum::CoolTime)
                                 .ToSingle()
                           : 0;
    _attackIcon->ChangeAttackEnable(false);
    _onPressAttack = true;
}

void DungeonActionList::OnPointerEnterAttack()
{
    // Lets a finger that holds dash slide over and strike without being lifted.
    if (_onPressDash)
        OnPointerDownAttack();
}

void DungeonActionList::UpdateAttackCoolTime()
{
    // The end is tested before time is taken off: with 0.5 s and frames of 0.25 s, two frames
    // count down and the third frees the button. Without a field the time is 0, and the first pass
    // frees it.
    if (_onPressAttack && _attackCoolTime <= 0)
    {
        _onPressAttack = false;
        _attackCoolTime = 0;
        _attackIcon->ChangeAttackEnable(true);
    }
    else if (_onPressAttack)
        _attackCoolTime -= Clock::DeltaTime();
    else if (!_actionInvalidation)
    {
        const auto ways = Dungeon<FieldWays>();
        // With no cooldown running, the icon follows whether there is a player figure to strike
        // with.
        _attackIcon->ChangeAttackEnable(ways && ways->PlayerActor);
    }
}

// ---- dashes

void DungeonActionList::OnPointerDownDash()
{
    if (IsHoldDashToggleOn())
        return;
    // The sound comes before the check, so a tap that isn't heeded is still heard.
    AppButton::PlaySe(SeMap::SystemType::Tap);
    if (!IsHeeding())
        return;
    _onPressDash = true;
    Report(ActionIcon::Dash, true);
}

void DungeonActionList::OnPointerUpDash()
{
    // A lifted finger would otherwise end the run that the lock keeps going.
    if (IsHoldDashToggleOn())
        return;
    // Cleared even when nothing is reported; else a finger entering attack later would still count
    // as sliding over from dash.
    _onPressDash = false;
    if (IsHeeding())
        Report(ActionIcon::Dash, false);
}

void DungeonActionList::Switch(DungeonActionToggleIcon& icon, bool isOn)
{
    icon.ToggleFlag = isOn;
    icon.PlayAnim(isOn);
}

void DungeonActionList::OnPointerDownHoldDashMain()
{
    if (!IsHeeding())
        return;
    // Has to be read before Switch changes the flag. _onPressDash goes along with it, so
    // OnPointerEnterAttack works after locking the run too.
    const bool isOn = !IsHoldDashToggleOn();
    _onPressDash = isOn;
    Report(ActionIcon::DashToggle, isOn);
    Switch(*_holdDashIcon, isOn);
    AppButton::PlaySe(SeMap::SystemType::Tap);
    AppPrefs::SetDungeonHoldDashMode(DungeonSystemMode(_dungeonSystemMode), isOn);
    AppPrefs::Save(); // the run can go on after the app has ended
}

// Tells the player's controller directly, past OnAction. It can only turn the dash on, and does
// nothing without a field, a controller or the lock.
void DungeonActionList::ReflectHoldDash()
{
    const auto ways = Dungeon<FieldWays>();
    if (auto* hand = ways ? ways->GetPlayerController() : nullptr; hand && IsHoldDashToggleOn())
        hand->Dash(true);
}

// ---- the way by itself

void DungeonActionList::ReportAuto()
{
    Report(ActionIcon::Auto, _autoMode != AutoMode::None,
        _autoMode == AutoMode::Search ? AutoMoveType::Search : AutoMoveType::Exit);
}

void DungeonActionList::StoreAutoMode(AutoMode mode)
{
    // Set first, because ReportAuto reads it.
    _autoMode = mode;
    ReportAuto();
    AppPrefs::SetDungeonAutoMode(DungeonSystemMode(_dungeonSystemMode), int32_t(mode));
    AppPrefs::Save();
}

void DungeonActionList::OnPointerDownAutoMain()
{
    if (!_buttonEnable)
        return;
    const bool isOn = !IsAutoToggleOn();
    // The sub button keeps the way while auto is off: with Search chosen, on stores Search, off
    // stores None, and the next on stores Search again.
    StoreAutoMode(isOn ? _autoSubBtn->GetAutoMode() : AutoMode::None);
    Switch(*_autoIcon, isOn);
    AppButton::PlaySe(SeMap::SystemType::Tap);
}

void DungeonActionList::OnPointerDownAutoSub(AutoMode shown)
{
    if (!_buttonEnable || (_autoMode != AutoMode::None && _autoMode != shown))
        return;
    _autoSubBtn->ChangeMode();
    AppButton::PlaySe(SeMap::SystemType::Tap);
    // With auto off, only the choice flips, unreported and unsaved. With Exit running, a touch on
    // Exit flips the sub button to Search, which is then stored and reported while auto stays on.
    if (_autoMode == shown)
        StoreAutoMode(_autoSubBtn->GetAutoMode());
}

void DungeonActionList::LoadAutoMode()
{
    if (std::exchange(_loadedAutoModeData, true))
        return;
    const auto mode = DungeonSystemMode(_dungeonSystemMode);
    _autoMode = AutoMode(AppPrefs::GetDungeonAutoMode(mode));
    UIUtil::SetDisplay(_autoSubBtn, true);
    _autoSubBtn->Setup(_autoMode);
    if (_autoMode != AutoMode::None)
    {
        // What was saved is reported like a touch, whether or not the buttons are enabled yet.
        Switch(*_autoIcon, true);
        ReportAuto();
    }
    if (AppPrefs::GetDungeonHoldDashMode(mode))
    {
        Switch(*_holdDashIcon, true);
        Report(ActionIcon::DashToggle, true);
    }
}

// Reports and saves nothing, so the player's stored choice outlasts it. _autoMode is None
// afterwards even with the icon on, since the mode isn't the player's own.
void DungeonActionList::SetAutoIconOnOff(bool isOn)
{
    if (IsAutoToggleOn() == isOn)
        return;
    _autoIcon->SetButtonEnable(!isOn);
    _autoSubBtn->SetButtonEnable(!isOn);
    Switch(*_autoIcon, isOn);
    _autoMode = AutoMode::None;
}

// ---- what can't be done now

void DungeonActionList::OnPointerDownCover()
{
    if (!_actionInvalidation || _coverCoolTime > 0)
        return;
    // Seconds: however fast the cover is tapped, one report goes out and the next has to wait this
    // long.
    _coverCoolTime = 2;
    Report(ActionIcon::Cover, true);
}

} // namespace App
