#include "battle/figures/CharacterActor.hpp"
#include "battle/world/BattleCore.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"

#include <limits>

namespace App
{

bool CharacterActor::IsValidTarget(const EntityActor* target, bool isLockOnTarget) const
{
    return !IsNullOrDead(target) && _currentSkillRecord
        && App::IsValidTarget(_currentSkillRecord, Status.get(), target->Status.get(), isLockOnTarget);
}

bool CharacterActor::SetLockOnTarget(EntityActor* target)
{
    if (IsSkillState() || !IsValidTarget(target, true))
        return false;
    if (_lockOnTarget == target)
        return true;
    _lockOnTarget = target;
    return true;
}

bool CharacterActor::IsAutoLockOn() const { return _isAutoLockOn && IsSingleAttack(_currentSkillRecord); }

void CharacterActor::SetAutoLockOnTarget()
{
    if (!SetLockOnTarget(GetNearestEntityActor(ActorGroup::Max)))
        SetLockOnTarget(this);
}

EntityActor* CharacterActor::GetNearestEntityActor(ActorGroup group) const
{
    EntityActor* nearest = nullptr;
    float least = std::numeric_limits<float>::max();
    const auto core = BattleCore::Instance();
    if (!core)
        return nullptr;
    for (const auto& entity : core->Entities())
    {
        if (!entity || entity == this || (group != ActorGroup::Max && entity->Group != group)
            || !IsValidTarget(entity, group == ActorGroup::Max))
            continue;
        const float distance = (entity->GetPosition() - GetPosition()).Length();
        if (distance < least)
        {
            least = distance;
            nearest = entity;
        }
    }
    return nearest;
}

float CharacterActor::GetDistanceTo(ActorGroup group) const
{
    const EntityActor* nearest = GetNearestEntityActor(group);
    return nearest ? (nearest->GetPosition() - GetPosition()).Length() : EntityActor::GetDistanceTo(group);
}

} // namespace App
