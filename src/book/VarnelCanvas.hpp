#pragma once
#include "art/models/AnimationCallback.hpp"
#include "book/replay/RedoList.hpp"
#include "book/replay/ScenarioList.hpp"
#include "book/VarnelBook.hpp"
#include "book/words/KeywordCategorySelect.hpp"
#include "book/words/KeywordList.hpp"
#include "book/words/WorldKeywordList.hpp"
#include "core/SceneDefine.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/Reply.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "ui/BackKey.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// The record book, over any screen: its top page leads to the words, the stories and the ribbons. It never goes by
// itself; whoever opened it takes it away when OnFinish says so.
//
// A page joins it in three places: its template and the object that it stands below, a state that opens it with one
// that it rests in (`ScenarioList`, `ScenarioListLoop`), and `GetPage`.
class VarnelCanvas final : public QelComponent
{
public:
    enum class Mode // what it opens on
    {
        Normal,
        GetNewKeyword, // the words that a story has just given
        BrowseKeywordList, // the words of a world layer, and nothing else
        ShowKeywordList, // the same; ends by itself
        ScenarioList,
        BookmarkList
    };
    struct Setting
    {
        VarnelCanvas::Mode Mode = VarnelCanvas::Mode::Normal;
        int64_t WorldLayerId = 0; // whose words
        int64_t DramaChapterId = 0; // of the new words
        List<int64_t> NewKeywordList;
        int32_t AddMaxLevel = 0; // by how much the highest level of characters rose
        Callback<void()> OnFinish;
        Callback<void(Way)> OnTransScene;
        int64_t CharacterId = 0; // whose stories
        bool IsPlayBGM = true;
        bool IsRecollection = false; // after the service's end: words and stories, nothing that a server is needed for
        Handle<SceneObject> Root3D, RootBook3D; // the caller's, hidden while a story is read
    };

    void Initialize(SceneObject* parent, const Setting& setting); // once more starts over
    bool IsReady() const { return _stateMachine.Current() > State::Wait; }
    void SetDisplay(bool isShown) { UIUtil::SetDisplay(_root, isShown); }
    void SetCanvasEnabled(bool isEnabled);

    struct BookmarkOpen
    {
        bool IsOpen = false, IsNameHidden = false;
        std::string LockMessage;
    };
    static BookmarkOpen IsBookmarkOpen();

    Callback<void()> OnFinish; // without it the parent hears of IEventSystemVarnel
    Callback<void(Way)> OnTransScene;

private:
    enum class State
    {
        Init,
        Wait,
        Idle,
        KeywordCategorySelect,
        KeywordCategorySelectLoop,
        KeywordList,
        KeywordListLoop,
        WorldKeywordList,
        WorldKeywordListLoop,
        EventKeywordList,
        EventKeywordListLoop,
        ScenarioList,
        ScenarioListLoop,
        BookmarkList,
        BookmarkListLoop,
        BookmarkExec,
        NewKeywordGet,
        ShowKeywordList,
        CaptureScreen,
        ShowSnsDialog,
        CommonMenu
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override { _backKey.Push(this, {this, &VarnelCanvas::OnTapBack}); }
    void WhenDisabled() override { _backKey.Pop(this); }
    void EachFrame() override;

    Routine UpdateInit();
    Routine UpdateIdle();
    void OnTapBack();
    void OnTapSkip();
    void Leave();
    Routine TurnTitle(); // until the old one is gone
    void SetTitle(const std::string& title); // an empty one leaves the old one
    void SetRootDisplay(); // the page of the current state
    void AnimateBook(VarnelBook::AnimationState animation, bool force = false);
    VarnelPage* GetPage(State state) const; // that waits for the player then; none for the top page

    // ---- words

    Routine UpdateKeywordCategorySelect();
    Routine UpdateKeywordList();
    Routine UpdateWorldKeywordList();
    Routine UpdateEventKeywordList();
    Routine OpenWorldKeywordList(std::string title, State next);
    Routine UpdateNewKeywordGet();
    Routine UpdateShowKeywordList();
    Routine ShowOpenBook();
    void OnTapTouchBlock();
    void OnTapKeywordCategory(Ref<const MstWorldLayerRecord> worldLayer, Ref<const MstDramaChapterRecord> chapter);
    void OnFinishKeywordCategory();
    void OnFinishKeywordList();
    template <class Page>
    void OpenKeywordPage(Handle<Page>& page, const Ref<const Template>& source, WordList::Mode mode);
    void DestroyKeywordPages();

    // ---- stories

    Routine UpdateScenarioList();
    void OnFinishScenarioList(App::ScenarioList::FinishType type);
    void OnListScenarioChange(App::ScenarioList::ItemType type);
    std::string GetScenarioTitle(App::ScenarioList::ItemType type) const;
    void SetWorldDisplay(bool isShown); // whatever a story would play in front of

    // ---- ribbons

    Routine UpdateBookmarkList();
    Routine UpdateBookmarkExec();
    Routine UpdateShowSnsDialog();
    Routine ShowTutorial();
    void OnTapRedo();
    void OnTapUseBookmark(Ref<CalcBookmark::CalcResult> result);
    Reply<bool> AskUseBookmark();
    Reply<bool> ShowRouteOpen(); // and whether the player goes there
    void GoToNightMap();
    void PlayUnlockAnimation();
    void ShowBookmarkEntry();
    void ReturnToBookmarkList();

    // ---- what lies over the pages

    void SetUpCommonMenu();
    void OnOpenCommonMenu();
    void OnCloseCommonMenu();
    void SetUpCaptureButton();
    void SetCaptureButton(bool isShown);
    void SetCaptured(bool isCaptured); // what is no part of the picture is hidden meanwhile

    Handle<Engine::Camera> _mainCamera, _uiCamera;
    Handle<Canvas> _canvasOverlay, _canvasCamera;
    Handle<SceneObject> _root, _nullHeader, _nullVarnelTop, _bookRoot, _commonMenuRoot, _touchBlock;
    Handle<SceneObject> _nullKeywordCategorySelect, _nullKeywordList, _nullScenarioList,
        _nullRedo; // the pages' parents
    Handle<SceneObject> _nullCommonWindow; // of windows over them
    Handle<AppButton> _backButton, _buttonKeyword, _buttonScenarioList, _buttonRedo, _skipBlock;
    Handle<SceneObject> _nullRedoLock, _varnelBgEffect;
    Handle<Label> _redoTitleText, _redoInfoText, _titleText;
    Handle<SceneObject> _routeOpenCutIn;
    std::vector<Handle<Label>> _routeOpenCutInTexts;
    Handle<ClipPlayer> _routeOpenAnimation, _titleAnimation;
    Handle<AnimationCallback> _animCallback; // of the route that opens
    Handle<CaptureScreenButton> _captureScreenButton;
    Handle<VarnelBook> _varnelBook;
    Ref<const Template> _commonMenuTemplate, _keywordCategorySelectTemplate, _keywordListTemplate,
        _worldKeywordListTemplate, _scenarioListTemplate, _redoListTemplate;

    StateMachine<State> _stateMachine{State::Init};
    BackKeyUtil _backKey;
    Setting _setting;
    Handle<SceneObject> _parent;
    bool _isInit = false;
    State _defaultState = State::Idle, _nextState = State::Idle;
    Coroutine _bookAnimation;

    Handle<CommonMenuObject> _commonMenu;
    Handle<App::KeywordCategorySelect> _keywordCategorySelect;
    Handle<App::KeywordList> _keywordList;
    Handle<App::WorldKeywordList> _worldKeywordList;
    Handle<App::ScenarioList> _scenarioList;
    Handle<App::RedoList> _redoList;

    int64_t _worldLayerId = 1000, _chapterId = 0;
    KeywordCategory::ItemType _currentKeywordCategory{};
    Ref<CalcBookmark::CalcResult> _targetBookmarkResult;
};

} // namespace App
