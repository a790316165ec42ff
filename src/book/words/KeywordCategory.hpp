#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/drama_names.hpp"
#include "records/master/map_names.hpp"

// Where words are looked up: by the kind of story first, then by the one that gave them.
namespace App::KeywordCategory
{

enum class TopCategory
{
    Main,
    World,
    Event
};
enum class ItemType // the level that is shown
{
    CategorySelect,
    ChapterSelect
};

struct ItemData
{
    TopCategory Category{};
    bool IsLock = false;
    Ref<const MstWorldLayerRecord> WorldLayer; // one of these two on the second level
    Ref<const MstDramaChapterRecord> Chapter;
};

List<ItemData> GetCategories(const QueryContext& context = {});
List<ItemData> GetWorldLayers(const List<int64_t>& reachedLayerIds, const QueryContext& context = {});
List<ItemData> GetEventChapters(const QueryContext& context = {});

} // namespace App::KeywordCategory
