/*
 * Fills one cell of the list with a row made from the template for the quest's kind. Each
 * Initialize destroys the former row, so don't keep hold of one, and set the callbacks first, as
 * they are copied into the new row.
 */
#include "coast/WorldMapQuestSelectItemParent.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapQuestSelectItemParent)

void WorldMapQuestSelectItemParent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_styleItem, _subItem, _rarityBreakItem, _fragmentItem, _eventStoryItem));
}

void WorldMapQuestSelectItemParent::Initialize(const Ref<const MstQuestRecord>& quest,
    const Ref<const MstWorldMapPlaceRecord>& place, WorldMapQuestRow::CheckResult playable, bool isNew)
{
    if (_item)
        _item->GetSceneObject()->Destroy();
    _item = nullptr;
    const auto look = WorldMapQuestRow::GetLook(quest->QuestType);
    // The cell stays empty, and GetQuestSelectItem gives nothing.
    if (look == WorldMapQuestRow::Look::None)
        return;
    // Indexed by the value of Look, so both must keep the same order.
    const Ref<const Template>* const looks[] = {
        &_styleItem, &_subItem, &_rarityBreakItem, &_fragmentItem, &_eventStoryItem};
    _item = Instantiate<WorldMapQuestSelectItem>(*looks[size_t(look)], GetSceneObject());
    _item->OnTapItem = OnTapItem;
    _item->OnTapAbilityIcon = OnTapAbility;
    _item->Initialize(quest, place, playable, isNew);
}

} // namespace App
