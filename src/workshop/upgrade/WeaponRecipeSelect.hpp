#pragma once
#include "kit/results/CommonContributionRankBonus.hpp"
#include "kit/Rows.hpp"
#include "records/master/weapon.hpp"
#include "records/protocol/quest_names.hpp"
#include "records/user/gear.hpp"
#include "ui/AppToggle.hpp"
#include "workshop/upgrade/WeaponMaterialList.hpp"
#include "workshop/upgrade/WeaponUpgradeInfo.hpp"

namespace App
{

// A way to upgrade, and how often it works.
class WeaponRecipeListItem final : public QelComponent
{
public:
    using Recipe = Ref<const MstWeaponUpgradeRecipeRecord>;

    Callback<void(Recipe)> OnTap;

    void Initialize(const Recipe& recipe, ToggleGroup* group);
    void SetSelected(bool isSelected) { _button->SetIsOn(isSelected, false); }
    const Recipe& GetRecipe() const { return _recipe; }
    void PlaySelect() { UIUtil::Restart(_animation, "Select"); } // it is used

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapItem(bool isOn);

    Handle<AppToggle> _button;
    Handle<Label> _recipeName, _successRate;
    Handle<CommonContributionRankBonus> _comRankBonus;
    Recipe _recipe;
    Handle<ClipPlayer> _animation;
};

// How the weapon is to be upgraded, what that takes, and what would come of it.
class WeaponRecipeSelect final : public QelComponent
{
public:
    using Recipe = WeaponRecipeListItem::Recipe;

    Callback<void(Recipe)> OnTapRecipe;

    // Whatever was chosen before stays chosen: the recipe of the same type, for what the weapon is now.
    void Initialize(const Ref<WeaponData>& weapon);
    bool UpdateWeaponAndRecipe(const Ref<WeaponData>& weapon); // in the middle of a run; whether it can go on
    void ClearSelectedRecipe() { _selectedRecipe = nullptr; } // the next weapon begins with its first one

    bool IsValid() const; // the player can pay, and it may succeed
    const Recipe& GetRecipe() const { return _selectedRecipe; }
    static Ref<ContributionBonus> GetContributionBonus();
    bool IsSupported() const { return _weaponMaterialList->IsSupported(); }
    void SetStateBusy(bool isBusy) { _isBusy = isBusy; } // nothing can be chosen

    void PlayExecuteAnimation(bool isLast);
    Routine PlayResultAnimation(bool isSuccess, bool isFirst);

private:
    void Bind(SceneFields& fields) override;
    void ShowRecipes();
    void OnTapRecipeItem(Recipe recipe);

    Handle<WeaponMaterialList> _weaponMaterialList;
    Handle<WeaponUpgradeInfo> _weaponUpgradeInfo;
    Handle<ClipPlayer> _recipeListAnimation; // "Default" and "Out"
    Handle<ToggleGroup> _recipeList;
    Ref<const Template> _recipeRow;

    Ref<WeaponData> _weapon;
    Recipe _selectedRecipe;
    Rows<WeaponRecipeListItem> _rows;
    bool _isBusy = false;
    Handle<WeaponRecipeListItem> _selectedRow;
};

} // namespace App
