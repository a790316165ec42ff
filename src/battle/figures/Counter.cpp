/*
 * Lets a fighter strike outside its own turn, as a counter to the last attacker or in pursuit of a
 * target. The two GetValidAbility methods find the abilities that apply, and one of these is then
 * handed to WaitForCounter or WaitForPursuit, which differ only in the effect that raises the
 * rate. StrikeOutOfTurn shows the blow and keeps it in _customAttack until StrikeCustom takes it
 * out and deals it.
 */
#include "battle/figures/CharacterActor.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/status/AbilityElements.hpp"
#include "records/master/ability.hpp"
#include "records/master/skill.hpp"

namespace App
{

using Ability = MstAbilityEffectEnum;

// What all of them add; each one is told.
int64_t CharacterActor::SumOfAbilities(const EntityStatus* other, MstAbilityEffectEnum effect)
{
    int64_t sum = 0;
    for (const auto& element : GetValidAbility(*Status, other, effect))
    {
        // Summing has a visible side effect: abilities worth 10 and 5 give 15 and are both
        // announced, so call this once per blow.
        sum += element->AddValue();
        Announce(*element, Status.get());
    }
    return sum;
}

EntityStatus::Abilities CharacterActor::GetValidAbilityCounter()
{
    const EntityStatus* attacker = Status->Hits.LastAttacker;
    // The permission is used up by asking, so one hit gives one chance to counter. It is checked
    // before the bonus is summed, or abilities would be announced for a counter that cannot
    // happen.
    if (!std::exchange(Status->Hits.CanCounter, false))
        return {};
    const int64_t bonus = SumOfAbilities(attacker, Ability::CounterLotteryActionUp);
    return GetValidAbility(*Status, attacker, Ability::Counter, {}, bonus);
}

EntityStatus::Abilities CharacterActor::GetValidAbilityPursuit(const EntityStatus* target)
{
    const int64_t bonus = SumOfAbilities(target, Ability::PursuitLotteryActionUp);
    return GetValidAbility(*Status, target, Ability::Pursuit, {}, bonus);
}

Routine CharacterActor::WaitForCounter(Ref<AbilityElementData> element)
{
    return StrikeOutOfTurn(std::move(element), Ability::CounterRateValueUp);
}

Routine CharacterActor::WaitForPursuit(Ref<AbilityElementData> element)
{
    return StrikeOutOfTurn(std::move(element), Ability::PursuitRateValueUp);
}

// The element is taken by value so that the coroutine owns it for as long as it is suspended.
Routine CharacterActor::StrikeOutOfTurn(Ref<AbilityElementData> element, MstAbilityEffectEnum rateUp)
{
    constexpr int64_t Motion = 100; // the category that is for this alone
    constexpr float AnnounceSeconds = 1, BlowSeconds = 2;
    const auto core = BattleCore::Instance();
    if (IsNullOrDead(_lockOnTarget))
        co_return;
    SetTargetRotationToLockOnTarget();
    Announce(*element, Status.get());
    core->SetRendererTarget(true, {this, _lockOnTarget});
    _lockOnTarget->ShowStatusBar(AnnounceSeconds + BlowSeconds);
    BattleNews::OnInfo("", Status->GetName() + ": " + element->DisplayName(), BattleNews::InfoColor::Normal);
    NormalBattleSystem::SetFollowCameraActive(this);
    const auto row = element->GetAbilityElementRecord();
    // The rate is worked out before the pause, while the target's status can still be read. A rate
    // of 50 with abilities adding 20 strikes with 70.
    const std::pair<int64_t, int64_t> blow = {
        element->RateValue() + SumOfAbilities(_lockOnTarget->Status.get(), rateUp),
        FieldOf(row, &MstAbilityElementRecord::AttributionSetKeyId)};
    co_yield Pause(AnnounceSeconds); // the target may be gone afterwards
    _customAttack = blow;
    if (const auto skills = Status->GetSkillRecords(); !skills.empty())
        AimMotion(*skills.front()); // it moves, looks and sounds like the first one
    // A record with only the category filled in reuses the name lookup for skills and takes the
    // first motion found there.
    const std::string motion = _model.GetAnimStateName(MstSkillRecord{.MotionExtraCategoryId = Motion}, 0);
    _model.Restart(motion, FadeSeconds);
    while (_model.IsPlaying(motion))
        co_yield Frame();
    // StrikeCustom empties _customAttack, so a blow already dealt during the motion is not dealt
    // twice. Without a model the loop above ends at once and the blow falls here.
    if (_customAttack) // no motion has struck
        StrikeCustom();
    co_yield PlayIdleMotion();
    BattleNews::OnInfoClosed();
    core->SetRendererTarget(false, {});
}

void CharacterActor::StrikeCustom()
{
    // Callers must check that _customAttack holds a value, as it is dereferenced here untested. It
    // is taken out before the target is looked at, so a blow at somebody dead or gone is spent and
    // does not linger.
    const auto [rate, attributions] = *std::exchange(_customAttack, {});
    if (IsNullOrDead(_lockOnTarget))
        return;
    AttackData attack = BuildAttackDataCustom(Status.get(), rate, attributions);
    _lockOnTarget->ExecAttackData(attack);
}

} // namespace App
