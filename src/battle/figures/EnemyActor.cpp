#include "battle/figures/EnemyActor.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "battle/BattleNews.hpp"
#include "battle/world/BattleCore.hpp"
#include "data/queries/LotterySource.hpp"

namespace App
{

HOVRA_COMPONENT(EnemyActor)

void EnemyActor::OnStart()
{
    CharacterActor::OnStart();
    EnemyStatus()->OnNextAction.Add({this, &EnemyActor::TakeNextSkill});
    EnemyStatus()->PrepareNextAction();
}

Routine EnemyActor::PlaySpawnEffect(float delay)
{
    constexpr float LightSeconds = 0.2f, LifeTime = 2;
    const auto world = BattleCore::Instance();
    co_yield Seconds(delay);
    if (SceneObject* effect = world->CreateCommonVfx(MstBattleCommonVfxTypeEnum::SpawnEnemy, GetSceneObject()))
        world->DestroyLater(effect, LifeTime);
    if (world->IsSeen())
        co_yield Seconds(LightSeconds);
    SetRendererEnable(true);
    BattleNews::OnEnemyName(this);
}

SceneObject* EnemyActor::CreateModel()
{
    using namespace ActorModelUtil;
    if (!ObjectPoolManager::Exists())
        return nullptr;
    const int64_t enemyId = EnemyStatus()->GetEnemyId();
    MotionPaths motions = GetEnemyMainMotionPaths(enemyId);
    for (const MotionPathData& motion : GetEnemyExtraMotionPaths(enemyId))
        motions.push_back(motion);
    return _model.Create(GetSceneObject(), ObjectPoolManager::Instance()->GetBattleEnemyPrefab(enemyId), motions);
}

void EnemyActor::TakeNextSkill()
{
    if (const auto& skills = EnemyStatus()->QueueSkillRecords; !skills.empty())
        SetCurrentSkillRecord(skills.front());
}

Ref<const MstSkillRecord> EnemyActor::GetInvokeSkill()
{
    auto& skills = EnemyStatus()->QueueSkillRecords;
    if (skills.empty())
        return nullptr;
    const auto skill = skills.front();
    skills.pop_front();
    return skill;
}

void EnemyActor::SetAiTarget(const MstSkillRecord* skill, bool update)
{
    if (!skill || update)
        return;
    std::vector<EntityActor*> targets;
    for (const auto& entity : BattleCore::Instance()->Entities())
        if (IsValidTarget(entity, true))
            targets.push_back(entity);
    if (!targets.empty())
        SetLockOnTarget(targets[size_t(LotteryUtil::NextInt(int32_t(targets.size())))]);
}

} // namespace App
