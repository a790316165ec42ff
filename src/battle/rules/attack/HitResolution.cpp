/*
 * Resolves one attack on one target: whether it misses, what its parts do to the hit points, and
 * what follows for both sides. The parts are first checked for validity, then the shares of
 * ignored defence are summed, and only then are they taken one by one, each leaving its
 * DamageResult. What the attacker gets back, the loss of break points and the fall come
 * afterwards, since they depend on the attack as a whole. Reflections and heals go through
 * ExecAttackData as attacks of their own, so the attacker may change on the way.
 */
#include "battle/rules/attack/HitResolution.hpp"

#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/attack/DamageChain.hpp"
#include "battle/rules/attack/GiveStatusEffects.hpp"
#include "battle/rules/attack/HitEffects.hpp"
#include "battle/rules/attack/HitStatistics.hpp"
#include "battle/rules/attack/InvokeAbility.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/RuleNews.hpp"
#include "battle/rules/status/AbilityElements.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "data/queries/battle/MstBattleDamageRecordExtensions.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/queries/skill/MstSkillElementRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Effect = MstSkillEffectEnum;
using Ability = MstAbilityEffectEnum;
using Ailment = MstStatusAilmentEnum;
using Attributions = List<MstAttributionEnum>;

// One attack on its way through all that stands against it, and what follows.
class Hit final : HitPart
{
public:
    Hit(EntityStatus& target, AttackData& attack)
        : HitPart(target, attack),
          _statistics(target, attack),
          _effects(target, attack, _statistics),
          _player(dynamic_cast<PlayerEntityStatus*>(&target)),
          _attackingPlayer(dynamic_cast<PlayerEntityStatus*>(_attacker))
    {
    }

    void Resolve();

private:
    bool IsEvaded();
    void JudgeMiss();
    void Take(DamageData& data);
    void WhenHurt(const DamageData& data, const Attributions& attributions);
    void Reflect(const DamageData& data, const Attributions& attributions);
    void GiveBack();
    void TakeBreakPoints();
    void Fall();
    void ShowMiss(const EntityStatus& who) const { who.Show({}); }

    // Must stay above _effects: members are built in this order, and _effects is given a reference
    // to this one.
    HitStatistics _statistics;
    HitEffects _effects;
    PlayerEntityStatus* const _player;
    PlayerEntityStatus* const _attackingPlayer;
};

void Hit::Resolve()
{
    // Tells a fall caused by this attack from a target that was down already: from 30 to 0 calls
    // Fall, from 0 to 0 doesn't.
    const int64_t before = _target.Hp();
    JudgeMiss();
    // A part without a skill element is never invalid. The later loops over the parts rely on this
    // flag, so it is set before them.
    for (DamageData& data : _attack.Input.DamageDataList)
        // An ailment has its own chance.
        data.Invalid = data.SkillElementData
            && !data.SkillElementData->IsValid(_attacker, &_target, data.Effect() != Effect::StatusChange);
    // Summed before the first part is taken, so an AddIgnoreDef at the end of the list still helps
    // the damage before it. Rates add up: 2000 from a part and 1000 from the ailment make 3000 of
    // 10,000.
    for (const DamageData& data : _attack.Input.DamageDataList)
        if (!data.Invalid && data.Effect() == Effect::AddIgnoreDef)
            _effects.IgnoreDefRate += data.SkillElementData->RateValue();
    if (const auto* ailment = _attacker ? _attacker->GetStatusAilmentData(Ailment::IgnoreDef) : nullptr)
        _effects.IgnoreDefRate += ailment->AddValue;

    for (DamageData& data : _attack.Input.DamageDataList)
        if (!data.Invalid)
            Take(data);
    if (!_attack.Output.IsMiss)
        _target.Hits.IsHitOnce = true;
    else
        _statistics.CountEvasion();
    GiveBack();
    TakeBreakPoints();
    if (before > 0 && _target.Hp() <= 0 && !_effects.HasFallen())
        Fall();
    if (_attack.IsDamage() && _attack.IsCritical() && _attacker)
        InvokeAbility(*_attacker, MstAbilityTriggerEnum::Critical, &_target);
}

// ---- whether it hits

bool Hit::IsEvaded()
{
    const auto& input = _attack.Input;
    // Any of these settles it without a draw. _isFromOtherSide also implies an attacker, so
    // _attacker needs no check further down.
    if (BattleWorld::CurrentSetting().InvalidEvasion || !_isFromOtherSide || input.AbsolutelyHit
        || _target.IsInvalidAction() || _target.IsStatusAilment(Ailment::Slow))
        return false;
    // Both sides start from 100, and the boosts shift the ratio. Accuracy 0 against evasion 25
    // gives 100 / 125, a chance of 8000 in 10,000. The floor of 1 for evasion keeps the divisor
    // above zero.
    const int64_t accuracy = std::max<int64_t>(input.Accuracy + input.GetAccuracyBoostValue(_target) + 100, 0);
    const int64_t evasion = std::max<int64_t>(_target.GetEvasion() + input.GetEvasionBoostValue(_target) + 100, 1);
    float chance = float(accuracy) / float(evasion) * float(Full);
    if (_attacker->IsStatusAilment(Ailment::Blindness))
    {
        const auto row = GetRecord(Master().Get<MstStatusAilmentParamRecord>(), Ailment::Blindness);
        chance = CalcRate(chance, FieldOf(row, &MstStatusAilmentParamRecord::RateValue)).ToSingle();
    }
    // The draw has to exceed the chance for an evasion: at 8000, a draw of 8001 evades and one of
    // 8000 is hit.
    return chance < float(LotteryUtil::NextInt(0, 10'000));
}

void Hit::JudgeMiss()
{
    if (IsEvaded())
    {
        _attack.Output.IsMiss = true;
        ShowMiss(_target);
        InvokeAbility(_target, MstAbilityTriggerEnum::Evasion, _attacker);
    }
    // Neither the draw nor AbsolutelyHit matters here, and no Evasion ability is invoked. Fall
    // sets IsGuts when guts saves the target from a skill, so attacks miss it while the flag
    // stands.
    if (_target.IsStatusAilment(Ailment::Invincible) || _target.Hits.IsGuts)
    {
        _attack.Output.IsMiss = true;
        ShowMiss(_target);
    }
}

// The effects that a miss cancels. Those left to the default, such as AddIgnoreDef, get past a
// miss, so a new effect that has to connect must be listed here.
bool NeedsAHit(const DamageData& data)
{
    switch (data.Effect())
    {
    case Effect::Invalid: // an amount by itself
    case Effect::Damage:
    case Effect::Blow1:
    case Effect::Blow2:
    case Effect::Blow3:
    case Effect::ForcedBlow:
    case Effect::RemoveBuff:
    case Effect::RemoveBuffTargetParam:
    case Effect::Debuff:
    case Effect::StatusChange:
    case Effect::Heal:
    case Effect::Attract1:
    case Effect::Attract2:
    case Effect::Attract3:
    case Effect::Gather1:
    case Effect::Gather2:
    case Effect::Gather3:
    case Effect::PercentageDamage:
    case Effect::Death: return true;
    default: return false;
    }
}

// ---- one part of it

void Hit::Take(DamageData& data)
{
    if (_attack.Output.IsMiss && NeedsAHit(data))
        return;
    // This already carries out effects that are no amount, so it is called once for a part and
    // only after the check for a miss.
    auto [attributions, result] = _effects.AmountOf(data);
    // Only damage is scaled, and it keeps at least 1: 3 at a rate of 2000 would be 0.6 and becomes
    // 1. The barrier comes later and meets the scaled amount.
    if (result > FixedValueInt64())
        result = std::max(CalcRate(result, _attack.Input.MotionDamageRate), FixedValueInt64(1));
    result = _effects.StopByBarrier(attributions, result);
    _target.OnHit(data, _attack);
    if (data.IsGuard)
        _statistics.CountGuard();

    result = std::min(result, FixedValueInt64(DamageMax));
    if (result < FixedValueInt64() && _target.IsStatusAilment(Ailment::InvalidRecovery))
    {
        result = 0;
        ShowMiss(_target);
    }
    // Written before the early return, so that a part that came to 0 has its result recorded too.
    data.DamageResult = result;
    if (result == FixedValueInt64() || IsNullOrDead(&_target))
        return;

    // The difference in hit points is what was really lost: 100 damage with 30 left is booked as
    // 100 and, if Hp stops at 0, as 30.
    const int64_t before = _target.Hp(), damage = int64_t(result);
    _target.AddDamage(damage);
    _statistics.CountDamage(data, damage, before - _target.Hp());
    if (_world && _world->Setting->IsSeasonChallengeBattle()
        && _world->GetCurrentScore() > _world->Setting->BattleSeasonChallengeData->ScorePre)
        RuleNews::OnNewRecord();
    if (result > FixedValueInt64())
        WhenHurt(data, attributions);
    if (_player && !_player->IsOverDriveMax() && !data.InvalidOverDrivePoint)
        if (const int32_t points = GetOverDriveDamaged(result, _target.GetMaxHitPoint()); points > 0)
        {
            _player->AddOverDrivePoint(points);
            RuleNews::OnOverDrivePoints(&_target, points);
        }
    if (!data.InvalidFlyText)
        _target.Show({.Value = damage,
            .Text = _attack.Input.Text,
            .HitTypeEnum = data.HitTypeEnum,
            .IsCritical = data.IsCritical,
            .IsBreak = _target.IsBreak()});
    if (_isFromOtherSide)
    {
        _attacker->Hits.TotalDamage += damage;
        if (_world && _world->Order.Active() == _attacker)
            RuleNews::OnTotalDamage(_attacker->Hits.TotalDamage);
    }
    _target.Hits.BreakDamage += damage;
    // Comes last because it may strike the attacker at once; by now this part is booked and shown.
    Reflect(data, attributions);
}

// ---- what follows

void Hit::WhenHurt(const DamageData& data, const Attributions& attributions)
{
    const auto* frozen = _target.GetStatusAilmentData(Ailment::Freeze);
    if (frozen && _attacker && _attack.IsDamage() && frozen->IsRecovery(1))
        _target.RemoveStatusAilmentData(Ailment::Freeze);
    for (const MstAttributionEnum attribution : attributions)
        for (const auto& element : _target.GetAbilityElements())
            UpdateHitAttributionCount(*element, &_target, attribution);
    if (!_attack.Input.InvalidLastAttacker)
        _target.Hits.LastAttacker = _attacker;
    if (!_target.Hits.IsHit) // once a skill
    {
        InvokeAbility(_target, MstAbilityTriggerEnum::Damaged, _attacker);
        // An attack that isn't a skill leaves this false, so each of its parts that hurts invokes
        // the abilities again.
        _target.Hits.IsHit = _attack.Input.IsSkill();
    }
    if (_player && _isFromOtherSide && !data.InvalidChainReset && _world)
        _world->ResetChainCount();
    _target.Hits.CanCounter = true;
}

void Hit::Reflect(const DamageData& data, const Attributions& attributions)
{
    // The parts built below carry InvalidReflection, so two fighters who both reflect don't pass a
    // hit back and forth without end.
    if (data.InvalidReflection || data.DamageResult <= FixedValueInt64() || !_attacker)
        return;
    const auto reflections = GetValidAbility(_target, _attacker, Ability::Reflection);
    if (reflections.empty())
        return;
    int64_t boost = 0;
    for (const auto& element : GetValidAbility(_target, _attacker, Ability::ReflectionBoost, attributions))
    {
        boost += element->AddValue();
        Announce(*element, &_target);
    }
    RuleNews::OnStatusBar(_attacker, 2);
    for (const auto& element : reflections)
    {
        // A result of 1000, a boost of 500 and a rate of 1500 give 200; a defence of 2500 lets
        // 7500 pass, which leaves 150. The floor of 0 keeps a defence above 10,000 from making the
        // damage negative.
        const int64_t passed = std::max<int64_t>(Full - _attack.Input.GetDefenseReflectionValue(_target), 0);
        const int64_t damage = int64_t(CalcRate(CalcRate(data.DamageResult, boost + element->RateValue()), passed));
        Announce(*element, &_target);
        if (damage < 1)
        {
            ShowMiss(*_attacker);
            continue;
        }
        // The target is now the one who attacks. Each reflection makes its own attack, worked out
        // from the same DamageResult.
        AttackData reflected = BuildAttackData(&_target);
        reflected.Input.InvalidBreakPoint = reflected.Input.AbsolutelyHit = true;
        DamageData& part = reflected.Input.DamageDataList.emplace_back();
        part.FixedDamage = damage;
        part.InvalidReflection = true;
        _attacker->ExecAttackData(reflected);
        _attack.Output.IsReflection = true;
    }
}

// What the attacker has of it.
void Hit::GiveBack()
{
    if (!_attacker || !_attack.IsDamage())
        return;
    // Taken from the whole attack, not from the part that carries the element. At 500 damage, a
    // rate of 2000 gives a share of 100.
    const int64_t damage = _attack.GetDamageResult();
    for (const DamageData& data : _attack.Input.DamageDataList)
    {
        if (data.Invalid || !data.SkillElementData)
            continue;
        const SkillElementData& element = *data.SkillElementData;
        const int64_t share = int64_t(CalcRate(damage, element.RateValue()));
        if (element.Effect() == Effect::HealByDamage)
        {
            AttackData heal = BuildAttackDataHeal(_attacker, 0, share, element.TargetParam(), element.ExtraPointType());
            _attacker->ExecAttackData(heal);
        }
        else if (element.Effect() == Effect::BarrierByDamage)
            _attacker->AddBarrierPoint(share);
        else if (element.Effect() == Effect::BuffByDamage)
        {
            // The buff grows with the portion of the target's full hit points: 500 of 2000 is
            // 0.25, so a rate of 3000 becomes 750.
            const float part = float(damage) / _target.GetMaxHitPoint().ToSingle();
            SkillElementData buff;
            buff.OverrideValue = {.Effect = Effect::Buff,
                .TargetParam = element.TargetParam(),
                .RateValue = int64_t(float(element.RateValue()) * part),
                .TurnNum = element.TurnNum()};
            buff.AdditionalValue.Turn = _attack.Input.GetTurnBoostValue(_target);
            AddStatusEffectBySkillElement(*_attacker, _attacker, buff);
        }
    }
}

void Hit::TakeBreakPoints()
{
    const auto& input = _attack.Input;
    // A target with no points left returns here, so hitting it again doesn't count another break.
    if (input.InvalidBreakPoint || _target.CurrentBreakPoint() <= 0
        || !IsValidAttack(BattleWorld::CurrentSetting().GetBreakCondition(), _target,
            {.IsWeak = _attack.IsWeak(), .Damage = _attack.GetDamageResult()}))
        return;
    // The attack's own value counts once, then the extras: 2 from BreakValue, 1 from ShieldDamage
    // and 1 from an AddShieldDamage part take 4.
    int64_t taken = input.BreakValue;
    if (const auto* ailment = _attacker ? _attacker->GetStatusAilmentData(Ailment::ShieldDamage) : nullptr)
        taken += ailment->ParameterInt2;
    for (const DamageData& data : input.DamageDataList)
        if (_attacker && !data.Invalid && data.Effect() == Effect::AddShieldDamage)
            taken += data.SkillElementData->AddValue();
    _target.SubtractBreakPoint(int32_t(taken));
    if (!_target.IsBreak())
        return;
    _attack.Output.IsBreak = true;
    _target.Hits.BreakDamage = 0;
    _statistics.CountBreak();
}

void Hit::Fall()
{
    // Guts comes before all else: the negative damage gives a hit point back, and the return skips
    // Dead, the rewards and the count.
    if (const auto guts = GetValidGuts(_target); guts && !_attack.Input.InvalidGuts)
    {
        _target.AddDamage(-1, true);
        Announce(*guts, &_target);
        _target.Hits.IsGuts = _attack.Input.IsSkill();
        return;
    }
    // This boss enters its next phase instead of dying. The phase changes first, then the values
    // are worked out, and the hit points are reset last.
    if (_world && _world->IsSeasonChallengeBoss(&_target))
    {
        RuleNews::OnFlash();
        _world->NextPhase();
        _target.Calculate();
        _target.ResetCurrentHp();
        return;
    }

    _attack.Output.Dead = true;
    if (_world && _world->HasLastWords)
        if (const auto last = _target.GetDeadSkillRecord())
            _world->AddInterruptSkill({&_target, last, _attacker});
    // A fall by one's own hand is counted, but brings no points and invokes no abilities.
    if (_attacker == &_target) // nobody is proud of that
        return _statistics.CountFall();
    if (_attackingPlayer && !_attackingPlayer->IsOverDriveMax())
    {
        const auto points = BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::OverDriveDefeat);
        _attackingPlayer->AddOverDrivePoint(points);
        RuleNews::OnOverDrivePoints(&_target, points);
    }
    if (_attacker)
        InvokeAbility(*_attacker, MstAbilityTriggerEnum::Defeat, &_target);
    if (_world)
        _world->InvokeEveryoneAbility(MstAbilityTriggerEnum::FriendDefeat, _attacker);
    int64_t reward = 0;
    for (const DamageData& data : _attack.Input.DamageDataList)
        if (!data.Invalid && data.Effect() == Effect::AddOdByDefeat)
            reward += data.SkillElementData->AddValue();
    if (_attacker && reward > 0)
    {
        _attacker->AddOverDrivePoint(int32_t(reward));
        _attacker->ShowPoints(MstCharaStatusTypeEnum::OverDrivePoint, reward);
    }
    _statistics.CountFall();
}

} // namespace

void ResolveAttack(EntityStatus& target, AttackData& attack) { Hit(target, attack).Resolve(); }

} // namespace App
