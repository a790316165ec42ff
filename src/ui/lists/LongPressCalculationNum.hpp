#pragma once
#include <algorithm>
#include <cmath>

namespace App
{

// How much a held button adds in each frame: more with every second that it is held.
class LongPressCalculationNum
{
public:
    void InitCount() { _countTime = 0; } // a press begins
    int GetNum(float deltaTime)
    {
        constexpr float MultipleRate = 0.2f;
        _countTime += deltaTime;
        const float seconds = std::ceil(_countTime);
        return std::max(int(std::ceil(seconds * MultipleRate * seconds)), 1);
    }

private:
    float _countTime = 0; // seconds
};

} // namespace App
