/*
 * Declares the log window, a story part that is set up once with Initialize and then shown and
 * hidden any number of times. It owns a copy of the entries, the scroll view's item templates and
 * the keyword being explained. What a call may do depends on the state, so calls at the wrong
 * moment are ignored rather than queued.
 */
#pragma once
#include "core/StateMachine.hpp"
#include "drama/player/DramaLogger.hpp"
#include "drama/stage/DramaPart.hpp"
#include "records/user/progress.hpp"
#include "ui/AppButton.hpp"
#include "ui/BackKey.hpp"
#include "ui/lists/FreeSizeScrollView.hpp"

namespace App
{

// All that was said so far, on one long sheet.
class DramaLogWindow final : public DramaPart
{
public:
    void Initialize();
    void Show(const std::vector<DramaLogger::LogUnit>& logUnits);
    void Hide();

private:
    enum class ItemType : int32_t // in the order of DramaLogger::LogUnit
    {
        Talk,
        Choice,
        KeywordCollect,
        KeywordUpgrade,
        KeywordChoice
    };
    // Closed and Idle alternate with Show and Hide. A keyword goes from Idle through ShowInfo,
    // IdleInfo and CloseInfo back to Idle.
    enum class State
    {
        Init,
        Closed,
        Idle,
        ShowInfo, // tells about a word
        IdleInfo,
        CloseInfo
    };

    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    // Takes the entry off even when the window is disabled without Hide, or the back key would
    // still call into it.
    void WhenDisabled() override { _backKey.Pop(this); }
    void OpenKeywordInfoWindow(int64_t keywordId, int32_t level);
    void CloseKeywordInfoWindow();
    void ShowItem(int64_t dataId, int32_t templateId, SceneObject* object, bool isSameOwner);
    void SetBackKey(void (DramaLogWindow::*operation)());
    Routine UpdateShowInfo();
    Routine UpdateCloseInfo();

    Handle<SceneObject> _root, _textNone;
    Handle<AppButton> _closeButton;
    Handle<FreeSizeScrollView> _scrollView;
    Ref<const Template> _talkItemPrefab, _choiceItemPrefab, _keywordCollectItemPrefab, _keywordUpgradeItemPrefab,
        _keywordChoiceItemPrefab;

    std::vector<DramaLogger::LogUnit> _logUnits;
    // Filled anew for each tapped keyword before the state goes to ShowInfo.
    Ref<KeywordData> _infoKeyword;
    StateMachine<State> _stateMachine{State::Init};
    BackKeyUtil _backKey;
};

} // namespace App
