/*
 * Fills a camera's target group: SetOwner adds the user, and SetTargets then swaps everybody else.
 */
#include "battle/productions/SkillCameraTargetGroup.hpp"

namespace App
{

HOVRA_COMPONENT(SkillCameraTargetGroup)

void SkillCameraTargetGroup::SetOwner(const EntityActor& owner)
{
    _owner = owner.TargetTransform();
    _group->Members.push_back({_owner});
}

void SkillCameraTargetGroup::SetTargets(const std::vector<EntityActor*>& hitActors)
{
    // The owner is told apart by the stored transform, so SetOwner has to come first.
    std::erase_if(_group->Members, [this](const auto& member) { return member.Target != _owner; });
    for (const EntityActor* actor : hitActors)
        _group->Members.push_back({actor->TargetTransform()});
}

} // namespace App
