#include "battle/rules/attack/HitResolution.hpp"

#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/attack/DamageChain.hpp"
#include "battle/rules/attack/GiveStatusEffects.hpp"
#include "battle/rules/attack/InvokeAbility.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/RuleNews.hpp"
#include "battle/rules/status/AbilityElements.hpp"
#include "battle/rules/status/EnemyEntityStatus.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "battle/rules/status/Stance.hpp"
#include "core/Message.hpp"
#include "data/queries/battle/MstBattleDamageRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/queries/skill/MstSkillElementRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Effect = MstSkillEffectEnum;
using Ability = MstAbilityEffectEnum;
using Ailment = MstStatusAilmentEnum;
using Attributions = List<MstAttributionEnum>;

constexpr int64_t Full = 10'000;

int32_t Draw() { return LotteryUtil::NextInt(0, 10'000); }
int64_t ShareOf(FixedValueInt64 value, int64_t rate) { return int64_t(CalcRate(value, rate)); }

// One attack on its way through all that stands against it.
class Hit
{
public:
    Hit(EntityStatus& target, AttackData& attack)
        : _target(target),
          _attack(attack),
          _attacker(attack.Input.Attacker),
          _world(BattleWorld::Current()),
          _player(dynamic_cast<PlayerEntityStatus*>(&target)),
          _enemy(dynamic_cast<EnemyEntityStatus*>(&target)),
          _attackingPlayer(dynamic_cast<PlayerEntityStatus*>(_attacker)),
          _isFromOtherSide(_attacker && _attacker->Group() != target.Group())
    {
    }

    void Resolve();

private:
    using Result = std::pair<Attributions, FixedValueInt64>;

    BattleTotalizingData* Totals() const { return _world ? &_world->Result->BattleTotalizingData : nullptr; }
    bool IsEvaded();
    void JudgeMiss();
    void Take(DamageData& data);
    Result AmountOf(DamageData& data);
    Result HurtBy(DamageData& data);
    void Guard(DamageData& data, const Attributions& attributions, FixedValueInt64& result);
    FixedValueInt64 StopByBarrier(const Attributions& attributions, FixedValueInt64 result);
    FixedValueInt64 Heal(DamageData& data);
    void ChangeStatus(const DamageData& data);
    void Push(Effect effect);
    void CountDamage(const DamageData& data, int64_t damage, int64_t realDamage);
    void WhenHurt(const DamageData& data, const Attributions& attributions);
    void Reflect(const DamageData& data, const Attributions& attributions);
    void GiveBack();
    void TakeBreakPoints();
    void Fall();
    void Show(std::string text, FlyTextData::TextType type = FlyTextData::TextType::Text) const;
    void ShowPoints(MstCharaStatusTypeEnum type, int64_t points) const;
    void ShowMiss(const EntityStatus& who) const { who.Show({}); }

    EntityStatus& _target;
    AttackData& _attack;
    EntityStatus* const _attacker;
    BattleWorld* const _world;
    PlayerEntityStatus* const _player;
    EnemyEntityStatus* const _enemy;
    PlayerEntityStatus* const _attackingPlayer;
    const bool _isFromOtherSide;
    int64_t _ignoreDefRate = 0;
    bool _hasFallen = false; // by an effect of this attack that is one of its own
};

void Hit::Show(std::string text, FlyTextData::TextType type) const
{
    _target.Show({.Text = std::move(text), .Type = type});
}

void Hit::ShowPoints(MstCharaStatusTypeEnum type, int64_t points) const
{
    Show(GetDisplayName(type) + (points < 0 ? "" : "+") + std::to_string(points));
}

void Hit::Resolve()
{
    const int64_t before = _target.Hp();
    JudgeMiss();
    for (DamageData& data : _attack.Input.DamageDataList)
        // An ailment has its own chance.
        data.Invalid = data.SkillElementData
            && !data.SkillElementData->IsValid(_attacker, &_target, data.Effect() != Effect::StatusChange);
    for (const DamageData& data : _attack.Input.DamageDataList)
        if (!data.Invalid && data.Effect() == Effect::AddIgnoreDef)
            _ignoreDefRate += data.SkillElementData->RateValue();
    if (const auto* ailment = _attacker ? _attacker->GetStatusAilmentData(Ailment::IgnoreDef) : nullptr)
        _ignoreDefRate += ailment->AddValue;

    for (DamageData& data : _attack.Input.DamageDataList)
        if (!data.Invalid)
            Take(data);
    if (!_attack.Output.IsMiss)
        _target.Hits.IsHitOnce = true;
    else if (Totals() && _player)
        Totals()->AddEvasionCountPlayer(_player->Member());
    else if (Totals() && _enemy)
        Totals()->AddEvasionCountEnemy(_enemy->GetEnemyId());
    GiveBack();
    TakeBreakPoints();
    if (before > 0 && _target.Hp() <= 0 && !_hasFallen)
        Fall();
    if (_attack.IsDamage() && _attack.IsCritical() && _attacker)
        InvokeAbility(*_attacker, MstAbilityTriggerEnum::Critical, &_target);
}

// ---- whether it hits

bool Hit::IsEvaded()
{
    const auto& input = _attack.Input;
    if ((_world && _world->Setting->InvalidEvasion) || !_isFromOtherSide || input.AbsolutelyHit
        || _target.IsInvalidAction() || _target.IsStatusAilment(Ailment::Slow))
        return false;
    const int64_t accuracy = std::max<int64_t>(input.Accuracy + input.GetAccuracyBoostValue(_target) + 100, 0);
    const int64_t evasion = std::max<int64_t>(_target.GetEvasion() + input.GetEvasionBoostValue(_target) + 100, 1);
    float chance = float(accuracy) / float(evasion) * float(Full);
    if (_attacker->IsStatusAilment(Ailment::Blindness))
    {
        const auto row = GetRecord(Master().Get<MstStatusAilmentParamRecord>(), Ailment::Blindness);
        chance = CalcRate(chance, FieldOf(row, &MstStatusAilmentParamRecord::RateValue)).ToSingle();
    }
    return chance < float(Draw());
}

void Hit::JudgeMiss()
{
    if (IsEvaded())
    {
        _attack.Output.IsMiss = true;
        ShowMiss(_target);
        InvokeAbility(_target, MstAbilityTriggerEnum::Evasion, _attacker);
    }
    if (_target.IsStatusAilment(Ailment::Invincible) || _target.Hits.IsGuts)
    {
        _attack.Output.IsMiss = true;
        ShowMiss(_target);
    }
}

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
    auto [attributions, result] = AmountOf(data);
    if (result > FixedValueInt64())
        result = std::max(CalcRate(result, _attack.Input.MotionDamageRate), FixedValueInt64(1));
    result = StopByBarrier(attributions, result);
    _target.OnHit(data, _attack);
    if (data.IsGuard && Totals() && _player)
        Totals()->AddGuardCountPlayer(_player->Member());
    else if (data.IsGuard && Totals() && _enemy)
        Totals()->AddGuardCountEnemy(_enemy->GetEnemyId());

    result = std::min(result, FixedValueInt64(DamageMax));
    if (result < FixedValueInt64() && _target.IsStatusAilment(Ailment::InvalidRecovery))
    {
        result = 0;
        ShowMiss(_target);
    }
    data.DamageResult = result;
    if (result == FixedValueInt64() || IsNullOrDead(&_target))
        return;

    const int64_t before = _target.Hp(), damage = int64_t(result);
    _target.AddDamage(damage);
    CountDamage(data, damage, before - _target.Hp());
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
            .HitTypeEnum = data.IsGuard ? MstBattleHitTypeEnum::Defend : data.HitTypeEnum,
            .IsCritical = data.IsCritical,
            .IsBreak = _target.IsBreak()});
    if (_isFromOtherSide)
    {
        _attacker->Hits.TotalDamage += damage;
        if (_world && _world->Order.Active() == _attacker)
            RuleNews::OnTotalDamage(_attacker->Hits.TotalDamage);
    }
    _target.Hits.BreakDamage += damage;
    Reflect(data, attributions);
}

Hit::Result Hit::AmountOf(DamageData& data)
{
    const Result Nothing{{MstAttributionEnum::None}, 0};
    const auto amount = [&](FixedValueInt64 value)
    {
        data.HitTypeEnum = MstBattleHitTypeEnum::Normal;
        return Result{{MstAttributionEnum::None}, value};
    };
    if (data.PercentageDamage > FixedValueInt64())
    {
        FixedValueInt64 value = _target.GetMaxHitPoint() * data.PercentageDamage / 100;
        if (data.PercentageDamageMax >= 1)
            value = std::clamp<int64_t>(int64_t(value), 0, data.PercentageDamageMax);
        return amount(std::max(value, FixedValueInt64(1)));
    }
    if (data.FixedDamage >= 1)
        return amount(data.FixedDamage);
    if (!data.SkillElementData)
        return Nothing;

    const SkillElementData& element = *data.SkillElementData;
    const auto& input = _attack.Input;
    const auto boosted = [&](Boost boost)
    {
        SkillElementData copy = element;
        copy.AdditionalValue.RateValue += boost.RateValue;
        copy.AdditionalValue.AddValue += boost.AddValue;
        copy.AdditionalValue.Turn += input.GetTurnBoostValue(_target);
        AddStatusEffectBySkillElement(_target, _attacker, copy);
    };
    using enum MstBattleCharaStatusTypeEnum;
    switch (const Effect effect = element.Effect())
    {
    case Effect::Damage: return HurtBy(data);
    case Effect::PercentageDamage: return amount(CalcRate(_target.Hp(), element.RateValue()));
    case Effect::Blow1:
    case Effect::Blow2:
    case Effect::Blow3:
    case Effect::ForcedBlow:
    case Effect::Attract1:
    case Effect::Attract2:
    case Effect::Attract3:
    case Effect::Gather1:
    case Effect::Gather2:
    case Effect::Gather3: Push(effect); return Nothing;
    case Effect::Buff: boosted(input.GetBuffBoostValue(_target, element.TargetParam())); return Nothing;
    case Effect::Debuff:
        if (!IsResistDebuff(_target, element.TargetParam()))
            boosted(input.GetDebuffBoostValue(_target, element.TargetParam()));
        return Nothing;
    case Effect::RemoveBuff:
    case Effect::RemoveDebuff:
        data.HitTypeEnum = MstBattleHitTypeEnum::Dispel;
        _target.RemoveStatusEffectData(effect == Effect::RemoveBuff ? Buff : Debuff, element.AddValue());
        return Nothing;
    case Effect::RemoveBuffTargetParam:
    case Effect::RemoveDebuffTargetParam:
        data.HitTypeEnum = MstBattleHitTypeEnum::Dispel;
        _target.RemoveStatusEffectDataTargetParam(
            effect == Effect::RemoveBuffTargetParam ? Buff : Debuff, element.TargetParam());
        return Nothing;
    case Effect::StatusChange: ChangeStatus(data); return Nothing;
    case Effect::RemoveStatusChange:
        data.HitTypeEnum = MstBattleHitTypeEnum::Dispel;
        if (_target.IsStatusAilment(element.StatusAilment()))
        {
            _target.RemoveStatusAilmentData(element.StatusAilment());
            _target.OnCured(element.StatusAilment());
            Show("", FlyTextData::TextType::Remove);
        }
        return Nothing;
    case Effect::Heal: return {{MstAttributionEnum::None}, Heal(data)};
    case Effect::TurnPoint:
        _target.DecTurnPoint(element.RateValue());
        if (_world)
            _world->Order.Sort();
        RuleNews::OnOrder();
        return Nothing;
    case Effect::AddBarrier:
        _target.AddBarrierPoint(int64_t(CalcRate(_target.GetMaxHitPoint(), element.RateValue()) + element.AddValue()));
        return Nothing;
    case Effect::Death:
        if (Draw() >= GetDefenseByProcType(_target, MstProcTypeEnum::Death))
        {
            _target.OnDoomed();
            AttackData death = BuildAttackDataDeath(_target);
            _target.ExecAttackData(death);
            _hasFallen = _target.Hp() <= 0;
        }
        return Nothing;
    case Effect::AddAbilityElement:
        AddAbilityElement(&_target, FieldOf(element.GetSkillElementRecord(), &MstSkillElementRecord::AbilityElementId),
            element.TurnNum());
        return Nothing;
    default: return Nothing;
    }
}

Hit::Result Hit::HurtBy(DamageData& data)
{
    constexpr int64_t Surely = 99'900;
    const auto& input = _attack.Input;
    const int64_t boost = input.GetDamageBoostValue(_target);
    const int64_t critical = input.GetCriticalBoostValue(_target) + (input.AbsolutelyCritical ? Surely : 0);
    const int64_t criticalDamage = input.GetCriticalDamageBoostValue(_target);
    auto [attributions, result] =
        CalcDamageData(_target, _attacker, data, _ignoreDefRate, boost, critical, criticalDamage);
    if (_attacker && _attacker->Group() == ActorGroup::Player && _world)
        result = CalcRate(result, Full + GetChainDamageRate(int32_t(_world->ChainCounter())));
    if (_attackingPlayer)
        result = CalcRate(result, Full + GetKingSignDamageRate(_attackingPlayer->GetKingSignCnt()));
    result = CalcRate(result, Full + input.DamageBoost);
    if (!_target.IsInvalidAction())
        Guard(data, attributions, result);
    return {attributions, result};
}

void Hit::Guard(DamageData& data, const Attributions& attributions, FixedValueInt64& result)
{
    const auto sumOf = [&](Ability effect)
    {
        int64_t sum = 0;
        for (const auto& element : GetValidAbility(_target, _attacker, effect, attributions))
        {
            sum += element->AddValue();
            Announce(*element.get(), &_target);
        }
        return sum;
    };

    if (const auto guards = GetValidAbility(_target, _attacker, Ability::AutoGuard); !guards.empty())
    {
        for (const auto& element : guards)
        {
            result = CalcRate(result, element->RateValue());
            Announce(*element.get(), &_target);
            ShowPoints(MstCharaStatusTypeEnum::BattlePoint, -element->GetAbilityElementRecord()->Cost);
        }
        data.IsGuard = true;
    }
    else
    {
        const int64_t chance = _target.GetGuard() + sumOf(Ability::GuardRateUp);
        const int64_t effect = _target.GetGuardEffect() + sumOf(Ability::GuardEffectUp);
        if (Draw() >= chance)
            return;
        result = CalcRate(result, std::max<int64_t>(Full - effect, 0));
        data.IsGuard = true;
        Show("GUARD");
    }
    InvokeAbility(_target, MstAbilityTriggerEnum::Guard, _attacker);
}

FixedValueInt64 Hit::StopByBarrier(const Attributions& attributions, FixedValueInt64 result)
{
    if (result <= FixedValueInt64())
        return result;
    for (const auto& element : GetValidAbility(_target, _attacker, Ability::BarrierAttribution))
    {
        const auto own = element->AttributionEnums();
        const bool isMeant = std::ranges::any_of(
            attributions, [&](auto attribution) { return std::ranges::find(own, attribution) != own.end(); });
        if (!isMeant
            || result >= FixedValueInt64(ShareOf(_target.GetMaxHitPoint(), element->RateValue()) + element->AddValue()))
            continue;
        result = 0;
        Announce(*element.get(), &_target);
        Show(Message::Get(MstMessageTypeEnum::BattleNoEffect));
    }
    return result;
}

FixedValueInt64 Hit::Heal(DamageData& data)
{
    const SkillElementData& element = *data.SkillElementData;
    const MstCharaStatusTypeEnum param = element.TargetParam();
    const Boost boost = _attack.Input.GetHealBoostValue(_target, param);
    const int64_t rate = element.RateValue() + boost.RateValue, add = element.AddValue() + boost.AddValue;
    const int64_t ofBattlePoints = add + ShareOf(_target.GetMaxBattlePoint(), rate);
    using enum MstCharaStatusTypeEnum;
    switch (param)
    {
    case HitPoint:
        data.HitTypeEnum = MstBattleHitTypeEnum::Recovery;
        return FixedValueInt64() - std::max(CalcRate(_target.GetMaxHitPoint(), rate) + add, FixedValueInt64(1));
    case BreakPoint:
        _target.AddCurrentBreakPoint(int32_t(ofBattlePoints));
        ShowPoints(param, ofBattlePoints);
        return 0;
    case MaxBreakPoint: _target.AddBreakPointPlus(int32_t(ofBattlePoints)); return 0;
    case BattlePoint:
        _target.AddBp(int32_t(ofBattlePoints), EntityStatus::BpState::Ability);
        ShowPoints(param, ofBattlePoints);
        return 0;
    case OverDrivePoint:
        if (const int32_t gained = _target.AddOverDrivePoint(int32_t(add + ShareOf(_target.GetOverDriveMax(), rate)));
            gained >= 1)
            ShowPoints(param, gained);
        return 0;
    case ExtraPoint:
        _target.AddExtraPoint(element.ExtraPointType(), add);
        Show(GetDisplayName(element.ExtraPointType()) + "+" + std::to_string(add));
        return 0;
    default: return 0;
    }
}

void Hit::ChangeStatus(const DamageData& data)
{
    const SkillElementData& element = *data.SkillElementData;
    const Ailment kind = element.StatusAilment();
    const int64_t turnBoost = _attack.Input.GetTurnBoostValue(_target);
    const int64_t chance = element.LotteryAction() * (Full - GetDefenseByStatusAilment(_target, kind)) / Full;
    if (chance < Draw())
    {
        if (Totals() && _player)
            Totals()->AddStatusAilmentPlayer(_player->Member(), kind, false);
        else if (Totals() && _enemy)
            Totals()->AddStatusAilmentEnemy(_enemy->GetEnemyId(), kind, false);
        return;
    }
    if (Totals() && _attackingPlayer) // what lands is booked on whoever brought it
        Totals()->AddStatusAilmentPlayer(_attackingPlayer->Member(), kind, true);
    else if (const auto* enemy = dynamic_cast<EnemyEntityStatus*>(_attacker); Totals() && enemy)
        Totals()->AddStatusAilmentEnemy(enemy->GetEnemyId(), kind, true);
    if (data.AbilityElementData && _attacker)
    {
        Announce(*data.AbilityElementData.get(), _attacker);
        Use(*data.AbilityElementData.get(), _attacker);
    }
    if (kind == Ailment::None)
        return;
    StatusAilmentData ailment{.StatusAilment = kind,
        .Turn = int32_t(data.Turn + turnBoost),
        .ParameterInt1 = int32_t(element.RateValue()),
        .ParameterInt2 = int32_t(element.AddValue()),
        .TargetParam = element.TargetParam(),
        .ExtraPointType = element.ExtraPointType(),
        .Sender = _attacker ? _attacker : &_target};
    ailment.SetAbilityElementData(ailment.Sender->GetAbilityElements(), &_target);
    _target.AddStatusAilmentData(ailment);
}

// Away from the attacker, or to it, or to the middle of its area.
void Hit::Push(Effect effect)
{
    const bool isForced = effect == Effect::ForcedBlow;
    if (!_attacker || (!isForced && Draw() < GetDefenseByProcType(_target, MstProcTypeEnum::MovePosition)))
        return;
    const auto row = GetSkillParamEffectRecord(Master().Get<MstSkillEffectParamRecord>(), effect);
    const float distance = float(FieldOf(row, &MstSkillEffectParamRecord::Distance));
    const Vector3 place = _target.GetPosition(), attacker = _attacker->GetPosition();
    const bool isBlow = effect <= Effect::ForcedBlow, isGathered = effect >= Effect::Gather1;
    constexpr float ArmsLength = 2;
    if (isBlow)
    {
        _target.Hits.BlownAway += (place - attacker).Normalized() * distance;
        return;
    }
    const Stance* stance = _attacker->Stance();
    const Vector3 way = (isGathered && stance ? stance->SkillCentre() : attacker) - place;
    const float most = isGathered ? way.Length() : std::max(way.Length() - ArmsLength, 0.0f);
    _target.Hits.BlownAway += way.Normalized() * std::clamp(distance, 0.0f, most);
}

// ---- what follows

void Hit::CountDamage(const DamageData& data, int64_t damage, int64_t realDamage)
{
    if (!Totals())
        return;
    using Type = BattleTotalizingData::DamageType;
    const Type type = data.IsGuard ? Type::Guard : data.IsCritical ? Type::Critical : Type::Normal;
    if (!_isFromOtherSide)
    {
        if (_enemy)
            Totals()->AddDamagePlayer(
                BattleTotalizingData::World, MstPlayerSkillSlotEnum::None, damage, realDamage, type);
    }
    else
    {
        if (_attackingPlayer)
            Totals()->AddDamagePlayer(
                _attackingPlayer->Member(), _attack.Input.SkillSlotEnum, damage, realDamage, type);
        else if (const auto* enemy = dynamic_cast<EnemyEntityStatus*>(_attacker))
            Totals()->AddDamageEnemy(enemy->GetEnemyId(), _attack.Input.SkillRecordId, damage, realDamage, type);
        if (_player)
            Totals()->AddDamaged(_player->Member(), damage);
    }
    if (_world->Setting->IsSeasonChallengeBattle()
        && _world->GetCurrentScore() > _world->Setting->BattleSeasonChallengeData->ScorePre)
        RuleNews::OnNewRecord();
}

void Hit::WhenHurt(const DamageData& data, const Attributions& attributions)
{
    const auto* frozen = _target.GetStatusAilmentData(Ailment::Freeze);
    if (frozen && _attacker && _attack.IsDamage() && frozen->IsRecovery(1))
        _target.RemoveStatusAilmentData(Ailment::Freeze);
    for (const MstAttributionEnum attribution : attributions)
        for (const auto& element : _target.GetAbilityElements())
            UpdateHitAttributionCount(*element.get(), &_target, attribution);
    if (!_attack.Input.InvalidLastAttacker)
        _target.Hits.LastAttacker = _attacker;
    if (!_target.Hits.IsHit) // once a skill
    {
        InvokeAbility(_target, MstAbilityTriggerEnum::Damaged, _attacker);
        _target.Hits.IsHit = _attack.Input.IsSkill();
    }
    if (_player && _isFromOtherSide && !data.InvalidChainReset && _world)
        _world->ResetChainCount();
    _target.Hits.CanCounter = true;
}

void Hit::Reflect(const DamageData& data, const Attributions& attributions)
{
    if (data.InvalidReflection || data.DamageResult <= FixedValueInt64() || !_attacker)
        return;
    const auto reflections = GetValidAbility(_target, _attacker, Ability::Reflection);
    if (reflections.empty())
        return;
    int64_t boost = 0;
    for (const auto& element : GetValidAbility(_target, _attacker, Ability::ReflectionBoost, attributions))
    {
        boost += element->AddValue();
        Announce(*element.get(), &_target);
    }
    RuleNews::OnStatusBar(_attacker, 2);
    for (const auto& element : reflections)
    {
        const int64_t passed = std::max<int64_t>(Full - _attack.Input.GetDefenseReflectionValue(_target), 0);
        const int64_t damage = int64_t(CalcRate(CalcRate(data.DamageResult, boost + element->RateValue()), passed));
        Announce(*element.get(), &_target);
        if (damage < 1)
        {
            ShowMiss(*_attacker);
            continue;
        }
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
    const int64_t damage = _attack.GetDamageResult();
    for (const DamageData& data : _attack.Input.DamageDataList)
    {
        if (data.Invalid || !data.SkillElementData)
            continue;
        const SkillElementData& element = *data.SkillElementData;
        const int64_t share = ShareOf(damage, element.RateValue());
        if (element.Effect() == Effect::HealByDamage)
        {
            AttackData heal = BuildAttackDataHeal(_attacker, 0, share, element.TargetParam(), element.ExtraPointType());
            _attacker->ExecAttackData(heal);
        }
        else if (element.Effect() == Effect::BarrierByDamage)
            _attacker->AddBarrierPoint(share);
        else if (element.Effect() == Effect::BuffByDamage)
        {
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
    const auto condition = _world ? _world->Setting->GetBreakCondition() : nullptr;
    if (input.InvalidBreakPoint || _target.CurrentBreakPoint() <= 0
        || !IsValidAttack(condition, _target, {.IsWeak = _attack.IsWeak(), .Damage = _attack.GetDamageResult()}))
        return;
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
    if (_enemy && _attackingPlayer && Totals())
        Totals()->AddBreakCount(_attackingPlayer->Member());
}

void Hit::Fall()
{
    if (const auto guts = GetValidGuts(_target); guts && !_attack.Input.InvalidGuts)
    {
        _target.AddDamage(-1, true);
        Announce(*guts.get(), &_target);
        _target.Hits.IsGuts = _attack.Input.IsSkill();
        return;
    }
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
    if (_attackingPlayer && !_attackingPlayer->IsOverDriveMax())
        _attackingPlayer->AddOverDrivePoint(BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::OverDriveDefeat));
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
        _attacker->Show({.Text = GetDisplayName(MstCharaStatusTypeEnum::OverDrivePoint) + "+" + std::to_string(reward),
            .Type = FlyTextData::TextType::Text});
    }
    if (_enemy && Totals())
        Totals()->AddDefeatCount(
            _attackingPlayer ? _attackingPlayer->Member() : BattleTotalizingData::Member(), _enemy->GetEnemyId());
}

} // namespace

void ResolveAttack(EntityStatus& target, AttackData& attack) { Hit(target, attack).Resolve(); }

bool IsResistDebuff(const EntityStatus& target, MstCharaStatusTypeEnum statusType)
{
    return Draw() < GetRateValue(target.GetResistDebuff(), statusType);
}

int64_t GetDefenseByStatusAilment(const EntityStatus& target, MstStatusAilmentEnum ailment)
{
    int64_t rate = GetRateValue(target.GetResistAilment(), ailment);
    for (const auto& element : target.GetAbilityElements())
        if (const auto row = element->GetAbilityElementRecord();
            row && row->Effect == Ability::DefenseByStatusAilment && row->StatusAilment == ailment)
            rate += element->RateValue();
    for (const StatusEffectData& effect : target.GetStatusEffectDatas())
        if (effect.StatusAilmentEnum == ailment)
            rate += effect.RateValue.Value;
    return std::min(rate, Full);
}

int64_t GetDefenseByProcType(const EntityStatus& target, MstProcTypeEnum procType)
{
    int64_t rate = GetRateValue(target.GetResistAilment(), procType);
    for (const StatusEffectData& effect : target.GetStatusEffectDatas())
        if (effect.ProcTypeEnum == procType)
            rate += effect.RateValue.Value;
    return std::min(rate, Full);
}

} // namespace App
