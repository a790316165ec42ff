#pragma once
#include "assets/BatchLoader.hpp"
#include "dungeon/core/FieldBase.hpp"

namespace App
{

class DungeonEscapeAreaObject;
class DungeonHalfwayPointObject;

// What an escape shows: the line that closes in, the clock, its banners. On other maps nothing of it happens.
class FieldEscape : public virtual FieldBase
{
public:
    bool IsDungeonEscape() const;

    void LoadEscapeAreaModel(BatchLoader& batchLoader) const;
    void SetupEscapeAreaModel(const BatchLoader& batchLoader);
    void SetEscapeAreaPos(Vector3 position, int32_t goalLine);
    Vector2 GetPlayerMapPos() const; // before the crew has come, where it will stand
    int32_t NextGoalLine() const { return _nextGoalLine; }
    DungeonEscapeAreaObject* EscapeArea() const { return _dungeonEscapeAreaObject; }

    std::string GetEscapeMessageColorTag(const std::string& name) const; // empty for white
    void SetupEscapeTime(int64_t eventId, int64_t dungeonId);
    void SetupEscapeInfo();
    void UpdateDispEscapeTime(float seconds);
    void UpdateDispEscapeStopTime(float seconds);
    void SetDispEscapeMessage(bool isShown);
    void SetDisplayAlert(bool isShown);
    float GetEscapeTime() const; // seconds; 0 without a clock
    Routine PlayEscapeStartAnimation();
    Routine PlayEscapeEndAnimation();
    void HideEscapeAlertAnimation();
    void StopEscapeLoopSe();
    Ref<const Template> GetEscapePause() const { return _eventPrefabs.EscapePauseWindowPrefab; }
    void SetHalfwayPoint(const Callback<void(DungeonHalfwayPointObject*)>& onTouch);
    void RequestConnectAnimation();
    void SetupEscapeBuff(int64_t eventId, int64_t dungeonId);
    void SetupEscapeCaptureScreenButton(
        int64_t escapeId, int64_t dungeonId, int64_t remainBattleNum, const Ref<ClientPartyData>& partyData);

private:
    Handle<DungeonEscapeAreaObject> _dungeonEscapeAreaObject;
    int32_t _nextGoalLine = 0;
};

} // namespace App
