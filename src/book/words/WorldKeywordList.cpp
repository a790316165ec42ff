/*
 * Shows any number of word pages with at most three page objects. CreateKeywordList splits the
 * words into pages and fills the first objects; on a turn, an object that lies farthest behind is
 * refilled if the target page has none. In NewKeywordGet mode the list walks through its pages and
 * plays the new words of each page that has some.
 */
#include "book/words/WorldKeywordList.hpp"

#include "book/words/WorldKeywordPage.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WorldKeywordList)

void WorldKeywordList::Bind(SceneFields& fields)
{
    WordList::Bind(fields);
    fields.Bind(NAMED(_worldKeywordPageTemplate));
}

void WorldKeywordList::CreateKeywordList()
{
    constexpr size_t PageObjectMax = 3;
    _pageSettingList = GetWorldKeywordPages(_setting.ChapterId);
    const auto isOver = [this](const auto& page) // the last page stays while it has room for more
    {
        return page.size() == size_t(BondWord::PageItemNum)
            && std::ranges::none_of(page, [this](const auto& keyword) { return IsNew(keyword->KeywordId); });
    };
    // Dropping pages renumbers the rest: of a full page without new words, a full one with some
    // and a last one with room, the latter two stay as pages 0 and 1.
    if (_setting.Mode == Mode::NewKeywordGet)
        std::erase_if(_pageSettingList, isOver);
    _maxPage = int32_t(_pageSettingList.size());
    while (_pageList.size() < std::min(_pageSettingList.size(), PageObjectMax))
        _pageList.push_back(Instantiate<WorldKeywordPage>(_worldKeywordPageTemplate, _nullKeywordRoot));
    for (size_t i = 0; i < _pageList.size(); ++i)
        FillPage(*_pageList[i], int32_t(i));
}

void WorldKeywordList::FillPage(WorldKeywordPage& page, int32_t number)
{
    page.Initialize({.Page = number,
        .CurrentPage = _currentPage,
        .KeywordList = _pageSettingList[size_t(number)],
        .NewKeywordList = _setting.Mode == Mode::NewKeywordGet ? _setting.NewKeywordList : List<int64_t>(),
        .IsButtonEnabled = IsButtonEnabledMode(),
        .OpenWordInfo = {this, &WorldKeywordList::OpenWordInfo}});
}

WorldKeywordPage* WorldKeywordList::FindPage(int32_t number) const
{
    const auto page = std::ranges::find(_pageList, number, &WorldKeywordPage::GetPageNum);
    return page == _pageList.end() ? nullptr : static_cast<WorldKeywordPage*>(*page);
}

bool WorldKeywordList::IsKeywordReady() const { return std::ranges::all_of(_pageList, &WorldKeywordPage::IsReady); }

// Going forward from page 2 with objects for 0, 1 and 2, page 3 is missing, so the object of page
// 0 becomes page 3. Going back, the highest number is reused instead.
void WorldKeywordList::TurnPages(bool forward)
{
    const int32_t target = _currentPage + (forward ? 1 : -1);
    if (!FindPage(target))
    {
        const auto [first, last] = std::ranges::minmax_element(_pageList, {}, &WorldKeywordPage::GetPageNum);
        // This must precede the loop below: the refilled page first takes its start place relative
        // to the old current page, and its move clip then carries on from there.
        FillPage(**(forward ? first : last), target);
    }
    for (const auto& page : _pageList)
        page->MovePage(_currentPage, forward);
}

void WorldKeywordList::UpdateCurrentPage()
{
    for (const auto& page : _pageList)
        page->ShowWords(page->GetPageNum() == _currentPage);
}

// ---- new words

Routine WorldKeywordList::PresentNewKeywords()
{
    // Without any pages FindPage gives null and the loop ends at once. MovePage is called directly
    // because OnTapPage would refuse outside Idle.
    while (WorldKeywordPage* page = FindPage(_currentPage))
    {
        if (page->IsExistNewKeyword())
            co_yield page->NewKeywordGetAnimation();
        if (_currentPage == _maxPage - 1)
            break;
        MovePage(true);
        co_yield WaitForKeywords();
    }
}

// Only the page being read is skipped; the new words of later pages still play.
void WorldKeywordList::SkipPresentation()
{
    if (const auto page = FindPage(_currentPage))
        page->SkipNewKeywordGetAnimation();
}

} // namespace App
