/*
 * Carries out those elements of a skill that work on its user or on an area, not on the ones who
 * were hit. Work() sorts by effect: some become attack data built for the user and go through
 * Take(), buffs and debuffs go through Strengthen(), and others change the user or the battle
 * directly. Boosts are asked for with the user as both giver and receiver.
 */
#include "battle/figures/SelfEffect.hpp"

#include "battle/objects/BattleObjectManager.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/attack/GiveStatusEffects.hpp"
#include "battle/rules/attack/HitEffects.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"

namespace App
{

using Effect = MstSkillEffectEnum;

// Work() treats these kinds just like their plain counterparts, so the difference lies wholly with
// whoever asks here. A new kind of this sort has to be entered in both switches.
bool SelfEffect::IsByTarget(Effect effect)
{
    switch (effect)
    {
    case Effect::SelfHealByTarget:
    case Effect::SelfPercentageDamageByTarget:
    case Effect::AddOdByTarget:
    case Effect::AddChainByTarget:
    case Effect::SelfBarrierByTarget:
    case Effect::SelfBuffByTarget:
    case Effect::SelfDebuffByTarget:
    case Effect::SelfAddAbilityElementByTarget: return true;
    default: return false;
    }
}

void SelfEffect::Work() const
{
    const auto objects = BattleObjectManager::Instance();
    switch (_element.Effect())
    {
    case Effect::SelfBuff:
    case Effect::SelfBuffByTarget:
        return Strengthen(GetBuffBoostValue(_elements, &_self, &_self, _element.TargetParam()));
    case Effect::SelfDebuff:
    case Effect::SelfDebuffByTarget:
        // A resisted debuff ends without any effect; the boost is not even worked out.
        if (!IsResistDebuff(_self, _element.TargetParam()))
            Strengthen(GetDebuffBoostValue(_elements, &_self, &_self, _element.TargetParam()));
        return;
    // These four are turned into the general effect of the same sort, and Do() passes on the
    // element's own values unchanged.
    case Effect::SelfRemoveDebuff: return Do(Effect::RemoveDebuff);
    case Effect::SelfRemoveDebuffTargetParam: return Do(Effect::RemoveDebuffTargetParam);
    case Effect::SelfStatusChange: return Do(Effect::StatusChange);
    case Effect::SelfRemoveStatusChange: return Do(Effect::RemoveStatusChange);
    case Effect::SelfHeal:
    case Effect::SelfHealByTarget: return Heal();
    case Effect::SelfBarrier:
    case Effect::SelfBarrierByTarget: return _self.AddBarrierShare(_element.RateValue(), _element.AddValue());
    case Effect::AddOd:
    case Effect::AddOdByTarget: return AddOverDrive();
    case Effect::AddChain:
    case Effect::AddChainByTarget:
        // Only a player's status adds to the chain; for anyone else the effect does nothing. The
        // cast drops fractions, so 2.9 counts as 2.
        if (auto* player = dynamic_cast<PlayerEntityStatus*>(&_self))
            BattleWorld::Current()->AddChainCount(int32_t(_element.AddValue()), player);
        return;
    case Effect::SelfPercentageDamage:
    case Effect::SelfPercentageDamageByTarget:
        return Take(BuildAttackDataPercentageDamage(&_self, _element.RateValue()));
    case Effect::SelfDeath:
    // Transformation takes the same way as death: the user receives the same deadly attack data.
    case Effect::Transformation: return Take(BuildAttackDataDeath(_self));
    case Effect::SelfAddAbilityElement:
    case Effect::SelfAddAbilityElementByTarget:
        return AddAbilityElement(&_self,
            FieldOf(_element.GetSkillElementRecord(), &MstSkillElementRecord::AbilityElementId), _element.TurnNum());
    case Effect::DamageArea:
        if (objects)
            objects->CreateDamageAreaObject(
                Target(), &_self, _element.AttributionSetKeyId(), _element.RateValue(), Radius());
        return;
    case Effect::HealArea:
    case Effect::SelfHealArea:
        // The two differ only in the centre: HealArea lies at the locked target, SelfHealArea
        // around the user.
        if (objects)
            objects->CreateHealAreaObject(_element.Effect() == Effect::HealArea ? Target() : _self.GetPosition(),
                &_self, _element.RateValue(), _element.TurnNum(), Radius());
        return;
    default: return; // works on those who were hit
    }
}

float SelfEffect::Radius() const
{
    return float(FieldOf(_element.GetSkillElementRecord(), &MstSkillElementRecord::ObjectSize));
}

Vector3 SelfEffect::Target() const
{
    // Without a locked target the area falls back to the user's own place.
    return _self.LockOnTarget() ? _self.LockOnTarget()->GetPosition() : _self.GetPosition();
}

void SelfEffect::Do(Effect effect) const
{
    Take(BuildAttackDataElement(&_self,
        {.Effect = effect,
            .StatusAilment = _element.StatusAilment(),
            .TargetParam = _element.TargetParam(),
            .RateValue = _element.RateValue(),
            .AddValue = _element.AddValue()},
        _element.TurnNum()));
}

void SelfEffect::Strengthen(Boost boost) const
{
    // The boost goes into a copy, so the element keeps its plain values and working again does not
    // add it twice. A rate boost of 0.2 on an additional 0.1 gives 0.3 in the copy alone.
    SkillElementData copy = _element;
    copy.AdditionalValue.RateValue += boost.RateValue;
    copy.AdditionalValue.AddValue += boost.AddValue;
    copy.AdditionalValue.Turn += GetTurnBoostValue(_elements, &_self, &_self);
    AddStatusEffectBySkillElement(_self, &_self, copy);
}

void SelfEffect::Heal() const
{
    // Rate and fixed amount are boosted separately, and both sums go into a single heal.
    const Boost boost = GetHealBoostValue(_elements, &_self, &_self, _element.TargetParam());
    Take(BuildAttackDataHeal(&_self, _element.RateValue() + boost.RateValue, _element.AddValue() + boost.AddValue,
        _element.TargetParam(), _element.ExtraPointType()));
}

void SelfEffect::AddOverDrive() const
{
    // Shows what AddOverDrivePoint() returns, not what the element asked for; below 1 nothing is
    // shown.
    if (const int32_t gained = _self.AddOverDrivePoint(int32_t(_element.AddValue())); gained >= 1)
        _self.ShowPoints(MstCharaStatusTypeEnum::OverDrivePoint, gained);
}

} // namespace App
