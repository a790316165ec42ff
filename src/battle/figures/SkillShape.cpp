/*
 * Works out the ground a skill covers, in the user's own space with the user at the origin. Size
 * and CentreZ turn the two counts of half metres into metres, and Contains, LimitZ and Outline
 * build on them, so a change there moves what is hit and what is drawn alike. GetSkillShape makes
 * such a shape from a skill's record.
 */
#include "battle/figures/SkillShape.hpp"

#include "battle/world/BattleField.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/Lookups.hpp"
#include "records/master/skill.hpp"

#include <algorithm>
#include <map>

namespace App
{

namespace
{

constexpr float Step = 0.5f;
constexpr float BeyondFan = 0.16f; // a fan's arc reaches further than its sides, by this share
constexpr float Inside = 0.5f; // from the far end to the target

} // namespace

Vector2 SkillShape::Size() const
{
    // Expansion 4 gives a side of 3 m; a Line is then 1.25 m wide and 3 m long, a Sweep 3 m wide
    // and 1.5 m long.
    const float level = float(Expansion), side = level * Step + 1;
    switch (Form)
    {
    case Kind::All: return {50, 50};
    case Kind::Line: return {level / 16 + 1, side};
    case Kind::Sweep: return {side, level / 8 + 1};
    default: return {side, side};
    }
}

float SkillShape::CentreZ() const
{
    const float start = float(Offset) * Step;
    const bool isAhead = Form == Kind::Fan || Form == Kind::Line || Form == Kind::Square;
    // Shapes ahead begin at the offset, the others have their middle there: with Expansion 4 and
    // Offset 2 a Square runs from 1 m to 4 m, while a Circle has its centre at 1 m.
    return isAhead ? start + Size().Y / 2 : start;
}

// For a fan, 0.66 of its length from the centre is 1.16 from its tip, the radius that Contains and
// Outline use.
float SkillShape::LimitZ() const { return CentreZ() + Size().Y * (Form == Kind::Fan ? 0.5f + BeyondFan : 0.5f); }

float SkillShape::TargetZ() const
{
    if (Form == Kind::All || Form == Kind::Cross || (Form == Kind::Circle && Offset != 0))
        return CentreZ();
    return LimitZ() - Inside;
}

bool SkillShape::Contains(Vector3 place, float radius) const
{
    const Vector2 half = Size() / 2;
    // With a radius of 0.5, somebody 1.9 m aside counts as 1.4, inside a Square whose half is 1.5.
    const float across = std::abs(place.X) - radius, along = std::abs(place.Z - CentreZ()) - radius;
    switch (Form)
    {
    case Kind::All: return true;
    case Kind::Circle: return Vector3(place.X, 0, place.Z - CentreZ()).Length() <= half.X + radius;
    case Kind::Cross: return (across <= half.X && along <= Step) || (across <= Step && along <= half.Y);
    case Kind::Fan:
    {
        const Vector2 way(place.X, place.Z - float(Offset) * Step);
        // Across may equal the way ahead, which makes 45 degrees to either side.
        return way.Length() <= Size().Y * (1 + BeyondFan) + radius && across <= way.Y; // a quarter of a circle
    }
    default: return across <= half.X && along <= half.Y;
    }
}

std::vector<Vector3> SkillShape::Outline() const
{
    constexpr int Sides = 32;
    const Vector2 half = Size() / 2;
    const float centre = CentreZ();
    std::vector<Vector3> outline;
    switch (Form)
    {
    case Kind::All:
    case Kind::Circle:
        for (int i = 0; i < Sides; ++i)
        {
            const float turn = 2 * Pi * float(i) / Sides;
            const float radius = std::min(half.X, BattleField::Radius); // there is no ground beyond
            outline.emplace_back(radius * std::cos(turn), 0, centre + radius * std::sin(turn));
        }
        break;
    case Kind::Fan:
        outline.emplace_back(0, 0, float(Offset) * Step);
        // Both ends count, so 33 points run from 45 to 135 degrees after the tip.
        for (int i = 0; i <= Sides; ++i)
        {
            const float turn = Pi / 4 + Pi / 2 * float(i) / Sides, radius = Size().Y * (1 + BeyondFan);
            outline.emplace_back(radius * std::cos(turn), 0, float(Offset) * Step + radius * std::sin(turn));
        }
        break;
    case Kind::Cross:
        for (const Vector2 corner :
            {Vector2(half.X, -Step), {half.X, Step}, {Step, Step}, {Step, half.Y}, {-Step, half.Y}, {-Step, Step},
                {-half.X, Step}, {-half.X, -Step}, {-Step, -Step}, {-Step, -half.Y}, {Step, -half.Y}, {Step, -Step}})
            outline.emplace_back(corner.X, 0, centre + corner.Y);
        break;
    default:
        for (const Vector2 corner : {half, Vector2(-half.X, half.Y), -half, Vector2(half.X, -half.Y)})
            outline.emplace_back(corner.X, 0, centre + corner.Y);
    }
    return outline;
}

std::optional<SkillShape::Kind> GetShapeKind(std::string_view path)
{
    using enum SkillShape::Kind;
    static const std::map<std::string_view, SkillShape::Kind> Kinds{{"All", All}, {"Field", All}, {"Circle", Circle},
        {"Cross", Cross}, {"Fan", Fan}, {"Line", Line}, {"Sweep", Sweep}, {"Square", Square}};
    const auto kind = Kinds.find(path);
    return kind == Kinds.end() ? std::nullopt : std::optional(kind->second);
}

std::optional<SkillShape> GetSkillShape(const MstSkillRecord* skill, int32_t expansion)
{
    // No skill, no row and an unknown path all end in an empty result.
    const auto row = skill ? GetShapeId(skill, Master()) : nullptr;
    const auto kind = row ? GetShapeKind(row->Path) : std::nullopt;
    return kind ? std::optional(SkillShape{*kind, expansion, int32_t(skill->PositionOffset)}) : std::nullopt;
}

} // namespace App
