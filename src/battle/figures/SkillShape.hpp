#pragma once
#include "core/App.hpp"
#include "engine/Maths.hpp"
#include "records/master/skill_names.hpp"

#include <optional>
#include <string_view>
#include <vector>

namespace App
{

// The ground that a skill covers, in metres from its user, who looks along z.
struct SkillShape
{
    enum class Kind
    {
        All, // everybody, wherever the user stands
        Circle,
        Cross,
        Fan,
        Line,
        Sweep, // wide and short
        Square
    };

    Kind Form{};
    int32_t Expansion = 0; // half metres that it is larger than the least
    int32_t Offset = 0; // half metres ahead

    Vector2 Size() const; // across, and along
    bool IsRoundUser() const { return Form == Kind::Circle && Offset == 0; }
    float CentreZ() const;
    float LimitZ() const; // its far end
    float TargetZ() const; // where the user would have the target
    bool Contains(Vector3 place, float radius) const; // touches somebody so wide
    std::vector<Vector3> Outline() const; // anticlockwise
    bool operator==(const SkillShape&) const = default;
};

// Of a row of MstSkillShape; none for an unknown path.
std::optional<SkillShape::Kind> GetShapeKind(std::string_view path);
std::optional<SkillShape> GetSkillShape(const MstSkillRecord* skill, int32_t expansion); // none without an area

} // namespace App
