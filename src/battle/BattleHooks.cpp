/*
 * Fills the art code's hooks with answers taken from the running battle. The lambdas look the
 * battle up at the moment they are called, so joining once before a battle exists is enough;
 * without one they answer null or false, and a request to lock on is dropped.
 */
#include "battle/BattleHooks.hpp"

#include "art/ArtHooks.hpp"
#include "battle/flow/NormalBattleSystem.hpp"

namespace App
{

namespace
{

bool IsLockOnDefeated(const Actor* fighter)
{
    const auto* figure = dynamic_cast<const CharacterActor*>(fighter);
    if (!figure)
        return false;
    const auto* target = dynamic_cast<const CharacterActor*>(figure->LockOnTarget());
    // A target still in its damage state counts as defeated once its hit points reach 0, before it
    // is marked dead.
    return IsNullOrDead(target) || (target->IsDamageState() && target->Status->Hp() <= 0);
}

} // namespace

void JoinBattle()
{
    ArtHooks::GetBattleController = {Always,
        []() -> ActorController* { return BattleCore::Exists() ? &BattleCore::Instance()->ActorController : nullptr; }};
    ArtHooks::GetBattleCamera = {
        Always, []() -> Camera* { return BattleCore::Exists() ? BattleCore::Instance()->WorldCamera() : nullptr; }};
    ArtHooks::IsNormalBattle = {Always, [] { return NormalBattleSystem::Exists(); }};
    ArtHooks::IsActorBirdView = {
        Always, [] { return BattleCore::Exists() && BattleCore::Instance()->IsActorBirdView; }};
    ArtHooks::IsLockOnDefeated = {Always, &IsLockOnDefeated};
    ArtHooks::LockOn = {Always, [](SceneObject* object)
        {
            const Handle<EntityActor> target = object ? object->GetInParents<EntityActor>() : nullptr;
            if (const auto system = NormalBattleSystem::Instance(); system && target)
                system->SetLockOnTarget(target);
        }};
}

} // namespace App
