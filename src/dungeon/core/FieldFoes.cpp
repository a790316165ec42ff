/*
 * Works out how a fight begins and carries calls between foes. GetEncountParameter turns the
 * positions and facings of a meeting into a type and a side of the screen. Pops and summons go to
 * the run's system, while links go straight to the controllers of the foes in ActorEntityList,
 * which the two counts read as well.
 */
#include "dungeon/core/FieldFoes.hpp"

#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

// ---- a meeting

FieldFoes::EncountParameter FieldFoes::GetEncountParameter(const EncountInfo& info) const
{
    using Type = BattleConstants::EncountType;
    using Direction = BattleConstants::EncountDirection;
    // Without a player there is nothing to compare with, so both values keep their defaults.
    if (!PlayerActor)
        return {};
    const Transform* player = PlayerActor->GetTransform();
    const auto isBehind = [&]
    {
        // The way leads from the foe to the player. Both must face roughly the same direction and
        // the foe must face the player, each within 60 degrees, as the cosine of 60 is 0.5. A
        // player at the origin and a foe at Z -2, both facing +Z, give 1 and 1: a back attack. A
        // foe at Z 2 that faces the player gives -1 first: normal.
        const Vector3 way = (player->Position() - info.EnemyPos).Normalized();
        return Vector3::Dot(player->ForwardDirection(), info.Forward) >= 0.5f && Vector3::Dot(info.Forward, way) > 0.5f;
    };
    EncountParameter result;
    // The player's own attack wins over the foe's position, so isBehind isn't asked then.
    if (info.IsNormalAttack || info.IsDashAttack)
        result.Type = Type::PreemptiveAttack;
    else
        result.Type = isBehind() ? Type::BackAttack : Type::Normal;

    // From where it comes, as the player sees it.
    const auto views = Dungeon<FieldViews>();
    // Turning both positions by the camera's angle makes X the screen's right and Z its top.
    // Without views the world's axes are used.
    const Quaternion view = Quaternion::AngleAxis(views ? views->GetCurrentRotationY() : 0, Up);
    const Vector3 way = view * info.EnemyPos - view * player->Position();
    // In degrees, 0 is right and 90 is up. An offset of (1, 0, 1) gives 45 and still counts as
    // right; (0, 0, -2) gives -90, which is down. The same spot gives 0, so right.
    const float angle = std::atan2(way.Z, way.X) / DegreesToRadians;
    if (std::abs(angle) <= 45)
        result.Direction = Direction::Right;
    else if (std::abs(angle) >= 135)
        result.Direction = Direction::Left;
    else
        result.Direction = angle > 0 ? Direction::Up : Direction::Down;
    return result;
}

void FieldFoes::CtrlSetEncountEnemyFlag(bool isOn)
{
    const auto ways = Dungeon<FieldWays>();
    if (auto* hand = ways ? ways->GetPlayerController() : nullptr)
        hand->SetEncountEnemyFlag(isOn);
}

// ---- calls

void FieldFoes::ExecEnemyPop(const std::vector<int32_t>& enemySymbolIds, bool isCursed)
{
    if (const auto run = Dungeon<FieldRun>(); run && run->System())
        run->System()->ExecEnemyPop(enemySymbolIds, isCursed);
}

void FieldFoes::ExecEnemySummon(
    DungeonEnemyActor* caller, const std::vector<DungeonEnemySpawn::EnemySummon>& summonEnemys)
{
    if (const auto run = Dungeon<FieldRun>(); run && run->System())
        run->System()->ExecEnemySummon(caller, summonEnemys);
}

void FieldFoes::StartLinkEnemy(DungeonEnemyActor* caller, int64_t speciesId, float distance, DungeonPlayerActor* player)
{
    // A copy is walked, so the loop stays valid even if a request changes the list.
    for (const auto& entity : std::vector(ActorEntityList.Entitys()))
        if (entity->IsValid() && entity->GetEnemyActor())
            entity->GetController()->RequestLink(caller, speciesId, distance, player);
}

void FieldFoes::FinishLinkEnemy(DungeonEnemyActor* caller)
{
    for (const auto& entity : std::vector(ActorEntityList.Entitys()))
        if (entity->IsValid() && entity->GetEnemyActor())
            entity->GetController()->RequestUnlink(caller);
}

int32_t FieldFoes::GetCallEnemyNum(const DungeonEnemyActor* caller) const
{
    // The entity must be valid and a foe before its controller is asked. A null caller would match
    // foes whose controller has no caller.
    const auto isCalled = [caller](const auto& entity)
    { return entity->IsValid() && entity->GetEnemyActor() && entity->GetController()->GetCallerActor() == caller; };
    return int32_t(std::ranges::count_if(ActorEntityList.Entitys(), isCalled));
}

int32_t FieldFoes::GetLinkEnemyNum() const
{
    const auto isChasing = [this](const auto& entity)
    {
        // A foe counts when it has noticed the player and its controller chases that very actor;
        // one that still has the status NotFoundPlayer is left out.
        const auto* enemy = entity->IsValid() ? entity->GetEnemyActor() : nullptr;
        return enemy && enemy->GetActionStatus() != DungeonEnemyDefine::ActionStatus::NotFoundPlayer
            && entity->GetController()->IsChase(PlayerActor);
    };
    return int32_t(std::ranges::count_if(ActorEntityList.Entitys(), isChasing));
}

} // namespace App
