#pragma once

namespace Engine
{

// How a motion starts and ends.
enum class Ease
{
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InBack, // the last three pass their aim and come back
    OutBack,
    InOutBack
};

// Of a time from 0 to 1; those outside count as the nearest of them.
float Apply(Ease ease, float time);

} // namespace Engine
