/*
 * Declares the tab that takes gear apart. It keeps a list and a set of picks for each kind of
 * gear; the type decides which list is shown, while both sets of picks live on when the player
 * switches. Initialize has to run first, as it sets up both lists and makes the tab idle, and taps
 * are ignored in other states.
 */
#pragma once
#include "gear/checks/WeaponDismantleSelectDialogContent.hpp"
#include "kit/marks/CommonCustomSelect.hpp"
#include "kit/panels/CharaEditAccessoryInfo.hpp"
#include "workshop/dismantle/WeaponDismantleFilterToggle.hpp"
#include "workshop/GearTab.hpp"

namespace App
{

// Weapons become scrap here, accessories gold. Whatever is picked from both lists goes in one command.
class WeaponDismantle final : public GearTab
{
public:
    static constexpr int32_t SelectMax = WeaponDismantleSelectDialogContent::SelectMax;

    void Initialize(const Setting& setting) override;
    void OnTapBack() override;
    // Both kinds share one limit: three weapons and two accessories count as five.
    int32_t GetSelectNum() const { return int32_t(_dismantleWeapons.size() + _dismantleAccessorys.size()); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    // Follows the type on show, so a caller that changes marks through it must mean gear of that
    // kind.
    ItemListBox* GetList() const override { return _type == DismantleType::Weapon ? _weaponList : _accessoryList; }
    void WhenGearChanged() override;

    void InitializeList(ItemListBox* list, ItemListBox::Type type);
    void OnTapTab(bool isOn, DismantleType type);
    void ShowType();

    void OnTapWeaponItem(WeaponListItem* item) override;
    void OnTapItem(ItemListItem* item);
    void OnPressItem(ItemListItem* item);
    template <class Gear>
    void Toggle(List<Ref<Gear>>& picked, const Ref<Gear>& gear, ItemListBox::ItemType type);
    void ShowAccessory(const Ref<AccessoryData>& accessory);
    void ShowAccessoryInfo(const Ref<AccessoryData>& accessory, const List<Ref<AccessoryData>>& others);
    Routine LookAt(Ref<AccessoryData> accessory, List<Ref<AccessoryData>> others);
    Routine Lock(Ref<AccessoryData> accessory);

    void OnTapAllClear();
    void ShowSelection();
    void UpdateDisp();

    Routine Check();
    Routine PickByRarity();
    Routine Dismantle();

    Handle<ItemListBox> _weaponList, _accessoryList;
    Handle<WeaponDismantleFilterToggle> _weaponTab, _accessoryTab;
    Handle<SimpleWeaponInfo> _currentWeaponInfo; // of whatever was picked last
    Handle<CharaEditAccessoryInfo> _currentAccessoryInfo;
    Handle<AppButton> _clearButton, _execButton, _autoButton;
    Handle<CommonCustomSelect> _itemSelect;

    DismantleType _type = DismantleType::Weapon;
    // These hold records that a change of the player's data may replace; WhenGearChanged looks
    // them up again.
    List<Ref<WeaponData>> _dismantleWeapons;
    List<Ref<AccessoryData>> _dismantleAccessorys;
    // Set once a command succeeds, and handed to Leave.
    bool _isExecute = false; // something was taken apart
};

} // namespace App
