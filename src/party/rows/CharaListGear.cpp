/*
 * Fills the weapon, spirit and accessory places on a member's card and passes their taps and long
 * presses on. A common base owns the button, the filled and empty looks, the rarity base and the
 * bonus mark, and the three kinds add their icons. Their Initialize calls ShowItem first, stops
 * there when nothing is carried, and otherwise fills the icon and sets the bonus mark for the
 * quest.
 */
#include "party/rows/CharaListGear.hpp"

#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharaListWeaponItem)
HOVRA_COMPONENT(CharaListSpiritItem)
HOVRA_COMPONENT(CharaListAccessoryItem)

namespace
{

// The per cent that a weapon gains in the places of this quest; empty when it gains nothing there.
std::string GetPlaceBonus(const WeaponData* weapon, const PartyEditQuestInfo* questInfo)
{
    // The weapon is read without a check, so it must not be null. No quest gives set 0, which ends
    // in the empty string like any set below 1.
    const auto& master = Master();
    const int64_t set = questInfo ? questInfo->GetWeaponPlaceBonusSetId() : 0;
    const auto row = master.Get<MstWeaponRecord>().Get(weapon->WeaponId);
    if (set < 1 || !row || GetLayerBonusAddRate(weapon, master) <= 0
        || !IsExistPlaceBonusId(master.Get<MstWeaponPlaceBonusSetRecord>(), set, row->PlaceBonusId))
        return "";
    return GetLayerBonusAddRateStr(weapon, master);
}

} // namespace

void CharaListGearItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullOff, _nullOn, _button, _base));
    fields.BindOptional(NAMED(_nullInfo, _upText));
}

void CharaListGearItem::WhenCreated()
{
    // OnTap is looked up when the tap comes, so the owner may set it after this has run.
    UIUtil::AddListener(_button, {this, [this] { OnTap(); }});
    UIUtil::AddListenerLongPress(_button,
        {this, [this]
            {
                // Asked at the time of the press, because a weapon place changes its answer with
                // each Initialize. Taps are not held back by it.
                if (IsPressable())
                    OnPress();
            }});
}

void CharaListGearItem::SetButton(bool isEnabled) { UIUtil::SetButtonInteractable(_button, isEnabled); }

void CharaListGearItem::ShowItem(bool isFilled, int64_t rarityId)
{
    UIUtil::SetDisplay(_nullOn, isFilled);
    UIUtil::SetDisplay(_nullOff, !isFilled);
    _base->Initialize(isFilled ? rarityId : 0);
    // Clears the mark of the item shown before; an empty place returns right after ShowItem and
    // would otherwise keep it.
    ShowBonus(false);
}

void CharaListGearItem::ShowBonus(bool isOn, const std::string& text)
{
    UIUtil::SetDisplay(_nullInfo, isOn);
    UIUtil::SetText(_upText, text);
}

void CharaListWeaponItem::Bind(SceneFields& fields)
{
    CharaListGearItem::Bind(fields);
    fields.Bind(NAMED(_weaponIcon));
}

void CharaListWeaponItem::Initialize(const Ref<WeaponData>& weapon, const PartyEditQuestInfo* questInfo)
{
    const auto& master = Master();
    // A weapon that fails IsValid is treated like none: the place looks empty and long presses do
    // nothing.
    _isOwned = weapon && IsValid(weapon);
    ShowItem(_isOwned, _isOwned ? GetRarity(weapon, master) : 0);
    if (!_isOwned)
        return;
    _weaponIcon->Initialize(weapon->WeaponId);
    // The text is also the switch: an empty string hides the mark.
    const std::string bonus = GetPlaceBonus(weapon, questInfo);
    ShowBonus(!bonus.empty(), bonus);
}

void CharaListSpiritItem::Bind(SceneFields& fields)
{
    CharaListGearItem::Bind(fields);
    fields.Bind(NAMED(_spiritIcon));
}

void CharaListSpiritItem::Initialize(const Ref<SpiritData>& spirit, const PartyEditQuestInfo* questInfo)
{
    ShowItem(bool(spirit), spirit ? CalcRarity(spirit, Master()) : 0);
    if (!spirit)
        return;
    _spiritIcon->Initialize(spirit);
    // One match or more turns the mark on. No amount is passed, so the text is emptied.
    ShowBonus(questInfo && std::ranges::count(questInfo->GetEventBonusSpiritId(), spirit->SpiritId));
}

void CharaListAccessoryItem::Bind(SceneFields& fields)
{
    CharaListGearItem::Bind(fields);
    fields.Bind(NAMED(_accessoryIcon));
}

void CharaListAccessoryItem::Initialize(const Ref<AccessoryData>& accessory, const PartyEditQuestInfo* questInfo)
{
    // An accessory without a master row still counts as carried, with rarity 0.
    const auto row = accessory ? Master().Get<MstAccessoryRecord>().Get(accessory->AccessoryId) : nullptr;
    ShowItem(bool(accessory), row ? row->RarityId : 0);
    if (!accessory)
        return;
    _accessoryIcon->Initialize(accessory->AccessoryId);
    ShowBonus(questInfo && std::ranges::count(questInfo->GetEventBonusAccessoryId(), accessory->AccessoryId));
}

} // namespace App
