/*
 * Shows a reached point and its item in two halves: In fills the card and leaves it looping, and
 * the caller decides when to run Out.
 */
#include "wall/show/WallDefenseCutinEliminationClear.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseCutinEliminationClear)

Routine WallDefenseCutinEliminationClear::In(int64_t level, int64_t itemId, MstItemTypeEnum itemType)
{
    // Two digits at least: level 3 is written as 03, level 12 as 12.
    UIUtil::SetText(_text, Message::Get(MstMessageTypeEnum::WdCutInEliminationClear, {Format("{0:D2}", {level})}));
    _itemIcon->Initialize(MakeRef<ItemModel>(ItemModel{.ItemType = itemType, .ItemId = itemId}), false, false, true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_WallDefense_Progress_Clear_01);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    // Not waited for, so In returns while the loop goes on.
    UIUtil::PlaySafe(_animation, "Loop");
}

Routine WallDefenseCutinEliminationClear::Out() { return UIUtil::WaitForPlayAnimation(_animation, "Out"); }

} // namespace App
