/*
 * Lets the player set how many stones to make and shows the total price for that number.
 * Initialize works out the upper limit, and after that the buttons and the slider go through
 * SetCount, which stores the number, tells the caller and redraws everything that depends on it.
 * The caller learns the number only through onChange; the dialog's own answer is just Yes or No.
 */
#include "workshop/stones/MagicStoneGenerateContinueCheckDialogContent.hpp"

#include "core/Message.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/item/Prices.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/message_ids.hpp"
#include "workshop/stones/MagicStoneRecipeSelect.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(MagicStoneGenerateContinueCheckDialogContent)

Ref<Dialog::Setting> MagicStoneGenerateContinueCheckDialogContent::MakeQuestion(
    const Recipe& recipe, const Callback<void(int32_t count)>& onChange)
{
    const auto setting = MakeRef<Dialog::Setting>("", "workshop/MagicStoneGenerateContinueCheckDialogContent");
    setting->EnableHeader = false;
    setting->SetYesNo(MstMessageTypeEnum::ContinueMagicStoneGenerate, MstMessageTypeEnum::Cancel);
    setting->InitializeContent<MagicStoneGenerateContinueCheckDialogContent>(recipe, onChange);
    return setting;
}

void MagicStoneGenerateContinueCheckDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_titleRecipe, _plusButton, _minusButton, _generateCountText, _materialItems));
    fields.BindOptional(NAMED(_slider));
}

void MagicStoneGenerateContinueCheckDialogContent::WhenCreated()
{
    const auto step = [this](int32_t by)
    {
        if (IsIdle())
            SetCount(_generateCount + by);
    };
    // The lambda step is copied into both listeners, because they outlive this method.
    UIUtil::AddListener(_plusButton, {this, [step] { step(1); }});
    UIUtil::AddListener(_minusButton, {this, [step] { step(-1); }});
    if (_slider)
        _slider->OnValueChanged.Add({this, &MagicStoneGenerateContinueCheckDialogContent::OnSliderValueChanged});
}

void MagicStoneGenerateContinueCheckDialogContent::Initialize(
    const Recipe& recipe, const Callback<void(int32_t count)>& onChange)
{
    constexpr int64_t MostAtOnce = 10;
    _recipeRecord = recipe;
    _onChange = onChange;
    int64_t most = 1; // by whatever there is most of: for the rest, the total says what is missing
    // With costs of 5 and 2 and possessions of 20 and 6, the quotients are 4 and 3, so the limit
    // is 4. Costs of zero are skipped, as they would divide by zero.
    for (const auto& cost : GetStoneCosts(recipe))
        if (cost->ItemCount > 0)
            most = std::max(most, GetPossession(QueryContext().User(), cost) / cost->ItemCount);
    _maxCount = int32_t(std::min(most, MostAtOnce));
    UIUtil::SetText(_titleRecipe, recipe->DisplayName);
    // Comes last because SetCount uses the recipe, the callback and the limit set above. It also
    // reports the starting 1 to the caller.
    SetCount(1);
}

void MagicStoneGenerateContinueCheckDialogContent::SetCount(int32_t count)
{
    // The limit is never below 1, which std::clamp needs, so 1 can be shown even if it can't be
    // paid.
    _generateCount = std::clamp(count, 1, _maxCount);
    _onChange(_generateCount);
    // With a limit of 1 the divisor would be zero.
    if (_slider && _maxCount > 1)
        _slider->SetValue(float(_generateCount - 1) / float(_maxCount - 1), false);
    UIUtil::SetText(_generateCountText, std::to_string(_generateCount) + Message::Get(MstMessageTypeEnum::Count));
    UIUtil::SetButtonInteractable(_minusButton, _generateCount > 1);
    UIUtil::SetButtonInteractable(_plusButton, _generateCount < _maxCount);

    // The price is that of the whole number, so each step can turn the Yes button on or off and
    // change its text.
    const bool isPayable = _materialItems->ShowCosts(GetStoneCosts(_recipeRecord, _generateCount));
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, isPayable);
    _parentDialog->SetButtonInfo(Dialog::ButtonType::Yes,
        {Message::Get(
            isPayable ? MstMessageTypeEnum::ContinueMagicStoneGenerate : MstMessageTypeEnum::MaterialShortage)});
}

} // namespace App
