/*
 * Lists the recipes for the weapon's present upgrade count and keeps track of the chosen one.
 * ShowRecipes rebuilds the rows and carries the choice over by type; a tap replaces it, refreshes
 * the costs and is passed on through OnTapRecipe. The rest plays the panels' part in an upgrade:
 * PlayExecuteAnimation sends them off, PlayResultAnimation shows the outcome.
 */
#include "workshop/upgrade/WeaponRecipeSelect.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/rules/item/Prices.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "records/master/event.hpp"
#include "records/protocol/quest.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponRecipeListItem)
HOVRA_COMPONENT(WeaponRecipeSelect)

void WeaponRecipeListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _recipeName, _successRate, _comRankBonus, _animation));
}

void WeaponRecipeListItem::WhenCreated() { UIUtil::AddListener(_button, {this, &WeaponRecipeListItem::OnTapItem}); }

void WeaponRecipeListItem::OnTapItem(bool isOn)
{
    // Switching one row on can switch another off, and that must not count as a choice.
    if (isOn)
        OnTap(_recipe);
}

void WeaponRecipeListItem::Initialize(const Recipe& recipe, ToggleGroup* group)
{
    _recipe = recipe;
    _button->Group = group;
    UIUtil::SetText(_recipeName, recipe->DisplayName);
    UIUtil::SetText(_successRate, GetSuccessRateWithRankBonusToString(*recipe) + "<size=65%>%</size>");
    _comRankBonus->Initialize(CommonContributionRankBonus::BonusInfoType::WeaponUpgradeRateUp);
}

// ---- the recipes

void WeaponRecipeSelect::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_weaponMaterialList, _weaponUpgradeInfo, _recipeListAnimation, _recipeList, _recipeRow));
}

void WeaponRecipeSelect::Initialize(const Ref<WeaponData>& weapon)
{
    if (!weapon)
        return;
    _weapon = weapon;
    // Releases the lock that the sending of an upgrade has set, so this is also how choosing
    // becomes possible again after one.
    _isBusy = false;
    _weaponUpgradeInfo->Initialize(weapon);
    ShowRecipes();
    _weaponMaterialList->PlayDefault();
    UIUtil::PlaySafe(_recipeListAnimation, "Default");
}

bool WeaponRecipeSelect::UpdateWeaponAndRecipe(const Ref<WeaponData>& weapon)
{
    // Unlike Initialize this leaves the panels' animations and the busy lock alone, because the
    // run is still going on.
    _weapon = weapon;
    ShowRecipes();
    return IsValid();
}

void WeaponRecipeSelect::ShowRecipes()
{
    const auto& master = Master();
    const auto table = master.Get<MstWeaponUpgradeRecipeRecord>();
    std::vector<Recipe> recipes;
    // A weapon at its limit gets an empty list, and with it no chosen recipe.
    if (!IsMaxUpgradeCnt(_weapon, master))
        for (const auto& recipe : table.Each(&MstWeaponUpgradeRecipeRecord::WeaponUpgradeCnt, _weapon->UpgradeCnt))
            if (recipe.Id > 0)
                recipes.push_back(table.Of(recipe));
    std::ranges::sort(recipes, {}, &MstWeaponUpgradeRecipeRecord::Id);

    // Takes the first recipe of the type chosen before, or simply the first if nothing was.
    // Recipes differ from one upgrade count to the next, so the old one can't be kept itself. If
    // the type is missing now, nothing is chosen.
    const auto chosen = std::ranges::find_if(recipes,
        [this](const Recipe& recipe) { return !_selectedRecipe || recipe->RecipeType == _selectedRecipe->RecipeType; });
    _selectedRecipe = chosen == recipes.end() ? nullptr : *chosen;
    _rows.Show(_recipeRow, _recipeList->GetSceneObject(), recipes,
        [this](WeaponRecipeListItem* row, const Recipe& recipe)
        {
            row->OnTap = {this, [this, row](const Recipe& tapped)
                {
                    // Remembered so that PlayExecuteAnimation can play "Select" on the row in use.
                    _selectedRow = row;
                    OnTapRecipeItem(tapped);
                }};
            row->Initialize(recipe, _recipeList);
            row->SetSelected(recipe == _selectedRecipe);
            if (recipe == _selectedRecipe)
                _selectedRow = row;
        });
    _weaponMaterialList->Initialize(_selectedRecipe);
}

void WeaponRecipeSelect::OnTapRecipeItem(Recipe recipe)
{
    // The recipe must stay the same while an upgrade is under way, as its id is read for the
    // request after a wait.
    if (_isBusy)
        return;
    _selectedRecipe = recipe;
    _weaponMaterialList->Initialize(recipe);
    OnTapRecipe(recipe);
}

Ref<ContributionBonus> WeaponRecipeSelect::GetContributionBonus()
{
    const auto event = GetCurrentContributionEventRecord();
    return event ? Hub<ContributionEvents>()->CreateContributionBonus(event->Id) : nullptr;
}

bool WeaponRecipeSelect::IsValid() const
{
    // The order matters: the rate is read through the recipe, which may be null.
    return _selectedRecipe && CanPay(GetUpgradeCosts({_selectedRecipe}))
        && GetSuccessRateWithRankBonus(*_selectedRecipe) > 0;
}

// ---- around an upgrade

void WeaponRecipeSelect::PlayExecuteAnimation(bool isLast)
{
    if (_selectedRow)
        _selectedRow->PlaySelect();
    if (!_recipeListAnimation->FindShown("Out")) // else an upgrade before has sent it away
        _recipeListAnimation->Play("Out");
    _weaponUpgradeInfo->PlayAnimation(isLast ? "Pos02Out" : "Pos01Out");
    _weaponMaterialList->PlaySelectRecipe();
}

Routine WeaponRecipeSelect::PlayResultAnimation(bool isSuccess, bool isFirst)
{
    if (isSuccess)
        _weaponUpgradeInfo->ShowSuccess(_weapon);
    else
        _weaponUpgradeInfo->ShowFailure(_weapon);
    // After the first attempt of a run the panel is already in place, so a further failure changes
    // what it shows without the entrance.
    if (!isSuccess && !isFirst)
        co_return;
    co_yield _weaponUpgradeInfo->WaitForPlayAnimation("Pos02In");
    _weaponUpgradeInfo->PlayAnimation("Pos02Loop");
}

} // namespace App
