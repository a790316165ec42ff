#pragma once
#include "dialogs/Dialog.hpp"
#include "engine/Reply.hpp"
#include "workshop/stones/MagicStoneCutIn.hpp"
#include "workshop/WorkshopTab.hpp"

namespace App
{

enum class MagicStoneMakingState
{
    Init,
    Wait, // until the player may choose
    Idle,
    ShowDialog,
    Execute,
    Result, // until the panel's button is pressed
    CommonMenu
};

// Base of the tabs that make stones: out of materials, and out of other stones.
class MagicStoneMaking : public WorkshopTabOf<MagicStoneMakingState>
{
public:
    void Initialize(const Setting& setting) override;
    void OnTapBack() override;
    bool IsExecute() const final
    {
        return _stateMachine.IsState(State::Execute) || _stateMachine.IsState(State::Result);
    }
    bool IsShowAnyDialog() const override { return _stateMachine.IsState(State::ShowDialog); }

protected:
    using State = MagicStoneMakingState;
    using Items = List<Ref<ItemModel>>;

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    virtual Routine Begin() = 0; // shows everything anew
    virtual Routine Make() = 0; // asks, and makes them if the player agrees
    bool CanChoose() const { return IsIdle() && _stateMachine.IsState(State::Idle); }
    void ShowDialog(const Ref<Dialog::Setting>& dialog);

    // A question of the execute button; true for Yes.
    Reply<bool> Ask(Ref<Dialog::Setting> question);
    // The work, and what came of it until the player taps it away; or why nothing did.
    Routine ShowResult(int32_t code, Items items, Ref<WeaponCustomSnsSetting> share);
    virtual Routine LeaveChoice(); // before the work begins; whoever works here steps aside
    virtual void WhenShown(const Items& /* items */) {}
    virtual Routine LetLook(Ref<WeaponCustomSnsSetting> share); // at the result; its panel has a button that ends it

    Handle<AppButton> _execButton;
    Handle<MagicStoneCutIn> _cutIn;

private:
    Routine UpdateWait();

    Handle<SceneObject> _nullChoice; // all that the player chooses from
    Handle<ClipPlayer> _cutInUpgrade; // the work: "Default"
    bool _isExecute = false; // something was made since the tab is there
};

} // namespace App
