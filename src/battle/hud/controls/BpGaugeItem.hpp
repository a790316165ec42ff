#pragma once
#include "battle/rules/status/EntityStatus.hpp"
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// A single Beat of a gauge: there, about to be spent, or gone.
class BpGaugeItem final : public QelComponent
{
public:
    enum class State
    {
        Wait,
        WaitToOff, // comes in, after those before it
        WaitToOn,
        Off,
        On,
        OffToOn,
        OnToOff
    };
    enum class Type
    {
        None,
        Off,
        On,
        Use
    };

    void Initialize(int index); // its place
    void SetType(Type type, EntityStatus::BpState bpState);

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override { _stateMachine.Update(); }
    void SetOff();
    void SetOn(bool isUse, EntityStatus::BpState bpState);
    void ShowEffects(bool isOn, EntityStatus::BpState bpState) const;
    Routine UpdateWait();
    Routine UpdateWaitToOff() { return ComeIn(State::Off); }
    Routine UpdateWaitToOn() { return ComeIn(State::On); }
    Routine ComeIn(State state);
    Routine UpdateOff();
    Routine UpdateOn();
    Routine UpdateOffToOn();
    Routine UpdateOnToOff();

    Handle<SceneObject> _nullOn;
    Handle<ClipPlayer> _clipPlayer;
    Handle<SceneObject> _nullEffOn, _nullEffOnSp; // it is there, by itself or by an ability
    Handle<SceneObject> _nullEffUse, _nullEffUsed; // it will be spent, and just was
    std::vector<Handle<QelUIColorExchange>> _colorExchangeImage;
    bool _isStatusBar = false; // is there at once
    int _index = 0;
    bool _isUse = false;
    StateMachine<State> _stateMachine{State::Wait};
};

} // namespace App
