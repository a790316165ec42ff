/*
 * Writes an item's picture, name and numbers into whichever fields the template has. Rewards show
 * only the count; costs also show what is held and what would be left, and colour one label by
 * whether it is enough.
 */
#include "kit/items/ItemView.hpp"

#include "art/sprites/AssetImage.hpp"
#include "art/sprites/PicturePaths.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ItemView)

using StringExtensions::WithComma;

void ItemView::Bind(SceneFields& fields)
{
    // Optional, since rows and cells share this class and needn't have the same labels.
    fields.BindOptional(NAMED(_icon, _name, _held, _count, _left, _judged, _lacking, _isPlain));
}

std::string ItemView::Write(int64_t number) const { return _isPlain ? std::to_string(number) : WithComma(number); }

void ItemView::ShowItem(const ItemModel* item)
{
    ShowPicture(_icon, GetPicturePath(item));
    UIUtil::SetText(_name, Text(GetItemName(item, Master())));
}

void ItemView::ShowReward(const ItemModel* item)
{
    ShowItem(item);
    UIUtil::SetDisplay(_held, false);
    // Without an item the count is emptied, so that a reused row keeps no old number.
    UIUtil::SetText(_count, Text(item ? "×" + Write(item->ItemCount) : ""));
}

void ItemView::ShowCost(const ItemModel* item, int64_t held)
{
    ShowItem(item);
    const int64_t count = item ? item->ItemCount : 0;
    UIUtil::SetDisplay(_held, true);
    UIUtil::SetText(_held, Text(Write(held)));
    UIUtil::SetText(_count, Text("/ " + Write(count)));
    // Falls below zero when too little is held: 4 held against a price of 6 leaves -2.
    UIUtil::SetText(_left, Text(Write(held - count)));
    if (Label* judged = Judged())
    {
        // Saved once, before the first change of tint. Read again on a later call, it could be
        // _lacking, and the label would never regain its authored colour.
        if (!_enough)
            _enough = judged->Tint;
        // Holding exactly the price is enough.
        judged->Tint = held < count ? _lacking : *_enough;
    }
}

} // namespace App
