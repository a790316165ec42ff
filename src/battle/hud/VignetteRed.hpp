#pragma once
#include "battle/figures/EntityActor.hpp"
#include "battle/hud/ClipMark.hpp"

namespace App
{

// A red edge around the screen while somebody of the party acts who is dying.
class VignetteRed final : public ClipMark
{
public:
    void SetEntityActor(EntityActor* entityActor) { _entityActor = entityActor; }

private:
    void WhenCreated() override;
    void EachFrame() override;
    bool IsWanted() const;

    Handle<EntityActor> _entityActor;
};

} // namespace App
