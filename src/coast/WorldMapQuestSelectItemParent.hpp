#pragma once
#include "engine/Template.hpp"
#include "kit/coast/WorldMapQuestSelectItem.hpp"

namespace App
{

// A cell of a place's list: the row in it looks as the quest's kind says.
class WorldMapQuestSelectItemParent final : public QelComponent
{
public:
    Callback<void(Handle<WorldMapQuestSelectItem>)> OnTapItem;
    Callback<void(Ref<const MstAbilityPanelSetRecord>)> OnTapAbility;

    void Initialize(const Ref<const MstQuestRecord>& quest, const Ref<const MstWorldMapPlaceRecord>& place,
        WorldMapQuestRow::CheckResult playable, bool isNew);
    Handle<WorldMapQuestSelectItem> GetQuestSelectItem() const { return _item; } // none for a kind that isn't listed

private:
    void Bind(SceneFields& fields) override;

    Ref<const Template> _styleItem, _subItem, _rarityBreakItem, _fragmentItem, _eventStoryItem;
    Handle<WorldMapQuestSelectItem> _item;
};

} // namespace App
