// What the list plays by itself: words that a story has just given, and how far the way still is.
#include "audio/AudioManager.hpp"
#include "book/words/KeywordCutInComplete.hpp"
#include "book/words/KeywordList.hpp"
#include "core/Message.hpp"
#include "core/SkippableWaitForSeconds.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenLvCapInfoDialogContent.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/map/StoryMaps.hpp"
#include "records/master/common.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

// Plays the new words in the order of the pages, with the cut-in and the level dialog between the
// first page and the others. SortNewKeywords has to run first, because the later steps just read
// the lists it fills.
Routine KeywordList::PresentNewKeywords()
{
    _skipStep = SkipStep::Destiny;
    _isSkipNewKeyword = false;
    SortNewKeywords();
    co_yield RevealDestinyWords();
    co_yield WaitForKeywords();
    // The destiny words are revealed before this check; what follows needs a known world layer and
    // a player who holds at least one keyword.
    if (!Master().Get<MstWorldLayerRecord>().Get(_setting.WorldLayerId) || Hub()->User().Keywords.empty())
        co_return;
    if (_setting.AddMaxLevel >= 1)
    {
        co_yield ShowKeywordCutIn();
        co_yield SkippableWaitForSeconds(0.3f);
        co_yield ShowMaxLevelUpDialog();
    }
    co_yield RevealBondWords(SkipStep::PageTwo, 1);
    co_yield RevealBondWords(SkipStep::PageThree, 2);
}

void KeywordList::SortNewKeywords()
{
    _newDestinyWordList.clear();
    _newBondWordPageTwoList.clear();
    _newBondWordPageThreeList.clear();
    for (const auto& word : _destinyWordList)
        if (word->IsNew())
            _newDestinyWordList.push_back(word);
    const auto layoutOf = [](const auto& word)
    { return FieldOf(Master().Get<MstKeywordRecord>().Get(word->GetKeywordId()), &MstKeywordRecord::LayoutId); };
    // Reveals follow the layout ids, and words with equal ids keep their order in the list.
    std::ranges::stable_sort(_newDestinyWordList, {}, layoutOf);
    // Bond words start at page 1, so whatever is not on that page goes to the list of page three.
    for (const auto& word : _bondWordList)
        if (IsNew(word->GetKeywordId()))
            (word->GetPageNum() == 1 ? _newBondWordPageTwoList : _newBondWordPageThreeList).push_back(word);

    // Leaves out pages that the presentation does not need. With new words on page 2 alone, pages
    // 0 and 1 are hidden; with new words on page 0, page 1 stays visible behind it even if it has
    // none.
    const bool hasFirst = !_newDestinyWordList.empty(), hasSecond = !_newBondWordPageTwoList.empty();
    for (size_t page = 0; page < _wordPosAnimations.size(); ++page)
        UIUtil::SetDisplay(_wordPosAnimations[page],
            page == 0       ? hasFirst
                : page == 1 ? hasFirst || hasSecond
                            : !_newBondWordPageThreeList.empty());
}

// ---- words that a Question needs

Routine KeywordList::RevealDestinyWords()
{
    // Iterates over a copy, as the routine is suspended between words and the member list could be
    // refilled meanwhile.
    for (const auto& word : std::vector(_newDestinyWordList))
    {
        co_yield Reveal(word);
        // A skip has already run SkipReveal on all new destiny words. If the tap comes during the
        // first of three, the other two must not be played again, so the loop pauses and ends.
        if (!_isSkipNewKeyword)
            continue;
        co_yield SkippableWaitForSeconds(0.5f);
        co_yield Seconds{1};
        break;
    }
}

// No coroutine itself, it returns the word's routine for the caller to wait on. Its cases must
// match those of SkipReveal, or a tap would skip another animation than the one that plays.
Routine KeywordList::Reveal(Handle<DestinyWord> word)
{
    switch (word->GetWordType())
    {
    case DestinyWord::WordType::Blank: return word->PlayBadAnimation();
    case DestinyWord::WordType::Dead: return word->PlayEvolutionAnimation();
    default: return word->PlayDeathAnimation();
    }
}

void KeywordList::SkipReveal(DestinyWord& word)
{
    switch (word.GetWordType())
    {
    case DestinyWord::WordType::Blank: return word.SkipBadAnimation();
    case DestinyWord::WordType::Dead: return word.SkipEvolutionAnimation();
    default: return word.SkipDeathAnimation();
    }
}

void KeywordList::SkipPresentation()
{
    // The flag is touched only in the right state. The exchange gives its old value, so the first
    // tap goes on and later ones end here until the flag is cleared.
    if (!_stateMachine.IsState(State::NewKeywordGet) || std::exchange(_isSkipNewKeyword, true))
        return;
    if (_skipStep == SkipStep::Destiny)
        for (const auto& word : _newDestinyWordList)
            SkipReveal(*word);
    else
        for (const auto& word : _skipStep == SkipStep::PageTwo ? _newBondWordPageTwoList : _newBondWordPageThreeList)
            word->SkipGetAnimation();
}

// ---- other words

Routine KeywordList::RevealBondWords(SkipStep step, int32_t page)
{
    // Tells SkipPresentation which list a tap has to finish.
    _skipStep = step;
    const auto words = step == SkipStep::PageTwo ? _newBondWordPageTwoList : _newBondWordPageThreeList;
    if (words.empty())
        co_return;
    // Turns one page at a time and lets the words settle after each move. From page 0 to page 2
    // that takes two turns; a list that opened on the wanted page takes none.
    while (_currentPage < page)
    {
        MovePage(true);
        co_yield WaitForKeywords();
    }
    // These animations start together, unlike those of the destiny words, which play one by one.
    for (const auto& word : words)
        word->PlayGetAnimation();
    // A tap during the page turns, or one left from the step before, may have set the flag.
    // Clearing it here gives the words of this page a skip of their own.
    _isSkipNewKeyword = false;
    co_yield WaitForKeywords();
    co_yield Seconds{1};
}

// ---- the highest level of characters

Routine KeywordList::ShowKeywordCutIn()
{
    const auto cutIn = Instantiate<KeywordCutInComplete>(_cutInTemplate, _nullMaxLevelUp);
    if (!cutIn)
        co_return;
    const bool isWhole = Hub<Belongings>()->AreDestinyWordsWhole(_setting.WorldLayerId);
    cutIn->SetUp(isWhole ? KeywordCutInComplete::InitType::Complete : KeywordCutInComplete::InitType::Get);
    co_yield cutIn->WaitForPlayAnimation();
}

Routine KeywordList::ShowMaxLevelUpDialog()
{
    // Taken as the level after the rise, so the old one is found by subtraction: 60 now with 10
    // added shows 50 and 60.
    const int32_t now = GetCharaMaxLv(&Hub()->User());
    const auto dialog = MakeRef<Dialog::Setting>("", "dialogs/OpenLvCapInfoDialogContent");
    dialog->EnableHeader = false;
    dialog->InitializeContent<OpenLvCapInfoDialogContent>(
        now - _setting.AddMaxLevel, now, OpenLvCapInfoDialogContent::MessageType::Normal);
    co_yield DialogManager::OpenModal(dialog);
}

// ---- how far the way still is

Routine KeywordList::PresentGoal()
{
    const int32_t steps = Hub<StoryMaps>()->GetGoalStep(_setting.WorldLayerId);
    // With no step left, the message stays hidden.
    if (steps < 1)
        co_return;
    UIUtil::SetDisplay(_nullMessageRoot, true);
    UIUtil::SetText(_messageText, Text(Message::Get(MstMessageTypeEnum::StepToGoal, {steps})));
    co_yield UIUtil::WaitForPlayAnimation(_messageAnimation, "Default");
    // Starts after the entry clip has ended and is not waited for, so the presentation can finish
    // while the message keeps moving.
    UIUtil::PlaySafe(_messageAnimation, "Loop");
}

} // namespace App
