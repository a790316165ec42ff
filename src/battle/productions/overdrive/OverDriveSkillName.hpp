#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/skill_names.hpp"

namespace App
{

// The skill's name, written large; as often as its shadows and outlines need it.
class OverDriveSkillName final : public Component
{
public:
    void Initialize(const MstSkillRecord* skill);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textName)); }

    std::vector<Handle<Label>> _textName;
};

} // namespace App
