/*
 * Keeps one rarity button's id and tick, and tells its listener when a tap has turned the tick
 * over. Weapons and spirits differ only in where the name comes from; both end in the common
 * Initialize.
 */
#include "gear/checks/WeaponDismantleFilterItem.hpp"

#include "base/Format.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponDismantleFilterItem)

void WeaponDismantleFilterItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rarityName, _checkMark));
    fields.BindOperations(this, NAMED(&WeaponDismantleFilterItem::OnTapItem));
}

void WeaponDismantleFilterItem::InitializeWeapon(int64_t rarityId)
{
    const auto rarity = Master().Get<MstWeaponRarityRecord>().Get(rarityId);
    Initialize(rarityId, rarity ? rarity->DisplayName : Text());
}

void WeaponDismantleFilterItem::InitializeSpirit(int64_t rarityId)
{
    const auto rarity = Master().Get<MstSpiritRarityRecord>().Get(rarityId);
    // Rarity 3 reads ☆3; an id without a record gives an empty name.
    Initialize(rarityId, rarity ? Text(Format("☆{0}", {rarity->Id})) : Text());
}

void WeaponDismantleFilterItem::Initialize(int64_t rarityId, const Text& name)
{
    _rarityId = rarityId;
    UIUtil::SetText(_rarityName, std::string(name));
    // Hides only the mark; the selection flag keeps its value.
    if (name.empty())
        UIUtil::SetDisplay(_checkMark, false);
}

void WeaponDismantleFilterItem::SetSelect(bool enable)
{
    _isSelected = enable;
    UIUtil::SetDisplay(_checkMark, enable);
}

// A hidden button keeps its flag but doesn't count, so its owner can rule a rarity out by hiding
// it.
bool WeaponDismantleFilterItem::IsSelected() const { return _isSelected && UIUtil::IsDisplayHierarchy(this); }

void WeaponDismantleFilterItem::OnTapItem()
{
    SetSelect(!_isSelected);
    OnTap(this);
}

} // namespace App
