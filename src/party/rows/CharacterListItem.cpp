/*
 * Runs the card of one place in a party, from the owner's settings to the parts on show. Changes
 * of style or gear write to _setting and then call UpdateDispParam, which builds a new unit from
 * it, updates the party data and refills the status, gear and skill parts. Taps go the other way:
 * callbacks made by Tell send a message with this card to the object given to Initialize, and the
 * owner reads the rest through the getters. Until Initialize has set that object, taps go nowhere.
 */
#include "party/rows/CharacterListItem.hpp"

#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/Clone.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/style/Styles.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharacterListItem)

void CharacterListItem::Setting::SetEquip(const Ref<Shared::WeaponData>& weapon, const Ref<Shared::SpiritData>& spirit,
    bool disableSpiritSkill, const Ref<Shared::AccessoryData>& accessory)
{
    WeaponData = weapon;
    SpiritData = spirit;
    DisableSpiritSkill = disableSpiritSkill;
    AccessoryData = accessory;
}

void CharacterListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullCharacter, _nullEmpty, _nullGear, _nullSelect, _buttonCharacter, _buttonEmpty, _status,
        _weaponIcon, _spiritIcon, _accessoryIcon));
    fields.BindOptional(NAMED(_nullPartyStatus, _comBadge, _buttonInfo, _positionText, _spiritSkillIcon,
        _charaListSpiritProtection, _selectOffsetY));
}

Callback<void()> CharacterListItem::Tell(Message message)
{
    return {this, [this, message]
        {
            // Both are checked at the time of the tap, so the callbacks can be made before a
            // parent is known. A tap while the status is still loading is dropped.
            if (_parent && IsIdle())
                _parent->Send(message, this);
        }};
}

void CharacterListItem::WhenCreated()
{
    using Owner = IEventSystemCharaListItem;
    UIUtil::AddListener(_buttonCharacter, Tell(&Owner::OnTapChara));
    UIUtil::AddListenerLongPress(_buttonCharacter, Tell(&Owner::OnPressChara));
    UIUtil::AddListener(_buttonEmpty, Tell(&Owner::OnTapChara));
    UIUtil::AddListener(_buttonInfo, Tell(&Owner::OnPressChara));
    _weaponIcon->OnTap = Tell(&Owner::OnTapWeapon);
    _weaponIcon->OnPress = Tell(&Owner::OnPressWeapon);
    _spiritIcon->OnTap = Tell(&Owner::OnTapSpirit);
    _spiritIcon->OnPress = Tell(&Owner::OnPressSpirit);
    _accessoryIcon->OnTap = Tell(&Owner::OnTapAccessory);
    _accessoryIcon->OnPress = Tell(&Owner::OnPressAccessory);
    if (_spiritSkillIcon)
        _spiritSkillIcon->OnTap = Tell(&Owner::OnTapSpiritSkill);
    // Not made with Tell, since this message carries the ability instead of the card; it doesn't
    // wait for loading either.
    if (_charaListSpiritProtection)
        _charaListSpiritProtection->OnTapAbility = {this, [this](const Ref<const MstAbilityRecord>& ability)
            {
                if (_parent && ability)
                    _parent->Send(&Owner::OnTapProtectionAbility, ability);
            }};
}

void CharacterListItem::Initialize(const Handle<SceneObject>& parent, const Setting& setting)
{
    _parent = parent;
    _setting = setting;
    // Notes the hit points of this user's units by style, before UpdateDispParam puts new units
    // into the same party data. If style 7 had 300, the card passes 300 as LeastHp whenever style
    // 7 stands here, and 0 for a style that was not noted.
    _firstHp.clear();
    if (setting.ClientPartyData)
        for (const auto& unit : setting.ClientPartyData->ValidUnits())
            if (unit->UserId == setting.UserId)
                _firstHp.emplace(unit->Style->StyleId, unit->Status->Hp);
    // Takes back the shift of a card that was still selected from its last use.
    SetSelect(false);
    const auto gear = setting; // which the style may refuse
    // Weapon and spirit are taken off first and put back below only if there is a character whom
    // they fit. The accessory is kept without a check.
    _setting.SetEquip(nullptr, nullptr, gear.DisableSpiritSkill, gear.AccessoryData);
    _chara = setting.StyleData ? Hub<Styles>()->GetCharaDataByStyleId(setting.StyleData->StyleId) : nullptr;
    if (_chara && gear.WeaponData && IsCanEquip(gear.WeaponData, GetStyleId()))
        _setting.WeaponData = gear.WeaponData;
    if (_chara && gear.SpiritData && IsTarget(gear.SpiritData, gear.StyleData, Master()))
        _setting.SpiritData = gear.SpiritData;
    UpdateDispParam();
    // Comes last and also draws the spirit's protection, which UpdateDispParam leaves alone.
    SetDispStatusType(setting.DispStatusType);
}

// ---- changes

void CharacterListItem::SetStyle(const Ref<PlayerStyleData>& style)
{
    // Null is ignored; SetEmpty is the way to clear the place.
    if (!style)
        return;
    _setting.StyleData = style;
    _chara = Hub<Styles>()->GetCharaDataByStyleId(style->StyleId);
    UpdateDispParam();
}

void CharacterListItem::SetWeapon(const Ref<WeaponData>& weapon)
{
    // Checked against the style held now, so set a new style before its weapon. One that doesn't
    // fit leaves the member without a weapon.
    _setting.WeaponData = weapon && IsCanEquip(weapon, GetStyleId()) ? weapon : nullptr;
    UpdateDispParam();
}

void CharacterListItem::SetSpirit(const Ref<SpiritData>& spirit)
{
    const bool isFitting = spirit && IsTarget(spirit, _setting.StyleData, Master());
    _setting.SpiritData = isFitting ? spirit : nullptr;
    UpdateDispParam();
}

void CharacterListItem::SetAccessory(const Ref<AccessoryData>& accessory)
{
    _setting.AccessoryData = accessory;
    UpdateDispParam();
}

void CharacterListItem::SetDisableSpiritSkill(bool flag)
{
    _setting.DisableSpiritSkill = flag;
    UpdateDispParam();
}

void CharacterListItem::SetEmpty()
{
    _chara = nullptr;
    _setting.StyleData = nullptr;
    _setting.SetEquip(nullptr, nullptr, false, nullptr);
    // Has to happen here, because UpdateDispParam returns for an empty card before it reaches the
    // party data.
    if (_setting.ClientPartyData)
        _setting.ClientPartyData->Units.erase(_setting.Position);
    UpdateDispParam();
}

void CharacterListItem::SetSelect(bool isSet)
{
    // The card moves only when the state changes, so selecting twice with an offset of 15 adds 15
    // once. IsSelected reads _nullSelect, so this must come before its display is set.
    if (isSet != IsSelected())
        GetRect()->AnchoredPosition.Y += isSet ? _selectOffsetY : -_selectOffsetY;
    UIUtil::SetDisplay(_nullSelect, isSet);
}

void CharacterListItem::SetEquipButton(bool enable)
{
    _weaponIcon->SetButton(enable);
    _spiritIcon->SetButton(enable);
    _accessoryIcon->SetButton(enable);
}

void CharacterListItem::SetDispStatusType(DispStatusType type)
{
    _setting.DispStatusType = type;
    _status->SetDispStatusType(type);
    ShowSpiritProtection(_setting.ProtectionSpiritData);
}

void CharacterListItem::ShowSpiritProtection(const Ref<SpiritData>& spirit)
{
    // Kept even when the panel is hidden, so that a later change to the Spirit display can show
    // it. The unit behind the status takes it in at the next UpdateDispParam.
    _setting.ProtectionSpiritData = spirit;
    if (!_charaListSpiritProtection)
        return;
    if (_setting.DispStatusType == DispStatusType::Spirit)
        _charaListSpiritProtection->Initialize(
            _setting.StyleData, spirit, _setting.Position, _setting.PartyEditMode == PartyEditMode::EditFiveMain);
    else
        UIUtil::SetDisplay(_charaListSpiritProtection, false);
}

// ---- what is shown

void CharacterListItem::ShowParts()
{
    const DispType type = _setting.DispType;
    const bool hasGear = type != DispType::List && type != DispType::Swap;
    UIUtil::SetDisplay(_nullCharacter, !IsEmpty());
    UIUtil::SetDisplay(_nullEmpty, IsEmpty());
    UIUtil::SetDisplay(_nullGear, hasGear && !IsEmpty());
    UIUtil::SetDisplay(_nullPartyStatus, _setting.StyleData && !IsPartyEditable(_setting.StyleData));
    UIUtil::SetDisplay(
        _comBadge, type == DispType::PartyEdit && !IsEmpty() && Hub<Bonds>()->IsExistBondReward(_setting.StyleData));
    UIUtil::SetText(_positionText, IsSub(_setting.Position) ? "SUB" : "FRONT");
    // A List card leaves these three buttons as they are. Extra locks the place itself but keeps
    // the info button, and Swap does the reverse.
    if (type != DispType::List)
    {
        UIUtil::SetButtonInteractable(_buttonCharacter, type != DispType::Extra);
        UIUtil::SetButtonInteractable(_buttonEmpty, type != DispType::Extra);
        UIUtil::SetButtonInteractable(_buttonInfo, type != DispType::Swap);
    }
    SetEquipButton(type == DispType::PartyEdit || type == DispType::Dungeon);
}

void CharacterListItem::UpdateDispParam()
{
    ShowParts();
    // ShowParts has already hidden the gear, and MakeUnit reads _chara without a check, so an
    // empty card must stop here.
    if (IsEmpty())
        return _status->ClearImage();
    const auto unit = MakeUnit();
    // Replaces the unit of a place that is already in the party data; it doesn't add a place.
    if (_setting.ClientPartyData && _setting.ClientPartyData->Units.contains(_setting.Position))
        _setting.ClientPartyData->Units[_setting.Position] = unit;
    const auto first = _firstHp.find(GetStyleId());
    _status->Initialize({.Unit = unit,
        .ParamType = _setting.ParamType,
        .QuestInfo = _setting.QuestInfo,
        .LeastHp = first == _firstHp.end() ? 0 : first->second});
    _weaponIcon->Initialize(_setting.WeaponData, QuestInfo());
    _spiritIcon->Initialize(_setting.SpiritData, QuestInfo());
    _accessoryIcon->Initialize(_setting.AccessoryData, QuestInfo());
    ShowSpiritSkill(*unit);
}

Ref<ClientPartyUnitData> CharacterListItem::MakeUnit() const
{
    const auto unit = MakeRef<ClientPartyUnitData>();
    unit->Position = _setting.Position;
    unit->UserId = _setting.UserId;
    unit->Chara = _chara;
    unit->Style = _setting.StyleData;
    unit->Weapon = _setting.WeaponData;
    unit->BlessingSpirit = _setting.SpiritData;
    unit->DisableSpiritSkill = _setting.DisableSpiritSkill;
    unit->ProtectionMainSpirit = _setting.ProtectionSpiritData;
    unit->Accessory = _setting.AccessoryData;
    unit->AbilityPanels = Hub<AbilityPanels>()->GetAbilityPanelList(GetStyleId(), true).GetPanelDatas();
    // a copy: what is shown changes nobody's hit points
    unit->Status = Clone(Hub<PlayingQuest>()->GetCharaStatusData(_setting.UserId, _chara->CharaId, GetStyleId()));
    // Left until style, gear and the skill flag are set; ShowSpiritSkill then asks this unit for
    // its skills.
    unit->UpdateSkillData();
    return unit;
}

void CharacterListItem::ShowSpiritSkill(const ClientPartyUnitData& unit)
{
    // The slot links the two skills: the style's skill in the same slot is the one that the
    // spirit's would replace.
    const auto [slot, skill] = unit.GetSpiritSkill();
    const bool hasSkill = bool(skill.SkillRecord);
    UIUtil::SetDisplay(_spiritSkillIcon, hasSkill);
    if (_spiritSkillIcon && hasSkill)
        _spiritSkillIcon->Initialize(
            skill, unit.GetStyleSkill(slot), _setting.DisableSpiritSkill, !IsPartyEditMode(_setting.PartyEditMode));
}

std::pair<std::string, std::string> CharacterListItem::GetSpiritSkillName() const
{
    // The icon gives the spirit's name first. With names A for the spirit and B for the style, a
    // disabled spirit skill turns {A, B} into {B, A}, so the one in use leads. Without an icon
    // both are empty.
    auto names = _spiritSkillIcon ? _spiritSkillIcon->GetSkillName() : std::pair<std::string, std::string>();
    if (_setting.DisableSpiritSkill)
        std::swap(names.first, names.second);
    return names;
}

} // namespace App
