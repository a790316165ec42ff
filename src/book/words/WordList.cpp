/*
 * Runs a paged word list as a state machine, while a subclass supplies the pages and their words.
 * Initialize builds the pages and enters Wait; once the words are ready, the mode picks either a
 * presentation that plays by itself or Idle. Taps and swipes count only in Idle. Turning a page or
 * opening a word leaves Idle, and the list returns to it when the words are ready again or the
 * window is closed. Both presentations end in Finish, which calls the owner back.
 */
#include "book/words/WordList.hpp"

#include "dialogs/TapScreen.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

void WordList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullKeywordRoot, _nullPageArrow, _arrowUp, _arrowDown, _skipBlock, _keywordInfoWindowTemplate,
        _tapScreenTemplate));
    fields.BindOperations(this, NAMED(&WordList::OnSwipeEnd));
}

void WordList::WhenCreated()
{
    _stateMachine.Register(State::Wait, {this, &WordList::UpdateWait});
    _stateMachine.Register(State::MovePage, {this, &WordList::UpdateMovePage});
    _stateMachine.Register(State::NewKeywordGet, {this, &WordList::UpdateNewKeywordGet});
    _stateMachine.Register(State::ShowKeywordList, {this, &WordList::UpdateShowKeywordList});
    UIUtil::AddListener(_arrowUp, {this, [this] { OnTapPage(false); }});
    UIUtil::AddListener(_arrowDown, {this, [this] { OnTapPage(true); }});
    UIUtil::AddListener(_skipBlock, {this, &WordList::SkipPresentation});
    UIUtil::SetDisplay(_skipBlock, false);
    SetDisplay(false);
}

void WordList::Initialize(const Setting& setting, Callback<void()> onClose)
{
    _setting = setting;
    _onClose = std::move(onClose);
    _wordWindow.Setup(_setting.WindowRoot, _setting.TouchBlockObject);
    // The page number is reset before CreateKeywordList, because subclasses place their pages
    // relative to it. UpdateArrow comes after, since it needs the _maxPage set there.
    _currentPage = 0;
    SetDisplay(true);
    UIUtil::SetDisplay(_nullPageArrow, false);
    CreateKeywordList();
    UpdateCurrentPage();
    UpdateArrow();
    _stateMachine.Next(State::Wait);
}

bool WordList::IsNew(int64_t keywordId) const
{
    return _setting.Mode == Mode::NewKeywordGet
        && std::ranges::find(_setting.NewKeywordList, keywordId) != _setting.NewKeywordList.end();
}

Routine WordList::WaitForKeywords()
{
    while (!IsKeywordReady())
        co_yield Frame{};
}

Routine WordList::UpdateWait()
{
    co_yield WaitForKeywords();
    UIUtil::SetDisplay(_nullPageArrow, _setting.Mode == Mode::Normal);
    _stateMachine.Next(_setting.Mode == Mode::NewKeywordGet ? State::NewKeywordGet
            : _setting.Mode == Mode::ShowKeywordList        ? State::ShowKeywordList
                                                            : State::Idle);
}

// ---- pages

void WordList::MovePage(bool forward)
{
    const int32_t page = _currentPage + (forward ? 1 : -1);
    // With _maxPage at 3, a step forward from page 2 gives 3 and is dropped, as is a step back
    // from 0 to -1.
    if (page < 0 || page >= _maxPage)
        return;
    TurnPages(forward);
    _currentPage = page;
    UpdateCurrentPage();
    UpdateArrow();
}

Routine WordList::UpdateMovePage()
{
    co_yield WaitForKeywords();
    _stateMachine.Next(State::Idle);
}

void WordList::UpdateArrow()
{
    const bool canTurn = _maxPage > 1 && _setting.Mode != Mode::NewKeywordGet;
    UIUtil::SetDisplay(_arrowUp, canTurn && _currentPage > 0);
    UIUtil::SetDisplay(_arrowDown, canTurn && _currentPage < _maxPage - 1);
}

// The MovePage state is entered even when there was no page to turn to; it then falls back to Idle
// as soon as the words are ready.
void WordList::OnTapPage(bool forward)
{
    if (!IsReady())
        return;
    MovePage(forward);
    _stateMachine.Next(State::MovePage);
}

void WordList::OnSwipeEnd(const Swipe& swipe)
{
    if (swipe.Direction == Swipe::Way::Down || swipe.Direction == Swipe::Way::Up)
        OnTapPage(swipe.Direction == Swipe::Way::Down);
}

// ---- what a word means

void WordList::OpenWordInfo(Ref<const KeywordData> keyword)
{
    // IsReady is tested first, so a tap during a turn opens nothing. If Open refuses the word, the
    // list stays in Idle.
    if (IsReady() && _wordWindow.Open(_keywordInfoWindowTemplate, keyword, {this, &WordList::CloseWordInfo}))
        _stateMachine.Next(State::ShowInfo);
}

void WordList::CloseWordInfo()
{
    // The window's own callback and OnTapTouchBlock both lead here, so a call that comes outside
    // ShowInfo must do nothing.
    if (!_stateMachine.IsState(State::ShowInfo))
        return;
    _wordWindow.Close();
    _stateMachine.Next(State::Idle);
}

// ---- what plays by itself

Routine WordList::UpdateNewKeywordGet()
{
    co_yield WaitForKeywords();
    UIUtil::SetDisplay(_skipBlock, true);
    co_yield PresentNewKeywords();
    UIUtil::SetDisplay(_skipBlock, false);
    co_yield Finish();
}

Routine WordList::UpdateShowKeywordList()
{
    co_yield PresentGoal();
    co_yield Finish();
}

// The stored new ids are emptied before the owner is told. No next state is set, so IsReady stays
// false until the owner changes it.
Routine WordList::Finish()
{
    const auto tap = Instantiate<TapScreen>(_tapScreenTemplate, _setting.Parent);
    tap->Show();
    co_yield tap->WaitForTap();
    tap->Dismiss(true);
    AppPrefs::SetNewKeywordIds({});
    _onClose();
}

} // namespace App
