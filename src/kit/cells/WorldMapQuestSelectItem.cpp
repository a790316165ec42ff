/*
 * Fills a row for one quest with its title, category, target style, key character mark and first
 * clear rewards. Initialize does it all in one pass and keeps no reference to the quest, which
 * must not be null.
 */
#include "kit/cells/WorldMapQuestSelectItem.hpp"

#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "records/master/chara.hpp"
#include "records/master/item.hpp"
#include "records/master/quest.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapQuestSelectItem)

void WorldMapQuestSelectItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_questTitleText, _questCategoryText, _styleIcon, _keyCharaIcon, _itemModelIcons));
}

void WorldMapQuestSelectItem::Initialize(const MstQuestRecord* quest)
{
    const auto& master = MasterdataAccessor::Instance();
    UIUtil::SetText(_questTitleText, quest->DisplayName);
    UIUtil::SetText(_questCategoryText, GetQuestDramaCategoryName(quest));
    const int64_t styleId = GetQuestTargetStyle(quest, master).first;
    // An id of 0 means that the quest has no target style; the icon is then hidden and left
    // unfilled.
    UIUtil::SetDisplay(_styleIcon, styleId > 0);
    if (styleId > 0)
        _styleIcon->InitializeByStyleId({}, styleId);
    UIUtil::SetDisplay(_keyCharaIcon, IsKeyCharacter(master, FieldOf(GetChara(master, styleId), &MstCharaRecord::Id)));
    const auto rewards = GetFirstClearRewards(quest, master);
    // The layout fixes the number of icons: with three icons and two rewards the third is hidden,
    // and rewards beyond the last icon aren't shown.
    for (size_t i = 0; i < _itemModelIcons.size(); ++i)
    {
        UIUtil::SetDisplay(_itemModelIcons[i], i < rewards.size());
        if (i < rewards.size())
            _itemModelIcons[i]->Initialize(CreateItemModel(rewards[i]));
    }
}

} // namespace App
