/*
 * Keeps an escape's clock and moves the pursuing line through the steps of its map. Frame by frame
 * the line advances by speed, and a step ends when its movement stops. After a fight, step and
 * position are worked out afresh from the play time, so AddTime has to come before
 * UpdateCurrentEscapeLine.
 */
#include "dungeon/escape/EscapeRace.hpp"

#include <algorithm>
#include <utility>

namespace App
{

void EscapeRace::Begin(Ref<const EscapeSettingData> map)
{
    *this = {};
    _map = std::move(map);
    if (_map)
        _currentEscapeLine = float(_map->StartLine);
}

// ---- the clock

void EscapeRace::CalcEscapeTime(float seconds) // the frame in which it is let go still counts as held
{
    if (_itemStopTime > 0)
        _itemStopTime = std::max(_itemStopTime - seconds, 0.0f);
    else
        _playTime += seconds;
}

void EscapeRace::AddTime(float seconds)
{
    // Held time is used up first: with 5 seconds held, a fight of 8 adds 3 to the play time.
    const float held = std::min(_itemStopTime, seconds);
    _itemStopTime -= held;
    _playTime += seconds - held;
}

// ---- the line

int32_t EscapeRace::GetGoalLine() const
{
    return _map && _currentTimeSettingIndex < _map->LineDataList.size()
        ? _map->LineDataList[_currentTimeSettingIndex].GoalLine
        : 0;
}

// Needs a map; both callers check for it first.
bool EscapeRace::IsEscapeLineMove() const
{
    return _currentTimeSettingIndex < _map->LineDataList.size()
        && _playTime >= float(_map->LineDataList[_currentTimeSettingIndex].StartTime)
        && _currentEscapeLine < float(GetGoalLine());
}

// In cells a second: from goal 10 to goal 30 in 20 seconds gives 1. The index must be that of an
// existing step, which IsEscapeLineMove makes sure of.
float EscapeRace::GetSpeed() const
{
    return float(GetGoalLine() - _map->GetPreviousGoal(_currentTimeSettingIndex))
        / float(_map->LineDataList[_currentTimeSettingIndex].MoveTime);
}

void EscapeRace::UpdateEscapeLine(float seconds)
{
    if (!_map)
        return;
    const bool isMoving = IsEscapeLineMove();
    // Only the change from moving to resting ends a step; a line that still waits for its start
    // time keeps its index.
    if (std::exchange(_isLineMoving, isMoving) && !isMoving)
        ++_currentTimeSettingIndex;
    if (IsEscapeLineMove())
        _currentEscapeLine = std::min(_currentEscapeLine + seconds * GetSpeed(), float(GetGoalLine()));
    else
        _currentEscapeLine = float(_map->GetPreviousGoal(_currentTimeSettingIndex));
}

void EscapeRace::UpdateCurrentEscapeLine()
{
    if (!_map)
        return;
    _currentTimeSettingIndex = _map->FindStep(_playTime, _currentTimeSettingIndex);
    // The move check compares this position with the goal, so it must be set before the check. If
    // a step began at 100 from cell 10 with speed 0.5, a play time of 110 gives 15.
    _currentEscapeLine = float(_map->GetPreviousGoal(_currentTimeSettingIndex));
    _isLineMoving = IsEscapeLineMove();
    if (_isLineMoving)
        _currentEscapeLine += (_playTime - float(_map->LineDataList[_currentTimeSettingIndex].StartTime)) * GetSpeed();
}

} // namespace App
