#pragma once
#include "dungeon/minimap/DungeonMiniMapIcon.hpp"

#include <array>

namespace App
{

// Where the player has come past lately: a point every few metres, the oldest of which makes room for the next.
struct PassPointDataList
{
    static constexpr size_t MaxNum = 10;
    static constexpr float PassInterval = 5; // metres

    struct PassPointData
    {
        int64_t Number = 0; // of the points so far; 0 for none
        Vector3 Position;
        Handle<DungeonMiniMapIcon> MapIcon;
    };
    std::array<PassPointData, MaxNum> Datas;
    int64_t LatestDataNumber = 0;
    Vector3 LatestPos;

    void Pass(Vector3 playerPos)
    {
        if ((playerPos - LatestPos).Length() <= PassInterval)
            return;
        LatestPos = playerPos;
        PassPointData& next = Datas[size_t(LatestDataNumber) % MaxNum];
        next.Number = ++LatestDataNumber;
        next.Position = playerPos;
    }
    float GetAlpha(const PassPointData& point) const // the latest one is opaque
    {
        return point.Number > 0 ? 1 - float(LatestDataNumber - point.Number) / MaxNum : 0;
    }
};

} // namespace App
