#include "coast/WorldMapQuestListItem.hpp"

#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WorldMapQuestListItem)
HOVRA_COMPONENT(WorldMapQuestListItemParent)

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
    const std::array looks{_styleItem, _subItem, _rarityBreakItem, _fragmentItem, _eventStoryItem};
    for (const auto& item : looks)
        UIUtil::SetDisplay(item, false);
    const auto look = size_t(WorldMapQuestRow::GetLook(quest->QuestType));
    if (look >= looks.size())
        return;
    UIUtil::SetDisplay(looks[look], true);
    looks[look]->OnTapItem = onTapItem;
    looks[look]->Initialize(quest, place, playable, isNew);
}

} // namespace App
