#pragma once
#include "battle/flow/BattleSettings.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How long an escape has lasted, on the field and in its fights. Doors and rocks go by it, also where the player
// doesn't see it yet: events/EscapeClock.json
class DungeonEscapeClock final : public QelComponent
{
public:
    void SetUp(bool isDispTime); // whoever has never come through sees no time
    void SetTime(float time); // seconds
    float GetTime() const { return _dispTime; }
    void SetStopTime(float stopTime) { _stopTime = stopTime; }
    bool IsStop() const { return _stopTime > 0; }

private:
    void Bind(SceneFields& fields) override;
    void WhenEnabled() override;
    void EachFrame() override;
    void UpdateArrow();
    void UpdateStopMark();

    Handle<SceneObject> _clockRoot;
    Handle<Label> _timeText;
    Handle<CanvasGroup> _timeStopCanvasGroup; // of the stop mark
    Handle<ClipPlayer> _stopAnimation; // "Default", "Loop", "Out"
    Handle<ClipPlayer> _arrowAnimation; // how fast a fight runs: "Default", "3"

    float _dispTime = 0, _stopTime = 0; // seconds
    float _preFrameTime = 0;
    int _sameCount = 0; // frames in which it has stood still
    BattleSettings::BattleSpeed _currentBattleSpeed{};
};

} // namespace App
