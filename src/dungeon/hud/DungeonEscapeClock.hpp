#pragma once
#include "core/QelComponent.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How long an escape has lasted. Doors and rocks go by it, also where the player doesn't see it yet.
class DungeonEscapeClock final : public QelComponent
{
public:
    struct Setting
    {
        bool IsDispTime = false;
        Handle<App::DungeonMap> DungeonMap;
    };

    void SetUp(const Setting& setting);
    void SetTime(float time); // seconds
    float GetTime() const { return _dispTime; }
    void SetStopTime(float stopTime);
    bool IsStop() const { return _stopTime > 0; }

private:
    void Bind(SceneFields& fields) override;
    bool IsValid() const { return _dungeonMap && _dungeonMap->IsDungeonEscape(); }

    Handle<SceneObject> _clockRoot;
    Handle<Label> _timeText;
    Handle<DungeonMap> _dungeonMap;
    float _dispTime = 0, _stopTime = 0;
};

} // namespace App
