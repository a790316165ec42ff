#pragma once
#include "data/rules/common/FixedValueInt64.hpp"
#include "dungeon/things/DungeonPassObject.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

class DungeonBlockStatusIcon;

// A rock that falls into the way of whoever is too late.
class DungeonBlockObject final : public DungeonPassObject
{
public:
    enum class StatusEnum : int32_t
    {
        Open,
        Close
    };

    StatusEnum Status{};
    float TimeCondition = 0; // seconds of the run's clock

    void SetClose(bool execEvent); // for good; without events it lies there at once
    void AddTime(float seconds);
    bool IsOpen() const { return Status == StatusEnum::Open; }
    float GetTime() const { return _time.ToSingle(); }
    void SetUpDispTime(DungeonBlockStatusIcon* icon); // takes the sign over

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void OnStart() override;
    void WhenDestroyed() override;
    void UpdateOwn();
    void Fall();
    void UpdateSign();

    Handle<SceneObject> _closeWait, _openWait, _doorClose;
    NamedEvent _onEventGUID, _offEventGUID;
    Handle<ClipPlayer> _doorCloseAnim; // while it falls
    FixedValueInt64 _time;
    Handle<DungeonBlockStatusIcon> _statusIcon;
};

} // namespace App
