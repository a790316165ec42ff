/*
 * Runs the record book's screen as a state machine: the setting's mode picks the first page, and
 * buttons, Back and the side menu move between states. Initialize stores everything and enters
 * Init, which starts the book's first movement and goes through Wait to the chosen page. The
 * book's movement is a routine of its own beside the states, so a page can change while the book
 * still turns. What is visible is worked out from the current state, and taps are dropped in
 * states that don't expect them.
 */
#include "book/VarnelCanvas.hpp"

#include "audio/AudioManager.hpp"
#include "book/IEventSystemVarnel.hpp"
#include "core/Message.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(VarnelCanvas)

void VarnelCanvas::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvasOverlay, _root, _nullHeader, _nullVarnelTop, _bookRoot, _commonMenuRoot, _touchBlock,
        _nullKeywordCategorySelect, _nullKeywordList, _nullScenarioList, _nullRedo, _nullCommonWindow, _backButton,
        _buttonKeyword, _buttonScenarioList, _buttonRedo, _skipBlock, _nullRedoLock, _varnelBgEffect, _redoTitleText,
        _redoInfoText, _titleText, _routeOpenCutIn, _routeOpenCutInTexts, _routeOpenAnimation, _animCallback,
        _titleAnimation, _captureScreenButton, _varnelBook, _commonMenuTemplate, _keywordCategorySelectTemplate,
        _keywordListTemplate, _worldKeywordListTemplate, _scenarioListTemplate, _redoListTemplate));
    fields.BindOptional(NAMED(_mainCamera, _uiCamera, _canvasCamera));
    fields.BindOperations(this, NAMED(&VarnelCanvas::OnTapBack, &VarnelCanvas::OnTapTouchBlock));
}

void VarnelCanvas::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &VarnelCanvas::UpdateInit});
    // Wait has no page; it only leads on to the state that Initialize chose.
    _stateMachine.RegisterActions(State::Wait, {}, {this, [this] { _stateMachine.Next(_defaultState); }});
    _stateMachine.Register(State::Idle, {this, &VarnelCanvas::UpdateIdle});
    _stateMachine.Register(State::KeywordCategorySelect, {this, &VarnelCanvas::UpdateKeywordCategorySelect});
    _stateMachine.Register(State::KeywordList, {this, &VarnelCanvas::UpdateKeywordList});
    _stateMachine.Register(State::WorldKeywordList, {this, &VarnelCanvas::UpdateWorldKeywordList});
    _stateMachine.Register(State::EventKeywordList, {this, &VarnelCanvas::UpdateEventKeywordList});
    _stateMachine.Register(State::ScenarioList, {this, &VarnelCanvas::UpdateScenarioList});
    _stateMachine.Register(State::BookmarkList, {this, &VarnelCanvas::UpdateBookmarkList});
    _stateMachine.Register(State::BookmarkExec, {this, &VarnelCanvas::UpdateBookmarkExec});
    _stateMachine.Register(State::NewKeywordGet, {this, &VarnelCanvas::UpdateNewKeywordGet});
    _stateMachine.Register(State::ShowKeywordList, {this, &VarnelCanvas::UpdateShowKeywordList});
    _stateMachine.Register(State::ShowSnsDialog, {this, &VarnelCanvas::UpdateShowSnsDialog});

    const auto lead = [this](AppButton* button, State state)
    {
        UIUtil::AddListener(button,
            {this, [this, state]
                {
                    // Leads on from the top page only, so a second tap, or one while another page
                    // opens, does nothing.
                    if (_stateMachine.IsState(State::Idle))
                        _stateMachine.Next(state);
                }});
    };
    lead(_buttonKeyword, State::KeywordCategorySelect);
    lead(_buttonScenarioList, State::ScenarioList);
    UIUtil::AddListener(_buttonRedo, {this, &VarnelCanvas::OnTapRedo});
    UIUtil::AddListener(_skipBlock, {this, &VarnelCanvas::OnTapSkip});
    _animCallback->OnInfo.Add({this, [this](const ClipEvent&, const AnimEvent::InfoData&) { PlayUnlockAnimation(); }});
    UIUtil::SetDisplay(_commonMenuRoot, false);
    UIUtil::SetDisplay(_skipBlock, false);
}

void VarnelCanvas::Initialize(SceneObject* parent, const Setting& setting)
{
    _parent = parent;
    _setting = setting;
    OnFinish = setting.OnFinish;
    OnTransScene = setting.OnTransScene;
    UIUtil::SetDisplay(_keywordList, false);
    SetTitle(Message::Get(MstMessageTypeEnum::Varnel));

    const Mode mode = setting.Mode;
    // A mode not named here, such as Normal, ends at Idle, which is the top page.
    _defaultState = mode == Mode::GetNewKeyword ? State::NewKeywordGet
        : mode == Mode::BrowseKeywordList       ? State::KeywordList
        : mode == Mode::ShowKeywordList         ? State::ShowKeywordList
        : mode == Mode::ScenarioList            ? State::ScenarioList
        : mode == Mode::BookmarkList            ? State::BookmarkList
                                                : State::Idle;
    // Only the keyword pages take the layer from the setting; for other modes _worldLayerId keeps
    // its value.
    if (_defaultState == State::NewKeywordGet || _defaultState == State::KeywordList
        || _defaultState == State::ShowKeywordList)
        _worldLayerId = setting.WorldLayerId;
    _chapterId = setting.DramaChapterId;
    // The side menu can lead to another scene, so it is set up only for the two browsing modes and
    // not in a recollection.
    if (!setting.IsRecollection && (mode == Mode::Normal || mode == Mode::BookmarkList))
        SetUpCommonMenu();

    SetRootDisplay();
    UIUtil::SetDisplay(_backButton, mode != Mode::GetNewKeyword && mode != Mode::ShowKeywordList);
    ShowBookmarkEntry();
    UIUtil::SetDisplay(_buttonRedo, !setting.IsRecollection);
    UIUtil::SetDisplay(_bookRoot, true);
    // Hidden until UpdateInit shows it together with its first movement.
    _varnelBook->SetBookVisible(false);
    SetUpCaptureButton();
    // Set after the rest, because UpdateInit goes on as soon as it is true and then reads
    // _defaultState and _setting.
    _isInit = true;
    _stateMachine.Next(State::Init);
}

void VarnelCanvas::SetCanvasEnabled(bool isEnabled) { _canvasOverlay->SetEnabled(isEnabled); }

void VarnelCanvas::EachFrame()
{
    // Driven apart from the states, so a change of state doesn't stop the book.
    _bookAnimation.Update();
    _stateMachine.Update();
}

Routine VarnelCanvas::UpdateInit()
{
    using enum VarnelBook::AnimationState;
    while (!_isInit)
        co_yield Frame{};
    _varnelBook->SetBookVisible(true);
    // The top page and the story list begin with the closed book sliding in, and the keyword list
    // with the book opening. For the other pages it lies open at once.
    AnimateBook(_defaultState == State::Idle || _defaultState == State::ScenarioList ? VarnelIn
            : _defaultState == State::KeywordList                                    ? VarnelOpenIn
                                                                                     : VarnelOpen);
    if (_setting.IsPlayBGM)
        AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Varnel);
    _stateMachine.Next(State::Wait);
}

Routine VarnelCanvas::UpdateIdle()
{
    // The state is Idle by now, so this shows the top page and hides the others and the capture
    // button.
    SetRootDisplay();
    SetTitle(Message::Get(MstMessageTypeEnum::StoryRecord));
    co_return;
}

// ---- out

void VarnelCanvas::Leave()
{
    // The callback goes before the parent. With neither of them, nothing happens.
    if (OnFinish)
        OnFinish();
    else if (_parent)
        _parent->Send(&IEventSystemVarnel::CloseVarnel);
}

void VarnelCanvas::OnTapBack()
{
    // Null in states without a page. The cases below that use it are all ones for which GetPage
    // gives a page.
    const auto page = GetPage(_stateMachine.Current());
    switch (_stateMachine.Current())
    {
    case State::Idle: return Leave();
    case State::KeywordCategorySelectLoop: return _keywordCategorySelect->OnTapBack();
    case State::KeywordListLoop:
    case State::WorldKeywordListLoop:
    case State::EventKeywordListLoop:
        // A page that isn't ready yet drops the tap, so it isn't closed while it still opens.
        if (page->IsReady())
            OnFinishKeywordList();
        return;
    case State::ScenarioListLoop:
        // Opened straight on the story list, the book has no top page to go back to, so Back on
        // the list of styles leaves it. In other cases the list handles the tap itself.
        if (_setting.Mode != Mode::ScenarioList
            || _scenarioList->GetCurrentItemType() != App::ScenarioList::ItemType::Style)
            return _scenarioList->OnTapBack();
        UIUtil::SetDisplay(_parent, true);
        return Leave();
    case State::BookmarkListLoop:
        if (!page->IsReady())
            return;
        // The state goes to Idle at once, and the book closes meanwhile.
        AnimateBook(VarnelBook::AnimationState::RedoListToTop);
        SetCaptureButton(false);
        _stateMachine.Next(State::Idle);
        return;
    default: return;
    }
}

void VarnelCanvas::OnTapSkip()
{
    // The book checks again and skips only the opening for a result.
    if (_stateMachine.IsState(State::NewKeywordGet) || _stateMachine.IsState(State::ShowKeywordList))
        _varnelBook->SkipAnimation();
}

// ---- what is shown

Routine VarnelCanvas::TurnTitle() { return UIUtil::WaitForPlayAnimation(_titleAnimation, "Out"); }

void VarnelCanvas::SetTitle(const std::string& title)
{
    // Copied first, since SetText changes the label that it is compared with below.
    const std::string before = _titleText->Text;
    if (!title.empty())
        UIUtil::SetText(_titleText, Text(title));
    // The same title twice in a row plays "In" only once, unless the title has faded out in
    // between. An empty title keeps the old text but can still bring it back in.
    if (_titleText->Text != before || _titleAnimation->GetSceneObject()->Get<CanvasGroup>()->Opacity == 0)
        UIUtil::PlaySafe(_titleAnimation, "In");
}

void VarnelCanvas::SetRootDisplay()
{
    const State state = _stateMachine.Current();
    // Compares the order in which State declares its values, so the states of one page must stay
    // next to each other there. A new state put between them would show that page, too.
    const auto show = [state](SceneObject* object, State first, State last)
    { UIUtil::SetDisplay(object, state >= first && state <= last); };
    show(_nullVarnelTop, State::Idle, State::Idle);
    show(_nullKeywordCategorySelect, State::KeywordCategorySelect, State::KeywordCategorySelectLoop);
    // The two states outside the range use the same root, so they are named one by one.
    UIUtil::SetDisplay(_nullKeywordList,
        (state >= State::KeywordList && state <= State::EventKeywordListLoop) || state == State::NewKeywordGet
            || state == State::ShowKeywordList);
    show(_nullScenarioList, State::ScenarioList, State::ScenarioListLoop);
    show(_nullRedo, State::BookmarkList, State::BookmarkListLoop);
    SetCaptureButton(state == State::BookmarkList || state == State::BookmarkListLoop);
}

void VarnelCanvas::AnimateBook(VarnelBook::AnimationState animation, bool force)
{
    // Returns at once; EachFrame carries the routine on.
    _bookAnimation.Start(_varnelBook->PlayAnimation(animation, force));
}

VarnelPage* VarnelCanvas::GetPage(State state) const
{
    // Only the loop states, in which a page stands open, have one. The world's and the event's
    // keywords share a single page object.
    switch (state)
    {
    case State::KeywordCategorySelectLoop: return _keywordCategorySelect;
    case State::KeywordListLoop: return _keywordList;
    case State::WorldKeywordListLoop:
    case State::EventKeywordListLoop: return _worldKeywordList;
    case State::ScenarioListLoop: return _scenarioList;
    case State::BookmarkListLoop: return _redoList;
    default: return nullptr;
    }
}

// ---- the side menu

void VarnelCanvas::SetUpCommonMenu()
{
    UIUtil::SetDisplay(_commonMenuRoot, true);
    // Built once; a later Initialize only shows its root again.
    if (_commonMenu)
        return;
    _commonMenu = Instantiate<CommonMenuObject>(_commonMenuTemplate, _commonMenuRoot);
    _commonMenu->Initialize({.OpenCommonMenu = {this, &VarnelCanvas::OnOpenCommonMenu},
        .CloseCommonMenu = {this, &VarnelCanvas::OnCloseCommonMenu},
        .OnTranslation = {this, [this](Way way) { OnTransScene(std::move(way)); }}});
}

void VarnelCanvas::OnOpenCommonMenu()
{
    const auto page = GetPage(_stateMachine.Current());
    // Opens over a page that is ready, or over the top page. In states that have no page and
    // aren't Idle, such as a page just opening, the tap is dropped.
    if (page ? !page->IsReady() : !_stateMachine.IsState(State::Idle))
        return;
    if (page)
        page->SetCommonMenu();
    SetCaptureButton(false);
    _commonMenu->Show();
    // Kept before the change of state, since Current() would give CommonMenu afterwards.
    _nextState = _stateMachine.Current();
    _stateMachine.Next(State::CommonMenu);
}

void VarnelCanvas::OnCloseCommonMenu()
{
    if (!_stateMachine.IsState(State::CommonMenu))
        return;
    // Undoes SetCommonMenu on the page that was left. From the top page there is none.
    if (const auto page = GetPage(_nextState))
        page->BackState();
    _commonMenu->Hide();
    // Only the bookmark page shows this button, and the menu can't have been opened in its first
    // state, so the loop state is enough to ask for.
    SetCaptureButton(_nextState == State::BookmarkListLoop);
    // Goes back to the loop state or Idle, so the page isn't opened afresh.
    _stateMachine.Next(_nextState);
}

} // namespace App
