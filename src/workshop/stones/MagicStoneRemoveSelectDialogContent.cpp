/*
 * Lets the player pick one of the weapons that hold a given stone, and can take the stone out of
 * it. Ask opens the dialog and shares an Answer with it; Initialize collects and sorts the
 * weapons, taps on the cells set or clear the target, and deciding writes that target into the
 * Answer. TakeOut builds on Ask and sends the weapon's changed slots to the server.
 */
#include "workshop/stones/MagicStoneRemoveSelectDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/gear/Equipment.hpp"
#include "hub/party/PartyStore.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "workshop/stones/StoneMoves.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(MagicStoneRemoveSelectDialogContent)

Reply<Ref<WeaponData>> MagicStoneRemoveSelectDialogContent::Ask(int64_t magicStoneId, DispMode mode)
{
    // The dialog writes into this on decision and leaves it alone on cancel, so it is read only
    // after the modal has closed.
    const Answer<Ref<WeaponData>> picked;
    const auto setting =
        MakeRef<Dialog::Setting>(Message::Get(mode == DispMode::Info ? MstMessageTypeEnum::TitleMagicStoneWeaponList
                                                                     : MstMessageTypeEnum::TitleMagicStoneSlotRelease),
            "workshop/MagicStoneRemoveSelectDialogContent");
    setting->ButtonSet = Dialog::ButtonSetType::None;
    setting->InitializeContent<MagicStoneRemoveSelectDialogContent>(magicStoneId, mode, picked);
    co_yield DialogManager::OpenModal(setting);
    co_return *picked;
}

Reply<bool> MagicStoneRemoveSelectDialogContent::TakeOut(int64_t magicStoneId, DispMode mode)
{
    // A cancelled choice gives a null weapon, for which CreateTakeOutSetting returns null as well,
    // so one check covers both that and a weapon without the stone. Nothing is sent then.
    const auto setting = CreateTakeOutSetting(co_await Ask(magicStoneId, mode), magicStoneId);
    if (!setting)
        co_return false;
    const auto answer = co_await Hub<Equipment>()->SendMagicStoneSet({setting});
    co_yield DialogManager::TellFailure(answer);
    co_return IsSuccess(answer);
}

void MagicStoneRemoveSelectDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textMessage, _endlessGrid, _btnDecide, _btnCancel));
}

void MagicStoneRemoveSelectDialogContent::WhenCreated()
{
    UIUtil::AddListener(_btnDecide, {this, &MagicStoneRemoveSelectDialogContent::OnClickDecide});
    UIUtil::AddListener(_btnCancel, {this, [this] { _parentDialog->ForceClose(); }});
    _endlessGrid->OnUpdateItem().AddListener({this, &MagicStoneRemoveSelectDialogContent::OnUpdateItem});
}

void MagicStoneRemoveSelectDialogContent::Initialize(
    int64_t magicStoneId, DispMode mode, const Answer<Ref<WeaponData>>& picked)
{
    // Indexed by DispMode, so the order must stay Set, Compose, Info, and a new mode needs a text
    // here.
    constexpr MstMessageTypeEnum Texts[] = {MstMessageTypeEnum::MsgMagicStoneRemoveAndEquip,
        MstMessageTypeEnum::MsgMagicStoneRemoveAndCompose, MstMessageTypeEnum::MsgMagicStoneRemoveWeaponList};
    UIUtil::SetText(_textMessage, Message::Get(Texts[size_t(mode)]));
    UIUtil::SetButtonInteractable(_btnDecide, false);
    _picked = picked;

    const auto events = EventWindows::GetEventTimeInfoList(true);
    const auto current = Hub<PartyStore>()->GetCurrentPartyData();
    for (const auto& weapon : Hub()->User().Weapons)
        if (HaveMagicStone(weapon, magicStoneId))
            _items.push_back({.Data = weapon,
                .Rarity = GetRarity(weapon, Master()),
                .IsEquip = IsEquip(weapon, &events),
                .IsCurrent = IsEquipParty(weapon, current).has_value(),
                .IsRescue = events.GetPlayable(MstEventTypeEnum::Rescue) && IsEquipRescueParty(weapon)});
    // False sorts before true, so an unequipped weapon of rarity 5 precedes an equipped one of
    // rarity 3, and those in a rescue come last. Equal ones keep the order of the user's weapons.
    std::ranges::stable_sort(_items, {}, &ItemData::GetOrder);
    _endlessGrid->SetMaxItemCount(int(_items.size()));
}

void MagicStoneRemoveSelectDialogContent::OnUpdateItem(int index, SceneObject* object)
{
    const auto cell = object->Get<WeaponListItem>();
    if (index >= int(_items.size()))
        return;
    // A weapon in a rescue party is listed with a caution but isn't a button, which keeps it from
    // being chosen.
    const ItemData& item = _items[size_t(index)];
    cell->Initialize(GetSceneObject(),
        {.Weapon = item.Data,
            .PartyData = Hub<PartyStore>()->GetCurrentPartyData(),
            .EventTimeInfoList = MakeRef<const EventTimeInfoList>(EventWindows::GetEventTimeInfoList(true)),
            .IsButton = !item.IsRescue,
            .IsEdit = false});
    cell->SetDispCaution(item.IsRescue); // it fights for somebody else now
    cell->SetSelected(item.Data == _targetWeaponData);
}

void MagicStoneRemoveSelectDialogContent::OnTapWeaponItem(WeaponListItem* cell)
{
    // Tapping the chosen weapon again clears the choice, which also disables the decide button.
    _targetWeaponData = cell->GetWeaponData() == _targetWeaponData ? nullptr : cell->GetWeaponData();
    UIUtil::SetButtonInteractable(_btnDecide, bool(_targetWeaponData));
    // Updates the cells so that the one chosen before loses its mark.
    _endlessGrid->ForceUpdateItems();
}

// The choice is written before closing, as Ask reads it once the dialog is gone.
void MagicStoneRemoveSelectDialogContent::OnClickDecide()
{
    *_picked = _targetWeaponData;
    _parentDialog->ForceClose();
}

} // namespace App
