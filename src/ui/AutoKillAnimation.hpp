#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Plays "Default" once and takes its object away.
class AutoKillAnimation final : public QelComponent
{
public:
    Routine PlayAnimation(); // without a clip player nothing happens

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;

    bool _isAutoPlay = true; // else whoever made it says when
    Handle<ClipPlayer> _clipPlayer;
};

} // namespace App
