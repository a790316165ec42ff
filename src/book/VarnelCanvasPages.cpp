// Words and stories: what opens each of their pages, and where it leads back to.
#include "book/VarnelCanvas.hpp"
#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

// Drives the word pages and the story list in pairs of states: an opening coroutine sets the
// title, shows the page, builds it from its template and wires its callbacks, then moves to a loop
// state where the page's answers are accepted. A tap on a category stores the layer or chapter id,
// and the list opened next reads it from those fields. The category page and the story list are
// kept and initialised again at each visit, while word lists are destroyed and rebuilt. New words
// and the self-ending list have no loop state, so their way out goes by the canvas's mode.
Routine VarnelCanvas::UpdateKeywordCategorySelect()
{
    co_yield TurnTitle();
    SetRootDisplay();
    SetTitle(Message::Get(MstMessageTypeEnum::Keyword));
    if (!_keywordCategorySelect)
        _keywordCategorySelect =
            Instantiate<App::KeywordCategorySelect>(_keywordCategorySelectTemplate, _nullKeywordCategorySelect);
    // Remembers the tab the player is on. Coming back from a layer's or an event's words runs this
    // routine again, and Initialize then reopens that same tab.
    _keywordCategorySelect->OnListChange = {this, [this](auto type) { _currentKeywordCategory = type; }};
    _keywordCategorySelect->OnClose = {this, &VarnelCanvas::OnFinishKeywordCategory};
    _keywordCategorySelect->Initialize(_currentKeywordCategory, {this, &VarnelCanvas::OnTapKeywordCategory});
    _stateMachine.Next(State::KeywordCategorySelectLoop);
}

void VarnelCanvas::OnTapKeywordCategory(
    Ref<const MstWorldLayerRecord> worldLayer, Ref<const MstDramaChapterRecord> chapter)
{
    // Counts only while the page rests; a tap during a change of page must not replace the ids
    // that the next list is about to read.
    if (!_stateMachine.IsState(State::KeywordCategorySelectLoop))
        return;
    // A layer wins over a chapter, so an event is one only when no layer came with it. Layer 1000
    // gives KeywordList with chapter 0; no layer and event chapter 7 gives EventKeywordList with
    // chapter 7; anything else gives WorldKeywordList.
    const bool isEvent = !worldLayer && IsEventStory(chapter);
    if (!isEvent)
        _worldLayerId = FieldOf(worldLayer, &MstWorldLayerRecord::Id);
    // Zero for everything but an event, or the chapter of an event visited earlier would go along
    // to the next list.
    _chapterId = isEvent ? chapter->Id : 0;
    _stateMachine.Next(worldLayer ? State::KeywordList : isEvent ? State::EventKeywordList : State::WorldKeywordList);
}

void VarnelCanvas::OnFinishKeywordCategory()
{
    if (!_stateMachine.IsState(State::KeywordCategorySelectLoop))
        return;
    // Closing the page forgets the tab, so the next visit from the top page starts at the category
    // selection.
    _currentKeywordCategory = KeywordCategory::ItemType::CategorySelect;
    _stateMachine.Next(State::Idle);
}

// ---- lists of words

template <class Page>
void VarnelCanvas::OpenKeywordPage(Handle<Page>& page, const Ref<const Template>& source, WordList::Mode mode)
{
    // Both kinds of list stand below the same parent, so whichever is open goes first, even when
    // the new one is of the other kind.
    DestroyKeywordPages();
    page = Instantiate<Page>(source, _nullKeywordList);
    // The ids come from the canvas's fields and not from parameters: _worldLayerId and _chapterId
    // must be set before this is called. Every mode reports its end to OnFinishKeywordList.
    page->Initialize({.Mode = mode,
                         .WorldLayerId = _worldLayerId,
                         .ChapterId = _chapterId,
                         .NewKeywordList = _setting.NewKeywordList,
                         .AddMaxLevel = _setting.AddMaxLevel,
                         .Parent = GetSceneObject(),
                         .WindowRoot = _nullCommonWindow,
                         .TouchBlockObject = _touchBlock},
        {this, &VarnelCanvas::OnFinishKeywordList});
}

void VarnelCanvas::DestroyKeywordPages()
{
    for (VarnelPage* page : std::initializer_list<VarnelPage*>{_keywordList, _worldKeywordList})
        if (page)
            page->GetSceneObject()->Destroy();
}

Routine VarnelCanvas::UpdateKeywordList()
{
    // Opened directly on this list, the book skips the page turn; coming from the categories, it
    // plays.
    if (_defaultState != State::KeywordList)
        AnimateBook(VarnelBook::AnimationState::KeywordList);
    SetRootDisplay();
    // An id without a record still opens the page, under the general title.
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(_worldLayerId);
    SetTitle(layer ? GetLayerPlaceName(layer) : Message::Get(MstMessageTypeEnum::Keyword));
    OpenKeywordPage(_keywordList, _keywordListTemplate, WordList::Mode::Normal);
    _stateMachine.Next(State::KeywordListLoop);
    // Nothing here waits, but the co_return is what makes the function a coroutine and gives the
    // caller its Routine.
    co_return;
}

Routine VarnelCanvas::UpdateWorldKeywordList()
{
    const std::string title =
        Message::Get(MstMessageTypeEnum::Keyword) + "：" + Message::Get(MstMessageTypeEnum::WorldQuest);
    // Hands on the inner Routine without being a coroutine itself, so the local title is gone as
    // soon as this returns.
    return OpenWorldKeywordList(title, State::WorldKeywordListLoop);
}

Routine VarnelCanvas::UpdateEventKeywordList()
{
    const auto chapter = Master().Get<MstDramaChapterRecord>().Get(_chapterId);
    const std::string title = chapter ? std::string(chapter->DisplayName) : Message::Get(MstMessageTypeEnum::Keyword);
    return OpenWorldKeywordList(title, State::EventKeywordListLoop);
}

// Takes the title by value: the coroutine keeps its own copy, whereas a reference would point at a
// local of a caller that has already returned.
Routine VarnelCanvas::OpenWorldKeywordList(std::string title, State next)
{
    AnimateBook(VarnelBook::AnimationState::KeywordList);
    SetRootDisplay();
    SetTitle(title);
    OpenKeywordPage(_worldKeywordList, _worldKeywordListTemplate, WordList::Mode::Normal);
    _stateMachine.Next(next);
    co_return;
}

// At most one of the two lists is normally open, as OpenKeywordPage clears both before it builds
// one, so the tap reaches the one that is there.
void VarnelCanvas::OnTapTouchBlock()
{
    if (_keywordList)
        _keywordList->OnTapTouchBlock();
    if (_worldKeywordList)
        _worldKeywordList->OnTapTouchBlock();
}

void VarnelCanvas::OnFinishKeywordList()
{
    // Read before the state moves on, because it decides below which tab the categories reopen
    // with.
    const bool isWorld = _stateMachine.IsState(State::WorldKeywordListLoop);
    // These modes show words and nothing else, so there is no category page to go back to. The
    // mode is tested before the state because NewKeywordGet and ShowKeywordList never enter a loop
    // state and would be turned away by the next check.
    if (_setting.Mode == Mode::GetNewKeyword || _setting.Mode == Mode::BrowseKeywordList
        || _setting.Mode == Mode::ShowKeywordList)
        return Leave();
    if (!isWorld && !_stateMachine.IsState(State::KeywordListLoop)
        && !_stateMachine.IsState(State::EventKeywordListLoop))
        return;
    AnimateBook(VarnelBook::AnimationState::KeywordListToTop);
    DestroyKeywordPages();
    // Empties the stored ids of new words once a list is closed back to the categories; the early
    // exit above does not pass here.
    AppPrefs::SetNewKeywordIds({});
    // Only the list of world words falls back to the category selection. A layer's or an event's
    // list leaves the tab alone, so the player returns to where it was picked.
    if (isWorld)
        _currentKeywordCategory = KeywordCategory::ItemType::CategorySelect;
    _stateMachine.Next(State::KeywordCategorySelect);
}

// ---- words that play by themselves

Routine VarnelCanvas::ShowOpenBook()
{
    // Page and book are put in place behind the loading screen, and the wait for it to go comes
    // last, so that what the caller plays next is seen from its start.
    SetRootDisplay();
    _varnelBook->SetBookVisible(true);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
}

Routine VarnelCanvas::UpdateNewKeywordGet()
{
    co_yield ShowOpenBook();
    // Lies over the screen only while the book opens, and is gone before the list appears.
    UIUtil::SetDisplay(_skipBlock, true);
    co_yield _varnelBook->PlayAnimation(VarnelBook::AnimationState::VarnelOpen, false);
    UIUtil::SetDisplay(_skipBlock, false);
    // An id below 1 means the world's words: 0 opens the world list, 1000 the list of that layer.
    // No next state is set; the list's finish callback ends the visit.
    if (_worldLayerId < 1)
        OpenKeywordPage(_worldKeywordList, _worldKeywordListTemplate, WordList::Mode::NewKeywordGet);
    else
        OpenKeywordPage(_keywordList, _keywordListTemplate, WordList::Mode::NewKeywordGet);
}

Routine VarnelCanvas::UpdateShowKeywordList()
{
    co_yield ShowOpenBook();
    OpenKeywordPage(_keywordList, _keywordListTemplate, WordList::Mode::ShowKeywordList);
}

// ---- stories

Routine VarnelCanvas::UpdateScenarioList()
{
    using Page = App::ScenarioList;
    co_yield TurnTitle();
    SetRootDisplay();
    SetTitle(Message::Get(MstMessageTypeEnum::ScenarioList));
    if (!_scenarioList)
        _scenarioList = Instantiate<Page>(_scenarioListTemplate, _nullScenarioList);
    // Taken once and reset to 0. With 12 the first visit opens on that character's stories; the
    // next one finds 0 and starts at the top of the list.
    const int64_t charaId = std::exchange(_setting.CharacterId, 0);
    // Set before the page is initialised below, and left as it was when no character was asked
    // for.
    if (charaId >= 1)
        Page::CharaId = charaId;
    // Cameras and the caller's 3D objects are hidden for the length of a story, and the finish
    // callback brings them back before it forces the book into its closed loop.
    _scenarioList->OnStartDrama = {this, [this] { SetWorldDisplay(false); }};
    _scenarioList->OnFinishDrama = {this, [this]
        {
            SetWorldDisplay(true);
            AnimateBook(VarnelBook::AnimationState::CloseLoop, true);
        }};
    _scenarioList->OnListChange = {this, &VarnelCanvas::OnListScenarioChange};
    const auto first = charaId >= 1 ? Page::ItemType::Style : Page::ItemType::ScenarioTop;
    const Callback<void(Page::FinishType)> finish{this, &VarnelCanvas::OnFinishScenarioList};
    if (_setting.IsRecollection)
        _scenarioList->InitializeRecollection(_canvasOverlay, {_varnelBgEffect}, first, finish);
    else
        _scenarioList->Initialize(_canvasOverlay, {_varnelBgEffect}, first, finish);
    _stateMachine.Next(State::ScenarioListLoop);
}

void VarnelCanvas::OnFinishScenarioList(App::ScenarioList::FinishType type)
{
    if (!_stateMachine.IsState(State::ScenarioListLoop))
        return;
    // OnTapRedo accepts this state too and makes its own check of the lock. If the ribbons are
    // locked it only shows the message, and the canvas stays with the story list.
    if (type == App::ScenarioList::FinishType::ToBookmark)
        OnTapRedo();
    else
        _stateMachine.Next(State::Idle);
}

void VarnelCanvas::SetWorldDisplay(bool isShown)
{
    // The overlay canvas is not among these: the story list is given it to work with and needs it
    // while the rest is hidden.
    UIUtil::SetDisplay(_mainCamera, isShown);
    UIUtil::SetDisplay(_uiCamera, isShown);
    UIUtil::SetDisplay(_canvasCamera, isShown);
    UIUtil::SetDisplay(_setting.Root3D, isShown);
    UIUtil::SetDisplay(_setting.RootBook3D, isShown);
}

void VarnelCanvas::OnListScenarioChange(App::ScenarioList::ItemType type) { SetTitle(GetScenarioTitle(type)); }

std::string VarnelCanvas::GetScenarioTitle(App::ScenarioList::ItemType type) const
{
    using enum App::ScenarioList::ItemType;
    using Text = MstMessageTypeEnum;
    const auto& master = Master();
    // Each kind of list returns its own title here. Only Scene breaks out, since its title depends
    // on the type of scenes listed and is chosen by the second switch.
    switch (type)
    {
    case ScenarioTop: return Message::Get(Text::ScenarioList);
    case ChapterSelect: return Message::Get(Text::MainStory);
    case MainStoryCategory:
    {
        const auto layer = _scenarioList->GetCurrentWorldLayer();
        return layer ? GetLayerPlaceName(layer) : Message::Get(Text::MainStory);
    }
    case WorldCategory: return Message::Get(Text::WorldQuest);
    case BondStory: return Message::Get(Text::GroundStory);
    case SideStory: return Message::Get(Text::SideStory);
    case EventCategory: return Message::Get(Text::EventStory);
    case Chara: return Message::Get(Text::BondStory);
    case Style: return GetDisplayName(master.Get<MstCharaRecord>().Get(_scenarioList->GetCurrentCharaId()));
    case Scene: break;
    }
    switch (_scenarioList->GetCurrentSceneType())
    {
    case MstDramaSceneTypeEnum::Varnel: return Message::Get(Text::VarnelEpisode);
    case MstDramaSceneTypeEnum::KeyChara: return Message::Get(Text::KeyCharacterEpisode);
    case MstDramaSceneTypeEnum::Sub: return Message::Get(Text::SubStory);
    case MstDramaSceneTypeEnum::AbyssStory: return Message::Get(Text::AbyssStory);
    case MstDramaSceneTypeEnum::Fragment: return Message::Get(Text::FragmentStory);
    case MstDramaSceneTypeEnum::GroundStory: return Message::Get(Text::GroundStory);
    case MstDramaSceneTypeEnum::TravelHistory: return Message::Get(Text::TravelHistory);
    case MstDramaSceneTypeEnum::CollaboStory: return Message::Get(Text::CollaboStory);
    case MstDramaSceneTypeEnum::EventStory:
    case MstDramaSceneTypeEnum::SideStory:
        // Events and side stories are titled by their own chapter, not by a general word.
        return FieldOf(master.Get<MstDramaChapterRecord>().Get(_scenarioList->GetCurrentChapterId()),
            &MstDramaChapterRecord::DisplayName);
    default: return Message::Get(Text::MainStory);
    }
}

} // namespace App
