/*
 * Fills the reward panels of a quest. Both components hand their list to ShowRewards, which pairs
 * item i with icon slot i, hides slots that have no valid item and leaves out items beyond the
 * last slot.
 */
#include "kit/rewards/ClearRewards.hpp"

#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(FirstClearReward)
HOVRA_COMPONENT(AllAchieveReward)

namespace
{

bool IsReward(const ItemModel* item) { return item && item->ItemType != MstItemTypeEnum::Invalid; }

void ShowRewards(const std::vector<Handle<ItemModelIcon>>& icons, const List<Ref<ItemModel>>& items, bool isTicked)
{
    for (size_t i = 0; i < icons.size(); ++i)
    {
        // The size check stands first, so a list shorter than the row of slots is not read past
        // its end.
        const bool isShown = i < items.size() && IsReward(items[i]);
        UIUtil::SetDisplay(icons[i], isShown);
        if (!isShown)
            continue;
        icons[i]->Initialize(items[i], true, isTicked, true);
        if (items[i]->ItemType == MstItemTypeEnum::StarOfFate)
            icons[i]->OverrideItemName(Message::Get(MstMessageTypeEnum::StarOfFate));
    }
}

} // namespace

void FirstClearReward::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textFirstAchieve, _textAchieve, _itemModelIcons, _emptyText));
}

void FirstClearReward::Initialize(const List<Ref<ItemModel>>& itemModels, bool achieveFirstClear, bool isWorldQuest)
{
    UIUtil::SetDisplay(_textFirstAchieve, !isWorldQuest);
    UIUtil::SetDisplay(_textAchieve, isWorldQuest);
    // none_of is also true for an empty list, so the text appears both for no items and for only
    // invalid ones.
    UIUtil::SetDisplay(_emptyText, std::ranges::none_of(itemModels, &IsReward));
    // A world quest gets no ticks, even when achieveFirstClear is true.
    ShowRewards(_itemModelIcons, itemModels, achieveFirstClear && !isWorldQuest);
}

void AllAchieveReward::Initialize(const List<Ref<ItemModel>>& itemModels, bool isAchieved)
{
    // Only an absent list hides the panel; an empty one leaves it up with its slots hidden.
    UIUtil::SetDisplay(this, !itemModels.IsAbsent());
    ShowRewards(_itemModelIcons, itemModels, isAchieved);
}

} // namespace App
