#pragma once
#include "data/rules/common/FixedValueInt64.hpp"
#include "dungeon/things/DungeonLabelActor.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

class DungeonBlockStatusIcon;

// A rock that falls into the way of whoever is too late.
class DungeonBlockObject final : public DungeonLabelActor
{
public:
    enum class StatusEnum : int32_t
    {
        Open,
        Close
    };

    int32_t SymbolNo = 0;
    StatusEnum Status{};
    float TimeCondition = 0; // seconds of the run's clock

    void SetClose(bool execEvent);
    void AddTime(float seconds);
    bool IsOpen() const { return Status == StatusEnum::Open; }
    float GetTime() const { return _time.ToSingle(); }
    Vector3 GetCenter() const;
    Vector3 GetPassBounds() const { return _passSize; }
    void SetUpDispTime(DungeonBlockStatusIcon* icon);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _closeWait, _openWait, _doorClose;
    Vector3 _passCenter, _passSize{3, 3, 1};
    NamedEvent _onEventGUID, _offEventGUID;
    FixedValueInt64 _time;
    Handle<DungeonBlockStatusIcon> _statusIcon;
};

} // namespace App
