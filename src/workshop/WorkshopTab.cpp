/*
 * Holds what the tabs of the workshop share: the way out, turning a weapon's lock, and the window
 * about a weapon. The two routines wait for their answer and then call WhenGearChanged, where a
 * tab can catch up with changed records.
 */
#include "workshop/WorkshopTab.hpp"

#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/user/Clone.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "gear/information/WeaponInformation.hpp"
#include "hub/gear/Equipment.hpp"

#include <algorithm>

namespace App
{

void WorkshopTab::Leave(bool isChanged)
{
    // Copied before OnClose, so whatever the callback does to the shared setting can't change who
    // gets the answer.
    const auto request = WeaponCustomRequest::CustomSetting;
    OnClose();
    if (request)
        request->OnTapBack(isChanged);
}

Routine WorkshopTab::ChangeLock(Ref<WeaponData> weapon)
{
    // The lock is turned on a clone, so a failed command leaves the player's own record as it was.
    const auto changed = Clone(weapon);
    changed->IsLock = !changed->IsLock;
    const auto answer = co_await Hub<Equipment>()->SendWeaponLock(changed);
    co_yield DialogManager::TellFailure(answer);
    WhenGearChanged();
}

Routine WorkshopTab::ShowInformation(Ref<WeaponData> weapon, List<Ref<WeaponData>> others)
{
    // Stays empty unless there are at least two weapons and the shown one is among them. Entries
    // that aren't valid are skipped.
    List<int64_t> changeList;
    if (others.size() > 1 && std::ranges::count(others, weapon->UniqueIdx, &WeaponData::UniqueIdx))
        for (const auto& other : others)
            if (IsValid(other))
                changeList.push_back(other->UniqueIdx);

    const auto window = Instantiate<WeaponInformation>(Template::Find("gear/WeaponInformation"));
    window->SetSortOrder(_setting.RootCanvas->Order + 2);
    window->Initialize({.Mode = WeaponInformation::Mode::Custom,
        .Weapon = weapon,
        .ChangeList = changeList,
        .OnTransScene = OnTapWeaponInfoTransScene});
    if (co_await WaitForWindow(_setting.RootCanvas, window))
        WhenGearChanged();
}

} // namespace App
