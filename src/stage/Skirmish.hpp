#pragma once
#include "core/App.hpp"
#include "engine/camera/CameraRig.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/space/ParticleSystem.hpp"

namespace App
{

// How a fight uses what stands in space: a blow again and again; its `Hit` event throws paper, hurts the foe and shakes
// the camera.
class Skirmish final : public Component
{
private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void Hit(const ClipEvent& event);
    Routine Fight();

    Handle<ClipPlayer> _fighter, _foe;
    Handle<ParticleSystem> _sparks;
    Handle<CameraRig> _rig;
    float _pause = 1;
};

} // namespace App
