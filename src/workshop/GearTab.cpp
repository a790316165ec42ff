/*
 * Handles what tabs with a weapon list have in common: the sort dialog, the info screen and the
 * taps on a weapon panel. Each of these goes through DoAside with the state that fits it, and
 * IsExecute, IsShowInfo and IsShowAnyDialog report that state to whoever owns the tab. Derived
 * tabs supply the list through GetList and connect their panels with ShowWeapon.
 */
#include "workshop/GearTab.hpp"

#include "dialogs/DialogManager.hpp"
#include "gear/information/WeaponInfoAbilityListDialogContent.hpp"
#include "gear/information/WeaponInfoLimitBreakBonusDialogContent.hpp"
#include "hub/party/PartyStore.hpp"

namespace App
{

bool GearTab::IsIdle() const
{
    // A list that is not ready makes the tab busy too, even when its own state is Idle.
    return _stateMachine.IsState(State::Idle) && WorkshopTabOf::IsIdle() && GetList()->IsReady();
}

// ---- the list

bool GearTab::OnTapSortFilter()
{
    // Read before DoAside, which is given a new state; asked afterwards, the answer could be no
    // for the very tap that was taken.
    const bool isIdle = IsIdle();
    DoAside(State::ShowDialog, {this, &GearTab::WaitForList});
    return isIdle;
}

Routine GearTab::WaitForList()
{
    // Lets one frame pass before the first look, so that a dialog which is only about to open does
    // not end the wait at once.
    do
        co_yield Frame();
    while (GetList()->IsShowDialog());
}

void GearTab::OnPressWeaponItem(WeaponListItem* item)
{
    if (item->GetEmptyType() == WeaponListItem::EmptyType::Add) // a place beside the list
        ShowInfo(item->GetWeaponData(), {});
    else
        ShowInfo(item->GetWeaponData(), GetList()->GetCurrentWeaponList());
}

// ---- the weapon that is looked at

void GearTab::ShowWeapon(SimpleWeaponInfo* panel, SimpleWeaponInfo::SubMode mode, const Ref<WeaponData>& weapon)
{
    UIUtil::SetDisplay(panel, true); // before: it takes its size only while it is shown
    panel->Initialize({.Mode = SimpleWeaponInfo::Mode::WeaponCustom,
        .SubMode = mode,
        .Weapon = weapon,
        .PartyData = Hub<PartyStore>()->GetCurrentPartyData(),
        .LocalPartys = Hub<PartyStore>()->Partys(),
        .OnParentReady = {this, &GearTab::IsIdle}});
    panel->OnTapAbility = {this, &GearTab::ShowAbilities};
    panel->OnPressItem = {this, [this](const Ref<WeaponData>& shown) { ShowInfo(shown, {}); }};
    panel->OnTapInfo = {this, [this](const Ref<WeaponData>& shown)
        {
            // The lambda runs later than the tap, so it holds its own copy of shown and not the
            // reference it was called with.
            DoAside(State::ShowDialog,
                {this, [shown]
                    {
                        return DialogManager::OpenModal(
                            WeaponInfoLimitBreakBonusDialogContent::MakeSetting(shown->UniqueIdx));
                    }});
        }};
    panel->OnTapLock = {this, [this](const Ref<WeaponData>& shown)
        { DoAside(State::Execute, {this, [this, shown] { return ChangeLock(shown); }}); }};
}

void GearTab::ShowAbilities(const List<Ref<const MstAbilityElementRecord>>& abilities)
{
    DoAside(State::ShowDialog,
        {this, [abilities]
            { return DialogManager::OpenModal(WeaponInfoAbilityListDialogContent::MakeSetting(abilities)); }});
}

void GearTab::ShowInfo(const Ref<WeaponData>& weapon, const List<Ref<WeaponData>>& others)
{
    // A place without a weapon does nothing when pressed. The weapon and the list are copied, as
    // the info screen outlasts this call.
    if (weapon)
        DoAside(State::ShowInfo, {this, [this, weapon, others] { return ShowInformation(weapon, others); }});
}

} // namespace App
