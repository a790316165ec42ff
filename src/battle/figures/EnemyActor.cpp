/*
 * Picks an enemy's target by the rule of the skill it has queued, and brings the enemy's model
 * into the battle. When the status announces a next action, UpdateNextAction makes the front of
 * the queue the current skill and aims with it through SetAiTarget. SetAiTarget asks FindAiTarget
 * for a candidate, where null means that the present lock-on stays, and then replaces a target
 * that isn't valid. The `update` flag runs through all of this: when it is set, the random rules
 * draw nobody new.
 */
#include "battle/figures/EnemyActor.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/objects/BattleObjectManager.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/master/audio.hpp"
#include "records/master/enemy.hpp"

namespace App
{

HOVRA_COMPONENT(EnemyActor)

void EnemyActor::OnStart()
{
    // The base start comes first, then the subscription, and the first action is prepared last, so
    // that an announcement made during that call already finds its listener.
    CharacterActor::OnStart();
    EnemyStatus()->OnNextAction.Add({this, &EnemyActor::UpdateNextAction});
    EnemyStatus()->PrepareNextAction();
}

Routine EnemyActor::PlaySpawnEffect(float delay)
{
    constexpr float LightSeconds = 0.2f, LifeTime = 2;
    const auto world = BattleCore::Instance();
    co_yield Pause(delay);
    if (SceneObject* effect = world->CreateCommonVfx(MstBattleCommonVfxTypeEnum::SpawnEnemy, GetSceneObject()))
        world->DestroyLater(effect, LifeTime);
    // The light gets a head start on the body. With a delay of 1, the effect begins at 1 s and the
    // renderer is requested at 1.2 s. That request is a wish, which UpdateRenderer of EntityActor
    // weighs in a later pass.
    co_yield Pause(LightSeconds);
    SetRendererEnable(true);
    BattleNews::OnEnemyName(this);
}

SceneObject* EnemyActor::CreateModel(SceneObject* parent)
{
    using namespace ActorModelUtil;
    if (!ObjectPoolManager::Exists())
        return nullptr;
    const int64_t enemyId = EnemyStatus()->GetEnemyId();
    // The extra motions are joined to the main ones before the model is made, since Create takes a
    // single list.
    MotionPaths motions = GetEnemyMainMotionPaths(enemyId);
    for (const MotionPathData& motion : GetEnemyExtraMotionPaths(enemyId))
        motions.push_back(motion);
    SceneObject* model = _model.Create(parent, ObjectPoolManager::Instance()->GetBattleEnemyPrefab(enemyId), motions);
    if (model && _model.Events())
        _model.Events()->SetVoiceTag(MstAudioVoiceCategoryEnum::Enemy, enemyId);
    if (const auto objects = BattleObjectManager::Instance())
        for (SceneObject* part : FindTransUtil::FindAllByName(model, "Null_LinkObject"))
            objects->CreateLinkObject(part, this);
    return model;
}

void EnemyActor::UpdateNextAction()
{
    // An empty queue leaves both the current skill and the target as they were.
    if (const auto& skills = EnemyStatus()->QueueSkillRecords; !skills.empty())
    {
        SetCurrentSkillRecord(skills.front());
        SetAiTarget(CurrentSkillRecord(), false);
    }
}

// ---- whom it goes for

EntityActor* EnemyActor::GetSameTarget(bool update) const
{
    const auto system = NormalBattleSystem::Instance();
    EntityActor* last = system ? system->LastAttackedActor() : nullptr;
    // On an update without a last attacked actor the answer is null, which SetAiTarget reads as
    // keeping the present target; a new draw here would make the aim jump about.
    return last ? last : update ? nullptr : GetRandomEntityActor(GetActors(ActorGroup::Max));
}

EntityActor* EnemyActor::FindAiTarget(MstEnemyTargetTypeEnum type, bool update) const
{
    const Actors all = GetActors(ActorGroup::Max);
    Actors others = GetActors(EnemyActorGroup);
    switch (type)
    {
    case MstEnemyTargetTypeEnum::None: return nullptr;
    case MstEnemyTargetTypeEnum::Random: return update ? nullptr : GetRandomEntityActor(all);
    case MstEnemyTargetTypeEnum::Nearest: return GetNearestEntityActor(all);
    case MstEnemyTargetTypeEnum::Farthest: return GetFarthestEntityActor(all);
    case MstEnemyTargetTypeEnum::LowestHp: return GetLowestHpEntityActor(all);
    case MstEnemyTargetTypeEnum::HighestHp: return GetHighestHpEntityActor(all);
    case MstEnemyTargetTypeEnum::Same: return GetSameTarget(update);
    case MstEnemyTargetTypeEnum::StatusAilment:
    {
        // Drops whoever has no ailment, so the nearest of the rest wins. If nobody is left, the
        // rule falls back to the shared target.
        std::erase_if(others, [](const EntityActor* actor) { return actor->Status->GetStatusAilmentNum() == 0; });
        EntityActor* ill = GetNearestEntityActor(others);
        return ill ? ill : GetSameTarget(update);
    }
    case MstEnemyTargetTypeEnum::BackAttack:
    {
        // The test is made from the other's point of view: it keeps those who have this enemy
        // behind them.
        std::erase_if(others,
            [this](const EntityActor* actor) { return !actor->IsDirection(this, MstBattleDirectionEnum::Back); });
        EntityActor* unaware = GetNearestEntityActor(others);
        // The group is fetched anew because the filter above has already emptied `others`.
        return unaware ? unaware : GetFarthestEntityActor(GetActors(EnemyActorGroup));
    }
    case MstEnemyTargetTypeEnum::LastAttacker:
    {
        EntityActor* last = Status->Hits.LastAttacker ? Status->Hits.LastAttacker->EntityActor() : nullptr;
        return last ? last : GetSameTarget(update);
    }
    }
    return nullptr;
}

void EnemyActor::SetAiTarget(const MstSkillRecord* skill, bool update)
{
    if (!skill)
        return;
    using enum MstSkillTargetEnum;
    const MstSkillTargetEnum kind = GetTargetEnum(skill);
    const bool isForOthers = kind != Self && kind != OwnSide && kind != OwnSideExcludeSelf && kind != Boss;
    // Attention overrides the skill's own rule and locks on to whoever caused it, but not for
    // skills meant for the enemy itself, its own side or the boss.
    if (const auto* held = Status->GetStatusAilmentData(MstStatusAilmentEnum::Attention);
        held && held->Sender && isForOthers)
    {
        SetLockOnTarget(held->Sender->EntityActor());
        return;
    }
    if (EntityActor* found = FindAiTarget(EnemyStatus()->GetTargetType(skill->Id), update))
        SetLockOnTarget(found);
    // Two steps of fallback: a random one of the skill's targets, then the enemy itself.
    if (!IsValidTarget(LockOnTarget(), true))
        SetLockOnTarget(GetRandomEntityActor(GetTargets()));
    if (!IsValidTarget(LockOnTarget(), true))
        SetLockOnTarget(this);
}

} // namespace App
