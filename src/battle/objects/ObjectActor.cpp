/*
 * Keeps track of who stands on an object and tells it when that changes. UpdateTouching() runs at
 * each update, compares distances with the _touching list, and calls OnEnter() or OnExit() on a
 * difference. IsTouching() reads that list, so it answers as of the last update. At the end
 * LeaveBehind() lets an effect outlive the object.
 */
#include "battle/objects/ObjectActor.hpp"

#include "battle/world/BattleCore.hpp"

#include <algorithm>

namespace App
{

void ObjectActor::OnStart()
{
    EntityActor::OnStart();
    OnUpdate.Add({this, &ObjectActor::UpdateTouching});
}

void ObjectActor::WhenDestroyed()
{
    // The world may be gone before its objects are.
    if (auto* world = BattleWorld::Current())
        world->Remove(Status.get());
    EntityActor::WhenDestroyed();
}

// ---- who stands there

bool ObjectActor::IsUnder(const EntityActor& entity) const
{
    // With a _radius of 0.5 and a scale of 6 this reaches 3, plus the entity's own radius.
    const float reach = _radius * GetTransform()->LocalScale().X + entity.ColliderRadius();
    return (entity.GetPosition() - GetPosition()).Length() < reach;
}

bool ObjectActor::IsTouching(const EntityActor& entity) const
{
    return std::ranges::any_of(_touching, [&](const auto& other) { return other == &entity; });
}

// Whoever falls here stays here.
void ObjectActor::UpdateTouching()
{
    std::erase(_touching, nullptr);
    for (const auto& entity : std::vector(BattleCore::Instance()->Entities())) // some may come or go by it
    {
        // An earlier OnEnter() in this loop may have killed the object, and then nobody else may
        // enter.
        if (IsKilled() || !IsAlive(entity) || entity == this)
            continue;
        const bool isUnder = IsUnder(*entity);
        if (isUnder == IsTouching(*entity))
            continue;
        if (isUnder)
            _touching.push_back(entity);
        else
            std::erase(_touching, entity);
        // The list is changed first, so IsTouching() already gives the new answer inside these
        // calls.
        isUnder ? OnEnter(*entity) : OnExit(*entity);
    }
}

// ---- its end

SceneObject* ObjectActor::PlayStatusVfx(MstBattleCharaStatusTypeEnum type, MstStatusAilmentEnum ailment)
{
    const auto core = BattleCore::Instance();
    return core->IsSeen() ? core->PlayCharaStatusVfx(type, ailment, Status->GetVfxSizeEnum(), this) : nullptr;
}

void ObjectActor::LeaveBehind(SceneObject* effect)
{
    constexpr float LifeTime = 2;
    if (!effect)
        return;
    const auto core = BattleCore::Instance();
    effect->SetParent(core->ObjectRoot());
    // The target transform moves under the effect and so stays until the effect is destroyed.
    if (TargetTransform())
        TargetTransform()->SetParent(effect);
    core->DestroyLater(effect, LifeTime);
}

} // namespace App
