/*
 * Turns rows of the master data into effects and sounds around the figures, and marks whom a blow
 * reaches. An effect starts from a row, whose id fetches a template from the object pool manager;
 * the copy then hangs on a node of the figure or at its middle, and a gap along that way yields no
 * effect. Hit effects and treasures go under the core's object root and are destroyed after a few
 * seconds. The figures come from the BattleCore singleton, so it has to exist before signs,
 * motions or obstacles are changed.
 */
#include "battle/world/BattleEffects.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "audio/AudioManager.hpp"
#include "battle/BattleNews.hpp"
#include "battle/objects/FieldObjects.hpp"
#include "battle/productions/HitStopManager.hpp"
#include "battle/world/BattleCore.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/battle/MstBattleVfxRecordExtensions.hpp"
#include "engine/ground/NavigationObstacle.hpp"
#include "engine/space/MeshRenderer.hpp"
#include "records/audio/cues.hpp"
#include "records/Lookups.hpp"
#include "records/master/skill.hpp"

namespace App
{

namespace
{

Vector3 GetBoundsCenter(SceneObject* parent)
{
    // Without a renderer, or with one that has no mesh yet, there is no middle to ask for, so the
    // object's own position stands in.
    const auto renderer = parent->GetInChildren<MeshRenderer>(true);
    return renderer && renderer->GetMesh() ? renderer->Middle() : parent->GetTransform()->Position();
}

template <class Row>
Ref<const Template> GetSource(const Ref<Row>& row)
{
    // A missing row and a missing pool manager both come out as null, so callers have one case to
    // check.
    return row && ObjectPoolManager::Exists() ? ObjectPoolManager::Instance()->GetVfxPrefab(row->VfxId) : nullptr;
}

// On the node that the row names; without one in the middle of the figure.
template <class Row>
SceneObject* CreateOnFigure(const Ref<Row>& row, SceneObject* figure)
{
    const auto source = GetSource(row);
    if (!source)
        return nullptr;
    // With a node, the row's offset is local and turns with that node. Without one it is added to
    // the middle of the figure in world space, so the way the figure faces doesn't change it.
    SceneObject* node = FindTransUtil::FindFirstByName(figure, GetVfxNode(row));
    SceneObject* effect = Instantiate(source, node ? node : figure);
    if (node)
        effect->GetTransform()->SetLocalPosition(GetVfxPos(row));
    else
        effect->GetTransform()->SetPosition(GetBoundsCenter(figure) + GetVfxPos(row));
    return effect;
}

std::optional<SeMap::BundleCue> GetSound(MstBattleCharaStatusTypeEnum type, MstStatusAilmentEnum ailment)
{
    using Cue = SeMap::BundleCue;
    using enum MstStatusAilmentEnum;
    // Only looked up for the type Ailment. Buffs and debuffs have one sound each, whatever the
    // ailment says, and an ailment that isn't listed here stays silent.
    static const std::map<MstStatusAilmentEnum, Cue> Ailments{{Down, Cue::Se_Debuff_Down},
        {Attention, Cue::Se_Debuff_Attention}, {Burning, Cue::Se_Debuff_Burning}, {Berserker, Cue::Se_Debuff_Berserker},
        {Slow, Cue::Se_Debuff_Slow}, {Freeze, Cue::Se_Debuff_Freeze}, {Restriction, Cue::Se_Debuff_Restriction},
        {Sleep, Cue::Se_Debuff_Sleep}, {ElectricShock, Cue::Se_Debuff_ElectricalCharge},
        {Blindness, Cue::Se_Debuff_Blindness}, {Poison, Cue::Se_Debuff_Poison}, {Curse, Cue::Se_Debuff_Curse},
        {Stun, Cue::Se_Debuff_Stun}, {Choking, Cue::Se_Debuff_Laceration}, {Doom, Cue::Se_Debuff_Doom_01},
        {InvalidRecovery, Cue::Se_Debuff_RecoveryBlock_01}, {Break, Cue::Se_Debuff_Break}};
    if (type == MstBattleCharaStatusTypeEnum::Debuff)
        return Cue::Se_Debuff;
    if (type == MstBattleCharaStatusTypeEnum::Buff)
        return Cue::Se_Buff;
    const auto sound = Ailments.find(ailment);
    return type == MstBattleCharaStatusTypeEnum::Ailment && sound != Ailments.end() ? std::optional(sound->second)
                                                                                    : std::nullopt;
}

} // namespace

void BattleEffects::BindEffects(SceneFields& fields)
{
    fields.BindOptional(NAMED(_chainLightning, _overDrivePoint, _skillTarget, _colorContainerSkill));
}

// Has to come after BindEffects, which fills in the templates that the pools copy. The limits hold
// for what is out at the same time.
void BattleEffects::PreparePools(SceneObject* root)
{
    constexpr int MostBolts = 16, MostSparks = 64;
    _chainLightnings.Initialize(_chainLightning, root, MostBolts);
    _overDrivePoints.Initialize(_overDrivePoint, root, MostSparks);
}

SceneObject* BattleEffects::CreateCommonVfx(MstBattleCommonVfxTypeEnum type, SceneObject* parent)
{
    const auto source = GetSource(GetRecord(Master().Get<MstBattleCommonVfxRecord>(), type));
    return source ? Instantiate(source, parent) : nullptr;
}

void BattleEffects::PlayHitVfx(
    MstBattleHitTypeEnum type, MstAttributionEnum attribution, CharacterActor* target, const EntityActor* attacker)
{
    constexpr float LifeTime = 2;
    if (!target)
        return;
    // Blows that were defended are looked up without an attribution, so their row has to be stored
    // under None.
    const auto row = GetRecord(Master().Get<MstBattleHitVfxRecord>(), type,
        type == MstBattleHitTypeEnum::Defend ? MstAttributionEnum::None : attribution);
    SceneObject* effect = CreateOnFigure(row, target->GetSceneObject());
    if (!effect)
        return;
    if (attacker)
    {
        // Turns the effect towards the attacker, but only around the vertical: the height is
        // dropped before the direction is normalized. With the attacker straight above or below
        // nothing is left of it, and the effect keeps its rotation.
        const Vector3 way = attacker->GetTransform()->Position() - effect->GetTransform()->Position();
        if (const Vector3 level = Vector3(way.X, 0, way.Z).Normalized(); level != Vector3())
            effect->GetTransform()->SetRotation(Quaternion::LookAt(level));
    }
    const auto core = BattleCore::Instance();
    effect->SetActive(true);
    // It was placed by means of the figure; from here on it belongs to the object root and no
    // longer moves with the figure.
    effect->SetParent(core->ObjectRoot());
    core->DestroyLater(effect, LifeTime);
}

SceneObject* BattleEffects::PlayCharaStatusVfx(
    MstBattleCharaStatusTypeEnum type, MstStatusAilmentEnum ailment, MstBattleVfxSizeEnum size, EntityActor* target)
{
    constexpr float LargeScale = 2.4f;
    if (!target)
        return nullptr;
    SceneObject* effect = CreateOnFigure(
        GetRecord(Master().Get<MstBattleCharaStatusVfxRecord>(), type, ailment, size), target->GetSceneObject());
    // The size also chose the row, so a large effect has both its own row and this scale.
    if (effect && size == MstBattleVfxSizeEnum::Large)
        effect->GetTransform()->SetLocalScale(Vector3(1, 1, 1) * LargeScale); // else it stays inside the figure
    // The sound doesn't depend on the effect: it is heard even when no row gave one, as long as
    // the figures are seen and the battle plays. The effect itself goes to the caller, as nothing
    // here destroys it.
    const auto sound = GetSound(type, ailment);
    if (const auto core = BattleCore::Instance(); sound && core->IsSeen() && core->IsPlayBattle)
        AudioManager::PlaySe(*sound);
    return effect;
}

SceneObject* BattleEffects::CreateSkillTarget(SceneObject* root)
{
    return _skillTarget ? Instantiate(_skillTarget, root) : nullptr;
}

Colour BattleEffects::GetSkillColour(const MstSkillRecord* skill) const
{
    const auto key = GetContainerKeyId(skill);
    const auto category = GetCategoryId(key);
    // The category's name is the key into the colours. With no category or no container it is a
    // half transparent red.
    return category && _colorContainerSkill ? _colorContainerSkill->GetColor(category->Name) : Colour(1, 0, 0, 0.5f);
}

void BattleEffects::InstantiateTreasure(int64_t treasureModelId, const SceneObject& place)
{
    constexpr float LifeTime = 5;
    const auto core = BattleCore::Instance();
    const auto source =
        ObjectPoolManager::Exists() ? ObjectPoolManager::Instance()->GetBattleTreasurePrefab(treasureModelId) : nullptr;
    if (!source)
        return;
    SceneObject* treasure = Instantiate(source, core->ObjectRoot());
    treasure->GetTransform()->SetLocalPosition(place.GetTransform()->LocalPosition());
    core->DestroyLater(treasure, LifeTime);
}

// Sends one spark per point: a value of 5 asks the pool for five in the same frame, and those it
// refuses are left out without a retry. The routine then waits frame by frame. A spark whose
// object has gone counts as arrived, so it can't hold up the wait, and a value of 0 or less ends
// at once.
Routine BattleEffects::CreateOverDrivePoint(Handle<SceneObject> from, int32_t value, Vector3 to)
{
    const auto core = BattleCore::Instance();
    std::vector<Handle<TrailObject>> sparks;
    for (; value > 0; --value)
        if (const auto spark = core->RentOverDrivePoint(from))
        {
            spark->Initialize3D(to);
            spark->GetSceneObject()->SetParent(core->ObjectRoot());
            sparks.push_back(spark);
        }
    while (!std::ranges::all_of(sparks, [](const auto& spark) { return !spark || spark->IsFinished(); }))
        co_yield Frame();
}

void BattleEffects::PlayBossDefeatProduction()
{
    if (!BattleCore::Instance()->IsSeen())
        return;
    BattleNews::OnFlash();
    AudioManager::PlaySe(SeMap::BundleCue::Se_Defeat_01);
    if (const auto hitStop = HitStopManager::Instance())
        hitStop->Slow(3, 0.05f, 0.1f);
}

void BattleEffects::PlayDefeatEffectAllEnemy()
{
    // Characters() hands out a list of its own, so a figure that leaves the battle during the loop
    // doesn't disturb it.
    for (CharacterActor* figure : BattleCore::Instance()->Characters())
        if (figure->Group == ActorGroup::Enemy && IsAlive(figure))
            figure->PlayDefeatEffect();
}

void BattleEffects::PlayMotion(MstMotionMainTypeEnum type)
{
    for (CharacterActor* figure : BattleCore::Instance()->Characters())
        figure->PlayMotion(type);
}

// ---- whom the blow will hit, and whom it is meant for

void BattleEffects::UpdateHitSign(CharacterActor& attacker)
{
    // Counts while it sets the signs: each hit adds 1. The dead are passed over, so their signs
    // stay as they were and they don't count.
    int32_t count = 0;
    const auto core = BattleCore::Instance();
    for (const auto& entity : core->Entities())
    {
        if (IsNullOrDead(entity))
            continue;
        const bool isHit = attacker.IsInDamageArea(entity);
        entity->SetHitSignActive(isHit);
        count += isHit;
    }
    core->SetHitSignCount(count);
}

void BattleEffects::UpdateTargetSign(const CharacterActor& attacker)
{
    // Does its work only when the target has changed, so it can be called again and again. The
    // number of hits is therefore reset just once per change, and a count set by UpdateHitSign
    // stays until the next one.
    if (_activeLockOnTarget == attacker.LockOnTarget())
        return;
    _activeLockOnTarget = attacker.LockOnTarget();
    const auto core = BattleCore::Instance();
    for (const auto& entity : core->Entities())
        if (!IsNullOrDead(entity))
        {
            // A part lights up together with its owner: with the owner locked on, the sign shows
            // on both.
            const auto* part = dynamic_cast<const LinkObject*>(static_cast<EntityActor*>(entity));
            entity->SetTargetActive(entity == _activeLockOnTarget || (part && part->Owner() == _activeLockOnTarget));
        }
    core->SetHitSignCount(0);
}

void BattleEffects::SetRendererTarget(bool isOn, const std::vector<EntityActor*>& targets)
{
    // With isOn false the list is ignored and everybody alive is shown again. With isOn true and
    // an empty list, everybody alive is hidden.
    for (const auto& entity : BattleCore::Instance()->Entities())
        if (!IsNullOrDead(entity))
            entity->SetRendererEnable(
                !isOn || std::find(targets.begin(), targets.end(), static_cast<EntityActor*>(entity)) != targets.end());
}

void BattleEffects::SetAllNavMeshObstacleEnable(bool isEnabled, const EntityActor* exceptFor)
{
    // The obstacle of exceptFor is left as it is, not switched the other way. Figures without an
    // obstacle are passed over.
    for (const CharacterActor* figure : BattleCore::Instance()->Characters())
        if (const auto obstacle = figure->GetSceneObject()->Get<NavigationObstacle>(); obstacle && figure != exceptFor)
            obstacle->SetEnabled(isEnabled);
}

} // namespace App
