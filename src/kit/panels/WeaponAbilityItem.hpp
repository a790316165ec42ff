#pragma once
#include "core/QelComponent.hpp"
#include "data/queries/weapon/MstWeaponAbilityBoxRecordExtensions.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/ability_names.hpp"
#include "ui/AppButton.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// A badge for an ability that is among the best a weapon can have.
class SimpleWeaponInfoAbilityIcon final : public QelComponent
{
public:
    void Initialize(ColorGrade colorGrade);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_iconImage, _iconSprite)); }

    Handle<Image> _iconImage;
    std::array<std::string, 2> _iconSprite; // of the second and the third grade
};

// A line about one ability of a weapon or an accessory, or about the towns where a weapon is stronger.
class WeaponAbilityItem final : public QelComponent
{
public:
    enum class ItemType
    {
        Ability,
        WeaponPlaceBonus
    };

    Callback<void()> OnTap;

    void InitializeAbility(int64_t abilityElementId);
    void InitializeAbility(const Ref<const MstAbilityElementRecord>& abilityElement);
    void InitializeWeaponAbility(
        int64_t weaponId, int64_t slotId, int64_t abilityElementId, bool isSimpleIcon); // from 1
    void InitializeUndecided(); // one that nobody knows yet
    void InitializePlaceBonus(int64_t weaponId, int32_t limitBreakNum);
    void InitializePlaceBonusMapSelect(int64_t weaponId); // of a weapon that nobody has
    void SetEmpty();

    bool IsEmpty() const;
    ItemType GetItemType() const { return _type; }
    bool IsPlaceBonus() const { return _type == ItemType::WeaponPlaceBonus; }
    ColorGrade GetColorGrade() const { return _colorGrade; }
    void SetButton(bool isInteractable);
    void SetFontMaterial(std::string_view fontMaterialName); // of the value

    // The light of its grade, for a weapon that has just been found.
    void SetEffect(const MstAbilityElementRecord* abilityElement, ColorGrade colorGrade);
    void StartEffect();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void InitDisplay();
    void SetGradeColor(ColorGrade grade);
    bool ShowNoPlaceBonus(const MstWeaponPlaceBonusRecord& bonus);
    void ShowPlaceBonus(const MstWeaponRecord* weapon, const std::string& rate);

    Handle<SceneObject> _root, _abilityRoot, _closeRoot, _emphasisAbilityRoot, _percent, _empty;
    Handle<Label> _abilityEffect, _abilityValue;
    Handle<SimpleWeaponInfoAbilityIcon> _abilityGradeIcon;
    Handle<AppButton> _button;
    Handle<ClipPlayer> _effectAnim;
    Handle<ColorContainerList> _gradeColorContainerList;
    Handle<MaterialContainer> _fontMaterialContainer;

    ColorGrade _colorGrade = ColorGrade::Grade1;
    std::string _inStateName, _loopStateName;
    ItemType _type = ItemType::Ability;
};

// One row for each, to be tapped; those that are left over are hidden.
void ShowAbilityElements(const std::vector<Handle<WeaponAbilityItem>>& rows,
    const List<Ref<const MstAbilityElementRecord>>& elements, const Callback<void()>& onTap);

} // namespace App
