/*
 * Fills one row of the list as either a category or a chapter: each setter first switches to the
 * matching face, then hands the item's fields and the tap callback to it.
 */
#include "book/words/KeywordCategoryListItem.hpp"

#include "engine/SceneFields.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(KeywordCategoryListItem)

using KeywordCategory::ItemType;

void KeywordCategoryListItem::Bind(SceneFields& fields) { fields.Bind(NAMED(_topListItem, _chapterListItem)); }

void KeywordCategoryListItem::SetCategory(
    const KeywordCategory::ItemData& item, KeywordTopCategoryListItem::OnTap callback)
{
    Show(ItemType::CategorySelect);
    _topListItem->Initialize(item.Category, item.IsLock, std::move(callback));
}

void KeywordCategoryListItem::SetChapter(const KeywordCategory::ItemData& item, KeywordChapterListItem::OnTap callback)
{
    Show(ItemType::ChapterSelect);
    _chapterListItem->Initialize(item.WorldLayer, item.Chapter, std::move(callback));
}

// Sets both faces on every call, so a row that held a category before and gets a chapter now does
// not keep its old face.
void KeywordCategoryListItem::Show(ItemType type)
{
    UIUtil::SetDisplay(_topListItem, type == ItemType::CategorySelect);
    UIUtil::SetDisplay(_chapterListItem, type == ItemType::ChapterSelect);
}

} // namespace App
