/*
 * Narrows a rescue's reward list down by tag and sums the gold in it. Both list getters and the
 * gold total rest on one filter, so they agree on what counts.
 */
#include "hub/event/RescueResultData.hpp"

#include "data/rules/item/ItemModelExtensions.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Skips null entries, so callers may read each result unchecked; order and duplicates stay as they
// were.
List<Ref<ItemModel>> FilterByTags(const List<Ref<ItemModel>>& items, std::initializer_list<EnumTagType> tags)
{
    auto found = List<Ref<ItemModel>>::Empty();
    std::ranges::copy_if(items, std::back_inserter(found),
        [&tags](const auto& item) { return item && std::ranges::find(tags, item->Tag) != tags.end(); });
    return found;
}

} // namespace

List<Ref<ItemModel>> RescueResultData::GetItemList(EnumTagType tagType) const
{
    return FilterByTags(RewardItemModels, {tagType});
}

List<Ref<ItemModel>> RescueResultData::GetDungeonRewardItemList() const
{
    using enum EnumTagType;
    return FilterByTags(
        RewardItemModels, {AddTreasure, AddEnemyDrop, AddEnemyGain, AddDungeonPickedItem, AddBattleReward});
}

int64_t RescueResultData::GetDungeonRewardGold() const
{
    int64_t gold = 0;
    // Items of 20 gold and 30 gold plus a sword give 50.
    for (const auto& item : GetDungeonRewardItemList())
        gold += IsGold(item) ? item->ItemCount : 0;
    return gold;
}

} // namespace App
