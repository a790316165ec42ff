#pragma once
#include "art/living/CommonNavigateCharacter.hpp"
#include "core/StateMachine.hpp"
#include "dialogs/Screen.hpp"
#include "engine/ui/Canvas.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"

namespace App
{

// What a result on the screen came from, for a player who shares a picture of it. A tab fills in its own kind alone.
struct WeaponCustomSnsSetting
{
    Ref<const MstWeaponUpgradeRecipeRecord> UpgradeRecipe;
    Ref<const MstMagicStoneGenerateRecipeRecord> MagicStoneGenerateRecipe;
    List<Ref<ItemModel>> GenerateMagicStones;
    Ref<const MstMagicStoneRecycleRecipeRecord> MagicStoneRecycleRecipe;
    Ref<ItemModel> RecycleMstMagicStone, RecycleMstMagicStoneMaterial;
};

// A tab of the workshop. The workshop makes it when the player first goes there, sets the callbacks, and calls
// Initialize every time. While the tab is shown, the back key is its own.
class WorkshopTab : public Screen
{
public:
    struct Setting
    {
        Handle<SceneObject> Parent; // the workshop itself; whatever waits for a tap over all of it stands there
        Handle<Canvas> RootCanvas; // windows open in its place
        Handle<CommonNavigateCharacter> WeaponCustomCharacter;
        Ref<WeaponData> CurrentWeapon; // to begin with; none: as it was left
        bool IsTutorial = false;
    };

    // A tab calls what it has to tell; the workshop knows which one is up.
    Callback<void()> OnExecute; // a command begins
    Callback<void(Ref<WeaponCustomSnsSetting>, Handle<SceneObject> tapScreen)> OnUpgradeWait; // the result is shown
    Callback<void()> OnUpgradeTapScreen; // and was tapped away
    Callback<void(bool isSuccess)> OnUpgrade;
    Callback<void()> OnDismantle;
    Callback<void(int64_t gold, int64_t blue, int64_t green, int64_t red)> OnUpdateMaterial; // what is marked brings it
    Callback<void()> OnUpdateHeader;
    Callback<void()> OnClose;
    Callback<void(Way)> OnTapWeaponInfoTransScene;

    virtual void Initialize(const Setting& setting) = 0;
    void OnTapBack() override = 0; // a step back inside the tab, or out of it

    virtual bool IsExecute() const { return false; } // from the command until its result is tapped away
    virtual bool IsShowInfo() const { return false; } // the window about a weapon
    virtual bool IsShowAnyDialog() const = 0; // also the one for sorting
    virtual bool IsTransDungeonSelect() const { return false; } // it leaves for a dungeon that has the weapon

    // The side menu opens over the tab, which waits and then goes on from where it was.
    virtual void SetCommonMenu() = 0;
    virtual bool IsStateCommonMenu() const = 0;
    virtual void BackState() = 0;

protected:
    // Out of the tab: to the workshop's menu, or to the screen that opened the workshop over itself.
    void Leave(bool isChanged);

    Routine ChangeLock(Ref<WeaponData> weapon); // a failure is told
    // All about a weapon; with `others` the window leads on to them.
    Routine ShowInformation(Ref<WeaponData> weapon, List<Ref<WeaponData>> others);
    virtual void WhenGearChanged() {} // by one of these

    Setting _setting;
};

// A tab whose states include CommonMenu; the first one is 0.
template <class State>
class WorkshopTabOf : public WorkshopTab
{
public:
    void SetCommonMenu() final { GoAside(State::CommonMenu); }
    bool IsStateCommonMenu() const final { return _stateMachine.IsState(State::CommonMenu); }
    void BackState() final { _stateMachine.Next(_backState); }

protected:
    void EachFrame() override
    {
        Screen::EachFrame();
        _stateMachine.Update();
    }
    void GoAside(State state) // until BackState
    {
        _backState = _stateMachine.Current();
        _stateMachine.Next(state);
    }
    // The same for as long as the task takes: a dialog, a window, the lock.
    //   DoAside(State::LockTargetWeapon, {this, [this, weapon] { return ChangeLock(weapon); }});
    void DoAside(State state, Callback<Routine()> task)
    {
        if (!IsIdle())
            return;
        Do({this, [this, task] { return RunAside(task); }});
        GoAside(state);
    }

    StateMachine<State> _stateMachine{State{}};
    State _backState{};

private:
    Routine RunAside(Callback<Routine()> task)
    {
        co_yield task();
        BackState();
    }
};

} // namespace App
