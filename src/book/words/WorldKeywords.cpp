/*
 * Collects words from the keyword sets, in table order, and cuts them into pages of PageItemNum.
 * An event story takes only the sets of its own chapter; any other chapter id takes those of world
 * quests and side stories together.
 */
#include "book/words/WorldKeywords.hpp"

#include "book/words/BondWord.hpp"
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/drama.hpp"
#include "records/master/keyword.hpp"

namespace App
{

WorldKeywordPages GetWorldKeywordPages(int64_t chapterId, const QueryContext& context)
{
    const auto chapters = context.Master.Get<MstDramaChapterRecord>();
    const bool isEvent = IsEventStory(chapters.Get(chapterId));
    const auto isListed = [&](const MstKeywordSetRecord& set)
    {
        if (isEvent)
            return set.DramaChapter == chapterId;
        const auto chapter = chapters.Get(set.DramaChapter);
        return IsWorldQuest(chapter) || IsSideStory(chapter);
    };

    auto pages = WorldKeywordPages::Empty();
    const auto add = [&pages](Ref<const KeywordData> keyword)
    {
        // A page is begun only when a word needs it, so no page is empty and only the last can
        // have room. No words give no pages, and PageItemNum + 1 words give two, the second with
        // one word.
        if (pages.empty() || pages.back().size() == size_t(BondWord::PageItemNum))
            pages.emplace_back();
        pages.back().push_back(std::move(keyword));
    };
    for (const MstKeywordSetRecord& set : context.Master.Get<MstKeywordSetRecord>())
    {
        if (set.KeywordId <= 0 || !isListed(set))
            continue;
        if (const auto held = GetKeywordData(context.User(), set.KeywordId))
            add(held);
        else if (isEvent)
            add(MakeRef<KeywordData>(KeywordData{.KeywordId = set.KeywordId}));
    }
    return pages;
}

} // namespace App
