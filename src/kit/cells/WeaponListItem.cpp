/*
 * Fills a card with one weapon, or shows it as an empty place, and sends taps and long presses to
 * the parent object as events. A small state machine keeps a long press from also counting as a
 * tap: OnPressItem enters Press, OnPointerUp disables the button, and EachFrame or WhenDisabled
 * leads back to Idle through EndPress.
 */
#include "kit/cells/WeaponListItem.hpp"

#include "core/Message.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "kit/cells/CommonIconParam.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponListItem)

void WeaponListItem::Bind(SceneFields& fields)
{
    GearListItem::Bind(fields);
    fields.Bind(NAMED(_weaponIcon));
    fields.BindOptional(NAMED(_nullCaution, _nullComBadge, _nullWeaponType, _weaponTypeIcon, _cautionText));
}

void WeaponListItem::WhenCreated()
{
    GearListItem::WhenCreated();
    UIUtil::AddListenerUp(_button, {this, &WeaponListItem::OnPointerUp});
    // If Initialize ran before this, the selection may already have been chosen and is left alone.
    if (!_isInit)
        SetSelected(false);
}

void WeaponListItem::Initialize(const Handle<SceneObject>& parent, const Setting& setting)
{
    _parent = parent;
    _weapon = setting.Weapon;
    _emptyType = setting.Type;
    SetSelected(false);
    if (_commonIconParam)
        _commonIconParam->AllHide();
    SetDispCaution(false);
    // Comes after _weapon is set, because SetDispParam asks IsEmpty and ignores most parameters
    // for an empty cell.
    SetDispParam(setting.DispParam);

    const bool isThere = _weapon && _weapon->WeaponId > 0;
    SetButton(isThere && setting.IsButton);
    UIUtil::SetDisplay(_nullInfo, isThere);
    SetEmpty();
    SetWeaponType(isThere && setting.IsWeaponType, _weapon);
    if (isThere)
    {
        _weaponIcon->Initialize(_weapon->WeaponId);
        // The parameter display may be absent from a layout; the card then shows just its picture,
        // rarity and lock.
        if (_commonIconParam)
            _commonIconParam->Initialize({.DispMode = CommonIconParam::Mode::Weapon,
                .WeaponItemSetting = {.Weapon = _weapon,
                    .DispParam = setting.DispParam,
                    .IsDispOtherParty = !setting.IsEdit},
                .CurrentParty = setting.PartyData,
                .LocalPartys = setting.LocalPartys,
                .QuestInfo = setting.QuestInfo,
                .EventTimeInfoList = setting.EventTimeInfoList});
        ShowRarity(GetRarity(_weapon, Master()));
        SetLockEnable(_weapon->IsLock);
    }
    _isInit = true;
}

void WeaponListItem::SetDispParam(DispParam param, bool force)
{
    // None always goes through, so the display can be cleared even on an empty cell. Anything else
    // is skipped when the cell is empty or already shows it, unless force is given, which redraws
    // after the weapon's values have changed.
    if (param != DispParam::None && !force && (IsEmpty() || param == _dispParam))
        return;
    _dispParam = param;
    if (_commonIconParam)
        _commonIconParam->SetParamWeapon(param);
}

void WeaponListItem::SetDispCaution(bool isDisp, CautionType type)
{
    UIUtil::SetDisplay(_nullCaution, isDisp);
    // The text is written on every call, so a caution of another type, or none, wipes an earlier
    // level message.
    const bool isLevel = isDisp && type == CautionType::LevelNotEnough;
    UIUtil::SetText(_cautionText, Text(isLevel ? Message::Get(MstMessageTypeEnum::CharaLevelShortage) : ""));
}

void WeaponListItem::SetComBadge(bool onOff) { UIUtil::SetDisplay(_nullComBadge, onOff); }

void WeaponListItem::SetWeaponType(bool enable, const WeaponData* weapon)
{
    UIUtil::SetDisplay(_nullWeaponType, enable);
    if (enable && weapon && _weaponTypeIcon)
        _weaponTypeIcon->Initialize(FieldOf(GetWeaponRecord(weapon), &MstWeaponRecord::CategoryId));
}

void WeaponListItem::SetColor(Colour colour) { _weaponIcon->SetColor(colour); }

void WeaponListItem::OnTapItem()
{
    if (_parent)
        _parent->Send(&IEventSystemWeaponItem::OnTapWeaponItem, this);
}

void WeaponListItem::OnPressItem()
{
    AppButton::PlaySe(SeMap::SystemType::Tap);
    // True means that the lift is still awaited; OnPointerUp sets it to false, and EachFrame takes
    // that as the sign to end the press.
    _isPointerUp = true;
    _state = State::Press;
    if (_parent)
        _parent->Send(&IEventSystemWeaponItem::OnPressWeaponItem, this);
}

// The lift that ends a long press is no tap.
void WeaponListItem::OnPointerUp()
{
    if (_state != State::Press)
        return;
    _isPointerUp = false;
    // The disabled button can't turn this same lift into a tap. EachFrame enables it again once
    // the lift has been noted.
    _button->SetEnabled(false);
}

void WeaponListItem::EachFrame()
{
    GearListItem::EachFrame();
    if (_state == State::Press && !_isPointerUp)
        EndPress();
}

// A cell that is hidden while it is held hears nothing of the lift.
void WeaponListItem::WhenDisabled()
{
    // Without this the cell would come back still in Press, and perhaps with its button disabled.
    if (_state == State::Press)
        EndPress();
}

// Both ways out of a press end here, so the button is enabled again whether or not the lift was
// seen.
void WeaponListItem::EndPress()
{
    _isPointerUp = false;
    _button->SetEnabled(true);
    _state = State::Idle;
}

} // namespace App
