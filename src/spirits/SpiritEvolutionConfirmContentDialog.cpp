/*
 * Builds the yes or no question that comes before an evolution. MakeQuestion prepares the dialog
 * and hands the spirit to its content, where Initialize shows the spirit and splits the costs of
 * its next step into materials and gold.
 */
#include "spirits/SpiritEvolutionConfirmContentDialog.hpp"

#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/item/Prices.hpp"
#include "engine/ComponentClass.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritEvolutionConfirmContentDialog)

Ref<Dialog::Setting> SpiritEvolutionConfirmContentDialog::MakeQuestion(const Ref<SpiritData>& spirit)
{
    const auto question = MakeRef<Dialog::Setting>("", "spirits/SpiritEvolutionConfirmContentDialog");
    question->EnableHeader = false;
    question->ButtonSet = Dialog::ButtonSetType::YesNo;
    question->InitializeContent<SpiritEvolutionConfirmContentDialog>(spirit);
    return question;
}

void SpiritEvolutionConfirmContentDialog::Initialize(const Ref<SpiritData>& spirit)
{
    _spiritListItem->Initialize({.Spirit = spirit, .DispParam = SpiritListItem::DispParam::Rarity, .IsButton = false});
    auto materials = List<Ref<ItemModel>>::Empty();
    int64_t gold = 0;
    // Costs are those of the step after the current one. Gold is summed into its own label and the
    // rest is listed: two materials and 5000 gold give two entries and the text 5000.
    for (const auto& cost : GetEvolutionCosts(*spirit, spirit->EvolutionCnt + 1))
        if (IsGold(cost))
            gold += cost->ItemCount;
        else
            materials.push_back(cost);
    _materials->ShowRewards(materials);
    UIUtil::SetText(_goldText, std::to_string(gold));
}

} // namespace App
