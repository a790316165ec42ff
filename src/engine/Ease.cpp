#include "engine/Ease.hpp"

#include "engine/Maths.hpp"

#include <algorithm>

namespace Engine
{

namespace
{

// Each shape stands here as its In form: slow at first.
float Shape(int shape, float t)
{
    switch (shape)
    {
    case 0: return 1 - std::cos(t * Pi / 2);
    case 1: return t * t;
    case 2: return t * t * t;
    case 3: return t * t * t * t;
    case 4: return t * t * t * t * t;
    case 5: return t <= 0 ? 0 : std::exp2(10 * (t - 1));
    default: return t * t * (2.70158f * t - 1.70158f);
    }
}

} // namespace

float Apply(Ease ease, float time)
{
    const float t = std::clamp(time, 0.0f, 1.0f);
    if (ease == Ease::Linear || t == 0 || t == 1)
        return t;
    const int shape = (int(ease) - 1) / 3;
    switch ((int(ease) - 1) % 3)
    {
    case 0: return Shape(shape, t);
    case 1: return 1 - Shape(shape, 1 - t);
    default: return t < 0.5f ? Shape(shape, t * 2) / 2 : 1 - Shape(shape, 2 - t * 2) / 2;
    }
}

} // namespace Engine
