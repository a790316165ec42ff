#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Screen.hpp"
#include "engine/ui/Gestures.hpp"
#include "home/BannerSlider.hpp"
#include "home/ContributionEventInfoBanner.hpp"
#include "home/HomeArrow.hpp"
#include "home/news/OperatorInfoDialogContent.hpp"
#include "home/SystemButtonSet.hpp"
#include "hub/home/HomeState.hpp"
#include "menus/home/HomeHeader.hpp"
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
        std::optional<Way> Target;
        int64_t GachaId = 0; // for the draws: which one; 0 for any
        bool ForceTranslate = false; // whatever is open

        bool IsValid() const { return Target.has_value(); }
    };
    Callback<void(TranslateSceneInfo info)> OnTranslateScene;
    Callback<void()> OnHideWindow, OnChangeStyleNext, OnChangeStylePrev;

    void Initialize(const Handle<HomeSequence>& parent);
    bool IsReady() const { return _stateMachine.IsState(State::Ready); }
    void ToIdle(); // from Ready
    bool IsIdle() const; // its parent is, too
    bool IsEnableTranslate() const;

    void SetBadge(bool isTutorial); // none in a lesson
    void SetButton(bool enable); // all ways out
    void RefreshHomeHeader(); // and what the player is known for
    void HideBanner();
    void ForceOpenUpgradeMenu();
    Reply<WebViewDefine::CustomSchemeInfo> ShowOperatorInfoDialog();

    Handle<HomeArrow> GetHomeArrow() const { return _homeArrow; }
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
        KolvaneCampaign
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override { _backKey.Push(this, {this, &HomeCanvas::OnTapBack}); }
    void WhenDisabled() override { _backKey.Pop(this); }
    void WhenDestroyed() override;
    void EachFrame() override { _stateMachine.Update(); }
    void AfterFrame() override { _isBusy = false; }

    void InitializeBanners();

    // ---- taps
    void OnTapBack();
    void OnTapSystemButton(MstHomeButtonTypeEnum type);
    void OnTapBanner(Ref<const MstHomeBannerRecord> banner);
    void OnSwipe(const Swipe& swipe);
    void ChangeStyle(const Callback<void()>& told);
    void GoTo(Way way, int64_t gachaId = 0);
    void ShowFullScreen(bool isFull);

    // ---- windows
    void Open(State state, const Callback<Routine()>& window); // if the player may do anything now
    Routine UpdateWindow();
    Routine ShowMenu();
    Routine ShowPresentBox();
    Routine ShowHomeCharacterChange();
    Routine UpdateInformation();
    Routine UpdateInformationTranslation();
    void UpdateBadge();

    Handle<SceneObject> _root; // what isn't seen with the full view
    Handle<SceneObject> _nullWindow;
    Handle<HomeHeader> _homeHeader;
    Handle<BannerSlider> _bannerSlider;
    Handle<AppButton> _tutorialMissionBannerButton; // in place of the banners, until a beginner's missions are done
    Handle<CommonBadge> _tutorialMissionBannerBadge;
    Handle<ContributionEventInfoBanner> _contributionBanner;
    Handle<Gestures> _quickSwipe;
    Handle<HomeArrow> _homeArrow;
    Handle<MainButtonSet> _mainButtonSet;
    Handle<SubButtonSet> _subButtonSet;
    Handle<SystemButtonSet> _systemButtonSet;
    Handle<AppButton> _backFullScreenButton, _homeCharacterChangeButton;
    Ref<const Template> _systemMenuWindowPrefab, _presentBoxWindowPref, _homeCharacterChangeWindowPrefab;

    StateMachine<State> _stateMachine{State::Init};
    Handle<HomeSequence> _parent;
    Handle<HomeState> _badges;
    Callback<Routine()> _window; // what is open
    int64_t _forceOpenBannerWebId = 0; // the page with which the news open
    WebViewDefine::CustomSchemeInfo _informationLink;
    bool _isBusy = false; // one thing a frame
    BackKeyUtil _backKey;
};

} // namespace App
