/*
 * Keeps the list of recipes, the chosen one and whether it can be paid. Both Initialize and a tap
 * on a row end in Select, which shows the price, settles _isValid and has the rows drawn again.
 * The grid reuses its cells, so OnUpdateItem sets up a row completely each time.
 */
#include "workshop/stones/MagicStoneRecipeSelect.hpp"

#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/item/Prices.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(MagicStoneRecipeListItem)
HOVRA_COMPONENT(MagicStoneRecipeSelect)

void MagicStoneRecipeListItem::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTap(); }});
}

void MagicStoneRecipeListItem::Initialize(const MstMagicStoneGenerateRecipeRecord* recipe, bool isSelected)
{
    UIUtil::SetText(_recipeName, recipe->DisplayName);
    UIUtil::SetDisplay(_selected, isSelected);
    UIUtil::SetButtonInteractable(_button, !isSelected);
}

void MagicStoneRecipeSelect::WhenCreated()
{
    _endlessGrid->OnUpdateItem().AddListener({this, &MagicStoneRecipeSelect::OnUpdateItem});
}

void MagicStoneRecipeSelect::Initialize()
{
    const auto recipes = Master().Get<MstMagicStoneGenerateRecipeRecord>();
    _items = recipes.FindAll([](const auto& recipe) { return recipe.Id > 0; });
    // Higher priority comes first, and equal ones go by Id: priorities 5 and 9 give 9, then 5.
    std::ranges::sort(_items, {}, [](const auto& recipe) { return std::pair(-recipe->Priority, recipe->Id); });

    // Matched by Id, so that the choice is replaced by the entry now in _items; OnUpdateItem
    // compares the entries themselves.
    const auto chosen = std::ranges::find_if(
        _items, [this](const auto& recipe) { return _selectedRecipe && recipe->Id == _selectedRecipe->Id; });
    _endlessGrid->SetMaxItemCount(int(_items.size()), false); // the choice stays in sight
    if (chosen != _items.end())
        Select(*chosen);
    else
        Select(_selectedRecipe || _items.empty() ? nullptr : _items.front()); // one that has gone leaves none
    UIUtil::PlaySafe(_recipeListAnimation, "Default");
}

Routine MagicStoneRecipeSelect::PlayExecuteAnimation()
{
    UIUtil::PlaySafe(_recipeListAnimation, "Out");
    // If the chosen row is scrolled out of sight, there may be no active cell for it, and the
    // routine ends without waiting.
    for (const auto& cell : _endlessGrid->GetItemList())
        if (const auto row = cell->Get<MagicStoneRecipeListItem>(); row && cell->IsActive() && row->IsSelected())
            co_yield row->PlaySelect();
}

void MagicStoneRecipeSelect::Select(const Recipe& recipe)
{
    _selectedRecipe = recipe;
    const auto costs = GetStoneCosts(recipe);
    // Of the basic items only coppers pay for stones.
    const bool hasOther = std::ranges::any_of(
        costs, [](const auto& cost) { return cost->ItemType == MstItemTypeEnum::BasicItem && !IsGold(cost); });
    // ShowCosts stands first so that the price is drawn even when another condition fails.
    _isValid = _magicStoneMaterialList->ShowCosts(costs) && recipe && !hasOther;
    _endlessGrid->ForceUpdateItems();
}

void MagicStoneRecipeSelect::OnUpdateItem(int index, SceneObject* object)
{
    // The grid may ask for a place beyond the recipes; such a cell is left alone.
    if (index >= int(_items.size()))
        return;
    const auto row = object->Get<MagicStoneRecipeListItem>();
    const Recipe& recipe = _items[size_t(index)];
    row->Initialize(recipe, recipe == _selectedRecipe);
    // Replaces the callback of the cell's former recipe. The recipe is captured by value, so it
    // stays valid if _items is filled anew.
    row->OnTap = {this, [this, recipe]
        {
            if (!IsIdleParent())
                return;
            // Select comes first because the listener reads IsValid.
            Select(recipe);
            OnTapRecipe();
        }};
}

} // namespace App
