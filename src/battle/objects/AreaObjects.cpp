/*
 * Lays out the round areas that skills leave and applies them to one entity at a time. Each
 * Initialize() keeps what the later attack needs and calls Lie(), which sizes the area and adds
 * its effect. CheckDamage() then builds an attack or a heal in the owner's name and hands it to an
 * entity that touches the area.
 */
#include "battle/objects/AreaObjects.hpp"

#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/world/BattleCore.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"

namespace App
{

HOVRA_COMPONENT(DamageAreaObject)
HOVRA_COMPONENT(HealAreaObject)

namespace
{

using Look = MstBattleCommonVfxTypeEnum;

Look GetLook(int64_t attributionSetKeyId)
{
    const auto& master = Master();
    const auto attributions =
        GetAttributions(master.Get<MstAttributionSetKeyRecord>().Get(attributionSetKeyId), master);
    // The first attribution alone decides: Fire before Water looks like fire. An empty set, or an
    // attribution without a case here, gets the poison look.
    switch (attributions.empty() ? MstAttributionEnum::None : attributions.front())
    {
    case MstAttributionEnum::Fire: return Look::DamageAreaFire;
    case MstAttributionEnum::Water: return Look::DamageAreaWater;
    case MstAttributionEnum::Earth: return Look::DamageAreaEarth;
    case MstAttributionEnum::Wind: return Look::DamageAreaWind;
    default: return Look::DamageAreaPoison;
    }
}

} // namespace

void AreaObject::Lie(EntityStatus* owner, int64_t rateValue, float radius, Look look)
{
    _owner = owner;
    _rateValue = rateValue;
    // The scale is a diameter: a radius of 3 gives 6 across, and the height stays 1.
    // ObjectActor::IsUnder() multiplies by this scale, so it sets the reach as well as the look.
    GetTransform()->SetLocalScale({2 * radius, 1, 2 * radius});
    BattleCore::Instance()->CreateCommonVfx(look, GetSceneObject());
}

// ---- damage

void DamageAreaObject::Initialize(EntityStatus* owner, int64_t attributionSetKeyId, int64_t rateValue, float radius)
{
    _attributionSetKeyId = attributionSetKeyId;
    Lie(owner, rateValue, radius, GetLook(attributionSetKeyId));
}

bool DamageAreaObject::CheckDamage(EntityActor& entity)
{
    if (!IsTouching(entity) || entity.Status.get() == _owner)
        return false;
    AttackData attack = BuildAttackDataCustom(_owner, _rateValue, _attributionSetKeyId);
    attack.Input.AbsolutelyHit = false;
    // Relies on the built attack holding at least one damage entry.
    DamageData& damage = attack.Input.DamageDataList.front();
    damage.InvalidOverDrivePoint = damage.InvalidChainReset = true;
    damage.InvalidAttributionEffect = damage.InvalidReflection = true;
    entity.ExecAttackData(attack);
    // True means that the attack was carried out, whatever came of it.
    return true;
}

// ---- healing

void HealAreaObject::Initialize(EntityStatus* owner, int64_t rateValue, int64_t turnNum, float radius)
{
    _turnNum = turnNum;
    Lie(owner, rateValue, radius, Look::HealArea);
}

bool HealAreaObject::CheckDamage(EntityActor& entity)
{
    // The owner's group decides who is healed, so an area whose owner is gone heals nobody.
    if (!_owner || entity.Group != _owner->Group() || !IsTouching(entity))
        return false;
    AttackData heal = BuildAttackDataHeal(_owner, _rateValue, 0, MstCharaStatusTypeEnum::HitPoint);
    entity.ExecAttackData(heal);
    return true;
}

// The comparison counts as 1 or 0, so another's turn takes nothing off. From 2 it goes to 1 and
// then 0, where IsValid() fails; from -1 it moves away from 0 and the area stays.
void HealAreaObject::UpdateTurn(const EntityStatus* entity) { _turnNum -= entity == _owner; }

} // namespace App
