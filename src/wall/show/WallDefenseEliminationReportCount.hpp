#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// The level that everybody together has driven off, of how many.
class WallDefenseEliminationReportCount final : public QelComponent
{
public:
    void Initialize(int64_t currentLevel, int64_t maxLevel);
    Routine PlayUpAnimation();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation, _current, _max)); }

    Handle<ClipPlayer> _animation; // "Default", "Up"
    Handle<Label> _current, _max;
};

} // namespace App
