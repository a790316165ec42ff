#pragma once
#include "core/StateMachine.hpp"
#include "dungeon/figures/IDungeonActorCtrl.hpp"

namespace App
{

// Keeps somebody at a place behind the leader. Those at the back set off later, so that the crew walks as a group.
class DungeonActorFollowCtrl final : public IDungeonActorCtrl
{
public:
    enum class State
    {
        Init,
        Idle,
        Move
    };

    void SetFollowTarget(int32_t offsetIndex, DungeonCharaActor* leader); // none: it stays where it is

    void Init(Handle<DungeonCharaActor> actor) override;
    void Clear() override;
    void Update() override { _stateMachine.Update(); }
    void Pause(bool isPaused) override;
    bool IsPause() const override { return _pause; }
    std::optional<Vector3> Move(Vector3 target, DungeonCharaActor::NavMove how) override;
    void Stop() override;

private:
    Routine UpdateInit();
    Routine UpdateIdle();
    Routine UpdateMove();
    void UpdateFollow();

    StateMachine<State> _stateMachine{State::Init};
    Handle<DungeonCharaActor> _actor, _follow;
    bool _pause = false;

    struct FollowData
    {
        bool Initialized = false; // the first time it is put there
        bool ForceUpdate = false;
        int32_t OffsetIndex = 0;
        Vector3 BasePos; // of the leader, when it was last sent
    };
    FollowData _followData;
};

} // namespace App
