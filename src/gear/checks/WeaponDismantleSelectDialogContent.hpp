#pragma once
#include "gear/checks/DismantleDialogContent.hpp"
#include "gear/checks/WeaponDismantleFilterItem.hpp"

namespace App
{

enum class DismantleType
{
    Weapon,
    Accessory
};

// Picks gear by its rarity: whatever of it may go, up to as many as can go at once.
class WeaponDismantleSelectDialogContent final : public DismantleDialogContent
{
public:
    static constexpr const char* Source = "gear/WeaponDismantleSelectDialogContent";
    static constexpr int32_t SelectMax = 100;

    struct Setting
    {
        DismantleType Type = DismantleType::Weapon;
        List<Ref<WeaponData>> WeaponDataList; // in the order in which they are picked
        List<Ref<AccessoryData>> AccessoryDataList;
        bool IsFiltering = false; // something isn't among them, as the player's list hides it
    };
    struct Selection
    {
        List<Ref<WeaponData>> Weapons;
        List<Ref<AccessoryData>> Accessories;
        List<int64_t> Rarities;
    };

    void Initialize(const Setting& setting, const Answer<Selection>& selection);

private:
    void Bind(SceneFields& fields) override;
    List<int64_t> GetRemembered() const;
    void OnTapRarityItem(WeaponDismantleFilterItem* item);
    bool IsWanted(int64_t rarityId) const;
    void UpdateWeaponList();

    Handle<Label> _cautionText, _filteringText;
    Handle<SceneObject> _emptyWeaponMessageObj;
    std::vector<Handle<WeaponDismantleFilterItem>> _rarityButton; // from the lowest one on

    Setting _it;
    Answer<Selection> _selection;
    List<int64_t> _keptRarities; // no weapon of them is ever taken apart
};

} // namespace App
