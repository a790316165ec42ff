#pragma once
#include "art/models/AnimationCallback.hpp"
#include "book/replay/RedoList.hpp"
#include "book/replay/ScenarioList.hpp"
#include "book/VarnelBook.hpp"
#include "book/words/KeywordCategory.hpp"
#include "core/SceneDefine.hpp"
#include "engine/camera/Camera.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "ui/CaptureScreenButton.hpp"

#include <array>

namespace App
{

class KeywordCategorySelect;
class KeywordList;
class WorldKeywordList;

// The record book, over any screen: its top page leads to the words, the stories and the ribbons. It never goes by
// itself; whoever opened it takes it away when OnFinish says so.
//
// A page joins it in four places: its template and the object that it stands below, a state that opens it with one that
// it rests in (`ScenarioList`, `ScenarioListLoop`), and `Pages()`.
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
        Callback<void(SceneDefine::StaticScene)> OnTransScene;
        int64_t CharacterId = 0; // whose stories
        bool IsPlayBGM = true;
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
    Callback<void(SceneDefine::StaticScene)> OnTransScene;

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
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateInit();
    Routine UpdateIdle();
    void OnTapBack();
    void OnTapSkip();
    void Leave();
    Routine TurnTitle(); // until the old one is gone
    void SetTitle(const std::string& title) { UIUtil::SetText(_titleText, Text(title)); }
    void SetRootDisplay(); // the page of the current state
    void AnimateBook(VarnelBook::AnimationState animation, bool force = false);

    // ---- words

    Routine UpdateKeywordCategorySelect();
    Routine UpdateKeywordList();
    Routine UpdateWorldKeywordList();
    Routine UpdateEventKeywordList();
    Routine UpdateNewKeywordGet();
    Routine UpdateShowKeywordList();
    void OnTapKeywordList();
    void OnTapTouchBlock();
    void OnTapKeywordCategory(Ref<const MstWorldLayerRecord> worldLayer, Ref<const MstDramaChapterRecord> chapter);
    void OnFinishKeywordCategory();
    void OnFinishKeywordList();
    void OnFinishShowKeywordList();
    void OnFinishNewKeywordGet();
    void OpenWorldKeywordList(const std::string& title, int64_t chapterId);
    void CloseKeywordPages();
    void DestroyKeywordPages();

    // ---- stories

    Routine UpdateScenarioList();
    void OnTapScenarioList();
    void OnFinishScenarioList(ScenarioList::FinishType type);
    void OnListScenarioChange(ScenarioList::ItemType type);
    void SetWorldDisplay(bool isShown); // everything that a story would play in front of

    // ---- ribbons

    Routine UpdateBookmarkList();
    Routine UpdateBookmarkExec();
    Routine UpdateShowSnsDialog();
    Routine ShowTutorial();
    void OnTapRedo();
    void OnTapUseBookmark(Ref<CalcBookmark::CalcResult> result);
    Routine AskUseBookmark(Answer<bool> isYes);
    Routine ShowRouteOpen(Answer<bool> isYes);
    void GoToNightMap();
    void PlayUnlockAnimation();
    void ShowBookmarkEntry();

    // ---- what lies over the pages

    void SetUpCommonMenu();
    void OnOpenCommonMenu();
    void OnCloseCommonMenu();
    std::array<VarnelPage*, 5> Pages() const; // none for one that wasn't opened yet
    VarnelPage* GetCoverablePage() const; // the one that waits for the player
    void SetUpCaptureButton();
    void SetCaptureButton(bool isShown);
    void OnClickCapture();
    void OnFinishCapture();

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
    Handle<AnimationCallback> _animCallback;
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
