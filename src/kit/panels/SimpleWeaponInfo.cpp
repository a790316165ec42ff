/*
 * Fills a weapon panel in one of two ways: Initialize shows a weapon as its Setting asks, and
 * InitializeMapSelect shows what a weapon could be at a given grade. Both empty the panel first
 * and then share helpers for names, attack, bearers and stone slots. Several helpers read _setting
 * and _weaponData instead of taking them, so both must be set before those run.
 * SetLimitBreakWeapon and the stone slot methods then alter a panel that is already filled. Taps
 * have to pass IsIdle or IsReady before a callback is called.
 */
#include "kit/panels/SimpleWeaponInfo.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "data/user/Clone.hpp"
#include "hub/event/EventWindows.hpp"
#include "kit/panels/StoneSlots.hpp"
#include "records/master/ability.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"

#include <algorithm>
#include <set>

namespace App
{

HOVRA_COMPONENT(SimpleWeaponInfo)

using StringExtensions::WithComma;

void SimpleWeaponInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullInfo, _nullEmpty, _nullParameter, _nullAbilityList, _weaponIcon, _weaponAbilityItems,
        _weaponName, _attackValue, _maxAttackValue));
    // Any of these may be missing in a scene, so code that calls into one directly, such as
    // _limitBreakIconList or _uiGridLayout, checks it first.
    fields.BindOptional(
        NAMED(_nullInfoMore, _nullSimpleAbility, _nullUpgradeUp, _abilityOff, _nullLock, _iconLockOpen, _iconLockClose,
            _layoutSimpleAbility, _nullTextRoot, _uiGridLayout, _limitBreakIconList, _stoneAbilityItems, _crownName,
            _equipLevel, _equipLevelNum, _upgradeCount, _upgradeCountMax, _nextUpgradeCount, _nextUpgradeCountMax,
            _openButton, _limitBreakInfoButton, _lockButton, _sizeControl, _abilityIcon, _bearers, _nobodyText));
}

void SimpleWeaponInfo::WhenCreated()
{
    // Wraps each button so that its tap is dropped while the panel is not idle. The action is
    // captured by copy, since the lambda passed in is gone long before the first tap.
    const auto bind = [this](AppButton* button, auto&& tell)
    {
        UIUtil::AddListener(button,
            {this, [this, tell]
                {
                    if (IsIdle())
                        tell();
                }});
    };
    bind(_openButton,
        [this]
        {
            if (_setting.Mode == Mode::CharacterEdit)
                OnTapOpen();
        });
    bind(_limitBreakInfoButton, [this] { OnTapInfo(_weaponData); });
    bind(_lockButton,
        [this]
        {
            // Locking also asks the parent, which the other two buttons do not.
            if (IsReady())
                OnTapLock(_weaponData);
        });
}

void SimpleWeaponInfo::ShowFrame(const WeaponData* weapon)
{
    UIUtil::SetDisplay(_nullEmpty, !weapon);
    for (const auto& part : {_nullInfo, _nullInfoMore, _nullParameter, _nullAbilityList, _nullSimpleAbility})
        UIUtil::SetDisplay(part, bool(weapon));
    UIUtil::SetDisplay(_weaponIcon, bool(weapon));
    // The weapon is tested first, so it does no harm that SetEmpty comes here while _setting still
    // holds the former mode.
    UIUtil::SetDisplay(_nullLock, weapon && _setting.Mode == Mode::WeaponCustom);
    // These two start hidden for a weapon as well; Initialize and SetLimitBreakWeapon bring them
    // up when they apply.
    UIUtil::SetDisplay(_abilityOff, false);
    UIUtil::SetDisplay(_nullUpgradeUp, false);
}

void SimpleWeaponInfo::SetEmpty()
{
    _weaponData = nullptr;
    ShowFrame(nullptr);
    for (const auto& label :
        {_crownName, _weaponName, _attackValue[0], _attackValue[1], _attackValue[2], _maxAttackValue})
        UIUtil::SetText(label, "");
    for (const auto& root : _nullTextRoot)
        UIUtil::SetDisplay(root, false);
    UIUtil::SetDisplay(_openButton, false);
    UIUtil::SetDisplay(_limitBreakInfoButton, false);
}

void SimpleWeaponInfo::Initialize(const Setting& setting)
{
    // This also clears _weaponData, so it has to come before the new weapon is stored.
    SetEmpty();
    _setting = setting;
    _weaponData = setting.Weapon;
    // A panel that is hidden in the hierarchy skips this, and IsFull then has no effect here until
    // Initialize runs again while it is shown.
    if (UIUtil::IsDisplayHierarchy(this))
        UIUtil::PlaySafe(_sizeControl, setting.IsFull ? "OpenLoop" : "CloseLoop");
    if (const auto weapon = _weaponData)
    {
        ShowFrame(weapon);
        ShowNames(weapon);
        SetAttackText(weapon, setting.TextType);
        // Without style data, or with a weapon that is not valid, nothing is judged and the level
        // keeps its normal colour.
        const bool isTooGood = setting.StyleData && IsValid(weapon) && !IsCanEquip(weapon, setting.StyleData->StyleId);
        ShowEquipLevel(weapon->Grade, isTooGood ? "<color=red>" : "");
        ShowBearers(weapon);
        _weaponIcon->Initialize(GetSceneObject(),
            {.Weapon = weapon,
                .DispParam = WeaponListItem::DispParam::Rarity,
                .PartyData = setting.PartyData,
                .LocalPartys = setting.LocalPartys,
                .QuestInfo = setting.QuestInfo,
                .EventTimeInfoList = MakeRef<const EventTimeInfoList>(EventWindows::GetEventTimeInfoList(true)),
                .IsEdit = setting.Mode == Mode::CharacterEdit});
        ShowAbilities(*weapon);
        SetupMagicStoneAbilityList(weapon);
        UIUtil::SetDisplay(
            _abilityOff, setting.Mode == Mode::WeaponCustom && setting.SubMode == SubMode::WeaponLimitBreakMaterial);
    }
    ResetAbilityListGridLayout();
    // Runs without a weapon too: SetEmpty has hidden the open button, and in CharacterEdit an
    // empty panel must offer it again.
    ShowButtons();
    if (_limitBreakIconList && _weaponData)
        _limitBreakIconList->Initialize({.Weapon = _weaponData});
    // Each Initialize ends the choosing of slots, so SetStoneSlotSelectable has to be called after
    // it.
    _isSlotSelectable = false;
    _isInit = true;
}

void SimpleWeaponInfo::ShowNames(const WeaponData* weapon)
{
    UIUtil::SetText(_crownName, GetCrownName(weapon, Master()));
    UIUtil::SetText(_weaponName, GetWeaponName(weapon, Master(), false, true));
    // Count and limit go to separate labels: 12 of 40 reads +12 in one and /40 in the other.
    UIUtil::SetText(_upgradeCount, "+" + std::to_string(weapon->UpgradeCnt));
    UIUtil::SetText(_upgradeCountMax, "/" + std::to_string(GetCurrentMaxLevel(weapon, Master())));
}

// Lists the characters with a joined style of the weapon's category. Without a weapon record no
// style matches, and the text for nobody is shown.
void SimpleWeaponInfo::ShowBearers(const WeaponData* weapon)
{
    const auto record = GetWeaponRecord(weapon);
    // A set, because one character may have several fitting styles but is to be named once; it
    // also orders the names by character id.
    std::set<int64_t> charas;
    for (const auto& held : Hub()->User().PlayerStyles)
        if (const auto style = Master().Get<MstPlayerStyleRecord>().Get(held->StyleId);
            IsJoined(held) && style && record && style->WeaponCategoryId == record->CategoryId)
            charas.insert(style->CharaId);
    std::string names;
    for (const int64_t id : charas)
        names += (names.empty() ? "" : " · ") + GetDisplayName(Master().Get<MstCharaRecord>().Get(id));
    UIUtil::SetText(_bearers, names.empty() ? _nobodyText : names);
}

// The grade is a parameter, but the record comes from _weaponData, which must therefore be set
// first. If no bonus record is found, the level reads 1.
void SimpleWeaponInfo::ShowEquipLevel(int64_t grade, const std::string& colour)
{
    const auto record = GetWeaponRecord(_weaponData);
    const auto bonus = record
        ? GetWeaponGradeBonusRecord(Master().Get<MstWeaponGradeBonusRecord>(), record->GradeBonusId, grade)
        : nullptr;
    UIUtil::SetText(_equipLevelNum, colour + (bonus ? std::to_string(bonus->EquipLevel) : "1"));
    if (!_equipLevel)
        return;
    // The label is its own source, so without the removal below each call would put one more tag
    // in front of the caption.
    std::string caption = _equipLevel->Text; // keeps what it says, and loses an older colour
    // npos is the largest size_t, so min picks the nearer of the two tags and the loop ends once
    // neither is left. In <color=red>Lv the tag starts at 0 and closes at 10, so 11 characters go
    // and Lv remains.
    for (size_t tag; (tag = std::min(caption.find("<color"), caption.find("</color"))) != std::string::npos;)
        caption.erase(tag, caption.find('>', tag) - tag + 1);
    UIUtil::SetText(_equipLevel, colour + caption);
}

void SimpleWeaponInfo::SetAttackText(const WeaponData* weaponData, TextType type)
{
    for (size_t i = 0; i < _nullTextRoot.size(); ++i)
        UIUtil::SetDisplay(_nullTextRoot[i], i == size_t(type));
    // A type beyond the attack labels writes no current attack; the maximum below is written in
    // any case.
    if (size_t(type) < _attackValue.size())
        UIUtil::SetText(_attackValue[size_t(type)], WithComma(GetAttack(weaponData, Master())));
    UIUtil::SetText(_maxAttackValue, WithComma(GetMaxAttack(weaponData, Master())));
}

// Returns how many rows it used, 0 or 1, so that the caller knows where the abilities begin. A
// negative first step means that the weapon has no place bonus.
size_t SimpleWeaponInfo::ShowPlaceBonus(const WeaponData& weapon)
{
    if (_weaponAbilityItems.empty() || GetFirstStepPlaceBonus(GetWeaponRecord(&weapon), Master()) < 0)
        return 0;
    const auto& row = _weaponAbilityItems.front();
    UIUtil::SetDisplay(row, true);
    if (_setting.Mode == Mode::MapSelect)
        row->InitializePlaceBonusMapSelect(weapon.WeaponId);
    else
        row->InitializePlaceBonus(weapon.WeaponId, weapon.LimitBreakCnt);
    return 1;
}

void SimpleWeaponInfo::AddBadge(size_t index, ColorGrade grade)
{
    if (!_abilityIcon || !_layoutSimpleAbility)
        return;
    // Badges are reused from one weapon to the next, and a new one is made only when the index is
    // just past the end. Callers must therefore count up from 0 without gaps.
    if (index == _simpleAbilityList.size())
        _simpleAbilityList.push_back(Instantiate<SimpleWeaponInfoAbilityIcon>(_abilityIcon, _layoutSimpleAbility));
    _simpleAbilityList[index]->Initialize(grade);
}

void SimpleWeaponInfo::ShowAbilities(const WeaponData& weapon)
{
    // Slots count from 1 and rows from 0: with a place bonus slot 1 goes to row 1, without one it
    // goes to row 0. Badges have a count of their own, as not each slot earns one.
    size_t row = ShowPlaceBonus(weapon), badges = 0;
    for (int64_t slot = 1; slot <= int64_t(weapon.ElementIds.size()) && row < _weaponAbilityItems.size(); ++slot, ++row)
    {
        const int64_t element = weapon.ElementIds[size_t(slot - 1)];
        const auto& item = _weaponAbilityItems[row];
        // An empty slot is hidden but still uses up its row, so the distance between slot and row
        // stays the same.
        UIUtil::SetDisplay(item, element > 0);
        item->InitializeWeaponAbility(weapon.WeaponId, slot, element, _setting.Mode == Mode::CharacterEdit);
        item->SetButton(element > 0);
        item->OnTap = {this, &SimpleWeaponInfo::OnTapAbilityItem};
        UIUtil::SetDisplay(item, element > 0); // what it shows brings it back
        // Grade1 gets no badge, only what is above it.
        if (element > 0 && item->GetColorGrade() > ColorGrade::Grade1)
            AddBadge(badges++, item->GetColorGrade());
    }
    // Rows and badges left from a weapon that had more of them are hidden.
    for (; row < _weaponAbilityItems.size(); ++row)
        UIUtil::SetDisplay(_weaponAbilityItems[row], false);
    for (; badges < _simpleAbilityList.size(); ++badges)
        UIUtil::SetDisplay(_simpleAbilityList[badges], false);
}

void SimpleWeaponInfo::ShowButtons()
{
    const bool isCustom = _setting.Mode == Mode::WeaponCustom;
    // This rests on the order of the SubMode values: WeaponUpgrade and those after it have the
    // info button, except the material one. A new value has to be placed with that in mind.
    const bool hasInfo =
        _setting.SubMode >= SubMode::WeaponUpgrade && _setting.SubMode != SubMode::WeaponLimitBreakMaterial;
    UIUtil::SetDisplay(_openButton, _setting.Mode == Mode::CharacterEdit);
    UIUtil::SetDisplay(_limitBreakInfoButton, isCustom && hasInfo);
    // No weapon counts as unlocked, though ShowFrame hides _nullLock in that case.
    const bool isLocked = _weaponData && _weaponData->IsLock;
    UIUtil::SetDisplay(_iconLockOpen, !isLocked);
    UIUtil::SetDisplay(_iconLockClose, isLocked);
}

// Changes the weapon it is given: the grade is overwritten, and the element ids may be replaced.
// Callers must not pass data that has to stay as it was.
void SimpleWeaponInfo::InitializeMapSelect(const Ref<WeaponData>& weaponData, int64_t maxGrade)
{
    SetEmpty();
    // The helpers below read _setting, so nothing of an earlier Initialize may remain in it.
    _setting = {};
    _weaponData = weaponData;
    if (!weaponData)
        return;
    // The list is emptied before the objects are destroyed, so AddBadge can never pick up a
    // destroyed badge later.
    for (const auto& badge : std::exchange(_simpleAbilityList, {}))
        badge->GetSceneObject()->Destroy();
    weaponData->Grade = maxGrade;
    ShowFrame(weaponData);
    // ShowFrame has just shown this part, but no badges are made on this path.
    UIUtil::SetDisplay(_nullSimpleAbility, false);
    ShowNames(weaponData);
    // Replaces the count that ShowNames has just written, so it must come after that call.
    UIUtil::SetText(_upgradeCount, "+0");
    ShowEquipLevel(maxGrade, "");
    ShowBearers(weaponData);
    _weaponIcon->Initialize(GetSceneObject(), {.Weapon = weaponData, .IsButton = false, .IsWeaponType = true});
    if (_limitBreakIconList)
        _limitBreakIconList->Initialize({.Weapon = weaponData});
    ShowPossibleAbilities(*weaponData);
    SetupMagicStoneAbilityList(weaponData);
    ResetAbilityListGridLayout();
    SetAttackText(weaponData, TextType::Normal);
    _isInit = true;
}

// Slots with one list are certain at their best; of the others nobody knows what they will hold.
void SimpleWeaponInfo::ShowPossibleAbilities(WeaponData& weapon)
{
    const auto record = GetWeaponRecord(&weapon);
    const auto slots = GetWeaponLotteryAbilityElementSet(record, Master());
    const auto rarity = record ? Master().Get<MstWeaponRarityRecord>().Get(record->RarityId) : nullptr;
    const auto limit = size_t(FieldOf(rarity, &MstWeaponRarityRecord::AbilityNum));
    auto certain = List<int64_t>::Empty();
    size_t row = ShowPlaceBonus(weapon);
    for (size_t slot = 0; slot < slots.size() && row < _weaponAbilityItems.size() && row <= limit; ++slot, ++row)
    {
        const auto& item = _weaponAbilityItems[row];
        UIUtil::SetDisplay(item, true);
        item->OnTap = {this, &SimpleWeaponInfo::OnTapAbilityItem};
        // A slot with no list or several gets an empty result, as does a single list without
        // records, and all of these end as undecided. The decltype only names the return type; the
        // call inside it is not carried out.
        const auto elements = slots[slot].size() == 1 ? GetLotteryAbilityElementRecords(slots[slot].front(), Master())
                                                      : decltype(GetLotteryAbilityElementRecords({}, Master())){};
        if (elements.empty())
        {
            item->InitializeUndecided();
            continue;
        }
        // The last record is taken as the best, so this depends on the order in which the records
        // are returned.
        certain.push_back(elements.back()->AbilityElementId);
        item->InitializeAbility(certain.back());
        item->SetButton(true);
    }
    for (; row < _weaponAbilityItems.size(); ++row)
        UIUtil::SetDisplay(_weaponAbilityItems[row], false);
    // OnTapAbilityItem looks the abilities up from the held weapon, so the ids found here are
    // stored in it. If nothing is certain, the weapon keeps the ids it came with.
    if (!certain.empty())
        weapon.ElementIds = certain;
}

// Previews the weapon with other counts. The change is made on a clone and _weaponData stays as it
// is, so repeated calls each compare with the held weapon and not with the preview before.
void SimpleWeaponInfo::SetLimitBreakWeapon(int32_t upgradeCount, int32_t limitBreakCount)
{
    if (!_weaponData)
        return;
    const auto next = Clone(_weaponData);
    next->UpgradeCnt = upgradeCount;
    next->LimitBreakCnt = limitBreakCount;
    const int64_t before = GetAttack(_weaponData, Master()), after = GetAttack(next, Master());
    ShowNames(next);
    // An attack going from 1200 to 1350 uses the Up look, the reverse uses Down, and an equal one
    // stays Normal.
    SetAttackText(next, after < before ? TextType::Down : after > before ? TextType::Up : TextType::Normal);

    const int32_t limit = GetCurrentMaxLevel(next, Master());
    // The two rises are judged apart: if the count stays at 40 and the limit goes from 40 to 50,
    // only /50 is written, and the upgrade mark still appears.
    const bool isHigher = upgradeCount > _weaponData->UpgradeCnt;
    const bool isLimitHigher = limit > GetCurrentMaxLevel(_weaponData, Master());
    UIUtil::SetText(_nextUpgradeCount, isHigher ? "+" + std::to_string(upgradeCount) : "");
    UIUtil::SetText(_nextUpgradeCountMax, isLimitHigher ? "/" + std::to_string(limit) : "");
    UIUtil::SetDisplay(_nullUpgradeUp, isHigher || isLimitHigher);

    // Only the first row can hold the place bonus. If it holds an ability instead, it must not be
    // overwritten.
    if (_weaponAbilityItems.empty() || !_weaponAbilityItems.front()->IsPlaceBonus())
        return;
    _weaponAbilityItems.front()->InitializePlaceBonus(next->WeaponId, limitBreakCount);
    if (GetLayerBonusRate(next, Master()) > GetLayerBonusRate(_weaponData, Master()))
        _weaponAbilityItems.front()->SetFontMaterial("Status_Up");
}

void SimpleWeaponInfo::SetLimitBreakUpCount(int count)
{
    if (_limitBreakIconList)
        _limitBreakIconList->SetParam(count);
}

void SimpleWeaponInfo::PlayAnimation(const std::string& stateName)
{
    // An inactive panel drops the request and does not play it later.
    if (IsActiveAndEnabled()) // as SpiritCustomInfo
        Do({this, [this, stateName] { return PlaySize(stateName); }});
}

// The name is taken by value because the routine goes on after its caller has returned, when a
// reference could be dangling.
Routine SimpleWeaponInfo::PlaySize(std::string stateName)
{
    co_yield UIUtil::WaitForPlayAnimation(_sizeControl, std::move(stateName));
}

void SimpleWeaponInfo::ResetAbilityListGridLayout()
{
    if (_uiGridLayout)
        _uiGridLayout->SetLayout();
}

// ---- places for stones

void SimpleWeaponInfo::SetupMagicStoneAbilityList(const Ref<WeaponData>& weaponData)
{
    if (!weaponData)
        return;
    // Taps on the slots report through _weaponData, so it must follow the weapon whose stones are
    // shown. A null weapon changes nothing.
    _weaponData = weaponData;
    ShowStoneSlots(_stoneAbilityItems, *weaponData, {this, &SimpleWeaponInfo::OnTapStoneItem});
}

void SimpleWeaponInfo::SetStoneSlotSelectable(bool onOff)
{
    // The flag steers OnTapStoneItem, while the items are told separately so that they can change
    // their look.
    _isSlotSelectable = onOff;
    for (const auto& item : _stoneAbilityItems)
        item->SetEquipMode(onOff);
}

void SimpleWeaponInfo::SetMagicStoneSlotSelected(int32_t slotIndex)
{
    // An index that matches no slot, such as -1, clears the selection.
    for (size_t i = 0; i < _stoneAbilityItems.size(); ++i)
        _stoneAbilityItems[i]->SetSelected(int32_t(i) == slotIndex);
}

void SimpleWeaponInfo::SetEquipTargetMagicStone(int64_t magicStoneId)
{
    constexpr int64_t NowhereCategory = 10; // such stones fit nowhere
    const auto element = Master().Get<MstAbilityElementRecord>().Get(magicStoneId); // bears the stone's id
    const auto category = GetAbilityCategoryRecord(element);
    // A stone without a category, or with the one that fits nowhere, leaves the slots as they are;
    // ResetEquipTargetMagicStone undoes an earlier check.
    if (category && category->Id != NowhereCategory)
        for (const auto& item : _stoneAbilityItems)
            item->CheckCanEquip(category->Id);
}

void SimpleWeaponInfo::ResetEquipTargetMagicStone()
{
    for (const auto& item : _stoneAbilityItems)
        item->Reset();
}

// A bad index and a slot without a list both give an empty list, never an absent one. With three
// slots, index 3 is already out of range.
List<int64_t> SimpleWeaponInfo::GetMagicStoneCategoryIds(int32_t slotIndex) const
{
    const bool isThere = slotIndex >= 0 && slotIndex < int32_t(_stoneAbilityItems.size());
    const auto ids = isThere ? _stoneAbilityItems[size_t(slotIndex)]->GetTargetCategoryIds() : List<int64_t>();
    return ids.IsAbsent() ? List<int64_t>::Empty() : ids;
}

// For an index out of range the routine ends at once without waiting.
Routine SimpleWeaponInfo::PlayMagicStoneSetAnim(int32_t slotIndex)
{
    if (slotIndex >= 0 && slotIndex < int32_t(_stoneAbilityItems.size()))
        co_yield _stoneAbilityItems[size_t(slotIndex)]->PlaySetAnim();
}

// ---- taps

bool SimpleWeaponInfo::IsReady() const { return IsIdle() && (!_setting.OnParentReady || _setting.OnParentReady()); }

void SimpleWeaponInfo::OnTouchItem(const WeaponListItem* item) const
{
    // The parent is asked last, only once the mode and the item allow the tap.
    if (_setting.Mode != Mode::MapSelect && !item->IsEmpty() && IsReady())
        OnPressItem(item->GetWeaponData());
}

void SimpleWeaponInfo::OnTapAbilityItem() const
{
    // The tapped row does not matter: the callback receives the abilities of the whole weapon.
    if (_weaponData && IsReady())
        OnTapAbility(GetAllAbilityElementRecords(_weaponData, Master()));
}

void SimpleWeaponInfo::OnTapStoneItem(int32_t slotIndex) const
{
    // A slot tap picks a place for a stone only in EquipMagicStone and while slots are selectable;
    // otherwise it acts like a tap on an ability. Picking needs an idle panel but does not ask the
    // parent, while the ability path does.
    if (_setting.SubMode != SubMode::EquipMagicStone || !_isSlotSelectable)
        OnTapAbilityItem();
    else if (IsIdle())
        OnTapStoneAbility(slotIndex);
}

} // namespace App
