/*
 * Lets the player pick weapons and accessories from two lists and sends all that is picked in one
 * command. A tap goes through Toggle, which changes the picks and the check marks, and UpdateDisp
 * then brings the buttons, panels, counter and expected yield in line. Dialogs, windows and
 * commands run as tasks through DoAside, so one starts only while the tab is idle. After a command
 * or a change of gear, ShowSelection builds both lists anew from the picks that are left.
 */
#include "workshop/dismantle/WeaponDismantle.hpp"

#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "gear/checks/WeaponDismantleCheckDialogContent.hpp"
#include "gear/information/AccessoryInformation.hpp"
#include "gear/WorkshopRequest.hpp"
#include "hub/gear/Equipment.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/party/PartyStore.hpp"
#include "kit/lists/ItemListKind.hpp"
#include "kit/results/CommonCustomResultContent.hpp"
#include "net/api/ResCode.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponDismantle)

namespace
{

using ItemType = ItemListBox::ItemType;

// What became of those that were picked: a change of the player's data replaces the records.
template <class Gear, class F>
void KeepWhatMayGo(List<Ref<Gear>>& picked, F&& find)
{
    // Looking up comes first: the lock has to be read from the new record, and gear that is gone
    // turns into null, which the next step drops before anything reads its UniqueIdx.
    for (auto& gear : picked)
        gear = find(gear->UniqueIdx);
    std::erase_if(picked, [](const auto& gear) { return !gear || gear->IsLock; });
}

template <class Gear>
bool IsPicked(const List<Ref<Gear>>& picked, const Ref<Gear>& gear)
{
    // Compared by UniqueIdx and not by reference, because the same gear may come back as another
    // record. Null counts as not picked.
    return gear && std::ranges::count(picked, gear->UniqueIdx, &Gear::UniqueIdx) > 0;
}

} // namespace

void WeaponDismantle::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_weaponList, _accessoryList, _weaponTab, _accessoryTab, _currentWeaponInfo, _currentAccessoryInfo,
        _clearButton, _execButton, _autoButton, _itemSelect));
}

void WeaponDismantle::WhenCreated()
{
    _weaponTab->OnTapTab = _accessoryTab->OnTapTab = {this, &WeaponDismantle::OnTapTab};
    // The buttons bound here start their routine through DoAside: a tap does nothing unless the
    // tab is idle, and ShowDialog lasts until the routine ends or moves the state on itself.
    const auto bind = [this](AppButton* button, Routine (WeaponDismantle::*task)())
    { UIUtil::AddListener(button, {this, [this, task] { DoAside(State::ShowDialog, {this, task}); }}); };
    bind(_execButton, &WeaponDismantle::Check);
    bind(_autoButton, &WeaponDismantle::PickByRarity);
    UIUtil::AddListener(_clearButton, {this, &WeaponDismantle::OnTapAllClear});
}

// ---- opening and leaving

void WeaponDismantle::Initialize(const Setting& setting)
{
    using CustomMode = WeaponCustomRequest::CustomOpenSetting::CustomMode;
    _setting = setting;
    const auto& request = WeaponCustomRequest::CustomSetting;
    // Without a request, or with one for anything but accessories, the weapons come up first.
    _type = request && request->CustomOpenMode == CustomMode::DismantleAccessory ? DismantleType::Accessory
                                                                                 : DismantleType::Weapon;
    // Both lists are set up whatever the type, since the player can switch at will and ShowType
    // below already asks the shown list whether it is empty.
    InitializeList(_weaponList, ItemListBox::Type::DismantleWeapon);
    InitializeList(_accessoryList, ItemListBox::Type::DismantleAccessory);
    _itemSelect->Initialize(SelectMax);
    _stateMachine.Next(State::Idle);
    ShowType();
}

void WeaponDismantle::InitializeList(ItemListBox* list, ItemListBox::Type type)
{
    list->Initialize(GetSceneObject(),
        {.Type = type,
            .Party = Hub<PartyStore>()->GetCurrentPartyData(),
            .SortParam = MakeRef<SortParam>(SortParam::Load(GetKind(type).SortKey, {SortParam::Type::Rarity, true})),
            .OnTapItem = {this, &WeaponDismantle::OnTapItem},
            .OnPressItem = {this, &WeaponDismantle::OnPressItem}});
}

void WeaponDismantle::OnTapBack()
{
    if (!IsIdle())
        return;
    // Has to run before the state moves on, because clearing is refused unless the tab is idle. It
    // also reports the yield of an empty selection to the header.
    OnTapAllClear();
    _stateMachine.Next(State::Closed);
    Leave(_isExecute);
}

void WeaponDismantle::OnTapTab(bool isOn, DismantleType type)
{
    // Ignores the toggle that goes off and the one whose list is already up, so only a real switch
    // gets through.
    if (!isOn || type == _type)
        return;
    // While the tab is busy the type stays, but ShowType runs all the same and sets the tapped
    // toggle back to match it.
    if (IsIdle())
        _type = type;
    ShowType();
}

void WeaponDismantle::ShowType()
{
    _weaponTab->SetIsOn(_type == DismantleType::Weapon);
    _accessoryTab->SetIsOn(_type == DismantleType::Accessory);
    UIUtil::SetDisplay(_weaponList, _type == DismantleType::Weapon);
    UIUtil::SetDisplay(_accessoryList, _type == DismantleType::Accessory);
    UpdateDisp();
}

// ---- picking

void WeaponDismantle::OnTapWeaponItem(WeaponListItem* item)
{
    const auto& weapon = item->GetWeaponData();
    // A locked weapon, one kept from dismantling or one in a rescue party can't be picked, and the
    // tap leaves the picks alone.
    if (!IsIdle() || !weapon || weapon->IsLock || IsKeptFromDismantling(weapon) || IsEquipRescueParty(weapon))
        return;
    Toggle(_dismantleWeapons, weapon, ItemType::Weapon);
    // Asked again after Toggle: the weapon may just have been dropped, or refused at the limit,
    // and then the panel isn't filled with it.
    if (IsPicked(_dismantleWeapons, weapon))
        ShowWeapon(_currentWeaponInfo, SimpleWeaponInfo::SubMode::WeaponDismantle, weapon);
    UpdateDisp();
}

void WeaponDismantle::OnTapItem(ItemListItem* item)
{
    const auto cell = item->GetAccessoryItem();
    // A cell without an accessory gives null here, which ends the tap at the check below.
    const Ref<AccessoryData> accessory = cell ? cell->GetAccessoryData() : nullptr;
    if (!IsIdle() || !accessory || accessory->IsLock || IsEquipRescueParty(accessory))
        return;
    Toggle(_dismantleAccessorys, accessory, ItemType::Accessory);
    if (IsPicked(_dismantleAccessorys, accessory))
        ShowAccessory(accessory);
    UpdateDisp();
}

// Picks the gear, or drops it if it was picked. The limit counts both kinds together and stops
// only new picks, so at SelectMax the player can still drop one to make room.
template <class Gear>
void WeaponDismantle::Toggle(List<Ref<Gear>>& picked, const Ref<Gear>& gear, ItemType type)
{
    const bool isPicked = IsPicked(picked, gear);
    if (isPicked)
    {
        std::erase_if(picked, [&](const auto& other) { return other->UniqueIdx == gear->UniqueIdx; });
        GetList()->RemoveCheckIds(gear->UniqueIdx);
    }
    else if (GetSelectNum() < SelectMax)
    {
        picked.push_back(gear);
        GetList()->AddCheckIds(gear->UniqueIdx);
    }
    // The mark follows what really happened, so gear refused at the limit stays unmarked.
    GetList()->SetCheckTarget(type, gear->UniqueIdx, IsPicked(picked, gear), "");
}

void WeaponDismantle::OnTapAllClear()
{
    if (!IsIdle())
        return;
    // Both kinds are cleared, not just the one on show, since both would go in the same command.
    _dismantleWeapons.clear();
    _dismantleAccessorys.clear();
    _weaponList->ClearCheckMark();
    _accessoryList->ClearCheckMark();
    UpdateDisp();
}

void WeaponDismantle::WhenGearChanged()
{
    // Picks that were locked or have vanished in the meantime drop out here, before the lists are
    // marked again.
    KeepWhatMayGo(_dismantleWeapons, [](int64_t uniqueIdx) { return GetWeaponData(&Hub()->User(), uniqueIdx); });
    KeepWhatMayGo(_dismantleAccessorys, [](int64_t uniqueIdx) { return GetAccessoryData(&Hub()->User(), uniqueIdx); });
    ShowSelection();
}

void WeaponDismantle::ShowSelection()
{
    const auto show = [](ItemListBox* list, const auto& picked)
    {
        List<int64_t> ids;
        for (const auto& gear : picked)
            ids.push_back(gear->UniqueIdx);
        // The marks and the wish to hold the position are handed over before the rebuild, so that
        // the new list can come up with them.
        list->SetCheckIds(ids);
        list->SetHoldPosition(true);
        list->ReCreateList();
    };
    show(_weaponList, _dismantleWeapons);
    show(_accessoryList, _dismantleAccessorys);
    UpdateDisp();
}

void WeaponDismantle::UpdateDisp()
{
    const bool isWeapon = _type == DismantleType::Weapon, isAny = GetSelectNum() > 0;
    // A panel shows only while its gear is still picked and its kind is on show. Dropping the
    // weapon in the panel hides it, even if others stay picked.
    UIUtil::SetDisplay(
        _currentWeaponInfo, isWeapon && IsPicked(_dismantleWeapons, _currentWeaponInfo->GetWeaponData()));
    UIUtil::SetDisplay(
        _currentAccessoryInfo, !isWeapon && IsPicked(_dismantleAccessorys, _currentAccessoryInfo->GetAccessoryData()));
    UIUtil::SetButtonInteractable(_autoButton, !GetList()->IsEmpty());
    // Counts both kinds: with two accessories picked, the buttons work on the weapon list too.
    UIUtil::SetButtonInteractable(_clearButton, isAny);
    UIUtil::SetButtonInteractable(_execButton, isAny);
    _itemSelect->SetSelectNum(GetSelectNum());
    // Worked out anew from all the picks each time, so there is no running sum that could drift.
    const auto yield = DismantleYield::Of(_dismantleWeapons, _dismantleAccessorys);
    OnUpdateMaterial(yield.Gold, yield.Blue, yield.Green, yield.Red);
}

// ---- the accessory that is looked at

void WeaponDismantle::ShowAccessory(const Ref<AccessoryData>& accessory)
{
    _currentAccessoryInfo->Initialize(CharaEditAccessoryInfo::CreateSetting(
        accessory, CharaEditAccessoryInfo::Mode::Dismantle, {}, {}, {}, {this, &WeaponDismantle::IsIdle}));
    _currentAccessoryInfo->OnTapAbility = {this, &WeaponDismantle::ShowAbilities};
    _currentAccessoryInfo->OnShowInfo = {
        this, [this](const Ref<AccessoryData>& shown) { ShowAccessoryInfo(shown, {}); }};
    _currentAccessoryInfo->OnTapLock = {this, [this](const Ref<AccessoryData>& shown)
        { DoAside(State::Execute, {this, [this, shown] { return Lock(shown); }}); }};
}

Routine WeaponDismantle::Lock(Ref<AccessoryData> accessory)
{
    // Sends the opposite of the current lock and leaves the record itself alone. WhenGearChanged
    // follows even after a failure; an accessory that is now locked drops out of the picks.
    const auto answer = co_await Hub<Equipment>()->SendAccessoryLock(accessory, !accessory->IsLock);
    co_yield DialogManager::TellFailure(answer);
    WhenGearChanged();
}

void WeaponDismantle::OnPressItem(ItemListItem* item)
{
    // A long press hands over the whole current list, so the window can lead on to the others; the
    // panel passes none.
    if (const auto cell = item->GetAccessoryItem())
        ShowAccessoryInfo(cell->GetAccessoryData(), _accessoryList->GetCurrentAccessoryList());
}

void WeaponDismantle::ShowAccessoryInfo(const Ref<AccessoryData>& accessory, const List<Ref<AccessoryData>>& others)
{
    DoAside(State::ShowInfo, {this, [this, accessory, others] { return LookAt(accessory, others); }});
}

Routine WeaponDismantle::LookAt(Ref<AccessoryData> accessory, List<Ref<AccessoryData>> others)
{
    List<int64_t> changeList;
    for (const auto& other : others)
        changeList.push_back(other->UniqueIdx);
    const auto window = Instantiate<AccessoryInformation>(Template::Find("gear/AccessoryInformation"));
    // Placed above the workshop's canvas: with an order of 10 there, the window gets 12.
    window->SetSortOrder(_setting.RootCanvas->Order + 2);
    window->Initialize({.Accessory = accessory, .ChangeAccessoryIndexs = changeList});
    if (co_await WaitForWindow(_setting.RootCanvas, window))
        WhenGearChanged();
}

// ---- taking it apart

Routine WeaponDismantle::Check()
{
    // A no leaves the picks as they are. Dismantle is awaited directly, because this routine
    // already runs aside and DoAside would refuse a second task.
    if (co_await CheckDialogContent::Ask<WeaponDismantleCheckDialogContent>(_dismantleWeapons, _dismantleAccessorys))
        co_yield Dismantle();
}

Routine WeaponDismantle::PickByRarity()
{
    using Select = WeaponDismantleSelectDialogContent;
    const Answer<Select::Selection> selection;
    const bool isYes =
        co_await CheckDialogContent::Ask<Select>(Select::Setting{.Type = _type,
                                                     .WeaponDataList = _weaponList->GetCurrentWeaponList(),
                                                     .AccessoryDataList = _accessoryList->GetCurrentAccessoryList(),
                                                     .IsFiltering = GetList()->IsFiltering()},
            selection);
    if (!isYes)
        co_return;
    // The answer replaces the picks of both kinds, so those made by hand stay only if the
    // selection holds them too.
    _dismantleWeapons = selection->Weapons;
    _dismantleAccessorys = selection->Accessories;
    if (_type == DismantleType::Weapon)
        AppPrefs::SetWeaponAutoDismantleRarityList(selection->Rarities);
    else
        AppPrefs::SetAccessoryAutoDismantleRarityList(selection->Rarities);
    // Marks the new picks before the command goes out, so they are still seen if it fails.
    ShowSelection();
    co_yield Dismantle();
}

Routine WeaponDismantle::Dismantle()
{
    // Next and not GoAside, which would note the dialog's state as the one to return to. The way
    // back noted by DoAside stays, and RunAside takes it at the end.
    _stateMachine.Next(State::Execute);
    const auto belongings = Hub<Belongings>();
    CommonCustomResultContent::Setting result;
    const auto count = [belongings](MstWeaponMaterialEnum material)
    { return belongings->GetWeaponMaterialData(int64_t(material))->CurrentCnt; };
    using enum MstWeaponMaterialEnum;
    // Counted before the command, as the first of each pair; the second is counted after it. With
    // 40 held and 15 gained, the result gets 40 and 55.
    for (const auto material : {Blue, Green, Red, Yellow})
        result.WeaponMaterialNum[material].first = count(material);
    result.GoldNum.first = belongings->GetGold();

    const auto answer = co_await Hub<Equipment>()->SendDismantleData(_dismantleWeapons, _dismantleAccessorys);
    if (!IsSuccess(answer))
    {
        // On a failure the picks stay, so the player can try again without choosing anew.
        co_yield DialogManager::TellFailure(answer);
        co_return;
    }
    for (auto& [material, change] : result.WeaponMaterialNum)
        change.second = count(material);
    result.GoldNum.second = belongings->GetGold();
    // Remembered until the tab is left, where it tells the opener that gear has changed.
    _isExecute = true;
    OnDismantle();

    co_yield DialogManager::OpenModal(CommonCustomResultContent::MakeSetting(result));
    // Cleared before ShowSelection, which would otherwise mark gear that no longer exists.
    _dismantleWeapons.clear();
    _dismantleAccessorys.clear();
    ShowSelection();
}

} // namespace App
