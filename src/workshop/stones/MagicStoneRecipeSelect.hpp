#pragma once
#include "dialogs/TaskComponent.hpp"
#include "kit/items/ItemList.hpp"
#include "records/master/magic_stone.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

class MagicStoneRecipeListItem final : public QelComponent
{
public:
    Callback<void()> OnTap; // unless it is selected

    void Initialize(const MstMagicStoneGenerateRecipeRecord* recipe, bool isSelected);
    bool IsSelected() const { return _selected->IsActive(); }
    Routine PlaySelect() { return UIUtil::WaitForPlayAnimation(_animation, "Select"); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _recipeName, _selected, _animation)); }
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<Label> _recipeName;
    Handle<SceneObject> _selected;
    Handle<ClipPlayer> _animation;
};

// All ways to make stones, one of them chosen, and what that one takes. The choice lasts as long as the list.
class MagicStoneRecipeSelect final : public QelComponent
{
public:
    using Recipe = Ref<const MstMagicStoneGenerateRecipeRecord>;

    Callback<bool()> IsIdleParent; // the player may choose
    Callback<void()> OnTapRecipe; // another one was chosen

    void Initialize();
    const Recipe& GetRecipe() const { return _selectedRecipe; }
    bool IsValid() const { return _isValid; } // the player can pay for it
    Routine PlayExecuteAnimation(); // the chosen one is used

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_endlessGrid, _magicStoneMaterialList, _recipeListAnimation));
    }
    void WhenCreated() override;
    void OnUpdateItem(int index, SceneObject* object);
    void Select(const Recipe& recipe);

    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<ItemList> _magicStoneMaterialList;
    Handle<ClipPlayer> _recipeListAnimation; // "Default" and "Out"
    List<Recipe> _items;
    Recipe _selectedRecipe;
    bool _isValid = false;
};

} // namespace App
