#pragma once
#include "engine/Maths.hpp"

#include <vector>

namespace Engine
{

// How something shakes: from rest to one side, to the other, and in the end to rest again. A Tween leads along it from
// 0 to 1, on a straight line.
class ShakeWay
{
public:
    struct Setting
    {
        Vector3 Strength; // the most to each side
        float Seconds = 1;
        int Vibrato = 10; // swings a second
        float Randomness = 90; // degrees by which they may stray
        bool FadesOut = true;
    };

    ShakeWay() = default;
    explicit ShakeWay(const Setting& setting);

    Vector3 operator()(float share) const;

private:
    std::vector<Vector3> _turns;
};

} // namespace Engine
