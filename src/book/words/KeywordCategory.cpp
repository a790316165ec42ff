/*
 * Builds the lists from which words are looked up: the kinds of story first, then the world layers
 * or event chapters below them. What is listed depends on the words that the user holds and on
 * which event stories are open, both taken from the context. Nothing is kept between calls, so a
 * list has to be built again after progress.
 */
#include "book/words/KeywordCategory.hpp"

#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/drama.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"

#include <algorithm>

namespace App::KeywordCategory
{

namespace
{

// Offered when no layer has been reached yet, so that the list isn't empty then.
constexpr int64_t FirstWorldLayerId = 1000;

// True if the user holds a word whose set belongs to a wanted chapter. Words without a set are
// passed over, and without a user the answer is false. The level of a word isn't looked at.
template <class F>
bool HasWordOf(const QueryContext& context, F&& isWanted)
{
    const auto sets = context.Master.Get<MstKeywordSetRecord>();
    const auto chapters = context.Master.Get<MstDramaChapterRecord>();
    return context.User()
        && std::ranges::any_of(context.User()->Keywords,
            [&](const auto& keyword)
            {
                const auto set = GetRecord(sets, keyword->KeywordId);
                return set && isWanted(chapters.Get(set->DramaChapter));
            });
}

// Asks only whether an open event story has a word set, whether or not the user holds a word of
// it.
bool HasOpenEventWords(const QueryContext& context)
{
    const auto chapters = context.Master.Get<MstDramaChapterRecord>();
    return bool(context.Master.Get<MstKeywordSetRecord>().Find([&](const MstKeywordSetRecord& set)
        { return set.DramaChapter > 0 && IsEventStoryOpen(chapters.Get(set.DramaChapter), context); }));
}

} // namespace

List<ItemData> GetCategories(const QueryContext& context)
{
    const auto isWorld = [](const auto& chapter) { return IsWorldQuest(chapter) || IsSideStory(chapter); };
    const auto isEvent = [](const auto& chapter) { return IsEventStory(chapter); };
    // World is listed but locked until a word of it is held, while Event is left out altogether.
    // With no words held and no event open, the list is Main and a locked World.
    List<ItemData> items{
        {.Category = TopCategory::Main}, {.Category = TopCategory::World, .IsLock = !HasWordOf(context, isWorld)}};
    if (HasOpenEventWords(context) || HasWordOf(context, isEvent))
        items.push_back({.Category = TopCategory::Event});
    return items;
}

List<ItemData> GetWorldLayers(const List<int64_t>& reachedLayerIds, const QueryContext& context)
{
    const auto layers = context.Master.Get<MstWorldLayerRecord>();
    auto items = List<ItemData>::Empty();
    if (reachedLayerIds.empty())
        items.push_back({.WorldLayer = layers.Get(FirstWorldLayerId)});
    // Reached layers outside the main story are dropped, so the result can be empty even though
    // some were reached.
    for (const int64_t id : reachedLayerIds)
        if (const auto layer = layers.Get(id); IsMainStory(layer))
            items.push_back({.WorldLayer = layer});
    // Layers with the same OrderNo stay in the order in which they were passed in.
    std::ranges::stable_sort(
        items, {}, [](const ItemData& item) { return FieldOf(item.WorldLayer, &MstWorldLayerRecord::OrderNo); });
    return items;
}

List<ItemData> GetEventChapters(const QueryContext& context)
{
    auto items = List<ItemData>::Empty();
    const auto chapters = context.Master.Get<MstDramaChapterRecord>();
    for (const MstDramaChapterRecord& chapter : chapters)
    {
        const auto keywords = IsEventStory(&chapter) && chapter.Id >= 1 ? GetKeywordList(&chapter, context)
                                                                        : List<Ref<const MstKeywordRecord>>();
        const auto isHeld = [&](const auto& keyword) { return bool(GetKeywordData(context.User(), keyword->Id)); };
        // One held word keeps a chapter listed after its event has closed; an open event is listed
        // even with none held. A chapter without keywords is left out either way.
        if (!keywords.empty() && (std::ranges::any_of(keywords, isHeld) || IsEventStoryOpen(&chapter, context)))
            items.push_back({.Category = TopCategory::Event, .Chapter = chapters.Of(chapter)});
    }
    std::ranges::stable_sort(items, {}, [](const ItemData& item) { return item.Chapter->Id; });
    return items;
}

} // namespace App::KeywordCategory
