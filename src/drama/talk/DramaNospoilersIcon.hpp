#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Asks not to spread what is seen.
class DramaNospoilersIcon final : public QelComponent
{
public:
    void PlayIn() { Run(Play("Default")); }
    void PlayInWeak() { Run(Play("In02")); } // it comes unobtrusively
    void PlayLoop(); // it is there at once
    Routine Play(std::string animationName); // and stays

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation)); }

    Handle<ClipPlayer> _animation;
};

} // namespace App
