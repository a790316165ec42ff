#pragma once
#include "battle/productions/ChainLightning.hpp"
#include "battle/productions/TrailObject.hpp"
#include "core/util/ObjectPool.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/common_names.hpp"
#include "records/master/model_names.hpp"
#include "records/master/skill_names.hpp"
#include "ui/containers/Containers.hpp"

#include <vector>

namespace Engine
{
class SceneObject;
}

namespace App
{

class CharacterActor;
class EntityActor;

// Light and noise around the figures, and what shows where a blow will fall. Part of BattleCore.
class BattleEffects
{
public:
    // ---- none, and nothing happens, when a row or its template is missing

    SceneObject* CreateCommonVfx(MstBattleCommonVfxTypeEnum type, SceneObject* parent);
    void PlayHitVfx(
        MstBattleHitTypeEnum type, MstAttributionEnum attribution, CharacterActor* target, const EntityActor* attacker);
    SceneObject* PlayCharaStatusVfx(MstBattleCharaStatusTypeEnum type, MstStatusAilmentEnum ailment,
        MstBattleVfxSizeEnum size, EntityActor* target);
    SceneObject* CreateSkillTarget(SceneObject* root);
    Colour GetSkillColour(const MstSkillRecord* skill) const; // of its area, by its category
    void InstantiateTreasure(int64_t treasureModelId, const SceneObject& place);
    void PlayBossDefeatProduction();
    void PlayDefeatEffectAllEnemy();
    void PlayMotion(MstMotionMainTypeEnum type); // everybody at once

    // ---- whom the blow of `attacker` will hit, and whom it is meant for

    void UpdateHitSign(CharacterActor& attacker);
    void UpdateTargetSign(const CharacterActor& attacker);
    void SetRendererTarget(bool isOn, const std::vector<EntityActor*>& targets); // nobody else is seen
    void SetAllNavMeshObstacleEnable(bool isEnabled, const EntityActor* exceptFor);

    // ---- what flies, out of pools; none when too many are on their way

    Handle<ChainLightning> RentChainLightning(SceneObject* parent) { return _chainLightnings.Rent(true, parent); }
    void ReturnChainLightning(Handle<ChainLightning> bolt) { _chainLightnings.Return(bolt); }
    Handle<TrailObject> RentOverDrivePoint(SceneObject* parent) { return _overDrivePoints.Rent(true, parent); }
    void ReturnOverDrivePoint(Handle<TrailObject> spark) { _overDrivePoints.Return(spark); }
    static Routine CreateOverDrivePoint(Handle<SceneObject> from, int32_t value, Vector3 to); // until all have arrived

protected:
    void BindEffects(SceneFields& fields);
    void PreparePools(SceneObject* root);

private:
    Handle<EntityActor> _activeLockOnTarget;
    Ref<const Template> _chainLightning, _overDrivePoint, _skillTarget;
    Handle<ColorContainer> _colorContainerSkill;
    ObjectPool<ChainLightning> _chainLightnings;
    ObjectPool<TrailObject> _overDrivePoints;
};

} // namespace App
