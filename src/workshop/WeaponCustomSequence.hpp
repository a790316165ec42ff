#pragma once
#include "gear/WorkshopRequest.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "records/master/tutorial_names.hpp"
#include "sns/SnsContents.hpp"
#include "ui/CaptureScreenButton.hpp"
#include "workshop/WorkshopTab.hpp"

#include <array>

namespace App
{

class WeaponUpgrade;

// The Mending Bench: what is done to weapons and stones, a tab each. It is a scene of its own, or lies over the screen
// that asked for one of its tabs.
class WeaponCustomSequence final : public Screen, public WeaponCustomRequest
{
public:
    enum class Tab
    {
        Upgrade,
        LimitBreak,
        Dismantle,
        MagicStoneGenerate,
        MagicStoneRecycle,
        EquipMagicStone,
        None
    };

    static Tab GetStartTab(CustomOpenSetting::CustomMode mode);

    void OnTapTab(Tab tab);
    void OnTapBack() override;
    void OnTapTransDismantle(); // from the upgrade tab straight to the scrap that it wants

private:
    enum class State
    {
        Init,
        Wait,
        Idle, // the menu of tabs
        TabWait, // whoever works here steps aside
        TabInit,
        Tab,
        TransDismantle,
        CommonMenu,
        Translate
    };
    static constexpr size_t TabCount = size_t(Tab::None);

    struct Material // in the header
    {
        void Bind(SceneFields& fields) { fields.Bind(NAMED(Num, Arrow)); }
        void Show(int64_t held, int64_t added) const;

        Handle<Label> Num;
        Handle<SceneObject> Arrow; // some is about to be added
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override;

    Routine UpdateInit();
    Routine UpdateWait();
    Routine UpdateIdle();
    Routine UpdateTabWait();
    Routine UpdateTabInit();
    Routine UpdateTab();
    Routine UpdateTransDismantle();

    WorkshopTab* GetTab() const { return _tab == Tab::None ? nullptr : _tabs[size_t(_tab)]; }
    bool IsIn(Tab tab) const { return _tab == tab && _stateMachine.IsState(State::Tab); }
    void CreateTab();
    void SetCallbacks(WorkshopTab& tab);
    Routine ShowTutorial(Tab tab);
    Routine ShowTutorialUpgradeWeapon();
    Routine ShowTutorialUpgrade(Handle<WeaponUpgrade> upgrade);
    Routine LeadTo(Handle<AppButton> target, MstTutorialMessageTypeEnum message);
    void SetLed(bool isLed);

    void UpdateDisp();
    void UpdateHeader();

    void OnExecute();
    void OnUpgradeWait(Ref<WeaponCustomSnsSetting> result, Handle<SceneObject> tapScreen);
    void OnUpgradeFinish(bool isSuccess);
    void OnUpgradeTapScreen();
    void OnDismantleExec();
    void OnUpdateMaterial(int64_t gold, int64_t blue, int64_t green, int64_t red);
    void OnCloseTab();
    void ReturnToMenu();
    void OnTapWeaponInfoTransScene(Way way);
    void Translate(Way way);

    void SetUpCaptureButton();
    void SetCaptured(bool isCaptured);
    SnsContents::Data TellResult() const;
    Routine ShareResult();

    void OnOpenCommonMenu();
    void OnCloseCommonMenu();

    Handle<Engine::Canvas> _canvas;
    Handle<SceneObject> _headerRoot, _nullTop; // the menu of tabs
    std::array<Handle<AppButton>, TabCount> _tabButtons;
    std::array<Handle<SceneObject>, TabCount> _tabRoots;
    Handle<AppButton> _buttonDismantle;
    Handle<Label> _titleText;
    std::array<Material, 5> _materials; // coppers, then scrap: blue, green, red, yellow
    Handle<CommonNavigateCharacter> _weaponCustomCharacter;
    Handle<ClipPlayer> _menuAnimation; // "Default", "Loop" and "Out"
    Handle<CommonMenuObject> _commonMenu;
    Handle<CaptureScreenButton> _captureScreenButton; // while a result is seen
    Ref<WeaponCustomSnsSetting> _snsResult; // the last one that could be shown to others
    Handle<SceneObject> _snsTapScreenObject; // what asks for a tap on it

    StateMachine<State> _stateMachine{State::Init};
    State _nextState = State::Idle; // after the side menu
    Tab _tab = Tab::None;
    std::array<Handle<WorkshopTab>, TabCount> _tabs; // from the first time that the player goes there
    std::array<int64_t, 5> _added{}; // what marked things would bring
    Ref<WeaponData> _forceCustomWeaponData; // for the first tab
    bool _isTutorial = false; // the next upgrade is the lesson
    bool _isLed = false; // the player is led through an upgrade
    bool _isExecute = false; // whoever opened the workshop has something new to show
};

} // namespace App
