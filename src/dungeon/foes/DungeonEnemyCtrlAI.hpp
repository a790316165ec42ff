#pragma once
#include "core/StateMachine.hpp"
#include "dungeon/figures/IDungeonActorCtrl.hpp"
#include "dungeon/foes/DungeonEnemyAI.hpp"

namespace App
{

// Lets a foe come out, live by its own mind, meet the player, and go.
class DungeonEnemyCtrlAI final : public IDungeonActorCtrl
{
public:
    enum class State
    {
        Init,
        Hide,
        Execute,
        Escape
    };

    void Init(Handle<DungeonCharaActor> actor) override;
    void Clear() override;
    void Update() override { _stateMachine.Update(); }
    void Pause(bool isPaused) override;
    bool IsPause() const override { return _pause; }

    void SetIgnorePlayer(bool isIgnored) override;
    bool IsChase(const DungeonPlayerActor* player) const override { return _ai && _ai->IsChase(player); }
    void RequestLink(DungeonEnemyActor* caller, int64_t speciesId, float distance, DungeonPlayerActor* player) override;
    void RequestUnlink(DungeonEnemyActor* caller) override; // whoever called, for none
    DungeonEnemyActor* GetCallerActor() const override { return _link; }

    void ReleaseHide() { _releaseHide = true; } // somebody has called it out
    bool IsReleaseHide() const { return _releaseHide; }
    DungeonEnemyActor* GetEnemyActor() const { return _enemy; }

private:
    Routine UpdateInit();
    Routine UpdateHide();
    Routine UpdateExecute();
    Routine UpdateEscape();
    void CreateAI();
    bool IsAwake() const;
    bool IsEnableLink(
        const DungeonEnemyActor& caller, int64_t speciesId, float distance, const DungeonPlayerActor* player) const;
    void FinishLinkEnemy();

    StateMachine<State> _stateMachine{State::Init};
    bool _pause = false;
    Handle<DungeonEnemyActor> _enemy;
    Handle<DungeonEnemyActor> _link; // whose call it has answered; itself, when it has called
    std::unique_ptr<DungeonEnemyAIBase> _ai;
    bool _releaseHide = false;
};

} // namespace App
