/*
 * Shows one point of the gauge with its level, its reward and its state. The gauge sets it up
 * once, then marks it as next or plays its completion.
 */
#include "wall/show/WallDefenseEliminationReportGaugeItem.hpp"

#include "records/master/common.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseEliminationReportGaugeItem)

void WallDefenseEliminationReportGaugeItem::Initialize(int64_t level, int64_t itemId, MstItemTypeEnum itemType)
{
    UIUtil::SetText(_number, std::to_string(level));
    const bool isAccessory = itemType == MstItemTypeEnum::Accessory;
    UIUtil::SetDisplay(_nullItemImage, isAccessory);
    UIUtil::SetDisplay(_itemIcon, !isAccessory);
    // An accessory is shown by a general picture, so the icon is hidden and gets no item.
    if (!isAccessory)
        _itemIcon->Initialize(MakeRef<ItemModel>(ItemModel{.ItemType = itemType, .ItemId = itemId}), false);
    SetNext(false);
    UIUtil::PlaySafe(_animation, "Default");
}

void WallDefenseEliminationReportGaugeItem::PlayCompleteAnimation(bool isSkip)
{
    UIUtil::PlaySafe(_animation, "Get");
    // The clip is put at its end at once, for points that were reached before the report opened.
    if (isSkip)
        UIUtil::SetNormalizedTime(_animation, "Get", 1);
}

void WallDefenseEliminationReportGaugeItem::SetNext(bool isNext) { UIUtil::SetDisplay(_nullNext, isNext); }

} // namespace App
