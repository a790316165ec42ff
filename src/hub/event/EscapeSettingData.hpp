#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"

#include <cstddef>
#include <vector>

namespace App
{

// The line that follows an escape through its map: step by step it comes closer, and waits in between. Places are cells
// of the map, times seconds of the run's clock. A plan in content/maps lays it out.
struct EscapeSettingData
{
    struct EscapeLineData // from the goal of the one before
    {
        int32_t GoalLine = 0;
        int32_t StartTime = 0, MoveTime = 0;

        int32_t EndTime() const { return StartTime + MoveTime; }
        void Bind(SceneFields& fields) { fields.Bind(NAMED(GoalLine, StartTime, MoveTime)); }
    };

    int32_t StartLine = 0;
    int32_t TimeLimit = 0; // 0: the run lasts as long as it likes, and the line catches nobody
    bool IsVertical = false; // it comes from the north; else from the west
    std::vector<EscapeLineData> LineDataList;

    // How far somebody at that place of the map has come, as seen from the line.
    float GetWay(Vector2 mapPos) const { return IsVertical ? mapPos.Y : mapPos.X; }
    int32_t GetPreviousGoal(size_t step) const;
    size_t FindStep(float time, size_t from = 0) const; // the first that ends later; their number when there is none
    int32_t GetReachTime(float way) const; // when the line comes there; 0 when it never does

    void Bind(SceneFields& fields);
};

} // namespace App
