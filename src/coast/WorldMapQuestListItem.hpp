#pragma once
#include "engine/Template.hpp"
#include "engine/ui/Layout.hpp"
#include "kit/coast/WorldMapQuestRow.hpp"
#include "ui/AppButton.hpp"

#include <array>

namespace App
{

// A quest in the list of all.
class WorldMapQuestListItem final : public WorldMapQuestRow
{
public:
    Callback<void(Handle<WorldMapQuestListItem>)> OnTapItem;

    void Initialize(const Ref<const MstQuestRecord>& quest, const Ref<const MstWorldMapPlaceRecord>& place,
        CheckResult playable, bool isNew) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void LoadStylePicture(int64_t styleId) override { SpriteManager::SetStyleStrip(_itemImage, styleId, _loadInfo); }

    Handle<Label> _placeNameText;
    Handle<AppButton> _button;
};

// A cell of that list, with a row for each look, one of which is shown.
class WorldMapQuestListItemParent final : public QelComponent
{
public:
    void Initialize(const Ref<const MstQuestRecord>& quest, const Ref<const MstWorldMapPlaceRecord>& place,
        WorldMapQuestRow::CheckResult playable, bool isNew,
        const Callback<void(Handle<WorldMapQuestListItem>)>& onTapItem);

private:
    void Bind(SceneFields& fields) override;

    Handle<WorldMapQuestListItem> _styleItem, _subItem, _rarityBreakItem, _fragmentItem, _eventStoryItem;
};

// A titled block of such rows, as high as they need, for pages that show several kinds below each other.
class WorldMapQuestListItemSet final : public QelComponent
{
public:
    Callback<void(Handle<WorldMapQuestListItem>)> OnTapItem;

    void Initialize(const std::string& title, const List<int64_t>& questList); // once

private:
    void Bind(SceneFields& fields) override;

    Handle<GridLayout> _gridLayout;
    Ref<const Template> _cell;
    Handle<Label> _titleText, _emptyText;
    std::vector<Handle<WorldMapQuestListItemParent>> _questListItem;
};

} // namespace App
