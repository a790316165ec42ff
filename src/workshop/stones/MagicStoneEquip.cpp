/*
 * Sets stones into a weapon in two steps: first the weapon, then a stone and a slot in either
 * order. Whichever of the two is picked second starts Set, which sends the change, redraws and
 * returns to the stones with nothing picked. When no free stone is left, TakeFromOther first asks
 * which weapon gives one up. Taps on weapons, stones and slots pass through CanChoose, which ties
 * them to a step of the state machine and shuts them out while a sort dialog is open.
 */
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogHooks.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "gear/information/WeaponInfoAbilityListDialogContent.hpp"
#include "gear/information/WeaponInfoLimitBreakBonusDialogContent.hpp"
#include "hub/gear/Equipment.hpp"
#include "hub/party/PartyStore.hpp"
#include "kit/lists/ItemListBox.hpp"
#include "kit/panels/SimpleWeaponInfo.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/ability.hpp"
#include "storage/AppPrefs.hpp"
#include "workshop/stones/MagicStoneInfoDialogContent.hpp"
#include "workshop/stones/MagicStoneRemoveSelectDialogContent.hpp"
#include "workshop/stones/StoneMoves.hpp"
#include "workshop/stones/StoneSort.hpp"
#include "workshop/WorkshopTab.hpp"

namespace App
{

enum class MagicStoneEquipState
{
    Init,
    SelectBase, // which weapon
    SelectStone, // a stone and a slot, in either order
    Execute,
    ShowDialog,
    ShowWeaponInfo,
    LockTargetWeapon,
    CommonMenu
};

// The tab where stones are set into weapons. The server hears of each change at once, so there is nothing to confirm.
class MagicStoneEquip final : public WorkshopTabOf<MagicStoneEquipState>,
                              public IEventSystemItemListBox,
                              public IEventSystemWeaponItem
{
    using State = MagicStoneEquipState;

    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_rootAnimation, _nullBaseSelect, _nullStoneSelect, _simpleWeaponInfo, _weaponListBox,
            _stoneListBox, _execButton));
    }
    void WhenCreated() override;
    void Initialize(const Setting& setting) override;
    void OnTapBack() override;

    bool IsExecute() const override { return _stateMachine.IsState(State::Execute); }
    bool IsShowInfo() const override { return _stateMachine.IsState(State::ShowWeaponInfo); }
    bool IsShowAnyDialog() const override { return _stateMachine.IsState(State::ShowDialog) || IsSorting(); }
    bool IsSorting() const { return _weaponListBox->IsShowDialog() || _stoneListBox->IsShowDialog(); }
    bool CanChoose(State state) const { return IsIdle() && !IsSorting() && _stateMachine.IsState(state); }
    bool CanChoose() const { return CanChoose(State::SelectBase) || CanChoose(State::SelectStone); }

    // ---- the weapon

    Ref<WeaponData> GetWeapon() const { return GetWeaponData(&Hub()->User(), _weaponIdx); }
    void SelectBase();
    void ShowWeapon();
    void OnTapWeaponItem(WeaponListItem* item) override;
    void OnPressWeaponItem(WeaponListItem* item) override;
    bool OnTapSortFilter() override;
    void OpenInfo(const Ref<WeaponData>& weapon, const List<Ref<WeaponData>>& others);
    void ShowDialog(const Ref<Dialog::Setting>& dialog);
    void WhenGearChanged() override; // the player's weapons or stones have changed
    void ShowWeaponsAgain();

    // ---- the stone and its slot

    Routine GoToStones();
    void SelectStone();
    void ShowStones();
    void FillStones();
    void WhenTakenOut();
    void OnTapStoneAbility(int32_t slotIndex);
    void OnTapMagicStone(ItemListItem* item);
    void OnPressMagicStone(ItemListItem* item);
    void Choose(int64_t stoneId); // 0: none
    Routine TakeFromOther(int64_t stoneId);
    Routine Set(int32_t slotIndex, int64_t stoneId, Ref<WeaponData> giver);

    Handle<ClipPlayer> _rootAnimation; // "Default" and "Next" bring and take the weapons, "Loop" in between
    Handle<SceneObject> _nullBaseSelect, _nullStoneSelect;
    Handle<SimpleWeaponInfo> _simpleWeaponInfo;
    Handle<ItemListBox> _weaponListBox, _stoneListBox;
    Handle<AppButton> _execButton; // on to the stones

    // An id rather than a Ref, because GetWeapon then finds the weapon as it is after each change.
    int64_t _weaponIdx = 0;
    // A slot and a stone do not wait side by side: with one of them picked, the other goes
    // straight to Set or TakeFromOther.
    int32_t _targetSlotIndex = -1; // below 0: none
    int64_t _targetMagicStoneId = 0;
    bool _isChanged = false; // since the tab is there
};

HOVRA_COMPONENT(MagicStoneEquip)

void MagicStoneEquip::WhenCreated()
{
    const auto goOn = [this]
    {
        if (CanChoose(State::SelectBase))
            Do({this, &MagicStoneEquip::GoToStones});
    };
    UIUtil::AddListener(_execButton, {this, goOn});
    _simpleWeaponInfo->OnTapInfo = {this, [this](const auto& weapon)
        { ShowDialog(WeaponInfoLimitBreakBonusDialogContent::MakeSetting(weapon->UniqueIdx)); }};
    _simpleWeaponInfo->OnTapAbility = {this,
        [this](const auto& abilities) { ShowDialog(WeaponInfoAbilityListDialogContent::MakeSetting(abilities)); }};
    _simpleWeaponInfo->OnTapStoneAbility = {this, &MagicStoneEquip::OnTapStoneAbility};
    _simpleWeaponInfo->OnPressItem = {this, [this](const auto& weapon) { OpenInfo(weapon, {}); }};
    _simpleWeaponInfo->OnTapLock = {this, [this](const auto& weapon)
        { DoAside(State::LockTargetWeapon, {this, [this, weapon] { return ChangeLock(weapon); }}); }};
}

void MagicStoneEquip::Initialize(const Setting& setting)
{
    _setting = setting;
    _weaponIdx = FieldOf(setting.CurrentWeapon, &WeaponData::UniqueIdx);
    // The list has to be ready before either step is entered, as ShowWeapon selects _weaponIdx in
    // it.
    _weaponListBox->Initialize(GetSceneObject(),
        {.Type = ItemListBox::Type::SetMagicStoneWeapon,
            .Party = Hub<PartyStore>()->GetCurrentPartyData(),
            .GridFocusIdx = _weaponIdx,
            .SortParam = LoadSort("WeaponCustomEquipMagicStoneSortType")});
    if (GetWeapon())
        SelectStone();
    else
        SelectBase();
    NowLoading::Instance()->Hide();
}

void MagicStoneEquip::OnTapBack()
{
    // Back goes one step at a time, even if the tab opened on the stones. In the other states
    // nothing happens.
    if (CanChoose(State::SelectBase))
        Leave(_isChanged);
    else if (CanChoose(State::SelectStone))
    {
        _setting.WeaponCustomCharacter->SetMessage(MstNavigatorTalkTypeEnum::EquipMagicStoneTop2);
        SelectBase();
    }
}

// ---- the weapon

void MagicStoneEquip::SelectBase()
{
    // Has to go, or OnTapSortFilter would keep refusing on the weapon list. The slot is left for
    // SelectStone to reset through ShowStones.
    _targetMagicStoneId = 0;
    UIUtil::SetDisplay(_nullBaseSelect, true);
    UIUtil::SetDisplay(_nullStoneSelect, false);
    ShowWeapon();
    UIUtil::Restart(_rootAnimation, "Default");
    UIUtil::PlaySafeQueued(_rootAnimation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
    _stateMachine.Next(State::SelectBase);
}

void MagicStoneEquip::ShowWeapon()
{
    // _weaponIdx may match nothing, at first or once the weapon is gone; the panel is then hidden
    // and the way on to the stones is shut.
    const auto weapon = GetWeapon();
    UIUtil::SetDisplay(_simpleWeaponInfo, bool(weapon));
    UIUtil::SetButtonInteractable(_execButton, bool(weapon));
    _weaponListBox->SetSelectTarget(ItemListBox::ItemType::Weapon, _weaponIdx, true, true);
    _weaponListBox->SetCheckIds({_weaponIdx});
    if (weapon)
        _simpleWeaponInfo->Initialize({.Mode = SimpleWeaponInfo::Mode::WeaponCustom,
            .SubMode = SimpleWeaponInfo::SubMode::EquipMagicStone,
            .Weapon = weapon,
            .PartyData = Hub<PartyStore>()->GetCurrentPartyData(),
            .LocalPartys = Hub<PartyStore>()->Partys(),
            .OnParentReady = {this, [this] { return CanChoose(); }}});
}

void MagicStoneEquip::OnTapWeaponItem(WeaponListItem* item)
{
    const auto& weapon = item->GetWeaponData();
    // A weapon without a slot has nothing to offer here, and one in a rescue party is left alone;
    // such taps are ignored, and the earlier choice stays.
    if (!CanChoose(State::SelectBase) || !weapon || IsEquipRescueParty(weapon)
        || GetMagicStoneSlotNum(weapon, Master()) < 1)
        return;
    _weaponIdx = weapon->UniqueIdx;
    ShowWeapon();
}

void MagicStoneEquip::OnPressWeaponItem(WeaponListItem* item)
{
    OpenInfo(item->GetWeaponData(), _weaponListBox->GetCurrentWeaponList());
}

bool MagicStoneEquip::OnTapSortFilter()
{
    return CanChoose() && _targetMagicStoneId == 0; // else the chosen stone could go out of sight
}

void MagicStoneEquip::OpenInfo(const Ref<WeaponData>& weapon, const List<Ref<WeaponData>>& others)
{
    if (CanChoose() && weapon)
        DoAside(State::ShowWeaponInfo, {this, [this, weapon, others] { return ShowInformation(weapon, others); }});
}

void MagicStoneEquip::ShowDialog(const Ref<Dialog::Setting>& dialog)
{
    if (CanChoose())
        DoAside(State::ShowDialog, {this, [dialog] { return DialogManager::OpenModal(dialog); }});
}

void MagicStoneEquip::WhenGearChanged()
{
    ShowWeaponsAgain();
    // Tells the step by what is on display, since Set calls this while the state is Execute. On
    // the stones it also drops the picked slot and stone.
    if (_nullStoneSelect->IsActive())
        ShowStones();
}

void MagicStoneEquip::ShowWeaponsAgain()
{
    _isChanged = true;
    _weaponListBox->SetGridFocusIndex(0);
    _weaponListBox->SetHoldPosition(true);
    _weaponListBox->ReCreateList();
    ShowWeapon();
}

// ---- the stone and its slot

Routine MagicStoneEquip::GoToStones()
{
    co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "Next");
    UIUtil::PlaySafe(_rootAnimation, "Loop");
    SelectStone();
}

void MagicStoneEquip::SelectStone()
{
    UIUtil::SetDisplay(_nullBaseSelect, false);
    UIUtil::SetDisplay(_nullStoneSelect, true);
    ShowWeapon();
    ShowStones();
    _setting.WeaponCustomCharacter->SetMessage(MstNavigatorTalkTypeEnum::EquipMagicStoneSelect);
    // Also the way out of Execute: Set ends by coming here once the stone has gone in.
    _stateMachine.Next(State::SelectStone);
}

void MagicStoneEquip::ShowStones()
{
    // Both are reset before the list is filled, because FillStones passes the slot on.
    // WhenTakenOut calls FillStones directly to keep them.
    _targetSlotIndex = -1;
    _targetMagicStoneId = 0;
    FillStones();
}

void MagicStoneEquip::FillStones()
{
    _simpleWeaponInfo->SetStoneSlotSelectable(true);
    _stoneListBox->Initialize(GetSceneObject(),
        {.Type = ItemListBox::Type::EquipMagicStone,
            .Weapon = GetWeapon(),
            .MagicStoneSlotIndex = _targetSlotIndex,
            .Party = Hub<PartyStore>()->GetCurrentPartyData(),
            .SortParam = LoadSort("MagicStoneSortType"),
            .FilterParam = AppPrefs::GetFilterType("MagicStoneFilterType"),
            .OnTapItem = {this, &MagicStoneEquip::OnTapMagicStone},
            .OnPressItem = {this, &MagicStoneEquip::OnPressMagicStone}});
}

// The window about a stone has freed some: the list stays where it is, and so does the choice.
void MagicStoneEquip::WhenTakenOut()
{
    // Must not go through WhenGearChanged: that would call ShowStones and lose the choice. The
    // slot and the stone are marked again once the panel and the list have been filled anew.
    ShowWeaponsAgain();
    _stoneListBox->SetHoldPosition(true);
    FillStones();
    _simpleWeaponInfo->SetMagicStoneSlotSelected(_targetSlotIndex);
    if (_targetMagicStoneId)
        Choose(_targetMagicStoneId);
}

void MagicStoneEquip::OnTapStoneAbility(int32_t slotIndex)
{
    if (!CanChoose(State::SelectStone))
        return;
    // With a stone waiting, the slot completes the pair and is sent at once. Otherwise the slot is
    // only marked, and a second tap unmarks it: from -1, tapping 2 gives 2, and tapping 2 again
    // gives -1.
    if (_targetMagicStoneId)
        return Do({this, [this, slotIndex] { return Set(slotIndex, _targetMagicStoneId, nullptr); }});
    _targetSlotIndex = slotIndex == _targetSlotIndex ? -1 : slotIndex;
    _simpleWeaponInfo->SetMagicStoneSlotSelected(_targetSlotIndex);
    _stoneListBox->RecreateEquipMagicStoneList(_targetSlotIndex);
}

void MagicStoneEquip::OnTapMagicStone(ItemListItem* item)
{
    if (!CanChoose(State::SelectStone))
        return;
    const auto cell = item->GetMagicStoneItem(); // none: the slot is emptied
    const int64_t stoneId = cell ? cell->GetMagicStoneData()->MagicStoneId : 0;
    // Emptying a slot needs no free stone, so 0 passes by this check. A stone with none free must
    // come out of a weapon first, unless it already sits in the picked slot. A free stone goes
    // into the picked slot or, without one, waits for it; a second tap on a waiting stone lets it
    // go.
    if (stoneId && GetFreeMagicStoneNum(stoneId) < 1)
    {
        if (_targetSlotIndex >= 0 && GetMagicStoneId(GetWeapon(), _targetSlotIndex) == stoneId)
        {
            _targetSlotIndex = -1; // it is there already
            Choose(0);
        }
        else
            Do({this, [this, stoneId] { return TakeFromOther(stoneId); }});
    }
    else if (_targetSlotIndex >= 0)
        Do({this, [this, stoneId] { return Set(_targetSlotIndex, stoneId, nullptr); }});
    else
        Choose(stoneId == _targetMagicStoneId ? 0 : stoneId);
}

void MagicStoneEquip::Choose(int64_t stoneId)
{
    _targetMagicStoneId = stoneId;
    _stoneListBox->SetCheckIds({stoneId});
    _stoneListBox->SetSelectTarget(ItemListBox::ItemType::MagicStone, stoneId, true, true);
    if (stoneId)
        _simpleWeaponInfo->SetEquipTargetMagicStone(stoneId);
    else
        _simpleWeaponInfo->ResetEquipTargetMagicStone();
}

void MagicStoneEquip::OnPressMagicStone(ItemListItem* item)
{
    if (const auto cell = item->GetMagicStoneItem())
        ShowDialog(MagicStoneInfoDialogContent::MakeSetting({.MagicStoneId = cell->GetMagicStoneData()->MagicStoneId,
            .IsRemovable = true,
            .OnChange = {this, &MagicStoneEquip::WhenTakenOut}}));
}

Routine MagicStoneEquip::TakeFromOther(int64_t stoneId)
{
    // The state is ShowDialog only for the question. It is put back before Set, which moves on to
    // Execute by itself. Without a giver, nothing is sent and the picks stay as they were.
    GoAside(State::ShowDialog);
    const auto giver =
        co_await MagicStoneRemoveSelectDialogContent::Ask(stoneId, MagicStoneRemoveSelectDialogContent::DispMode::Set);
    BackState();
    if (giver)
        co_yield Set(_targetSlotIndex, stoneId, giver);
}

// Without a slot the stone is only taken out of the giver.
Routine MagicStoneEquip::Set(int32_t slotIndex, int64_t stoneId, Ref<WeaponData> giver)
{
    auto weapon = GetWeapon();
    // Only a real stone for a real slot has to fit: emptying a slot has stone 0, and a mere taking
    // out has slot -1. A misfit sends nothing and clears the picks.
    if (stoneId && slotIndex >= 0 && !CheckEquipEnable(weapon->WeaponId, slotIndex, stoneId))
    {
        SelectStone();
        co_return;
    }
    _stateMachine.Next(State::Execute);
    OnExecute();

    // One request holds the whole move, the taking out before the setting in. With a giver and
    // slot 1 there are two entries; with a giver and slot -1, one.
    List<Ref<MagicStoneSetting>> settings;
    if (giver)
    {
        settings.push_back(CreateTakeOutSetting(giver, stoneId));
        if (giver->UniqueIdx == weapon->UniqueIdx)
        {
            // Within one weapon, the second entry has to build on the first, or the stone would
            // still count in its old slot as well. The copy takes the stones left after the
            // removal, so the player's own data is not altered before the server has answered.
            weapon = Clone(weapon);
            weapon->MagicStoneIds = settings.front()->MagicStoneIds;
        }
    }
    if (slotIndex >= 0)
        settings.push_back(CreateMagicStoneSetting(weapon, slotIndex, stoneId));
    const auto answer = co_await Hub<Equipment>()->SendMagicStoneSet(settings);
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::TellFailure(answer);
        // The state is still Execute here, so CanChoose takes no further taps on the way to the
        // title.
        DialogHooks::ReturnToTitle();
        co_return;
    }
    // Comes before the clip, so the panel is redrawn from the changed data first. It also resets
    // the picks, but slotIndex and stoneId are copies and still hold.
    WhenGearChanged();
    if (stoneId && slotIndex >= 0)
        co_yield _simpleWeaponInfo->PlayMagicStoneSetAnim(slotIndex);
    SelectStone();
}

} // namespace App
