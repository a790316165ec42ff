#pragma once
#include "battle/figures/CharacterActor.hpp"
#include "battle/rules/status/EnemyEntityStatus.hpp"

namespace App
{

class EnemyActor final : public CharacterActor
{
public:
    EnemyActor() : CharacterActor(ActorGroup::Enemy) {}

    EnemyEntityStatus* EnemyStatus() const { return static_cast<EnemyEntityStatus*>(Status.get()); }
    bool IsBoss() const { return Status && Status->IsBoss(); }
    // As the skill's rule says; `update` keeps a target that was drawn.
    void SetAiTarget(const MstSkillRecord* skill, bool update);
    void StartSpawnEffect(float delay) { Run(PlaySpawnEffect(delay)); }
    Routine PlaySpawnEffect(float delay); // out of nowhere; then it is seen

private:
    void OnStart() override;
    SceneObject* CreateModel(SceneObject* parent) override;
    void ChooseTarget(bool update) override { SetAiTarget(CurrentSkillRecord(), update); }
    void UpdateNextAction(); // aims with it already
    EntityActor* FindAiTarget(MstEnemyTargetTypeEnum type, bool update) const; // none keeps the present one
    EntityActor* GetSameTarget(bool update) const; // as the last skill of anybody
};

} // namespace App
