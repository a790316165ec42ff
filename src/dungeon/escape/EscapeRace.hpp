#pragma once
#include "hub/event/EscapeSettingData.hpp"

namespace App
{

// The clock of an escape, and the line that goes by it. On a map without a line nobody is followed, and nobody loses.
class EscapeRace
{
public:
    void Begin(Ref<const EscapeSettingData> map); // none: nobody escapes there

    // ---- the clock, in seconds

    float GetPlayTime() const { return _playTime; }
    float GetItemStopTime() const { return _itemStopTime; } // for which something still holds it
    void CalcEscapeTime(float seconds); // a frame goes by
    void AddTime(float seconds); // a fight has gone by
    void AddItemStopTime(float seconds) { _itemStopTime += seconds; }
    bool IsEscapeTimeOver() const { return IsLimited() && _playTime > float(_map->TimeLimit); }

    // ---- the line, in cells of the map

    float GetCurrentEscapeLine() const { return _currentEscapeLine; }
    int32_t GetGoalLine() const; // that it is on its way to, or waits for; 0 after the last one
    void UpdateEscapeLine(float seconds); // a frame goes by; the line moves on while something holds the clock
    void UpdateCurrentEscapeLine(); // after a fight: to where the clock says, also back
    bool IsInDeadArea(float way) const { return IsLimited() && _currentEscapeLine > 0 && way < _currentEscapeLine; }
    bool IsDangerArea(float way) const { return float(GetGoalLine()) > way; } // it comes there with this step

private:
    bool IsLimited() const { return _map && _map->TimeLimit > 0; }
    bool IsEscapeLineMove() const;
    float GetSpeed() const; // of this step

    Ref<const EscapeSettingData> _map;
    float _playTime = 0, _itemStopTime = 0;
    float _currentEscapeLine = 0;
    size_t _currentTimeSettingIndex = 0; // of the line's steps; their number once all are done
    bool _isLineMoving = false;
};

} // namespace App
