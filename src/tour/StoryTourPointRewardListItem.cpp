/*
 * Shows one reward row in the dialog's grid and plays its change from waiting to received.
 * Initialize may run again on the same cell with another row, so it sets all that the row shows.
 */
#include "tour/StoryTourPointRewardListItem.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "records/master/common.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(StoryTourPointRewardListItem)

void StoryTourPointRewardListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_itemModelIcon, _animation, _needPointText, _itemNameText, _itemNumText));
}

void StoryTourPointRewardListItem::Initialize(const Setting& setting)
{
    const auto& item = setting.ItemModel;
    _isWaiting = setting.IsWaiting();
    _itemModelIcon->Initialize(item, false, false, false);
    UIUtil::SetText(_itemNameText, GetItemName(item, Master()));
    UIUtil::SetText(_itemNumText, "× " + StringExtensions::WithComma(item->ItemCount));
    UIUtil::SetDisplay(_itemNumText, item->ItemType != MstItemTypeEnum::QuestTicket);
    UIUtil::SetText(_needPointText, StringExtensions::WithComma(setting.NeedPoint));
    // IsReceived is tested first, because a received reward normally has its points reached as
    // well and would otherwise look as if it still waited.
    UIUtil::PlaySafe(_animation, setting.IsReceived ? "Loop_03" : setting.IsReceiveEnable ? "Loop_02" : "Loop_01");
}

bool StoryTourPointRewardListItem::PlayReceiveAnimation()
{
    // Only Initialize changes _isWaiting, so the answer holds until the cell is filled anew. The
    // dialog uses it to choose which cells to wait for.
    if (!_isWaiting)
        return false;
    UIUtil::PlaySafe(_animation, "To_02_03");
    return true;
}

bool StoryTourPointRewardListItem::IsAnimationPlaying() const
{
    return !UIUtil::IsFinishedNormalizedTime(_animation, "To_02_03");
}

} // namespace App
