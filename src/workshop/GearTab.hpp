#pragma once
#include "kit/lists/ItemListBox.hpp"
#include "kit/panels/SimpleWeaponInfo.hpp"
#include "workshop/WorkshopTab.hpp"

namespace App
{

enum class GearTabState
{
    Closed,
    Idle, // the player picks
    Execute,
    ShowDialog,
    ShowInfo,
    TransDungeonSelect,
    CommonMenu
};

// A tab where the player picks gear from a list, to be spent.
class GearTab : public WorkshopTabOf<GearTabState>, public IEventSystemItemListBox, public IEventSystemWeaponItem
{
public:
    bool IsExecute() const override { return _stateMachine.IsState(State::Execute); }
    bool IsShowInfo() const override { return _stateMachine.IsState(State::ShowInfo); }
    bool IsShowAnyDialog() const override { return _stateMachine.IsState(State::ShowDialog); }
    bool IsTransDungeonSelect() const override { return _stateMachine.IsState(State::TransDungeonSelect); }
    bool IsIdle() const override; // something can be picked

protected:
    using State = GearTabState;

    virtual ItemListBox* GetList() const = 0; // from which the player picks now
    void WhenGearChanged() override = 0; // something was locked, or is no longer there

    void ShowWeapon(SimpleWeaponInfo* panel, SimpleWeaponInfo::SubMode mode, const Ref<WeaponData>& weapon);
    void ShowAbilities(const List<Ref<const MstAbilityElementRecord>>& abilities);
    void OnPressWeaponItem(WeaponListItem* item) override;

private:
    bool OnTapSortFilter() override;
    void ShowInfo(const Ref<WeaponData>& weapon, const List<Ref<WeaponData>>& others);
    Routine WaitForList();
};

} // namespace App
