#pragma once
#include "book/words/KeywordChapterListItem.hpp"
#include "book/words/KeywordTopCategoryListItem.hpp"

namespace App
{

// A row of the page where words are looked up: one of its two faces is shown.
class KeywordCategoryListItem final : public QelComponent
{
public:
    void SetCategory(const KeywordCategory::ItemData& item, KeywordTopCategoryListItem::OnTap callback);
    void SetChapter(const KeywordCategory::ItemData& item, KeywordChapterListItem::OnTap callback);

private:
    void Bind(SceneFields& fields) override;
    void Show(KeywordCategory::ItemType type);

    Handle<KeywordTopCategoryListItem> _topListItem;
    Handle<KeywordChapterListItem> _chapterListItem;
};

} // namespace App
