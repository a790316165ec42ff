#pragma once
#include "battle/rules/attack/AttackData.hpp"

namespace App
{

// What one element of a skill does to its user, by the rules of what it could do to others.
class SelfEffect
{
public:
    // `elements` are all of the skill, for what they add.
    SelfEffect(EntityStatus& self, const SkillElementData& element, List<SkillElementData> elements)
        : _self(self),
          _element(element),
          _elements(std::move(elements))
    {
    }

    static bool IsByTarget(MstSkillEffectEnum effect); // counts once for each one hit that it is valid for
    void Work() const;

private:
    float Radius() const;
    Vector3 Target() const;
    void Take(AttackData attack) const { _self.ExecAttackData(attack); }
    void Do(MstSkillEffectEnum effect) const;
    void Strengthen(Boost boost) const;
    void Heal() const;
    void AddOverDrive() const;

    EntityStatus& _self;
    const SkillElementData& _element;
    const List<SkillElementData> _elements;
};

} // namespace App
