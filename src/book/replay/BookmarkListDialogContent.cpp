/*
 * Fills the dialog that lists the player's ribbons. The content keeps the ribbons with a count
 * other than 0 and tells the grid how many there are; the grid then asks for cells by index, and
 * the item on the cell looks up the town or event for its texts, icon and number.
 */
#include "book/replay/BookmarkListDialogContent.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/map/Destinies.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item_model.hpp"
#include "records/user/progress.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BookmarkListItem)
HOVRA_COMPONENT(BookmarkListDialogContent)

using Words = MstMessageTypeEnum;

void BookmarkListItem::Initialize(int64_t bookmarkId)
{
    // An id without a master record gives empty texts and a hidden icon.
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(bookmarkId);
    const bool isMain = layer && layer->LayerType == MstWorldLayerTypeEnum::MainStory;
    const auto text = [&](Words ofTown, Words ofEvent)
    { return layer ? Message::Get(isMain ? ofTown : ofEvent, {std::string(layer->LayerName)}) : ""; };
    UIUtil::SetText(_titleText, text(Words::BookmarkName, Words::EventBookmarkName));
    UIUtil::SetText(_infoText, text(Words::BookmarkInfo, Words::EventBookmarkInfo));
    UIUtil::SetText(_itemNumText, layer ? std::to_string(Hub<Destinies>()->GetBookmarkNum(bookmarkId)) : "");
    UIUtil::SetDisplay(_itemIcon, layer != nullptr);
    if (layer)
        _itemIcon->Initialize(
            MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::Bookmark, .ItemId = bookmarkId}), false);
}

void BookmarkListDialogContent::Initialize()
{
    _items = Hub()->User().Bookmarks;
    std::erase_if(_items, [](const auto& bookmark) { return bookmark->CurrentCnt == 0; });
    UIUtil::SetDisplay(_emptyText, _items.empty());
    // The listener is added before the count is set, so that cells requested from then on get
    // filled.
    _grid->OnUpdateItem().AddListener({this, &BookmarkListDialogContent::OnUpdateItem});
    _grid->SetMaxItemCount(int(_items.size()));
}

void BookmarkListDialogContent::OnUpdateItem(int index, SceneObject* cell)
{
    // Guards the list access: with 3 ribbons, indices 0 to 2 are filled and others are left alone.
    if (const auto item = cell->Get<BookmarkListItem>(); item && index >= 0 && size_t(index) < _items.size())
        item->Initialize(_items[size_t(index)]->WorldLayerId);
}

} // namespace App
