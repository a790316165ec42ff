#pragma once
#include "core/QelComponent.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "engine/ui/Label.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// Whether a skill reaches one foe or several.
class AttackAreaIcon final : public QelComponent
{
public:
    void Initialize(AttackArea attackArea); // nothing is shown for any other value

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_colorAttackArea, _textAttackArea)); }

    Handle<QelUIColorExchange> _colorAttackArea;
    Handle<Label> _textAttackArea;
};

} // namespace App
