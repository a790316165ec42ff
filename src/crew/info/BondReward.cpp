/*
 * Shows one bond reward with its icon, its points and the marker of its state; without a reward
 * only the root is hidden.
 */
#include "crew/info/BondReward.hpp"

#include "engine/ComponentClass.hpp"
#include "records/master/item.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BondReward)

void BondReward::Initialize(const Shared::BondReward* reward)
{
    UIUtil::SetDisplay(_root, reward != nullptr);
    if (!reward)
        return;
    const MstRewardRecord& given = *reward->Reward;
    _itemModel->Initialize(
        MakeRef<ItemModel>(ItemModel{.ItemType = given.ItemType, .ItemId = given.ItemId, .ItemCount = given.ItemCnt}),
        true, false, false);
    UIUtil::SetText(_bondText, std::to_string(reward->TotalPoint));
    // IsGet goes first, so a reward the player has is never shown as locked.
    const ItemType type = reward->IsGet ? Get : reward->IsLock ? Lack : Clear;
    // The roots must stand in the order of the enum: Lack, Clear, Get.
    for (size_t i = 0; i < _infoRoot.size(); ++i)
        UIUtil::SetDisplay(_infoRoot[i], i == size_t(type));
}

} // namespace App
