#pragma once
#include "battle/figures/EntityActor.hpp"
#include "battle/hud/ClipMark.hpp"

#include <utility>

namespace App
{

// On the ground below whoever the one who acts aims at. It is another one, with clips of its own, while the blow would
// hit them.
class TargetSign final : public ClipMark
{
public:
    void Initialize(EntityActor* entityActor) { _entityActor = entityActor; }

private:
    Routine Stay() override;
    std::string OutClip() override { return std::exchange(_isPlain, false) ? "Out" : "Out02"; }
    bool IsHitSign() const { return _entityActor && _entityActor->IsHitSign(); }

    Handle<EntityActor> _entityActor;
    bool _isPlain = false; // it stays, and the blow wouldn't hit
};

} // namespace App
