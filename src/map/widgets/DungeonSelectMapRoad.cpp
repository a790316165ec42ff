/*
 * Lays a road between two points as one stretched, turned strip.
 */
#include "map/widgets/DungeonSelectMapRoad.hpp"

#include "engine/ComponentClass.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(DungeonSelectMapRoad)

void DungeonSelectMapRoad::Initialize(Vector2 from, Vector2 to, float rate)
{
    SetRoadTfm(from, to);
    SetCompRate(rate);
}

void DungeonSelectMapRoad::SetRoadTfm(Vector2 from, Vector2 to)
{
    constexpr float DegreesInRadian = 57.29578f;
    const Vector2 way = to - from;
    const float length = std::hypot(way.X, way.Y);
    GetRect()->AnchoredPosition = from;
    GetRect()->SetWidth(length);
    // atan2 gives radians, the transform takes degrees. From (0, 0) to (30, 40) the length is 50
    // and the angle about 53.13.
    GetTransform()->SetLocalEulerAngles({0, 0, std::atan2(way.Y, way.X) * DegreesInRadian});
    // Repeats follow the length: 50 with a _holesLength of 10 gives 5.
    _holes->SetTiling({length / _holesLength, 1});
}

} // namespace App
