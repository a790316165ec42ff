/*
 * Lets the player tick rarities and picks matching gear from the lists in the setting. Initialize
 * sets the buttons from the remembered rarities; from then on each tap runs UpdateWeaponList,
 * which builds the pick anew and gives it to both the shared answer and the grid. The caller's
 * answer thus matches what is on display whenever the dialog closes.
 */
#include "gear/checks/WeaponDismantleSelectDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "hub/event/EventWindows.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/weapon.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponDismantleSelectDialogContent)

namespace
{

constexpr int64_t DefaultSelectedRarity = 1;

bool IsIn(const List<int64_t>& rarities, int64_t rarityId)
{
    return std::ranges::find(rarities, rarityId) != rarities.end();
}

} // namespace

void WeaponDismantleSelectDialogContent::Bind(SceneFields& fields)
{
    DismantleDialogContent::Bind(fields);
    fields.Bind(NAMED(_cautionText, _filteringText, _emptyWeaponMessageObj, _rarityButton));
}

void WeaponDismantleSelectDialogContent::Initialize(const Setting& setting, const Answer<Selection>& selection)
{
    using enum MstMessageTypeEnum;
    _it = setting;
    _selection = selection;
    const bool isWeapon = _it.Type == DismantleType::Weapon;
    // Filled for weapons only, so for accessories no button is hidden.
    if (isWeapon)
        _keptRarities = GetDismantleRestrictIdList(Master().Get<MstWeaponRarityRecord>());
    SetTitle(isWeapon ? WeaponAutoDismantle : AccessoryAutoDismantle);
    UIUtil::SetText(_cautionText, Message::Get(WeaponDismantleSelectCaution, {SelectMax}));
    UIUtil::SetDisplay(_filteringText, _it.IsFiltering);

    const List<int64_t> remembered = GetRemembered();
    for (size_t i = 0; i < _rarityButton.size(); ++i)
    {
        WeaponDismantleFilterItem* button = _rarityButton[i];
        // Ids start at 1: the first button stands for rarity 1, the third for rarity 3.
        button->InitializeWeapon(int64_t(i) + 1);
        // SetSelect doesn't call OnTap, so the list is built once, after the loop.
        button->SetSelect(IsIn(remembered, button->GetRarityId()));
        button->OnTap = {this, &WeaponDismantleSelectDialogContent::OnTapRarityItem};
        // Hiding is what excludes a kept rarity, even if it was remembered as ticked, because a
        // hidden button never counts as selected.
        UIUtil::SetDisplay(button, !IsIn(_keptRarities, button->GetRarityId()));
    }
    UpdateWeaponList();
}

List<int64_t> WeaponDismantleSelectDialogContent::GetRemembered() const
{
    const auto rarities = _it.Type == DismantleType::Weapon ? AppPrefs::GetWeaponAutoDismantleRarityList()
                                                            : AppPrefs::GetAccessoryAutoDismantleRarityList();
    // Nothing remembered means the lowest rarity alone.
    return rarities.empty() ? List<int64_t>{DefaultSelectedRarity} : rarities;
}

// Ticking pulls the lower rarities along, unticking doesn't: a tick on 3 also ticks 1 and 2, while
// taking it off 3 leaves those two as they are.
void WeaponDismantleSelectDialogContent::OnTapRarityItem(WeaponDismantleFilterItem* item)
{
    if (item->IsSelected())
        for (const auto& button : _rarityButton)
            if (button->GetRarityId() < item->GetRarityId())
                button->SetSelect(true);
    UpdateWeaponList();
}

bool WeaponDismantleSelectDialogContent::IsWanted(int64_t rarityId) const
{
    return std::ranges::any_of(_rarityButton,
        [rarityId](const auto& button) { return button->IsSelected() && button->GetRarityId() == rarityId; });
}

void WeaponDismantleSelectDialogContent::UpdateWeaponList()
{
    const auto& master = Master();
    const EventTimeInfoList events = EventWindows::GetEventTimeInfoList(true);
    Selection selection;
    List<ItemListEntry> items;
    // Adds to the answer and the grid together, so the two never differ.
    const auto add = [&](const auto& gear, int64_t rarityId, auto& picked, ItemListEntry entry)
    {
        // The limit counts accepted gear only. Of 130 pieces that may go, the first 100 in the
        // list's order are taken; locked, equipped or unwanted ones in between use up no place.
        if (items.size() >= SelectMax || gear->IsLock || !IsWanted(rarityId) || IsEquip(gear, &events))
            return;
        picked.push_back(gear);
        items.push_back(std::move(entry));
    };
    if (_it.Type == DismantleType::Weapon)
        for (const auto& weapon : _it.WeaponDataList)
            add(weapon, GetRarity(weapon, master), selection.Weapons, {.Weapon = weapon});
    else
        for (const auto& accessory : _it.AccessoryDataList)
            if (const auto record = GetAccessoryRecord(accessory, master))
                add(accessory, record->RarityId, selection.Accessories, {.Accessory = accessory});
    // Ticked rarities are reported even when no gear of them was found.
    for (const auto& button : _rarityButton)
        if (button->IsSelected())
            selection.Rarities.push_back(button->GetRarityId());
    *_selection = std::move(selection);

    // Read before the entries are moved into ShowItems.
    UIUtil::SetDisplay(_emptyWeaponMessageObj, items.empty());
    ShowItems(std::move(items));
}

} // namespace App
