#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Whoever walks from place to place on the story map.
class DungeonSelectMapCursor final : public QelComponent
{
public:
    void SetCursorPos(float x, float y);
    void SetDirection(bool right);
    Routine MoveCursor(float x, float y);

private:
    static constexpr float Duration = 1.5f; // seconds

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation)); }

    Handle<ClipPlayer> _animation; // "Idle", "Walk"
};

} // namespace App
