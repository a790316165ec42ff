#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneObject.hpp"
#include "records/master/skill_names.hpp"

#include <array>

namespace App
{

class EntityStatus;

// How well the chosen skill works on somebody.
class WeakResistIcon final : public QelComponent
{
public:
    enum class Type
    {
        None,
        Weak,
        Resist
    };

    void SetType(Type type, int param); // the rank: above 0 for the weak, below for those who resist
    void SetSkill(const MstSkillRecord* skill, const EntityStatus* attacker, const EntityStatus* target);
    bool IsShown() const { return _nullWeak->IsActiveInTree() || _nullResist->IsActiveInTree(); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { SetType(Type::None, 0); }

    Handle<SceneObject> _nullWeak, _nullResist;
    Handle<SceneObject> _nullUp1, _nullUp2, _nullUp3, _nullDown1, _nullDown2, _nullDown3;
};

} // namespace App
