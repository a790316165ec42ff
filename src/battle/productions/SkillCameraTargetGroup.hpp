#pragma once
#include "battle/figures/EntityActor.hpp"
#include "engine/camera/TargetGroup.hpp"

namespace App
{

// Lets a camera look at whoever uses a skill and everybody whom it hits.
class SkillCameraTargetGroup final : public Component
{
public:
    void SetOwner(const EntityActor& owner);
    void SetTargets(const std::vector<EntityActor*>& hitActors); // in the place of the last ones

private:
    void WhenCreated() override { _group = Get<TargetGroup>(); }

    Handle<TargetGroup> _group;
    Handle<SceneObject> _owner;
};

} // namespace App
