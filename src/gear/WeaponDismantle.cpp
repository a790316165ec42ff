/*
 * Lets the player pick a weapon from a list, lock or unlock it, or take it apart. A tap leads to
 * Select, which stores the UniqueIdx and fills the panel from the record that GetSelected looks
 * up. ChangeLock and Dismantle send their requests through Hub<Equipment>, then rebuild the list
 * and select again, so that list and panel follow the user data. The menu and sorting are refused
 * unless the screen is idle.
 */
#include "core/Message.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/weapon/CalcWeaponDismantle.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Screen.hpp"
#include "hub/gear/Equipment.hpp"
#include "kit/changes/ChangeDialogContent.hpp"
#include "kit/lists/ItemListBox.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace App
{

// The Mending Bench, as far as it stands: a weapon is locked, or taken apart for its scrap.
class WeaponDismantle final : public Screen, public IEventSystemItemListBox, public IEventSystemWeaponItem
{
    void Bind(SceneFields& fields) override
    {
        fields.Bind(
            NAMED(_list, _panel, _card, _name, _attack, _maxAttack, _upgrades, _lockButton, _execButton, _commonMenu));
        fields.BindOperations(this, NAMED(&WeaponDismantle::OnTapBack));
    }
    void WhenCreated() override
    {
        OnTap(_lockButton, {this, &WeaponDismantle::ChangeLock});
        OnTap(_execButton, {this, &WeaponDismantle::Dismantle});
    }
    void WhenStarted() override
    {
        // The list has to be set up before SelectFirst, which reads the weapons it shows. The
        // loading display goes last, when the panel is filled.
        _list->Initialize(GetSceneObject(), {.Type = ItemListBox::Type::DismantleWeapon});
        SelectFirst();
        _commonMenu->Initialize({.OpenCommonMenu = {this, &WeaponDismantle::OpenMenu},
            .CloseCommonMenu = {this, [this] { _commonMenu->Hide(); }},
            .OnTranslation = &Screen::GoTo});
        NowLoading::Instance()->Hide();
    }
    void OnTapBack() override { GoTo(SceneDefine::StaticScene::Home); }
    bool OnTapSortFilter() override { return IsIdle(); }
    void OnTapWeaponItem(WeaponListItem* item) override { Select(item->GetWeaponData()->UniqueIdx); }
    void OnPressWeaponItem(WeaponListItem*) override {}
    void OpenMenu()
    {
        if (IsIdle())
            _commonMenu->Show();
    }

    Ref<WeaponData> GetSelected() const { return GetWeaponData(&Hub()->User(), _selected); }
    // With nothing in the list, 0 is selected; Select then finds no weapon under that id and hides
    // the panel.
    void SelectFirst()
    {
        const auto shown = _list->GetCurrentWeaponList();
        Select(shown.empty() ? 0 : shown.front()->UniqueIdx);
    }
    void Select(int64_t uniqueIdx)
    {
        const auto& master = MasterdataAccessor::Instance();
        _selected = uniqueIdx;
        // Earlier marks are removed first, so that only the new selection is checked.
        _list->ClearCheckMark();
        _list->AddCheckIds(uniqueIdx);
        _list->SetCheckTarget(ItemListBox::ItemType::Weapon, uniqueIdx, true, "");
        const auto weapon = GetSelected();
        UIUtil::SetDisplay(_panel, bool(weapon));
        // Everything below reads the weapon, so an id without a record must stop here.
        if (!weapon)
            return;
        _card->Initialize(nullptr, {.Weapon = weapon, .DispParam = WeaponListItem::DispParam::Rarity});
        _name->Text = GetWeaponName(weapon, master, false, false);
        _attack->Text = std::to_string(GetAttack(weapon, master));
        _maxAttack->Text = std::to_string(GetMaxAttack(weapon, master));
        // A weapon upgraded 3 times with a current limit of 10 reads "3 / 10".
        _upgrades->Text =
            std::to_string(weapon->UpgradeCnt) + " / " + std::to_string(GetCurrentMaxLevel(weapon, master));
        // Dismantling needs both: the weapon is unlocked, and its rarity is not on the list of
        // those that are kept. A locked weapon leaves the button off whatever its rarity.
        const auto keptRarities = GetDismantleRestrictIdList(master.Get<MstWeaponRarityRecord>());
        UIUtil::SetButtonInteractable(_execButton,
            !weapon->IsLock && std::ranges::find(keptRarities, GetRarity(weapon, master)) == keptRarities.end());
    }

    Routine ChangeLock()
    {
        // The lock is flipped on a copy, so the record in the user data is not touched here before
        // the request is answered.
        const auto changed = Clone(GetSelected());
        changed->IsLock = !changed->IsLock;
        const Answer<int32_t> code;
        co_yield Hub<Equipment>()->SendWeaponLock(changed, code);
        // Set before the list is rebuilt, since the rebuilding is what it applies to.
        _list->SetHoldPosition(true);
        _list->ReCreateList();
        // Looks the weapon up again by its id, so the panel shows the lock as the user data now
        // has it. After a failed request that is the old state, and the failure is told
        // afterwards.
        Select(_selected);
        co_yield DialogManager::TellFailure(*code);
    }

    Routine Dismantle()
    {
        const auto weapon = GetSelected();
        // Worked out before anything is sent, and used twice: in the question as what the player
        // would gain, and at the end as the result.
        const auto scrap = ChangeDialogContent::GetGains(
            CalcWeaponDismantle::GetResult(MasterdataAccessor::Instance(), List<Ref<WeaponData>>{weapon}));
        // The weapon itself is what the player pays, written as one item so that the question can
        // list it beside the scrap.
        const auto cost = MakeRef<ItemModel>(
            ItemModel{.ItemType = MstItemTypeEnum::Weapon, .ItemId = weapon->WeaponId, .ItemCount = 1});
        const std::string title = Message::Get(MstMessageTypeEnum::WeaponCustomDismantle);
        const Answer<Dialog::ButtonType> pressed;
        co_yield DialogManager::Ask(ChangeDialogContent::MakeQuestion(title, scrap, {cost}), pressed);
        // Any other way of leaving the question ends the task before a request is sent.
        if (*pressed != Dialog::ButtonType::Yes)
            co_return;

        const Answer<int32_t, int32_t, List<Ref<ItemModel>>> answer;
        co_yield Hub<Equipment>()->SendDismantleData({weapon}, {}, answer);
        // Only the code is read from the answer; the scrap displayed later is the amount computed
        // above.
        const int32_t code = std::get<0>(*answer);
        if (!IsSuccess(code))
        {
            // List and selection stay as they were, so the player can try again with the same
            // weapon.
            co_yield DialogManager::TellFailure(code);
            co_return;
        }
        // The old selection names a weapon that has been taken apart, so the first one is chosen
        // instead. The list must be rebuilt before that, or SelectFirst could pick from the old
        // entries.
        _list->ReCreateList();
        SelectFirst();
        co_yield DialogManager::OpenModal(ChangeDialogContent::MakeResult(title, scrap));
    }

    Handle<ItemListBox> _list;
    Handle<SceneObject> _panel; // what is selected
    Handle<WeaponListItem> _card;
    Handle<Label> _name, _attack, _maxAttack, _upgrades;
    Handle<AppButton> _lockButton, _execButton;
    Handle<CommonMenuObject> _commonMenu;

    int64_t _selected = 0; // its UniqueIdx, as every change replaces the record
};

HOVRA_COMPONENT(WeaponDismantle)

} // namespace App
