/*
 * Shows one weapon in a window: its turning model, numbers, abilities, stones and the buttons that
 * lead on from it. Initialize keeps the setting and calls UpdateParam, which fills the fields and
 * starts the model; EachFrame puts the model's picture up once it is ready. The buttons open
 * dialogs or go to the workshop, after which the weapon is looked up again by its UniqueIdx. That
 * index is what lasts, since a change of the player's data replaces the record behind _weapon.
 */
#include "gear/information/WeaponInformation.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "gear/information/WeaponInfoAbilityListDialogContent.hpp"
#include "gear/information/WeaponInfoDropDungeonDialogContent.hpp"
#include "gear/information/WeaponInfoLimitBreakBonusDialogContent.hpp"
#include "hub/gear/Equipment.hpp"
#include "kit/panels/StoneSlots.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/model.hpp"
#include "records/master/weapon.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponInformation)

using StringExtensions::WithComma;

namespace
{

// Compares the main and the sub model, so that different weapons with the same looks count as
// equal.
bool HaveSameModels(int64_t left, int64_t right)
{
    const auto modelsOf = [](int64_t id)
    {
        const auto weapon = Master().Get<MstWeaponRecord>().Get(id);
        return std::pair(FieldOf(GetWeaponModel(weapon, Master()), &MstWeaponModelRecord::Id),
            FieldOf(GetSubWeaponModel(weapon, Master()), &MstWeaponModelRecord::Id));
    };
    return left == right || modelsOf(left) == modelsOf(right);
}

} // namespace

void WeaponInformation::Bind(SceneFields& fields)
{
    GearInformation::Bind(fields);
    fields.Bind(NAMED(_nullWeaponInfo, _weaponName, _weaponCategoryName, _currentLevel, _attackValue, _maxAttackValue,
        _equipLv, _model3DTexture, _modelStage, _upgradeButton, _limitBreakButton, _dropQuestButton,
        _buttonSetMagicStone, _rarityIconList, _limitBreakIconList, _weaponAbilityItems, _stoneAbilityItems));
    fields.BindOptional(NAMED(_nullWeaponType, _nullAttribute, _cronwName, _weaponMainAttributionText, _weaponTypeIcon,
        _attributionIcon, _grade, _growthInfoButton));
}

void WeaponInformation::WhenCreated()
{
    GearInformation::WhenCreated();
    // Makes a button's listener, which runs GoToWorkshop through Do with the mode that belongs to
    // the button.
    const auto leadTo = [this](AppButton* button, CustomMode mode)
    { UIUtil::AddListener(button, {this, [this, mode] { Do({this, [this, mode] { return GoToWorkshop(mode); }}); }}); };
    leadTo(_upgradeButton, CustomMode::Upgrade);
    leadTo(_limitBreakButton, CustomMode::LimitBreak);
    leadTo(_buttonSetMagicStone, CustomMode::EquipMagicStone);
    OnTap(_growthInfoButton, {this, &WeaponInformation::ShowLimitBreakInfo});
    OnTap(_dropQuestButton, {this, &WeaponInformation::ShowDropQuests});
}

// The window made the model, so it takes it away too.
void WeaponInformation::WhenDestroyed() { EndModel(); }

void WeaponInformation::EachFrame()
{
    // ShowModel switches the picture off, which marks a model that is still awaited. Once the
    // picture is on, this block is passed over until the next change of model.
    if (_weaponModel && _weaponModel->Ready() && !_model3DTexture->IsEnabled())
    {
        _model3DTexture->SetPicture(_weaponModel->GetRenderTexture()->Show());
        UIUtil::SetDisplay(_model3DTexture, true);
    }
    GearInformation::EachFrame(); // the last thing: it may close the window
}

void WeaponInformation::Initialize(const Setting& setting)
{
    // Kept before UpdateParam, which reads the mode from _setting.
    _setting = setting;
    UpdateParam(setting.Weapon);
    Begin(FieldOf(_weapon, &WeaponData::UniqueIdx), setting.ChangeList,
        setting.Mode != Mode::Dungeon && IsValid(_weapon));
}

void WeaponInformation::UpdateParam(const Ref<WeaponData>& weapon)
{
    _weapon = weapon;
    // _nullWeaponInfo is on display exactly when there is a weapon. Without one the name is
    // cleared and the rest stays as it was.
    UIUtil::SetDisplay(_nullWeaponInfo, bool(weapon));
    if (!weapon)
    {
        UIUtil::SetText(_weaponName, "");
        return;
    }
    const bool isOwned = IsValid(weapon);
    // The workshop buttons need Normal mode. In Custom mode an owned weapon still offers the drop
    // quests, and in Dungeon mode just the growth info.
    for (const auto& button : {_upgradeButton, _limitBreakButton, _buttonSetMagicStone})
        UIUtil::SetDisplay(button, isOwned && _setting.Mode == Mode::Normal);
    // Stones can be set if the weapon isn't in a rescue party and has at least one slot.
    UIUtil::SetButtonInteractable(
        _buttonSetMagicStone, !IsEquipRescueParty(weapon) && GetMagicStoneSlotNum(weapon, Master()) > 0);
    UIUtil::SetDisplay(_dropQuestButton, isOwned && _setting.Mode != Mode::Dungeon);
    UIUtil::SetDisplay(_growthInfoButton, isOwned);

    ShowModel(weapon->WeaponId);
    UIUtil::SetText(_cronwName, GetCrownName(weapon, Master()));
    UIUtil::SetText(_weaponName, GetWeaponName(weapon, Master(), false, true));
    ShowCategory(GetWeaponRecord(weapon));
    ShowNumbers();
    ShowAbilities();
    ShowStoneSlots(
        _stoneAbilityItems, *weapon, {this, [this](int32_t) { Do({this, &WeaponInformation::ShowAbilityList}); }});
    _rarityIconList->Initialize(weapon);
    _limitBreakIconList->Initialize({.Weapon = weapon});
}

void WeaponInformation::ShowCategory(const MstWeaponRecord* weapon)
{
    const auto category = GetCategory(weapon, Master());
    UIUtil::SetDisplay(_nullWeaponType, bool(category));
    UIUtil::SetText(_weaponCategoryName, category ? category->DisplayName : Text::Empty());
    UIUtil::SetText(_weaponMainAttributionText, category ? GetName(category->MainAttribution) : "");
    if (_weaponTypeIcon && category)
        _weaponTypeIcon->Initialize(category->Id);

    const auto element = weapon ? Master().Get<MstMagicAttributionRecord>().Get(weapon->Attribution) : nullptr;
    // An element with an Id of 0 counts as none: neither _nullAttribute nor the icon is set up for
    // it.
    UIUtil::SetDisplay(_nullAttribute, element && element->Id > 0);
    if (_attributionIcon && element && element->Id > 0)
        _attributionIcon->Initialize(element->Attribution);
}

void WeaponInformation::ShowNumbers()
{
    // The limit is written smaller than the level: 3 upgrades of 10 give "+3", then "/10" at 75%
    // size.
    UIUtil::SetText(_currentLevel,
        "+" + std::to_string(_weapon->UpgradeCnt) + "<size=75%>/"
            + std::to_string(GetCurrentMaxLevel(_weapon, Master())) + "</size>");
    UIUtil::SetText(_attackValue, WithComma(GetAttack(_weapon, Master())));
    UIUtil::SetText(_maxAttackValue, WithComma(GetMaxAttack(_weapon, Master())));
    UIUtil::SetText(_grade, GetGradeString(_weapon, Master()));
    const auto record = GetWeaponRecord(_weapon);
    const auto bonus = GetWeaponGradeBonusRecord(
        Master().Get<MstWeaponGradeBonusRecord>(), FieldOf(record, &MstWeaponRecord::GradeBonusId), _weapon->Grade);
    // Blank if no bonus record fits the weapon's grade.
    UIUtil::SetText(_equipLv, bonus ? std::to_string(bonus->EquipLevel) : "");
}

void WeaponInformation::ShowAbilities()
{
    // Counts the rows filled so far. With 4 rows, a place bonus and 2 abilities, the bonus takes
    // row 0, the abilities rows 1 and 2, and the loop at the end hides row 3.
    size_t row = 0;
    if (!_weaponAbilityItems.empty() && GetFirstStepPlaceBonus(GetWeaponRecord(_weapon), Master()) >= 0)
        _weaponAbilityItems[row++]->InitializePlaceBonus(_weapon->WeaponId, _weapon->LimitBreakCnt);
    // Numbers the abilities from 1 and leaves the place bonus out, so it can differ from the row.
    int64_t slot = 0;
    // Abilities beyond the last row are left out here; a tap on an ability's row opens the list
    // with all of them.
    for (const auto& element : GetAbilityElementRecords(_weapon, Master()))
        if (row < _weaponAbilityItems.size())
        {
            const auto& item = _weaponAbilityItems[row++];
            item->InitializeWeaponAbility(_weapon->WeaponId, ++slot, element->Id, false);
            item->SetButton(true);
            item->OnTap = {this, [this] { Do({this, &WeaponInformation::ShowAbilityList}); }};
        }
    for (size_t i = 0; i < _weaponAbilityItems.size(); ++i)
        UIUtil::SetDisplay(_weaponAbilityItems[i], i < row);
}

// ---- the model

void WeaponInformation::ShowModel(int64_t weaponId)
{
    // The same looks need no loading, so the model on show keeps turning and its picture stays.
    if (_weaponModel && HaveSameModels(_weaponModel->GetWeaponId(), weaponId))
        return;
    // Hides the old picture until EachFrame finds the new model ready.
    UIUtil::SetDisplay(_model3DTexture, false);
    if (!_weaponModel)
        _weaponModel = Instantiate<WeaponInfoModel>(_modelStage);
    _weaponModel->Initialize(weaponId);
}

void WeaponInformation::EndModel()
{
    // May be called again without harm: the handle tests false once its object is gone, and
    // ShowModel relies on this to make a new model.
    if (_weaponModel)
        _weaponModel->GetSceneObject()->Destroy();
}

// A hidden window gives up its model as well; the next call of ShowModel makes another.
void WeaponInformation::Dismiss(bool isDestroy)
{
    EndModel();
    if (isDestroy)
        GetSceneObject()->Destroy();
    else
        GetSceneObject()->SetActive(false);
}

// ---- the player's weapons

bool WeaponInformation::Has(int64_t uniqueIdx) const { return bool(Shared::GetWeaponData(&Hub()->User(), uniqueIdx)); }

bool WeaponInformation::IsLocked(int64_t uniqueIdx) const
{
    // Asks the player's current data rather than _weapon, which may be an older record.
    return FieldOf(Shared::GetWeaponData(&Hub()->User(), uniqueIdx), &WeaponData::IsLock);
}

Routine WeaponInformation::SendLock(bool isLocked)
{
    const auto changed = Clone(_weapon); // the player's own changes when the server agrees
    changed->IsLock = isLocked;
    co_yield DialogManager::TellFailure(co_await Hub<Equipment>()->SendWeaponLock(changed));
}

void WeaponInformation::ShowOther(int64_t uniqueIdx)
{
    // Mode, list and callbacks stay in _setting; just the weapon is exchanged. An index that finds
    // nothing leads to the empty view.
    _setting.Weapon = Shared::GetWeaponData(&Hub()->User(), uniqueIdx);
    Initialize(_setting);
}

SnsContents::Data WeaponInformation::Tell() const
{
    // Needs a weapon on show, as both branches read from it.
    return _setting.Tell ? _setting.Tell(_weapon->WeaponId) : SnsContents::GetWeaponInfoImage(_weapon->UniqueIdx);
}

// ---- what the buttons open

Routine WeaponInformation::ShowAbilityList()
{
    return DialogManager::OpenModal(
        WeaponInfoAbilityListDialogContent::MakeSetting(GetAllAbilityElementRecords(_weapon, Master())));
}

Routine WeaponInformation::ShowLimitBreakInfo()
{
    return DialogManager::OpenModal(WeaponInfoLimitBreakBonusDialogContent::MakeSetting(_weapon->UniqueIdx));
}

Routine WeaponInformation::ShowDropQuests()
{
    // A way comes back only if the dialog was allowed to offer one, which takes OnTransScene; so
    // the call below needs no test of its own.
    const auto way = co_await WeaponInfoDropDungeonDialogContent::Show(_weapon->WeaponId, bool(_setting.OnTransScene));
    if (!way)
        co_return;
    // The lock is saved before the scene is left.
    co_yield SaveLock();
    _setting.OnTransScene(*way);
}

Routine WeaponInformation::GoToWorkshop(CustomMode mode)
{
    co_yield SaveLock();
    if (OnShowWeaponCustom)
    {
        OnShowWeaponCustom(_weapon, mode);
        // The owner goes first, and may end it here by never letting the window go on.
        if (!co_await WaitForOwner())
            co_return;
    }
    // A change of the player's data replaces the record, and the lock may just have been one.
    const int64_t uniqueIdx = _weapon->UniqueIdx;
    // Read after SaveLock, so that a new lock doesn't count as a change made in the workshop.
    const auto before = Shared::GetWeaponData(&Hub()->User(), uniqueIdx);
    const auto request = MakeRef<WeaponCustomRequest::CustomOpenSetting>();
    request->CustomWeaponData = before;
    request->CustomOpenMode = mode;
    Screen::TellNext(request);

    const size_t count = Hub()->User().Weapons.size();
    // The model is given up while the workshop is open; ShowOther has it made anew.
    EndModel();
    co_yield ShowWorkshop(request, WeaponCustomRequest::Canvas);
    const auto after = Shared::GetWeaponData(&Hub()->User(), uniqueIdx);
    // A replaced record means that this weapon changed. The count catches the others: if one of 30
    // was used up, 29 are left, even when this record is the same. An earlier change is kept.
    _isChange |= after != before || Hub()->User().Weapons.size() != count;
    TellOwner();
    if (after)
        ShowOther(uniqueIdx);
    else
        OnClose(true); // it was taken apart
}

} // namespace App
