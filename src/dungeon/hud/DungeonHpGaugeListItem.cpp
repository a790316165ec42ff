/*
 * Shows one member's face, gauges and tags, and takes the tap that gives a herb. Setup changes who
 * it is and loads the face; SetValues and SetHp bring the numbers. PosEnum and DisplayOrder are
 * set by the list, and SetDisplay goes by them. A tap runs a one-second effect, and the list waits
 * on IsRecoverFinished for its end.
 */
#include "dungeon/hud/DungeonHpGaugeListItem.hpp"

#include "core/util/CommonUtil.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "engine/Template.hpp"
#include "kit/tutorial/TutorialSettings.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonHpGaugeListItem)

void DungeonHpGaugeListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_hpGauge, _canvasGroupColor, _odGauge, _charaButton, _face, _objSelectEnable));
    fields.BindOptional(NAMED(_objSelectDisable, _objRecoveryEff, _objExtraTag, _objGuest, _objRescue));
}

void DungeonHpGaugeListItem::WhenCreated()
{
    UIUtil::AddListener(_charaButton, {this, &DungeonHpGaugeListItem::OnClickRecover});
    UIUtil::SetDisplay(_objRecoveryEff, false);
    SetDisplayPanel(false);
}

void DungeonHpGaugeListItem::WhenDisabled()
{
    // This also stops UpdateRecover, which would have cleared the flag. Left set, it would refuse
    // every later tap and keep the list waiting.
    StopRoutines();
    UIUtil::SetDisplay(_objRecoveryEff, false);
    _isRecovering = false;
}

void DungeonHpGaugeListItem::Setup(const HpGaugeSetting& setting)
{
    _ownerUserId = setting.OwnerUserId;
    _styleId = setting.StyleId;
    ShowFace();
    SetExtra(setting.PosEnum == Position::Extra, setting.DungeonSystemMode);
}

void DungeonHpGaugeListItem::ShowFace()
{
    // Drops the load for the member before, so that its face can't arrive late over the new one.
    _faceLoad.Cancel();
    CommonUtil::SafeDestroy(_guestFace);
    const auto run = Dungeon<FieldRun>();
    const std::string guest =
        run && run->IsIconOnly(_styleId) ? run->DungeonTutorialSetting->GuestIconTemplateName : std::string();
    UIUtil::SetDisplay(_face, guest.empty());
    if (guest.empty())
        return SpriteManager::SetStyleFace(_face, _styleId, _faceLoad);
    _guestFace = Instantiate(Template::Find(guest), _face->GetSceneObject());
    UIUtil::SetDisplay(FindObjectInChildren(_guestFace, "Face_Sleep"), true);
}

bool DungeonHpGaugeListItem::IsShowing(int64_t ownerUserId, int64_t styleId) const
{
    // A style of 0 means nobody was set up yet, and that matches no one.
    return _styleId > 0 && _styleId == styleId && _ownerUserId == ownerUserId;
}

void DungeonHpGaugeListItem::SetValues(const HpGaugeSetting& setting)
{
    SetHp(setting);
    UIUtil::SetGaugeValue(_odGauge, setting.OdRate);
}

void DungeonHpGaugeListItem::SetHp(const HpGaugeSetting& setting)
{
    const bool isAlive = setting.Hp > 0;
    _hpGauge->SetValue(setting.Hp, setting.HpRate, setting.PenaltyRate, setting.Recoverable);
    _hpGauge->SetStatus(isAlive, true, false);
    _canvasGroupColor->color = isAlive ? Colour{1, 1, 1, 1} : Colour{0.5f, 0.5f, 0.5f, 1};
}

void DungeonHpGaugeListItem::SetExtra(bool onOff, DungeonDefine::SystemMode mode)
{
    using enum DungeonDefine::SystemMode;
    // The general tag goes with any extra member. Rescue adds its own tag, Prologue adds none, and
    // the other modes add the guest tag.
    UIUtil::SetDisplay(_objExtraTag, onOff);
    UIUtil::SetDisplay(_objRescue, onOff && mode == Rescue);
    UIUtil::SetDisplay(_objGuest, onOff && mode != Rescue && mode != Prologue);
}

void DungeonHpGaugeListItem::SetDisplay(bool onOff)
{
    // Orders 0 to 3 are seen, 100 and up are not. An extra member has order 10, so it is let
    // through by its position, but it has to stand like the others.
    UIUtil::SetDisplay(this, onOff && IsValid() && (PosEnum == Position::Extra || DisplayOrder <= LastMain));
}

void DungeonHpGaugeListItem::SetDisplayPanel(bool onOff)
{
    // Goes by the values last given to the gauge, so a change of strength shows here only at the
    // next call.
    const bool canRecover = _hpGauge->IsAlive() && _hpGauge->IsRecoverable();
    UIUtil::SetDisplay(_objSelectEnable, onOff && canRecover);
    UIUtil::SetDisplay(_objSelectDisable, onOff && !canRecover);
    UIUtil::SetButtonInteractable(_charaButton, onOff && canRecover);
}

void DungeonHpGaugeListItem::OnClickRecover()
{
    if (_isRecovering || !OnClickRecoverCallback)
        return;
    // Set before the callback, as the list will wait on this flag.
    _isRecovering = true;
    UIUtil::SetDisplay(_objRecoveryEff, true);
    UIUtil::SetButtonInteractable(_charaButton, false);
    OnClickRecoverCallback(PosEnum);
    Run(UpdateRecover());
}

Routine DungeonHpGaugeListItem::UpdateRecover()
{
    co_yield Seconds{1};
    UIUtil::SetDisplay(_objRecoveryEff, false);
    _isRecovering = false;
}

} // namespace App
