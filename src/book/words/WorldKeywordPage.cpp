/*
 * Puts the words of one page into named slots and plays the clips that turn it. Initialize only
 * assigns slots and leaves them hidden; ShowWords later activates them and initializes the words,
 * so a page that is not read does not show them. Page objects are refilled with other pages, and
 * the word objects made in the slots are kept for reuse. New words are animated by a routine that
 * a skip can cut short.
 */
#include "book/words/WorldKeywordPage.hpp"

#include "book/words/PageTurn.hpp"
#include "core/SkippableWaitForSeconds.hpp"
#include "data/rules/QueryContext.hpp"
#include "engine/Template.hpp"
#include "records/master/keyword.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WorldKeywordPage)

void WorldKeywordPage::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullKeywordRoot, _wordPosAnimation, _bondWordTemplate));
}

void WorldKeywordPage::Initialize(const Setting& setting)
{
    _page = setting.Page;
    _newWords.clear();
    _placed.clear();
    // An inactive slot counts as free, so they are all switched off first, and each one taken is
    // switched on at once to keep the next word out of it.
    for (const auto& slot : _nullKeywordRoot)
        UIUtil::SetDisplay(slot, false);
    for (size_t i = 0; i < setting.KeywordList.size(); ++i)
    {
        const auto& keyword = setting.KeywordList[i];
        const auto slot = FindSlot(keyword->KeywordId);
        // A word without a slot is left out, and is not counted among the new ones either.
        if (!slot)
            continue;
        const bool isNew =
            std::ranges::find(setting.NewKeywordList, keyword->KeywordId) != setting.NewKeywordList.end();
        slot->SetActive(true);
        _placed.push_back({.Parent = slot,
            .Keyword = keyword,
            .Index = _page * BondWord::PageItemNum + int32_t(i),
            .CurrentPage = _page,
            .IsNew = isNew,
            .IsButtonEnabled = setting.IsButtonEnabled && keyword->Lv > 0,
            .Callback = setting.OpenWordInfo});
        if (isNew)
            _newWords.push_back(GetWord(slot));
    }
    ShowWords(false);
    UIUtil::Restart(_wordPosAnimation, PageTurn::GetStart(_page - setting.CurrentPage));
}

// A layout whose slot is already taken, or does not exist here, gives null and not some other free
// slot.
Handle<SceneObject> WorldKeywordPage::FindSlot(int64_t keywordId) const
{
    const auto& master = Master();
    const auto keyword = master.Get<MstKeywordRecord>().Get(keywordId);
    const auto layout = master.Get<MstKeywordLayoutRecord>().Get(FieldOf(keyword, &MstKeywordRecord::LayoutId));
    const auto isFitting = [&](const Handle<SceneObject>& slot)
    { return !slot->IsActive() && (!layout || layout->Id <= 0 || slot->Name == layout->Name); };
    const auto slot = std::ranges::find_if(_nullKeywordRoot, isFitting);
    return slot == _nullKeywordRoot.end() ? nullptr : *slot;
}

// Looks for the word whose parent is the slot and makes one only if there is none, so a slot never
// gets a second word from here.
Handle<BondWord> WorldKeywordPage::GetWord(SceneObject* slot)
{
    const auto placed =
        std::ranges::find(_words, slot, [](const auto& word) { return word->GetSceneObject()->Parent(); });
    return placed != _words.end() ? *placed : _words.emplace_back(Instantiate<BondWord>(_bondWordTemplate, slot));
}

void WorldKeywordPage::MovePage(int32_t currentPage, bool forward)
{
    if (const auto clip = PageTurn::GetMove(_page - currentPage, forward); !clip.empty())
        UIUtil::Restart(_wordPosAnimation, clip);
}

void WorldKeywordPage::ShowWords(bool isRead)
{
    for (const BondWord::Setting& word : _placed)
    {
        // Must be read before SetActive changes it. A word that is already on show is not
        // initialized again, which would happen on a repeated call otherwise.
        const bool isBack = isRead && !word.Parent->IsActive();
        word.Parent->SetActive(isRead);
        if (isBack)
            GetWord(word.Parent)->Initialize(word);
    }
}

// Also asks words left in slots that the present page does not use; with no words at all it is
// true.
bool WorldKeywordPage::IsReady() const { return std::ranges::all_of(_words, &BondWord::IsReady); }

// ---- new words

Routine WorldKeywordPage::NewKeywordGetAnimation()
{
    for (const auto& word : _newWords)
        word->PlayGetAnimation();
    _isSkipNewKeyword = false;
    while (!IsReady())
        co_yield Frame{};
    // After a skip the page stays for 0.5 seconds more, so up to 1.5 in place of 1.
    if (_isSkipNewKeyword)
        co_yield Seconds{0.5f};
    co_yield SkippableWaitForSeconds(1);
    _isSkipNewKeyword = true;
}

void WorldKeywordPage::SkipNewKeywordGetAnimation()
{
    // The flag is true outside the animation as well as after a first skip, so both cases end
    // here.
    if (std::exchange(_isSkipNewKeyword, true))
        return;
    for (const auto& word : _newWords)
        word->SkipGetAnimation();
}

} // namespace App
