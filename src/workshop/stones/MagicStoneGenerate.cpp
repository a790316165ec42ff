/*
 * Runs a round of making stones out of materials: the player picks a recipe, agrees to its price,
 * the request goes out and the result is shown. MagicStoneMaking supplies the states and dialogs,
 * and calls Begin, Make and LeaveChoice from its own flow. The chosen recipe and whether it can be
 * paid are kept by _magicStoneRecipeSelect, and the execute button follows them through
 * UpdateDisp.
 */
#include "core/Message.hpp"
#include "data/rules/item/Prices.hpp"
#include "hub/gear/Equipment.hpp"
#include "kit/buttons/CommonCheckButton.hpp"
#include "kit/changes/ChangeDialogContent.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "workshop/stones/MagicStoneGenerateContinueCheckDialogContent.hpp"
#include "workshop/stones/MagicStoneLotteryInfoDialogContent.hpp"
#include "workshop/stones/MagicStoneMaking.hpp"
#include "workshop/stones/MagicStoneRecipeSelect.hpp"

namespace App
{

namespace
{

Ref<Dialog::Setting> AskForCosts(const MstMagicStoneGenerateRecipeRecord& recipe)
{
    const auto question = ChangeDialogContent::MakePlainQuestion(recipe.DisplayName, {}, GetStoneCosts(&recipe));
    question->CustomContent = Template::Find("workshop/MagicStoneGenerateItemCheckDialogContent");
    return question;
}

} // namespace

// The tab where materials become stones.
class MagicStoneGenerate final : public MagicStoneMaking
{
    void Bind(SceneFields& fields) override
    {
        MagicStoneMaking::Bind(fields);
        fields.Bind(NAMED(
            _recourceList, _magicStoneRecipeSelect, _continueUpgradeButton, _lotteryInfoButton, _nullMaterialList));
    }
    void WhenCreated() override
    {
        // The base registers the Wait state and the execute button's listener, through which Begin
        // and Make are run.
        MagicStoneMaking::WhenCreated();
        _magicStoneRecipeSelect->IsIdleParent = {this, [this] { return CanChoose(); }};
        _magicStoneRecipeSelect->OnTapRecipe = {this, &MagicStoneGenerate::UpdateDisp};
        _continueUpgradeButton->OnTap = {this, [this](CommonCheckButton* button)
            {
                if (CanChoose())
                    button->SetCheckMark(!button->IsCheckMark());
            }};
        _continueUpgradeButton->Initialize(Message::Get(MstMessageTypeEnum::ContinueMagicStoneGenerate), 0, false);
        // The recipe is read at the tap, not when the listener is added, so the odds are those of
        // the current choice.
        const auto showOdds = [this]
        { ShowDialog(MagicStoneLotteryInfoDialogContent::MakeSetting(_magicStoneRecipeSelect->GetRecipe())); };
        UIUtil::AddListener(_lotteryInfoButton, {this, showOdds});
    }

    void SetDisplayMaking(bool isShown) // what it takes, and the buttons
    {
        UIUtil::SetDisplay(_nullMaterialList, isShown);
        UIUtil::SetDisplay(_execButton, isShown);
    }
    void UpdateDisp() { UIUtil::SetButtonInteractable(_execButton, _magicStoneRecipeSelect->IsValid()); }
    Routine Begin() override
    {
        _recourceList->Initialize();
        _magicStoneRecipeSelect->Initialize();
        SetDisplayMaking(true);
        // Filling the recipe list doesn't call OnTapRecipe, so the button is set here. This has to
        // come after Initialize, which decides IsValid.
        UpdateDisp();
        co_return;
    }

    Routine LeaveChoice() override
    {
        // This clip isn't waited for; the routine returned below ends with the recipe list's own
        // animation.
        _setting.WeaponCustomCharacter->PlayAnimation("Pos02Out");
        SetDisplayMaking(false);
        return _magicStoneRecipeSelect->PlayExecuteAnimation();
    }
    Routine Make() override
    {
        const auto recipe = _magicStoneRecipeSelect->GetRecipe();
        // Stays 1 for the plain question. The other dialog reports its number through this, from
        // its first display on, so after a Yes it holds the number last shown.
        const Answer<int32_t> count = 1;
        const auto question = _continueUpgradeButton->IsCheckMark()
            ? MagicStoneGenerateContinueCheckDialogContent::MakeQuestion(recipe, count)
            : AskForCosts(*recipe);
        if (!co_await Ask(question))
            co_return;

        const auto answer = co_await Hub<Equipment>()->SendMagicStoneGenerate(recipe->Id, *count);
        // No answer gives an empty list, which ShowResult treats as a failure.
        const Items stones = answer ? answer->GetItemList : Items();
        co_yield ShowResult(CodeOf(answer), stones,
            MakeRef<WeaponCustomSnsSetting>(
                WeaponCustomSnsSetting{.MagicStoneGenerateRecipe = recipe, .GenerateMagicStones = stones}));
        // Goes through Wait after a failure too, so that Begin reads amounts and prices afresh
        // before the player may choose again.
        _stateMachine.Next(State::Wait);
    }

    Handle<MagicStoneGenerateResourceList> _recourceList;
    Handle<MagicStoneRecipeSelect> _magicStoneRecipeSelect;
    Handle<CommonCheckButton> _continueUpgradeButton; // whether to ask how many
    Handle<AppButton> _lotteryInfoButton;
    Handle<SceneObject> _nullMaterialList;
};

HOVRA_COMPONENT(MagicStoneGenerate)

} // namespace App
