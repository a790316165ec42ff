/*
 * Declares the ribbon dialog's content and the cell it repeats. The content holds the list and
 * hands one ribbon's id at a time to a cell, which keeps no data besides its widgets.
 */
#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "records/user/progress_names.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// A ribbon that the player has, of one town or event.
class BookmarkListItem final : public QelComponent
{
public:
    void Initialize(int64_t bookmarkId);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_itemIcon, _titleText, _infoText, _itemNumText)); }

    Handle<ItemModelIcon> _itemIcon;
    Handle<Label> _titleText, _infoText, _itemNumText;
};

// All of them.
class BookmarkListDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Initialize();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_grid, _emptyText)); }
    void OnUpdateItem(int index, SceneObject* cell);

    Handle<QelUIEndlessGrid> _grid;
    Handle<Label> _emptyText;
    // Ribbons left after those with count 0 are dropped; a cell's index is an index into this
    // list.
    List<Ref<BookmarkData>> _items;
};

} // namespace App
