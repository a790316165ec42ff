#pragma once
#include "core/SceneDefine.hpp"
#include "gear/information/GearInformation.hpp"
#include "gear/information/WeaponInfoModel.hpp"
#include "kit/cells/MagicStoneAbilityItem.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/marks/LimitBreakIconList.hpp"
#include "kit/marks/RarityIconList.hpp"
#include "kit/panels/WeaponAbilityItem.hpp"

namespace App
{

// All about one weapon: content/templates/gear/WeaponInformation.json
//   const auto window = Instantiate<WeaponInformation>(_weaponInformation);
//   window->SetSortOrder(_canvas->Order + 2);
//   window->Initialize({.Weapon = weapon, .ChangeList = others});
//   co_yield WaitForWindow(_canvas, window);
class WeaponInformation final : public GearInformation
{
public:
    enum class Mode
    {
        Normal,
        Custom, // over the workshop, which it doesn't lead to
        Dungeon // only to be looked at
    };
    using CustomMode = WeaponCustomRequest::CustomOpenSetting::CustomMode;

    struct Setting
    {
        WeaponInformation::Mode Mode = WeaponInformation::Mode::Normal;
        Ref<WeaponData> Weapon;
        List<int64_t> ChangeList; // the UniqueIdx of those that it leads on to
        Callback<void(Way)> OnTransScene; // another scene is wanted
        Callback<SnsContents::Data(int64_t weaponId)> Tell; // what goes with a picture of it, if not its own words
    };

    // Told before the way to the workshop: whoever sets it goes on with ShowWeaponCustom when its own part is done.
    Callback<void(Ref<WeaponData>, CustomMode)> OnShowWeaponCustom;
    Routine ShowWeaponCustom(Callback<void(bool isChanged)> whenBack) { return GoOnToWorkshop(std::move(whenBack)); }

    void Initialize(const Setting& setting);
    void UpdateParam(const Ref<WeaponData>& weapon); // shows another one, and nothing else changes
    void Dismiss(bool isDestroy); // else it is hidden
    bool IsEmpty() const { return !_weapon; }
    const Ref<WeaponData>& GetWeaponData() const { return _weapon; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override;

    bool Has(int64_t uniqueIdx) const override;
    bool IsLocked(int64_t uniqueIdx) const override;
    Routine SendLock(bool isLocked) override;
    void ShowOther(int64_t uniqueIdx) override;
    SnsContents::Data Tell() const override;

    void ShowModel(int64_t weaponId);
    void EndModel();
    void ShowCategory(const MstWeaponRecord* weapon);
    void ShowNumbers();
    void ShowAbilities();
    Routine ShowAbilityList();
    Routine ShowLimitBreakInfo();
    Routine ShowDropQuests();
    Routine GoToWorkshop(CustomMode mode);

    Handle<SceneObject> _nullWeaponInfo, _nullWeaponType, _nullAttribute;
    Handle<Label> _cronwName, _weaponName, _weaponCategoryName, _weaponMainAttributionText, _currentLevel, _attackValue,
        _maxAttackValue, _equipLv, _grade;
    Handle<Image> _model3DTexture;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<AttributionIcon> _attributionIcon; // of its element
    Handle<AppButton> _growthInfoButton, _buttonSetMagicStone, _upgradeButton, _limitBreakButton, _dropQuestButton;
    Handle<RarityIconList> _rarityIconList;
    Handle<LimitBreakIconList> _limitBreakIconList;
    std::vector<Handle<WeaponAbilityItem>> _weaponAbilityItems;
    std::vector<Handle<MagicStoneAbilityItem>> _stoneAbilityItems;
    Ref<const Template> _modelStage;

    Setting _setting;
    Ref<WeaponData> _weapon;
    Handle<WeaponInfoModel> _weaponModel;
};

} // namespace App
