#pragma once
#include "core/App.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Ties a looping clip of the player on its object to the real clock: all marks that blink do so together.
class SyncTweenAnimation final : public Component
{
private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;

    std::string _clip;
};

} // namespace App
