/*
 * Fills the dialog that lists the possible stones of a recipe. The title and the chances are
 * worked out before the dialog is built, so this part doesn't need to know the kind of recipe; it
 * makes one row for each chance.
 */
#include "workshop/stones/MagicStoneLotteryInfoDialogContent.hpp"

#include "data/rules/item/ItemModelExtensions.hpp"
#include "ui/UIUtil.hpp"
#include "workshop/stones/StoneTexts.hpp"

namespace App
{

HOVRA_COMPONENT(MagicStoneLotteryInfoListItem)
HOVRA_COMPONENT(MagicStoneLotteryInfoDialogContent)

void MagicStoneLotteryInfoListItem::Initialize(const StoneChance& data)
{
    ShowStoneTexts(data.Record->MagicStoneId, {.Name = _itemName, .Ability = _itemText});
    // Some chances bring an extra item, shown as a plus sign and its name. The others set an empty
    // text, so a row doesn't keep an earlier one.
    UIUtil::SetText(_addItemText, data.AddItem ? "+" + GetItemName(data.AddItem, Master()) : "");
    _percentText->SetText(GetPercentText(data.Percent));
}

Ref<Dialog::Setting> MagicStoneLotteryInfoDialogContent::MakeSetting(std::string title, List<StoneChance> chances)
{
    const auto setting = MakeRef<Dialog::Setting>("", "workshop/MagicStoneLotteryInfoDialogContent");
    setting->EnableHeader = false;
    setting->EnableButtonTextOkToClose = true;
    setting->InitializeContent<MagicStoneLotteryInfoDialogContent>(std::move(title), std::move(chances));
    return setting;
}

void MagicStoneLotteryInfoDialogContent::Initialize(const std::string& title, const List<StoneChance>& chances)
{
    UIUtil::SetText(_title, title);
    _items.Show(_row, _contentRoot, chances, [](auto* row, const StoneChance& chance) { row->Initialize(chance); });
}

} // namespace App
