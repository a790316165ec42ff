/*
 * Prepares the question for either weapons with accessories or spirits. Both Initialize methods
 * turn their lists into common entries and pass them to Show, which sets the title, fills the
 * base's grid and switches the warnings and the material panel. The base then handles the Yes,
 * with its extra question for rare gear.
 */
#include "gear/checks/WeaponDismantleCheckDialogContent.hpp"

#include "data/queries/user/PartyEquipExtensions.hpp"
#include "hub/event/EventWindows.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponDismantleCheckDialogContent)

void WeaponDismantleCheckDialogContent::Bind(SceneFields& fields)
{
    // The base's fields come from the same scene object and would stay unbound without this call.
    DismantleDialogContent::Bind(fields);
    fields.Bind(NAMED(_equipCautionText, _rarityCautionText, _nullWeaponMaterial, _nullSpiritMaterial,
        _materialSmallNum, _materialMediumNum, _materialLargeNum, _materialExLargeNum));
}

void WeaponDismantleCheckDialogContent::Initialize(
    const List<Ref<WeaponData>>& weaponList, const List<Ref<AccessoryData>>& accessoryList)
{
    List<ItemListEntry> items;
    // Null references are dropped here, as the equip check and the grid count on real gear. If
    // nothing is left, the list is empty and a Yes answers false.
    for (const auto& weapon : weaponList)
        if (weapon)
            items.push_back({.Weapon = weapon});
    for (const auto& accessory : accessoryList)
        if (accessory)
            items.push_back({.Accessory = accessory});
    Show(std::move(items), false);
}

void WeaponDismantleCheckDialogContent::Initialize(const List<Ref<SpiritData>>& spiritList)
{
    List<ItemListEntry> items;
    for (const auto& spirit : spiritList)
        if (spirit)
            items.push_back({.Spirit = spirit});
    Show(std::move(items), true);
    ShowSpiritMaterials(spiritList, {_materialSmallNum, _materialMediumNum, _materialLargeNum, _materialExLargeNum});
}

void WeaponDismantleCheckDialogContent::Show(List<ItemListEntry> items, bool isSpirits)
{
    const EventTimeInfoList events = EventWindows::GetEventTimeInfoList(true);
    // Worked out before ShowItems, since the entries are moved away there.
    const bool isEquipped = std::ranges::any_of(items,
        [&](const ItemListEntry& item)
        {
            return item.Weapon ? IsEquip(item.Weapon, &events)
                : item.Spirit  ? IsEquip(item.Spirit, &events)
                               : IsEquip(item.Accessory, &events);
        });
    SetTitle(isSpirits ? MstMessageTypeEnum::MsgDismantleForSpirit : MstMessageTypeEnum::MsgDismantle);
    ShowItems(std::move(items));
    UIUtil::SetDisplay(_equipCautionText, isEquipped);
    // Asks the base's kept entries, so it has to follow ShowItems.
    UIUtil::SetDisplay(_rarityCautionText, IsHighRarity());
    // Just one of the two panels is visible, depending on the kind of gear.
    UIUtil::SetDisplay(_nullWeaponMaterial, !isSpirits);
    UIUtil::SetDisplay(_nullSpiritMaterial, isSpirits);
}

} // namespace App
