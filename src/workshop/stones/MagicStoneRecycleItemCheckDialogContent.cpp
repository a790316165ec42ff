/*
 * Asks the player to confirm melting stones by a recipe, showing the price and the possible
 * results. MakeQuestion builds the Yes/No setting and hands over the recipe, from which Initialize
 * fills the title, the cost and a result row for each entry of GetRarityChances. The recipe is
 * kept so that ShowOdds can open the detailed odds on a later tap.
 */
#include "workshop/stones/MagicStoneRecycleItemCheckDialogContent.hpp"

#include "core/Message.hpp"
#include "data/rules/item/Prices.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "workshop/stones/MagicStoneLotteryInfoDialogContent.hpp"

namespace App
{

HOVRA_COMPONENT(MagicStoneRecycleItemCheckResultItem)
HOVRA_COMPONENT(MagicStoneRecycleItemCheckDialogContent)

void MagicStoneRecycleItemCheckResultItem::Initialize(
    const RarityChance& chance, const MstMagicStoneRecycleRecipeRecord* recipe)
{
    _rateText->SetText(std::to_string(chance.Percent));
    _resultMagicStone->Initialize({.DispParam = MagicStoneListItem::DispParam::Rarity,
        .IsButton = false,
        .IsQuestion = true,
        .BaseRarityId = chance.RarityId});
    // The same test as GetChances makes for each stone: with rarity 3 spent, results of rarity 1
    // to 3 bring the material and rarity 4 doesn't.
    const bool isCompensated = chance.RarityId <= recipe->ConsumeMagicStoneRarityId;
    UIUtil::SetDisplay(_magicStoneMaterialIcon, isCompensated);
    if (isCompensated)
        _magicStoneMaterialIcon->Initialize(GetCompensation(recipe));
}

Ref<Dialog::Setting> MagicStoneRecycleItemCheckDialogContent::MakeQuestion(const Recipe& recipe)
{
    const auto setting = MakeRef<Dialog::Setting>("", "workshop/MagicStoneRecycleItemCheckDialogContent");
    setting->EnableHeader = false;
    setting->ButtonSet = Dialog::ButtonSetType::YesNo;
    setting->InitializeContent<MagicStoneRecycleItemCheckDialogContent>(recipe);
    return setting;
}

void MagicStoneRecycleItemCheckDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_titleRecipe, _magicStoneCheckResultItems, _materialItem, _lotteryInfoButton));
}

void MagicStoneRecycleItemCheckDialogContent::WhenCreated()
{
    OnTap(_lotteryInfoButton, {this, &MagicStoneRecycleItemCheckDialogContent::ShowOdds});
}

void MagicStoneRecycleItemCheckDialogContent::Initialize(const Recipe& recipe)
{
    _recipe = recipe;
    UIUtil::SetText(
        _titleRecipe, Message::Get(MstMessageTypeEnum::TitleMagicStoneRecycleRrecipe, {recipe->DisplayName}));
    // ShowCosts fills the cost list, and its result decides whether Yes can be pressed.
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, _materialItem->ShowCosts({GetMeltingPrice(*recipe)}));

    const auto chances = GetRarityChances(recipe);
    // The layout fixes the number of rows: with five rows and three chances, rows 0 to 2 are
    // filled and 3 and 4 hidden. Chances beyond the last row are not shown.
    for (size_t i = 0; i < _magicStoneCheckResultItems.size(); ++i)
    {
        UIUtil::SetDisplay(_magicStoneCheckResultItems[i], i < chances.size());
        if (i < chances.size())
            _magicStoneCheckResultItems[i]->Initialize(chances[i], recipe);
    }
}

Routine MagicStoneRecycleItemCheckDialogContent::ShowOdds()
{
    return DialogManager::OpenModal(MagicStoneLotteryInfoDialogContent::MakeSetting(_recipe));
}

} // namespace App
