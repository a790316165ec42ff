#pragma once
#include "art/actor/ScreenJoystickInput.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ground/Collider.hpp"

namespace App
{

// How a crew walks over a map: the stick steers the first one, each of the others finds a way to the one before.
class Stroll final : public Component
{
private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override { _stick->AddController(&_controller); }
    void EachFrame() override;
    void OnTouch(Collider* other); // a thing on the way

    Handle<ScreenJoystickInput> _stick;
    Handle<NavigationAgent> _leader;
    std::vector<Handle<NavigationAgent>> _followers;
    Handle<SceneObject> _hint;
    ActorController _controller;
};

} // namespace App
