#pragma once
#include <algorithm>
#include <cstdint>

namespace Shared
{

// How far someone has come on the way to the next level.
struct CalcLvData
{
    int32_t Lv = 0;
    int32_t MaxLv = 0;
    int64_t DispExp = 0; // gathered on this level
    int64_t NextExp = 0; // needed on this level
    int64_t RequestAddExp = 0; // to be added
    int64_t RealAddExp = 0; // what the last addition took up

    bool IsLvMax() const { return Lv >= MaxLv; }
    float GetExpGauge() const { return NextExp < 1 ? 1.0f : std::clamp(float(DispExp) / float(NextExp), 0.0f, 1.0f); }
};

} // namespace Shared
