#pragma once
#include "core/QelComponent.hpp"

namespace App
{

class DungeonEscapeClock;
class DungeonEscapeTime;

// The clock and the line of an escape go on in its fights. In any other fight nothing of it is seen.
class BattleEscapeInfo final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void Initialize();

    Handle<DungeonEscapeTime> _escapeTime;
    Handle<DungeonEscapeClock> _escapeClock;
    bool _isEscape = false;
};

} // namespace App
