#pragma once
#include "battle/figures/EntityActor.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Something on the field that takes part in the fight without any turns. It says by itself which skills may hit it, and
// knows who stands on it.
class ObjectActor : public EntityActor
{
public:
    ObjectActor() : EntityActor(ActorGroup::Object) {}

    virtual bool IsValidTarget(const CombatantView&, MstSkillTargetEnum) const { return false; }
    bool IsOpenTo(const CombatantView& attacker, MstSkillTargetEnum target) const final
    {
        return IsValidTarget(attacker, target);
    }
    virtual bool IsValid() const { return true; } // else its time is over
    bool IsTouching(const EntityActor& entity) const; // since it came there, alive

protected:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_radius)); }
    void OnStart() override;
    void WhenDestroyed() override;
    virtual void OnEnter(EntityActor&) {}
    virtual void OnExit(EntityActor&) {}
    SceneObject* PlayStatusVfx(MstBattleCharaStatusTypeEnum type, MstStatusAilmentEnum ailment) override;
    void LeaveBehind(SceneObject* effect); // for a moment; whoever looked at this looks there

private:
    void UpdateTouching();
    bool IsUnder(const EntityActor& entity) const;

    float _radius = 0.5f; // metres of ground, before it is scaled
    std::vector<Handle<EntityActor>> _touching;
};

} // namespace App
