#pragma once
#include "core/actor/Actor.hpp"
#include "engine/camera/VirtualCamera.hpp"

namespace App
{

// Draws the virtual camera on its object nearer to a fighter of the party whose foe goes down.
class FovController final : public Component
{
public:
    float FoVAttenRate = 3; // the share of its way that the angle makes in a second
    float FoV = 50, DefeatFoV = 35;

    void SetCharacter(Actor* characterActor) { _character = characterActor; }

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(FoVAttenRate, FoV, DefeatFoV)); }
    void WhenStarted() override { _camera = Get<VirtualCamera>(); }
    void EachFrame() override;

    Handle<VirtualCamera> _camera;
    Handle<Actor> _character;
};

} // namespace App
