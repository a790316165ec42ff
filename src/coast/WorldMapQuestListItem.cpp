/*
 * Fills the rows for quests, both in the endless list and in titled blocks. A cell holds one row
 * for each look, shows the one that fits the quest's type and hands the tap callback to it.
 * Drawing a row as new also removes the quest from the stored list of new ones, so callers must
 * copy that list before they fill rows.
 */
#include "coast/WorldMapQuestListItem.hpp"

#include "data/rules/quest/QuestConditions.hpp"
#include "hub/map/StoryMaps.hpp"
#include "records/master/map.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

HOVRA_COMPONENT(WorldMapQuestListItem)
HOVRA_COMPONENT(WorldMapQuestListItemParent)
HOVRA_COMPONENT(WorldMapQuestListItemSet)

void WorldMapQuestListItem::Bind(SceneFields& fields)
{
    WorldMapQuestRow::Bind(fields);
    fields.Bind(NAMED(_placeNameText, _button));
}

void WorldMapQuestListItem::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTapItem(this); }});
}

void WorldMapQuestListItem::Initialize(const Ref<const MstQuestRecord>& quest,
    const Ref<const MstWorldMapPlaceRecord>& place, CheckResult playable, bool isNew)
{
    WorldMapQuestRow::Initialize(quest, place, playable, isNew);
    Text name = quest->DisplayName;
    // Puts each word on its own line: a name of three words takes three lines.
    std::ranges::replace(name, ' ', '\n');
    UIUtil::SetText(_placeNameText, name);
    if (isNew)
        AppPrefs::DeleteNewPlayableWorldQuest(quest->Id);
}

void WorldMapQuestListItemParent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_styleItem, _subItem, _rarityBreakItem, _fragmentItem, _eventStoryItem));
}

void WorldMapQuestListItemParent::Initialize(const Ref<const MstQuestRecord>& quest,
    const Ref<const MstWorldMapPlaceRecord>& place, WorldMapQuestRow::CheckResult playable, bool isNew,
    const Callback<void(Handle<WorldMapQuestListItem>)>& onTapItem)
{
    // The order has to match the numbers GetLook returns, as they are used as an index.
    const std::array looks{_styleItem, _subItem, _rarityBreakItem, _fragmentItem, _eventStoryItem};
    // A cell can be filled again for another quest, so the former row has to go first. A look
    // outside the array leaves the cell blank.
    for (const auto& item : looks)
        UIUtil::SetDisplay(item, false);
    const auto look = size_t(WorldMapQuestRow::GetLook(quest->QuestType));
    if (look >= looks.size())
        return;
    UIUtil::SetDisplay(looks[look], true);
    looks[look]->OnTapItem = onTapItem;
    looks[look]->Initialize(quest, place, playable, isNew);
}

// ---- the block

void WorldMapQuestListItemSet::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_gridLayout, _cell, _titleText, _emptyText));
}

void WorldMapQuestListItemSet::Initialize(const std::string& title, const List<int64_t>& questList)
{
    // Rows are made only once; after a call with an empty list, a later one can still fill the
    // block.
    if (!_questListItem.empty())
        return;
    UIUtil::SetDisplay(_gridLayout, !questList.empty());
    UIUtil::SetDisplay(_emptyText, questList.empty());
    const float above = std::abs(_gridLayout->GetRect()->AnchoredPosition.Y);
    if (questList.empty())
    {
        // With the grid 40 below the top and a text 30 high, the block is 40 + 2 * 30 = 100 high.
        GetRect()->SetHeight(above + 2 * _emptyText->GetRect()->Size.Y);
        return;
    }
    UIUtil::SetText(_titleText, Text(title));
    const auto& master = Master();
    // Read once before the loop, because each new row changes what is stored.
    const List<int64_t> fresh = AppPrefs::GetNewPlayableWorldQuest();
    for (const int64_t id : questList)
        if (const auto quest = master.Get<MstQuestRecord>().Get(id))
        {
            // The rows get OnTapItem here, so it has to be set before this call.
            const auto cell = Instantiate<WorldMapQuestListItemParent>(_cell, _gridLayout->GetSceneObject());
            cell->Initialize(quest, GetWorldMapPlace(quest, master), Hub<StoryMaps>()->CheckQuestPlayable(id).first,
                std::ranges::find(fresh, id) != fresh.end(), OnTapItem);
            _questListItem.push_back(cell);
        }
    // One more spacing is left below the last row: 40 above, 300 of grid and 10 of spacing give
    // 350.
    GetRect()->SetHeight(above + _gridLayout->PreferredSize().Y + _gridLayout->Spacing.Y);
}

} // namespace App
