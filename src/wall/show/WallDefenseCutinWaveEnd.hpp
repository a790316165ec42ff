#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

class WallDefenseTargetListItem;

// A wave is over, and the wall stands: wall/CutinWaveEnd.json
class WallDefenseCutinWaveEnd final : public QelComponent
{
public:
    void Initialize(const std::string& waveNumStr, int64_t attackedApostleCount);
    Routine Play();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<ClipPlayer> _simpleAnimation; // "Default"
    Handle<Label> _titleText, _titleTextEff; // the second one shines through the first
    Handle<Label> _killNumText;
    Handle<WallDefenseTargetListItem> _targetListItem;
};

} // namespace App
