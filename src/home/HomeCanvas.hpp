#pragma once
#include "core/StateMachine.hpp"
#include "menus/home/SubButtonSet.hpp"

namespace App
{

class HomeSequence;

// All that the player reads and taps at home, and the windows that open there. It never leaves by itself: it asks its
// parent.
class HomeCanvas final : public QelComponent
{
public:
    struct TranslateSceneInfo
    {
        std::string SceneName; // empty: none
        int64_t GachaId = 0; // for the draws: which one; 0 for any
        bool ForceTranslate = false; // whatever is open

        static TranslateSceneInfo Create(std::string sceneName) { return {.SceneName = std::move(sceneName)}; }
        bool IsValid() const { return !SceneName.empty(); }
    };
    Callback<void(TranslateSceneInfo info)> OnTranslateScene;
    Callback<void()> OnHideWindow, OnChangeStyleNext, OnChangeStylePrev;

    void Initialize(const Handle<HomeSequence>& parent);
    bool IsReady() const { return _stateMachine.IsState(State::Ready); }
    void ToIdle(); // from Ready
    bool IsIdle() const; // its parent is, too
    bool IsEnableTranslate() const;

    void SetBadge(bool isTutorial); // none in a lesson
    void RefreshHomeHeader();
    void HideBanner();
    void ForceOpenUpgradeMenu();
    void SetUpContributionEventBanner();

    Handle<MainButtonSet> GetMainButtonSet() const { return _mainButtonSet; }
    Handle<SubButtonSet> GetSubButtonSet() const { return _subButtonSet; }

private:
    enum class State
    {
        Init,
        Ready,
        Idle,
        FullScreen,
        Menu,
        Information,
        InformationTranslation,
        Sns,
        PresentBox,
        Relogin,
        ShowDialog,
        HomeCharacter,
        GemCharge,
        Upgrade,
        ContributionEventInfo,
        KolvaneCampaign
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    Handle<SceneObject> _root, _nullWindow;
    Handle<MainButtonSet> _mainButtonSet;
    Handle<SubButtonSet> _subButtonSet;

    StateMachine<State> _stateMachine{State::Init};
    Handle<HomeSequence> _parent;
};

} // namespace App
