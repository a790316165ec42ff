#pragma once
#include "dungeon/run/DungeonSystem.hpp"

namespace App
{

class DungeonHalfwayPointObject;

// A run from the tide: a clock goes with it, and a line closes in on the crew. What the line does to whoever it
// reaches, and how such a run is reported, comes with the event.
class DungeonSystemEscape final : public DungeonSystem
{
public:
    float GetPlayTime() const { return _playTime; } // seconds

private:
    void OnAwake() override;
    void SetupDungeonStart() override;
    Routine UpdatePlayStart() override;
    Routine UpdateResult() override;
    void UpdateEscape(); // once a frame
    void UpdateEscapeLine();
    bool IsEscapeLineMove() const;
    float PreviousGoal() const;
    void OnTouchHalfwayPoint(DungeonHalfwayPointObject* point);

    float _playTime = 0;
    float _currentEscapeLine = 0; // in cells of the map
    size_t _currentTimeSettingIndex = 0; // of the line's steps; their number once all are done
    bool _isLineMoving = false;
};

} // namespace App
