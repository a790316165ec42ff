/*
 * Declares the content of the dialog that asks for a number of stones. MakeQuestion builds the
 * dialog and hands its arguments on to Initialize, which has to run before the number means
 * anything.
 */
#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/ui/Slider.hpp"
#include "kit/items/ItemList.hpp"
#include "records/master/magic_stone.hpp"

namespace App
{

// How many stones are made at once, and what they take together.
class MagicStoneGenerateContinueCheckDialogContent final : public DialogContent
{
public:
    using Recipe = Ref<const MstMagicStoneGenerateRecipeRecord>;

    static Ref<Dialog::Setting> MakeQuestion(const Recipe& recipe, const Callback<void(int32_t count)>& onChange);
    void Initialize(const Recipe& recipe, const Callback<void(int32_t count)>& onChange);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnSliderValueChanged(float value) { SetCount(int32_t(float(_maxCount) * value)); }
    // Every change of the number goes through here, which keeps it from 1 to _maxCount.
    void SetCount(int32_t count);

    Handle<AppButton> _plusButton, _minusButton;
    Handle<Slider> _slider; // from one to the most
    Handle<Label> _titleRecipe, _generateCountText;
    Handle<ItemList> _materialItems;

    Recipe _recipeRecord;
    int32_t _generateCount = 1, _maxCount = 1;
    // Gets the number at each SetCount, even if it is unchanged.
    Callback<void(int32_t)> _onChange;
};

} // namespace App
