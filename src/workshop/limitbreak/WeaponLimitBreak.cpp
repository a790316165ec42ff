/*
 * Lets the player pick a weapon to strengthen and copies of it to spend, then sends both to the
 * server and plays the result. The tab has two steps, told apart by _isMaterialSelect, which also
 * decides which list GetList returns. Taps change the chosen weapon, the materials or the mode,
 * and UpdateDisp redraws everything from these fields, so a change to them must be followed by
 * that call. SelectBase and SelectMaterials enter the steps, and both drop the materials. Break
 * runs from the confirming dialog through to the next step.
 */
#include "workshop/limitbreak/WeaponLimitBreak.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "gear/checks/WeaponLimitBreakItemCheckDialogContent.hpp"
#include "gear/information/WeaponInfoDropDungeonDialogContent.hpp"
#include "gear/WorkshopRequest.hpp"
#include "hub/gear/Equipment.hpp"
#include "hub/party/PartyStore.hpp"
#include "kit/lists/ItemListKind.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponLimitBreak)

namespace
{

using ItemType = ItemListBox::ItemType;

// Nothing that is spent on it would make it better.
bool IsComplete(const WeaponData* weapon) { return IsMaxLimitBreakCnt(weapon) && IsMaxUpgradeCnt(weapon, Master()); }

} // namespace

void WeaponLimitBreak::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_baseList, _materialList, _currentWeaponInfo, _materialWeaponInfo, _nullBaseSelect, _nullMaterial,
        _nullNoMaterial, _nullMultiMaterialSelect, _arrow, _weaponMaterialList, _materialPositionText,
        _textMaterialSelect, _questButton, _selectButton, _modeButton, _execButton, _execButtonText, _execButtonMaxRoot,
        _baseAnimation, _materialAnimation, _limitBreakResultEffect));
}

void WeaponLimitBreak::WhenCreated()
{
    // Only for actions that run on the spot: the idle check keeps a tap from changing the choice
    // while something else is under way. The other two buttons open dialogs through DoAside
    // instead.
    const auto bind = [this](AppButton* button, void (WeaponLimitBreak::*action)())
    {
        UIUtil::AddListener(button,
            {this, [this, action]
                {
                    if (IsIdle())
                        (this->*action)();
                }});
    };
    bind(_selectButton, &WeaponLimitBreak::SelectMaterials);
    bind(_modeButton, &WeaponLimitBreak::OnTapMaterialSelectMode);
    UIUtil::AddListener(_execButton, {this, [this] { DoAside(State::ShowDialog, {this, &WeaponLimitBreak::Break}); }});
    UIUtil::AddListener(
        _questButton, {this, [this] { DoAside(State::ShowDialog, {this, &WeaponLimitBreak::ShowDropQuests}); }});
}

// ---- opening and leaving

void WeaponLimitBreak::Initialize(const Setting& setting)
{
    constexpr auto type = ItemListBox::Type::LimitBreakWeapon;
    _setting = setting;
    _currentBaseWeapon = setting.CurrentWeapon;
    // Compared with Multi alone, so a stored number that means no mode falls back to Single.
    _currentMode = AppPrefs::GetWeaponLimitBreakMaterialMode() == int32_t(MaterialMode::Multi) ? MaterialMode::Multi
                                                                                               : MaterialMode::Single;
    Ref<FilterParam> filter = AppPrefs::GetFilterType(GetKind(type).FilterKey);
    if (!filter)
    {
        filter = MakeRef<FilterParam>();
        filter->IsLimitBreakable = true;
    }
    _baseList->Initialize(GetSceneObject(),
        {.Type = type,
            .Party = Hub<PartyStore>()->GetCurrentPartyData(),
            .SortParam = MakeRef<SortParam>(SortParam::Load(GetKind(type).SortKey, SortParam::Type::Rarity)),
            .FilterParam = filter});
    _stateMachine.Next(State::Idle);
    // On a custom request a given weapon skips the first step and goes straight to its materials.
    // Otherwise the weapon list opens, with the focus on the given weapon if there is one.
    if (WeaponCustomRequest::IsCustom() && _currentBaseWeapon)
        GoOnWithMaterials();
    else
        SelectBase(FieldOf(_currentBaseWeapon, &WeaponData::UniqueIdx));
}

void WeaponLimitBreak::OnTapBack()
{
    if (!IsIdle())
        return;
    // On a custom request there is no way back to the weapon list, so the tab closes from either
    // step.
    if (_isMaterialSelect && !WeaponCustomRequest::IsCustom())
        return Do({this, &WeaponLimitBreak::GoBackToBase});
    _stateMachine.Next(State::Closed);
    Leave(_isExecute);
}

Routine WeaponLimitBreak::GoBackToBase()
{
    // The first clip is only started and the second is waited for, so both move together and the
    // lists change places after the material side has gone.
    UIUtil::PlaySafe(_baseAnimation, "Pos02ToPos01");
    co_yield UIUtil::WaitForPlayAnimation(_materialAnimation, "Pos01Out");
    SelectBase(FieldOf(_currentBaseWeapon, &WeaponData::UniqueIdx));
    if (_setting.WeaponCustomCharacter)
        _setting.WeaponCustomCharacter->PlayMessageAnimation("Default", MstNavigatorTalkTypeEnum::LimitBreak, false);
}

void WeaponLimitBreak::SelectBase(int64_t focusId)
{
    _isMaterialSelect = false;
    _materials.clear();
    _baseList->ClearCheckMark();
    _baseList->SetGridFocusIndex(focusId);
    _baseList->ReCreateList();
    UpdateDisp();
}

void WeaponLimitBreak::SelectMaterials()
{
    constexpr auto type = ItemListBox::Type::LimitBreakMaterialWeapon;
    _isMaterialSelect = true;
    _materials.clear();
    // UniqueIdx names one copy and WeaponId its kind. With a base of UniqueIdx 10 and WeaponId 3,
    // the list is asked for weapons of kind 3 but not for number 10, which cannot be spent on
    // itself.
    _materialList->Initialize(GetSceneObject(),
        {.Type = type,
            .Party = Hub<PartyStore>()->GetCurrentPartyData(),
            .IgnoreIds = {_currentBaseWeapon->UniqueIdx},
            .FilterIds = {_currentBaseWeapon->WeaponId},
            .SortParam = MakeRef<SortParam>(SortParam::Load(GetKind(type).SortKey, *_baseList->GetSortParam()))});
    UpdateDisp();
    UIUtil::PlaySafe(_baseAnimation, "Pos01ToPos02");
    UIUtil::Restart(_materialAnimation, "Pos01In");
}

// Whoever has just chosen the weapon sees for themselves that it has no twin.
void WeaponLimitBreak::GoOnWithMaterials()
{
    SelectMaterials();
    if (_materialList->IsEmpty() && _setting.WeaponCustomCharacter)
        _setting.WeaponCustomCharacter->PlayMessageAnimation(
            "Default", MstNavigatorTalkTypeEnum::ShortageMaterial, false);
}

void WeaponLimitBreak::WhenGearChanged()
{
    // The Refs held here may point to outdated data, so the base and the materials are looked up
    // again by UniqueIdx. A weapon that is not found becomes null.
    const auto find = [](const Ref<WeaponData>& weapon)
    { return weapon ? GetWeaponData(&Hub()->User(), weapon->UniqueIdx) : nullptr; };
    _currentBaseWeapon = find(_currentBaseWeapon);
    for (auto& material : _materials)
        material = find(material);
    // Runs after the lookup, because the lock is read from the fresh data. A material locked in
    // the meantime is dropped, as ToggleMaterial would not let it be picked either.
    std::erase_if(_materials, [](const auto& material) { return !material || material->IsLock; });
    GetList()->SetHoldPosition(true);
    GetList()->ReCreateList();
    UpdateDisp();
}

// ---- picking

void WeaponLimitBreak::OnTapMaterialSelectMode()
{
    _currentMode = _currentMode == MaterialMode::Multi ? MaterialMode::Single : MaterialMode::Multi;
    // Cleared with the mode: three picks from Multi would not fit Single, where only the first is
    // shown.
    _materials.clear();
    UpdateDisp();
}

void WeaponLimitBreak::OnTapWeaponItem(WeaponListItem* item)
{
    const auto& weapon = item->GetWeaponData();
    if (!IsIdle() || !weapon || item->GetEmptyType() == WeaponListItem::EmptyType::Add)
        return;
    if (_isMaterialSelect)
        ToggleMaterial(weapon);
    else if (!_currentBaseWeapon || _currentBaseWeapon->UniqueIdx != weapon->UniqueIdx)
    {
        // Reached only by another weapon than the chosen one, so a second tap on the same one does
        // not replay the entrance.
        _currentBaseWeapon = weapon;
        UIUtil::Restart(_baseAnimation, "Pos01In");
    }
    UpdateDisp();
}

void WeaponLimitBreak::ToggleMaterial(const Ref<WeaponData>& weapon)
{
    // Looked for first, so a picked material can be given back whatever its lock or party. A new
    // one is refused when locked or in a rescue party; Single swaps it in, and Multi adds it until
    // the places are full. Picks keep their order: take B out of A, B, C and C moves from 3 to 2.
    const auto chosen = std::ranges::find(_materials, weapon->UniqueIdx, &WeaponData::UniqueIdx);
    if (chosen != _materials.end())
        _materials.erase(chosen);
    else if (weapon->IsLock || IsEquipRescueParty(weapon))
        return;
    else if (_currentMode == MaterialMode::Single)
    {
        _materials = {weapon};
        UIUtil::Restart(_materialAnimation, "Pos01In");
    }
    else if (_materials.size() < _weaponMaterialList.size())
        _materials.push_back(weapon);
}

int32_t WeaponLimitBreak::GetMaterialLimitCount() const
{
    // A material brings one limit for itself and one for each it has broken already: two materials
    // at 0 and 2 give 1 + 3 = 4. The sum is not capped here, and it is 0 without materials.
    int32_t limits = 0;
    for (const auto& material : _materials)
        limits += material->LimitBreakCnt + 1;
    return limits;
}

// ---- what is shown

void WeaponLimitBreak::UpdateDisp()
{
    UIUtil::SetDisplay(_baseList, !_isMaterialSelect);
    UIUtil::SetDisplay(_materialList, _isMaterialSelect);
    UIUtil::SetDisplay(_nullBaseSelect, !_isMaterialSelect);
    UIUtil::SetDisplay(_nullMaterial, _isMaterialSelect);
    ShowBase();
    ShowMaterials();
    MarkList();
}

void WeaponLimitBreak::ShowBase()
{
    const auto& base = _currentBaseWeapon;
    const bool isComplete = IsComplete(base);
    UIUtil::SetDisplay(_questButton, bool(base));
    UIUtil::SetDisplay(_execButtonText, !isComplete);
    UIUtil::SetDisplay(_execButtonMaxRoot, isComplete);
    UIUtil::SetButtonInteractable(_selectButton, base && !isComplete);
    UIUtil::SetDisplay(_currentWeaponInfo, bool(base));
    if (!base)
        return;
    ShowWeapon(_currentWeaponInfo, SimpleWeaponInfo::SubMode::WeaponLimitBreakBase, base);
    if (_isMaterialSelect)
    {
        // A forecast of the weapon after the break, worked out anew from the current materials at
        // each redraw, even before the first one is picked.
        const auto broken = GetLimitBroken(*base, _materials, Master());
        _currentWeaponInfo->SetLimitBreakWeapon(broken->UpgradeCnt, broken->LimitBreakCnt);
    }
    _currentWeaponInfo->SetLimitBreakUpCount(GetMaterialLimitCount());
}

void WeaponLimitBreak::ShowMaterials()
{
    const bool isMulti = _currentMode == MaterialMode::Multi, isAny = !_materials.empty();
    UIUtil::SetDisplay(_nullNoMaterial, !isMulti && !isAny);
    UIUtil::SetDisplay(_nullMultiMaterialSelect, isMulti);
    UIUtil::SetDisplay(_materialWeaponInfo, !isMulti && isAny);
    UIUtil::SetDisplay(_arrow, isAny);
    // The button names the mode it leads to, not the one in force.
    UIUtil::SetText(_textMaterialSelect,
        Message::Get(isMulti ? MstMessageTypeEnum::SelectSingle : MstMessageTypeEnum::SelectMulti));
    UIUtil::SetButtonInteractable(_execButton, isAny && !IsComplete(_currentBaseWeapon));
    if (!isMulti && isAny)
        ShowWeapon(_materialWeaponInfo, SimpleWeaponInfo::SubMode::WeaponLimitBreakMaterial, _materials[0]);
    // Runs over the places rather than the picks, so places left over are reset to empty: with two
    // picks the texts read 1, 2 and then blank.
    for (size_t i = 0; i < _weaponMaterialList.size(); ++i)
        _weaponMaterialList[i]->Initialize(GetSceneObject(),
            {.Weapon = i < _materials.size() ? _materials[i] : nullptr,
                .DispParam = WeaponListItem::DispParam::LimitBreak,
                .Type = WeaponListItem::EmptyType::Add,
                .IsEdit = false,
                .IsWeaponType = true});
    for (size_t i = 0; i < _materialPositionText.size(); ++i)
        UIUtil::SetText(_materialPositionText[i], i < _materials.size() ? std::to_string(i + 1) : "");
}

void WeaponLimitBreak::MarkList()
{
    ItemListBox* list = GetList();
    const bool isNumbered = _currentMode == MaterialMode::Multi && !_materials.empty();
    // Wiped first, since selections are only added below; a weapon that was just taken out would
    // stay selected otherwise.
    list->SetSelectedAll(false);
    if (!isNumbered)
        list->ClearDispText();
    else // the list takes new numbers only in sight, so the others keep theirs
        for (const auto& weapon : list->GetCurrentWeaponList())
            if (!std::ranges::count(_materials, weapon->UniqueIdx, &WeaponData::UniqueIdx))
                list->SetDispTextTarget(ItemType::Weapon, weapon->UniqueIdx, false, false, "", false);
    const auto mark = [list](const Ref<WeaponData>& weapon)
    {
        list->AddCheckIds(weapon->UniqueIdx);
        list->SetSelectTarget(ItemType::Weapon, weapon->UniqueIdx, true, false);
    };
    if (!_isMaterialSelect && _currentBaseWeapon)
        mark(_currentBaseWeapon);
    for (size_t i = 0; i < _materials.size(); ++i)
    {
        mark(_materials[i]);
        if (isNumbered)
            list->SetDispTextTarget(
                ItemType::Weapon, _materials[i]->UniqueIdx, true, true, std::to_string(i + 1), false);
    }
}

// ---- what it leads to

Routine WeaponLimitBreak::Break()
{
    if (!co_await CheckDialogContent::Ask<WeaponLimitBreakItemCheckDialogContent>(_currentBaseWeapon, _materials))
        co_return;

    _stateMachine.Next(State::Execute);
    // Keeps the old object, because _currentBaseWeapon is replaced below and the effect needs both
    // to go from one to the other.
    const auto before = _currentBaseWeapon;
    const auto answer = co_await Hub<Equipment>()->SendWeaponLimitBreak(before->UniqueIdx, _materials);
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::TellFailure(answer);
        co_return;
    }
    // Reached only after success, so a refused request changes neither the stored mode nor the
    // result given to Leave.
    AppPrefs::SetWeaponLimitBreakMaterialMode(int32_t(_currentMode));
    _isExecute = true;
    _currentBaseWeapon = GetWeaponData(&Hub()->User(), before->UniqueIdx);
    AudioManager::PlaySe(SeMap::BundleCue::Se_LimitBreak);
    UIUtil::Restart(_materialAnimation, "Pos01LimitBrake");
    co_yield _limitBreakResultEffect->Play(before, _currentBaseWeapon);
    // A weapon at its last limit sends the player back to choosing, with 0 leaving the list in
    // place. On a custom request the tab stays with that weapon and its materials.
    if (IsMaxLimitBreakCnt(_currentBaseWeapon) && !WeaponCustomRequest::IsCustom())
    {
        SelectBase(0);
        UIUtil::Restart(_baseAnimation, "Pos01In");
    }
    else
        GoOnWithMaterials();
}

Routine WeaponLimitBreak::ShowDropQuests()
{
    const auto way = co_await WeaponInfoDropDungeonDialogContent::Show(_currentBaseWeapon->WeaponId, true);
    if (!way)
        co_return;
    _stateMachine.Next(State::TransDungeonSelect); // the workshop asks for it
    _backState = State::TransDungeonSelect;
    OnTapWeaponInfoTransScene(*way);
}

} // namespace App
