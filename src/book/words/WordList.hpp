#pragma once
#include "book/VarnelPage.hpp"
#include "book/words/WordWindow.hpp"
#include "core/StateMachine.hpp"
#include "engine/ui/Gestures.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// Words on pages that are turned; a tap explains one. When words are new it plays by itself, from page to page, and
// tells its owner of the end.
class WordList : public VarnelPage
{
public:
    enum class Mode
    {
        Normal,
        NewKeywordGet,
        BrowseKeywordList, // without the arrows
        ShowKeywordList // only to be seen
    };
    struct Setting
    {
        WordList::Mode Mode = WordList::Mode::Normal;
        int64_t WorldLayerId = 0, ChapterId = 0; // whose words
        List<int64_t> NewKeywordList;
        int32_t AddMaxLevel = 0; // by how much the highest level of characters rose
        Handle<SceneObject> Parent; // of what lies over the whole book
        Handle<SceneObject> WindowRoot, TouchBlockObject; // see WordWindow
    };

    void Initialize(const Setting& setting, Callback<void()> onClose);
    void SetDisplay(bool isShown) { UIUtil::SetDisplay(_nullKeywordRoot, isShown); }
    void Close() { _stateMachine.Next(State::Close); }
    void OnTapTouchBlock() { CloseWordInfo(); }

    bool IsReady() const override { return _stateMachine.IsState(State::Idle); }
    void SetCommonMenu() override { _stateMachine.Next(State::ShowCommonMenu); }
    bool IsStateCommonMenu() const override { return _stateMachine.IsState(State::ShowCommonMenu); }
    void BackState() override { _stateMachine.Next(State::Idle); }

protected:
    enum class State
    {
        Init,
        Wait,
        Idle,
        NewKeywordGet,
        ShowKeywordList,
        ShowInfo,
        MovePage,
        ShowWordTypeInfo,
        ShowCommonMenu,
        Close
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    virtual void CreateKeywordList() = 0;
    virtual bool IsKeywordReady() const = 0;
    virtual void TurnPages(bool forward) = 0; // _currentPage is still the old one
    virtual void UpdateCurrentPage() = 0; // it is the new one
    virtual Routine PresentNewKeywords() = 0;
    virtual Routine PresentGoal() { co_return; }
    virtual void SkipPresentation() = 0;

    bool IsNew(int64_t keywordId) const;
    bool IsButtonEnabledMode() const
    {
        return _setting.Mode == Mode::Normal || _setting.Mode == Mode::BrowseKeywordList;
    }
    void MovePage(bool forward); // nothing beyond the first and the last one
    void OpenWordInfo(Ref<const KeywordData> keyword);
    Routine WaitForKeywords();

    Handle<SceneObject> _nullKeywordRoot, _nullPageArrow;
    Handle<AppButton> _arrowUp, _arrowDown, _skipBlock;
    Ref<const Template> _keywordInfoWindowTemplate, _tapScreenTemplate;

    Setting _setting;
    int32_t _currentPage = 0, _maxPage = 1;
    StateMachine<State> _stateMachine{State::Init};

private:
    Routine UpdateWait();
    Routine UpdateMovePage();
    Routine UpdateNewKeywordGet();
    Routine UpdateShowKeywordList();
    Routine Finish();
    void UpdateArrow();
    void OnTapPage(bool forward);
    void OnSwipeEnd(const Swipe& swipe);
    void CloseWordInfo();

    Callback<void()> _onClose;
    WordWindow _wordWindow;
};

} // namespace App
