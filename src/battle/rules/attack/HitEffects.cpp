/*
 * Carries out what one piece of an attack does to its target. AmountOf picks the kind of effect
 * and returns an amount with its attributions: damage above 0, healing below 0, and 0 for effects
 * that have already been applied on the spot. Real damage goes through HurtBy, which runs the
 * damage chain, adds the bonuses of the battle and lets the target guard. StopByBarrier takes a
 * finished amount and may cancel it. The resistance functions at the end supply the rates that the
 * random draws are held against.
 */
#include "battle/rules/attack/HitEffects.hpp"

#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/attack/DamageChain.hpp"
#include "battle/rules/attack/GiveStatusEffects.hpp"
#include "battle/rules/attack/HitStatistics.hpp"
#include "battle/rules/attack/InvokeAbility.hpp"
#include "battle/rules/RuleNews.hpp"
#include "battle/rules/status/AbilityElements.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "battle/rules/status/Stance.hpp"
#include "core/Message.hpp"
#include "data/queries/battle/MstBattleDamageRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/queries/skill/MstSkillElementRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "data/rules/settings/TextRecords.hpp"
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

// Held against rates per ten thousand: a rate of 2'500 is met in about one case of four.
int32_t Draw() { return LotteryUtil::NextInt(0, 10'000); }
// The share as a whole number, for points that have no decimals: 500 of 2'000 is 100.
int64_t ShareOf(FixedValueInt64 value, int64_t rate) { return int64_t(CalcRate(value, rate)); }

} // namespace

HitEffects::HitEffects(EntityStatus& target, AttackData& attack, HitStatistics& statistics)
    : HitPart(target, attack),
      _statistics(statistics)
{
}

void HitEffects::Show(std::string text, FlyTextData::TextType type) const
{
    _target.Show({.Text = std::move(text), .Type = type});
}

// The first source that is set wins: a percentage, then a fixed amount, then the skill element.
// The first two never reach the damage chain, so levels, criticals and guards don't touch them.
HitEffects::Result HitEffects::AmountOf(DamageData& data)
{
    const Result Nothing{{MstAttributionEnum::None}, 0};
    const auto amount = [&](FixedValueInt64 value)
    {
        // Marks the hit as Normal, because no weakness is looked up for these amounts.
        data.HitTypeEnum = MstBattleHitTypeEnum::Normal;
        return Result{{MstAttributionEnum::None}, value};
    };
    if (data.PercentageDamage > FixedValueInt64())
    {
        // A share of the maximum, in percent: 25 of 8'000 is 2'000. A PercentageDamageMax of 500
        // would cut that to 500, while one below 1 means no cap. At least 1 is always done.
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
    const auto giveBoosted = [&](Boost boost)
    {
        // The boosts go into a copy, so that the element held by the attack keeps its own values.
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
    // Taken of the current Hp() and not of the maximum, unlike the percentage at the top.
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
    case Effect::Buff: giveBoosted(input.GetBuffBoostValue(_target, element.TargetParam())); return Nothing;
    case Effect::Debuff:
        // The resistance is drawn before anything is given; a resisted debuff leaves no effect and
        // no words.
        if (!IsResistDebuff(_target, element.TargetParam()))
            giveBoosted(input.GetDebuffBoostValue(_target, element.TargetParam()));
        return Nothing;
    case Effect::RemoveBuff:
    case Effect::RemoveDebuff:
        data.HitTypeEnum = MstBattleHitTypeEnum::Dispel;
        // AddValue goes along as the second argument here; the variant below picks by parameter
        // instead.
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
        // The hit counts as Dispel even if the target doesn't have the ailment. The cure and its
        // sign follow only if it does, with OnCured after the removal.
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
        // The points must change before the order is sorted, and the news goes out last, so that
        // listeners find the new order.
        _target.DecTurnPoint(element.RateValue());
        if (_world)
            _world->Order.Sort();
        RuleNews::OnOrder();
        return Nothing;
    case Effect::AddBarrier: _target.AddBarrierShare(element.RateValue(), element.AddValue()); return Nothing;
    case Effect::Death:
        // The resistance to Death is the chance to escape: at 3'000, about seven of ten attempts
        // work.
        if (Draw() >= GetDefenseByProcType(_target, MstProcTypeEnum::Death))
        {
            // OnDoomed has to come before the deadly attack is carried out. Whether the target has
            // really fallen is read from Hp() afterwards and not taken for granted.
            _target.OnDoomed();
            AttackData death = BuildAttackDataDeath(_target);
            _target.ExecAttackData(death);
            _hasFallen = _target.Hp() <= 0;
        }
        return Nothing;
    case Effect::AddAbilityElement:
        // The id comes from the element's record; one that is unknown is ignored by
        // AddAbilityElement.
        AddAbilityElement(&_target, FieldOf(element.GetSkillElementRecord(), &MstSkillElementRecord::AbilityElementId),
            element.TurnNum());
        return Nothing;
    default: return Nothing;
    }
}

HitEffects::Result HitEffects::HurtBy(DamageData& data)
{
    // Added to the critical rate, it lies far above what can be drawn, so the blow turns critical
    // unless the battle has criticals switched off.
    constexpr int64_t Surely = 99'900;
    const auto& input = _attack.Input;
    const int64_t boost = input.GetDamageBoostValue(_target);
    const int64_t critical = input.GetCriticalBoostValue(_target) + (input.AbsolutelyCritical ? Surely : 0);
    const int64_t criticalDamage = input.GetCriticalDamageBoostValue(_target);
    auto [attributions, result] =
        CalcDamageData(_target, _attacker, data, IgnoreDefRate, boost, critical, criticalDamage);
    // The chain bonus belongs to the Player group and needs a running battle. The rate is an
    // extra, hence the addition to Full.
    if (_attacker && _attacker->Group() == ActorGroup::Player && _world)
        result = CalcRate(result, Full + GetChainDamageRate(int32_t(_world->ChainCounter())));
    // The cast gives null for a missing attacker as well as for one of another type, so both go
    // without this bonus.
    if (const auto* player = dynamic_cast<const PlayerEntityStatus*>(_attacker))
        result = CalcRate(result, Full + GetKingSignDamageRate(player->GetKingSignCnt()));
    // These bonuses multiply one after the other: 2'000 from the chain and 1'000 from DamageBoost
    // make 1.32 times, not 1.3.
    result = CalcRate(result, Full + input.DamageBoost);
    // Guarding comes last, so it lowers the chain and boost bonuses too.
    if (!_target.IsInvalidAction())
        Guard(data, attributions, result);
    return {attributions, result};
}

void HitEffects::Guard(DamageData& data, const Attributions& attributions, FixedValueInt64& result)
{
    // Announces each element while adding it up. For the guard rate and effect this happens before
    // the draw, so they are announced even if the guard then fails.
    const auto sumOf = [&](Ability effect)
    {
        int64_t sum = 0;
        for (const auto& element : GetValidAbility(_target, _attacker, effect, attributions))
        {
            sum += element->AddValue();
            Announce(*element, &_target);
        }
        return sum;
    };

    // An automatic guard needs no draw and replaces the ordinary one. Several of them multiply:
    // two at 5'000 leave a quarter of the damage.
    if (const auto guards = GetValidAbility(_target, _attacker, Ability::AutoGuard); !guards.empty())
    {
        for (const auto& element : guards)
        {
            result = CalcRate(result, element->RateValue());
            Announce(*element, &_target);
            _target.ShowPoints(MstCharaStatusTypeEnum::BattlePoint, -element->GetAbilityElementRecord()->Cost);
        }
        data.IsGuard = true;
    }
    else
    {
        const int64_t chance = _target.GetGuard() + sumOf(Ability::GuardRateUp);
        const int64_t effect = _target.GetGuardEffect() + sumOf(Ability::GuardEffectUp);
        // A failed draw leaves before IsGuard is set and before the abilities that wait for a
        // guard are invoked.
        if (Draw() >= chance)
            return;
        // An effect of 3'000 leaves 7'000, so 0.7 of the damage. The floor at 0 matters because a
        // negative result would count as healing.
        result = CalcRate(result, std::max<int64_t>(Full - effect, 0));
        data.IsGuard = true;
        Show("GUARD");
    }
    InvokeAbility(_target, MstAbilityTriggerEnum::Guard, _attacker);
}

FixedValueInt64 HitEffects::StopByBarrier(const Attributions& attributions, FixedValueInt64 result)
{
    // Healing is negative and must pass, as barriers stop harm only.
    if (result <= FixedValueInt64())
        return result;
    for (const auto& element : GetValidAbility(_target, _attacker, Ability::BarrierAttribution))
    {
        const auto own = element->AttributionEnums();
        // One attribution in common is enough; a blow with several is stopped as a whole.
        const bool isMeant = std::ranges::any_of(
            attributions, [&](auto attribution) { return std::ranges::find(own, attribution) != own.end(); });
        // A barrier stops what is strictly below its limit and lets the rest through uncut. With a
        // maximum of 10'000, a rate of 500 and 100 on top, the limit is 600: 599 is stopped, 600
        // is not.
        if (!isMeant
            || result >= FixedValueInt64(ShareOf(_target.GetMaxHitPoint(), element->RateValue()) + element->AddValue()))
            continue;
        // The loop goes on with 0, so further barriers that match can announce themselves as well.
        result = 0;
        Announce(*element, &_target);
        Show(Message::Get(MstMessageTypeEnum::BattleNoEffect));
    }
    return result;
}

// Only HitPoint comes back as an amount, for the caller to apply. The other points are added right
// here and return 0, so that they aren't counted twice.
FixedValueInt64 HitEffects::Heal(DamageData& data)
{
    const SkillElementData& element = *data.SkillElementData;
    const MstCharaStatusTypeEnum param = element.TargetParam();
    const Boost boost = _attack.Input.GetHealBoostValue(_target, param);
    const int64_t rate = element.RateValue() + boost.RateValue, add = element.AddValue() + boost.AddValue;
    // Break points and battle points both take their share of the maximum of battle points.
    const int64_t ofBattlePoints = add + ShareOf(_target.GetMaxBattlePoint(), rate);
    using enum MstCharaStatusTypeEnum;
    switch (param)
    {
    case HitPoint:
        data.HitTypeEnum = MstBattleHitTypeEnum::Recovery;
        // The sign is what makes it healing: a maximum of 5'000 at 2'000 with 100 on top gives
        // -1'100. Even the weakest heal restores 1.
        return FixedValueInt64() - std::max(CalcRate(_target.GetMaxHitPoint(), rate) + add, FixedValueInt64(1));
    case BreakPoint:
        _target.AddCurrentBreakPoint(int32_t(ofBattlePoints));
        _target.ShowPoints(param, ofBattlePoints);
        return 0;
    case MaxBreakPoint: _target.AddBreakPointPlus(int32_t(ofBattlePoints)); return 0;
    case BattlePoint:
        _target.AddBp(int32_t(ofBattlePoints), EntityStatus::BpState::Ability);
        _target.ShowPoints(param, ofBattlePoints);
        return 0;
    case OverDrivePoint:
        // Shows the number that AddOverDrivePoint returned and not the one asked for; below 1
        // nothing floats up.
        if (const int32_t gained = _target.AddOverDrivePoint(int32_t(add + ShareOf(_target.GetOverDriveMax(), rate)));
            gained >= 1)
            _target.ShowPoints(param, gained);
        return 0;
    case ExtraPoint:
        // Extra points are a flat number, since no share of a maximum is taken for them.
        _target.AddExtraPoint(element.ExtraPointType(), add);
        Show(GetChangeText(GetDisplayName(element.ExtraPointType()), "+" + std::to_string(add), Master()));
        return 0;
    default: return 0;
    }
}

void HitEffects::ChangeStatus(const DamageData& data)
{
    const SkillElementData& element = *data.SkillElementData;
    const Ailment kind = element.StatusAilment();
    const int64_t turnBoost = _attack.Input.GetTurnBoostValue(_target);
    // The resistance scales the chance instead of being subtracted: 8'000 against a resistance of
    // 2'500 leaves 6'000. A resistance below 0 raises it.
    const int64_t chance = element.LotteryAction() * (Full - GetDefenseByStatusAilment(_target, kind)) / Full;
    if (chance < Draw())
    {
        // Misses are counted too, so that the statistics know attempts as well as successes.
        _statistics.CountAilment(kind, false);
        return;
    }
    _statistics.CountAilment(kind, true);
    // An ability behind the ailment is announced and used only after the draw has succeeded, so a
    // miss doesn't spend it.
    if (data.AbilityElementData && _attacker)
    {
        Announce(*data.AbilityElementData, _attacker);
        Use(*data.AbilityElementData, _attacker);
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
    // The ability elements have to be filled in before the ailment is handed over to the target.
    ailment.SetAbilityElementData(ailment.Sender->GetAbilityElements(), &_target);
    _target.AddStatusAilmentData(ailment);
}

// Away from the attacker, or to it, or to the middle of its area.
void HitEffects::Push(Effect effect)
{
    const bool isForced = effect == Effect::ForcedBlow;
    // Without an attacker there is no direction to push in. A forced blow skips the draw and with
    // it the resistance.
    if (!_attacker || (!isForced && Draw() < GetDefenseByProcType(_target, MstProcTypeEnum::MovePosition)))
        return;
    const auto row = GetSkillParamEffectRecord(Master().Get<MstSkillEffectParamRecord>(), effect);
    const float distance = float(FieldOf(row, &MstSkillEffectParamRecord::Distance));
    const Vector3 place = _target.GetPosition(), attacker = _attacker->GetPosition();
    // Relies on the order of the enum: blows up to ForcedBlow first, gathering from Gather1 on,
    // attraction in between. Moving entries there would change what they do here.
    const bool isBlow = effect <= Effect::ForcedBlow, isGathered = effect >= Effect::Gather1;
    constexpr float ArmsLength = 2;
    if (isBlow)
    {
        // The way is added to what has been gathered so far, so several pushes add up. Nothing is
        // moved here.
        _target.Hits.BlownAway += (place - attacker).Normalized() * distance;
        return;
    }
    const Stance* stance = _attacker->Stance();
    // Gathering aims at the middle of the skill's area, or at the attacker if it has no stance.
    const Vector3 way = (isGathered && stance ? stance->SkillCentre() : attacker) - place;
    // Attracted targets stop an arm's length before the attacker: from 5 away they come at most 3
    // closer, and from within 2 they stay. Gathered ones may go all the way.
    const float most = isGathered ? way.Length() : std::max(way.Length() - ArmsLength, 0.0f);
    // The limit keeps a strong pull from dragging the target past its goal.
    _target.Hits.BlownAway += way.Normalized() * std::clamp(distance, 0.0f, most);
}

// ---- resistances

bool IsResistDebuff(const EntityStatus& target, MstCharaStatusTypeEnum statusType)
{
    // Draws anew on every call, so ask once for each debuff.
    return Draw() < GetRateValue(target.GetResistDebuff(), statusType);
}

int64_t GetDefenseByStatusAilment(const EntityStatus& target, MstStatusAilmentEnum ailment)
{
    int64_t rate = GetRateValue(target.GetResistAilment(), ailment);
    for (const auto& element : target.GetAbilityElements())
        if (const auto row = element->GetAbilityElementRecord();
            row && row->Effect == Ability::DefenseByStatusAilment && row->StatusAilment == ailment)
            rate += element->RateValue();
    // The raw hundredths of an effect are already in the unit of the other rates: a resistance
    // given as 1'500 is stored as 15.00 and read back as 1'500. Effects that lower the resistance
    // are negative here.
    for (const StatusEffectData& effect : target.GetStatusEffectDatas())
        if (effect.StatusAilmentEnum == ailment)
            rate += effect.RateValue.Value;
    // Capped at the top only. More than Full would make the chance in ChangeStatus negative, while
    // a rate below 0 stays and helps the ailment.
    return std::min(rate, HitPart::Full);
}

// Adds up the base resistance and the status effects. Ability elements don't count here, unlike
// for ailments.
int64_t GetDefenseByProcType(const EntityStatus& target, MstProcTypeEnum procType)
{
    int64_t rate = GetRateValue(target.GetResistAilment(), procType);
    for (const StatusEffectData& effect : target.GetStatusEffectDatas())
        if (effect.ProcTypeEnum == procType)
            rate += effect.RateValue.Value;
    return std::min(rate, HitPart::Full);
}

} // namespace App
