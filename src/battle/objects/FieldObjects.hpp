// Things that skills break, and one that lies there to be taken.
#pragma once
#include "battle/objects/ObjectActor.hpp"

namespace App
{

// One battle point for the first of the player's side who comes along.
class BpObject final : public ObjectActor
{
    void OnEnter(EntityActor& entity) override;
};

// What only the player's side may break.
class BreakableObject : public ObjectActor
{
public:
    bool IsValidTarget(const CombatantView& attacker, MstSkillTargetEnum target) const final
    {
        return attacker.Group() == ActorGroup::Player
            && (target == MstSkillTargetEnum::OtherSide || target == MstSkillTargetEnum::All);
    }

protected:
    void OnStart() final;
};

// Gives battle points whenever it is hit, three times.
class BpProviderObject final : public BreakableObject
{
public:
    void WhenAttacked(AttackData& attack) override;

private:
    Routine Break();
};

// Is knocked away, and hurts everybody around the place where it comes down.
class BlowBombObject final : public BreakableObject
{
public:
    void WhenAttacked(AttackData& attack) override;

private:
    void Bind(SceneFields& fields) override;
    Routine Fly(Vector3 way);
    void Burst();

    int32_t _damage = 5; // per cent of the most hit points
    float _blastRadius = 5;
    bool _isHit = false;
};

// A part of a large foe: whatever hits it hits the foe.
class LinkObject final : public ObjectActor
{
public:
    void SetOwner(CharacterActor* owner);
    CharacterActor* Owner() const { return _owner; }
    bool IsValidTarget(const CombatantView& attacker, MstSkillTargetEnum target) const override;
    void WhenAttacked(AttackData& attack) override;

private:
    void OnStart() override;

    Handle<CharacterActor> _owner;
};

} // namespace App
