#pragma once
#include "workshop/GearTab.hpp"
#include "workshop/limitbreak/LimitBreakResultEffect.hpp"

namespace App
{

// A weapon is broken beyond its limit: the player picks it, then others like it, which are spent.
class WeaponLimitBreak final : public GearTab
{
public:
    enum class MaterialMode
    {
        Single, // the next one takes the place of the last
        Multi
    };

    void Initialize(const Setting& setting) override;
    void OnTapBack() override;

    const Ref<WeaponData>& GetBase() const { return _currentBaseWeapon; }
    const List<Ref<WeaponData>>& GetMaterials() const { return _materials; }
    int32_t GetMaterialLimitCount() const; // how many limits they break, were there as many

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    ItemListBox* GetList() const override { return _isMaterialSelect ? _materialList : _baseList; }
    void WhenGearChanged() override;

    Routine GoBackToBase();
    void SelectBase(int64_t focusId); // 0: the list stays where it is
    void SelectMaterials();
    void GoOnWithMaterials();
    void OnTapMaterialSelectMode();
    void OnTapWeaponItem(WeaponListItem* item) override;
    void ToggleMaterial(const Ref<WeaponData>& weapon);

    void UpdateDisp();
    void ShowBase();
    void ShowMaterials();
    void MarkList();

    Routine Break();
    Routine ShowDropQuests();

    Handle<ItemListBox> _baseList, _materialList;
    Handle<SimpleWeaponInfo> _currentWeaponInfo, _materialWeaponInfo; // the latter for a single one
    Handle<SceneObject> _nullBaseSelect, _nullMaterial, _nullNoMaterial, _nullMultiMaterialSelect, _arrow;
    std::vector<Handle<WeaponListItem>> _weaponMaterialList; // places for several
    std::vector<Handle<Label>> _materialPositionText; // their numbers, as on the list
    Handle<Label> _textMaterialSelect;
    Handle<AppButton> _questButton, _selectButton, _modeButton, _execButton;
    Handle<SceneObject> _execButtonText, _execButtonMaxRoot; // on the button that selects
    Handle<ClipPlayer> _baseAnimation, _materialAnimation; // how the weapon and what joins it come and go
    Handle<LimitBreakResultEffect> _limitBreakResultEffect;

    MaterialMode _currentMode = MaterialMode::Single;
    bool _isMaterialSelect = false;
    Ref<WeaponData> _currentBaseWeapon;
    List<Ref<WeaponData>> _materials;
    bool _isExecute = false; // a limit was broken
};

} // namespace App
