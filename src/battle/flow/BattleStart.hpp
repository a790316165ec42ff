#pragma once
#include "assets/AssetManager.hpp"
#include "battle/flow/OpeningCutScene.hpp"
#include "core/StateMachine.hpp"

namespace App
{

// Leads from the empty field to the first turn: the opening, enemies who join in, the first strike. Where a scene
// leaves out its templates it happens all the same, and takes no time.
class BattleStart final : public QelComponent
{
public:
    enum class State
    {
        Idle,
        CutScene,
        EnemyLink,
        FirstAttack,
        Rescue,
        Finish
    };

    bool IsFinish() const { return _stateMachine.IsState(State::Finish); }
    Routine Out(); // at the first turn: the opening lets go of the camera
    void Stop(); // at once: nobody else comes, or strikes

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void EachFrame() override { _stateMachine.Update(); }
    void WhenDestroyed() override;

    Routine UpdateCutScene();
    Routine UpdateEnemyLink();
    Routine UpdateFirstAttack();
    Routine UpdateRescue();
    Routine CreateOpeningCutScene(int64_t cutsceneId);
    static void AnnounceSpecialFirstAttack(int64_t styleId);

    Ref<const Template> _cutinEncount, _enemyLink;
    Ref<const Template> _firstAttack, _firstAttack02, _firstAttack03; // usual, out of a run, somebody's own
    Handle<SceneObject> _nullCutinEncount, _nullFirstAttack, _nullEnemyLink;
    Handle<OpeningCutScene> _openingCutScene;
    Ref<LoadState<Template>> _loadState;
    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App
