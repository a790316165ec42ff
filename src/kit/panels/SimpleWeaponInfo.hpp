#pragma once
#include "dialogs/TaskComponent.hpp"
#include "engine/Template.hpp"
#include "kit/cells/MagicStoneAbilityItem.hpp"
#include "kit/cells/WeaponListItem.hpp"
#include "kit/marks/SimpleInfoLimitBreakIconList.hpp"
#include "kit/panels/WeaponAbilityItem.hpp"
#include "ui/layout/QelUIGridLayout.hpp"

namespace App
{

// The weapon that is looked at, beside a list of them: content/templates/gear/SimpleWeaponInfo.json
// What is tapped there is told to the callbacks, while nothing moves and the owner is ready.
class SimpleWeaponInfo final : public TaskComponent, public IEventSystemWeaponItem
{
public:
    enum class Mode
    {
        CharacterEdit, // what somebody wears
        WeaponCustom, // the workshop
        MapSelect // what a quest can bring
    };
    enum class SubMode // of the workshop
    {
        Normal,
        EquipWeapon,
        WeaponUpgrade,
        WeaponLimitBreakBase,
        WeaponLimitBreakMaterial,
        WeaponDismantle,
        EquipMagicStone
    };
    enum class TextType // of the attack
    {
        Normal,
        Up,
        Down,
        Max
    };

    struct Setting
    {
        SimpleWeaponInfo::Mode Mode = SimpleWeaponInfo::Mode::MapSelect;
        SimpleWeaponInfo::SubMode SubMode = SimpleWeaponInfo::SubMode::Normal;
        Ref<WeaponData> Weapon;
        Ref<PlayerStyleData> StyleData; // who would wear it
        SimpleWeaponInfo::TextType TextType = SimpleWeaponInfo::TextType::Normal;
        bool IsFull = true; // else folded
        Ref<Shared::PartyData> PartyData; // as for WeaponListItem
        List<Ref<Shared::PartyData>> LocalPartys;
        Ref<const PartyEditQuestInfo> QuestInfo;
        Callback<bool()> OnParentReady;
    };

    Callback<void()> OnTapOpen;
    Callback<void(Ref<WeaponData>)> OnTapInfo, OnPressItem, OnTapLock;
    Callback<void(List<Ref<const MstAbilityElementRecord>>)> OnTapAbility;
    Callback<void(int32_t slotIndex)> OnTapStoneAbility;

    void Initialize(const Setting& setting);
    // A weapon that can be found, at its best: the record, which was made for this, takes that grade and what is
    // certain of its abilities.
    void InitializeMapSelect(const Ref<WeaponData>& weaponData, int64_t maxGrade);
    void SetEmpty();
    const Ref<WeaponData>& GetWeaponData() const { return _weaponData; }
    bool IsIdle() const override { return _isInit && TaskComponent::IsIdle(); }

    void SetAttackText(const WeaponData* weaponData, TextType type);
    void SetLimitBreakWeapon(int32_t upgradeCount, int32_t limitBreakCount); // as it would be
    void SetLimitBreakUpCount(int count);
    void PlayAnimation(const std::string& stateName); // "OpenToClose", unless it is busy
    void ResetAbilityListGridLayout();

    // ---- places for stones

    void SetupMagicStoneAbilityList(const Ref<WeaponData>& weaponData);
    void SetStoneSlotSelectable(bool onOff);
    void SetMagicStoneSlotSelected(int32_t slotIndex);
    void SetEquipTargetMagicStone(int64_t magicStoneId); // marks where it may be set
    void ResetEquipTargetMagicStone();
    List<int64_t> GetMagicStoneCategoryIds(int32_t slotIndex) const;
    Routine PlayMagicStoneSetAnim(int32_t slotIndex);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapWeaponItem(WeaponListItem* item) override { OnTouchItem(item); }
    void OnPressWeaponItem(WeaponListItem* item) override { OnTouchItem(item); }
    void OnTouchItem(const WeaponListItem* item) const;
    void OnTapAbilityItem() const;
    void OnTapStoneItem(int32_t slotIndex) const;
    bool IsReady() const; // for taps

    void ShowFrame(const WeaponData* weapon);
    void ShowNames(const WeaponData* weapon);
    void ShowEquipLevel(int64_t grade, const std::string& colour);
    void ShowBearers(const WeaponData* weapon); // whom of the player's people it fits
    void ShowAbilities(const WeaponData& weapon);
    void ShowPossibleAbilities(WeaponData& weapon);
    void ShowButtons();
    size_t ShowPlaceBonus(const WeaponData& weapon); // the row where the abilities begin
    void AddBadge(size_t index, ColorGrade grade);
    Routine PlaySize(std::string stateName);

    Handle<SceneObject> _nullInfo, _nullInfoMore, _nullSimpleAbility, _nullEmpty, _nullParameter, _nullAbilityList,
        _nullUpgradeUp, _abilityOff, _nullLock, _iconLockOpen, _iconLockClose, _layoutSimpleAbility;
    std::array<Handle<SceneObject>, 3> _nullTextRoot; // by TextType
    Handle<QelUIGridLayout> _uiGridLayout;
    Handle<WeaponListItem> _weaponIcon;
    Handle<SimpleInfoLimitBreakIconList> _limitBreakIconList;
    std::vector<Handle<WeaponAbilityItem>> _weaponAbilityItems;
    std::vector<Handle<MagicStoneAbilityItem>> _stoneAbilityItems;
    Handle<Label> _crownName, _weaponName, _maxAttackValue, _equipLevel, _equipLevelNum, _upgradeCount,
        _upgradeCountMax, _nextUpgradeCount, _nextUpgradeCountMax, _bearers;
    std::string _nobodyText;
    std::array<Handle<Label>, 3> _attackValue;
    Handle<AppButton> _openButton, _limitBreakInfoButton, _lockButton;
    Handle<ClipPlayer> _sizeControl; // "OpenLoop" and "CloseLoop", and the ways between them
    Ref<const Template> _abilityIcon; // a badge

    Setting _setting;
    Ref<WeaponData> _weaponData;
    std::vector<Handle<SimpleWeaponInfoAbilityIcon>> _simpleAbilityList;
    bool _isSlotSelectable = false, _isInit = false;
};

} // namespace App
