#pragma once
#include "art/actor/ScreenJoystickInput.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ground/Collider.hpp"
#include "engine/space/ParticleSystem.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How hands steer a figure: the stick or the arrow keys move it, a tap on a foe aims at it, a button strikes.
class Practice final : public Component
{
private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void EachFrame() override;
    void OnTouch(Collider* other);
    void OnTap(Vector2 pixel);
    void OnTapStrike();
    void Hit(const ClipEvent& event);

    Handle<ScreenJoystickInput> _stick;
    Handle<NavigationAgent> _figure;
    Handle<ParticleSystem> _sparks;
    Handle<Label> _reached; // what the figure came to
    Handle<SceneObject> _struck;
    Handle<SceneObject> _foe; // that it aims at
    ActorController _controller;
};

} // namespace App
