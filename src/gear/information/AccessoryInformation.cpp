/*
 * Fills the window about one accessory and answers what the shared gear window asks of it: whether
 * the player has a piece, whether it is locked, how a lock is sent and how another piece is shown.
 * Initialize may run before or after WhenCreated; the picture waits for whichever comes later,
 * while the texts are set at once. A step to another piece comes in through ShowOther, which runs
 * Initialize again.
 */
#include "gear/information/AccessoryInformation.hpp"

#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "gear/information/WeaponInfoAbilityListDialogContent.hpp"
#include "hub/gear/Equipment.hpp"

namespace App
{

HOVRA_COMPONENT(AccessoryInformation)

void AccessoryInformation::Bind(SceneFields& fields)
{
    GearInformation::Bind(fields);
    fields.Bind(NAMED(_accessoryTexture, _accessoryName, _rarityIconList, _accessoryStatusParam));
}

void AccessoryInformation::WhenCreated()
{
    GearInformation::WhenCreated();
    _awaken = true;
    _accessoryStatusParam->OnTapAbility = {this, [this](const auto& elements)
        {
            const auto setting = WeaponInfoAbilityListDialogContent::MakeSetting(elements);
            Do({this, [setting] { return DialogManager::OpenModal(setting); }});
        }};
    if (_accessory)
        ShowPicture();
}

void AccessoryInformation::WhenDestroyed() { _loadInfo.Unload(); }

void AccessoryInformation::Initialize(const Setting& setting)
{
    if (!setting.Accessory)
        return;
    _setting = setting;
    _accessory = setting.Accessory;
    // Without a callback in the setting, an OnClose that the owner has set on the window itself
    // stays in place.
    if (setting.OnClose)
        OnClose = setting.OnClose;
    if (_awaken)
        ShowPicture();
    _accessoryStatusParam->Initialize(_accessory);
    UIUtil::SetText(_accessoryName, GetAccessoryName(_accessory));
    _rarityIconList->Initialize(_accessory);
    Begin(_accessory->UniqueIdx, setting.ChangeAccessoryIndexs, setting.Mode == Mode::Normal);
}

void AccessoryInformation::ShowPicture()
{
    // A load still under way for the former accessory must not put its picture under the new name.
    _loadInfo.Cancel();
    UIUtil::SetDisplay(_accessoryTexture, false);
    SpriteManager::SetAccessoryWhole(_accessoryTexture, _accessory->AccessoryId, _loadInfo);
}

bool AccessoryInformation::Has(int64_t uniqueIdx) const
{
    return bool(Shared::GetAccessoryData(&Hub()->User(), uniqueIdx));
}

bool AccessoryInformation::IsLocked(int64_t uniqueIdx) const
{
    return FieldOf(Shared::GetAccessoryData(&Hub()->User(), uniqueIdx), &AccessoryData::IsLock);
}

Routine AccessoryInformation::SendLock(bool isLocked)
{
    co_yield DialogManager::TellFailure(co_await Hub<Equipment>()->SendAccessoryLock(_accessory, isLocked));
}

void AccessoryInformation::ShowOther(int64_t uniqueIdx)
{
    // Mode, list and callback are kept for the next piece. If the accessory is gone, Initialize
    // returns at once and the former one stays on show.
    _setting.Accessory = Shared::GetAccessoryData(&Hub()->User(), uniqueIdx);
    Initialize(_setting);
}

} // namespace App
