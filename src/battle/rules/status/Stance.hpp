#pragma once
#include "base/Ref.hpp"
#include "core/actor/ActorGroup.hpp"
#include "engine/Maths.hpp"
#include "records/master/skill.hpp"

namespace App
{

class CombatantView;
class EntityStatus;

// What rules ask of the field about somebody: where they stand, and what they are about. Whoever moves them there
// answers.
class Stance
{
public:
    virtual ~Stance() = default;

    virtual Vector3 GetPosition() const = 0; // on the ground
    virtual MstBattleDirectionEnum GetDirection(Vector3 place) const = 0; // in which they see it
    virtual const EntityStatus* Target() const = 0; // that they aim at
    virtual const EntityStatus* Nearest() const = 0; // of the other side
    virtual float GetDistanceTo(ActorGroup group) const = 0; // the nearest one of a side
    virtual float GetMoveDistance() const = 0; // in their turn so far
    virtual Ref<const MstSkillRecord> InvokeSkillRecord() const = 0; // under way
    virtual int32_t ContinuousSkill() const = 0; // how often in a row so far
    virtual bool IsSpellComplete() const = 0; // that the skill began with
    virtual Vector3 SkillCentre() const = 0; // of its area
    virtual bool IsOpenTo(const CombatantView& attacker, MstSkillTargetEnum target) const = 0; // for things alone
};

} // namespace App
