/*
 * Decides whether an element of an ability works now, and books its use. IsValid goes through
 * reach, cost, the limit on uses, the draw and last the condition, without changing the element;
 * Use then counts the use, clears the condition count and takes battle points. GetValidAbility and
 * GetValidGuts do both over the elements of an owner, while whoever calls IsValid directly has to
 * book the use as well. UpdateHitAttributionCount gathers the hits that a later IsValid compares
 * with the condition.
 */
#include "battle/rules/status/AbilityElements.hpp"

#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/RuleNews.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "battle/rules/status/Stance.hpp"
#include "data/queries/ability/MstAbilityConditionRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/LotterySource.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/skill.hpp"

namespace App
{

namespace
{

using Condition = MstAbilityConditionTypeEnum;

// Only checks; Use does the paying.
bool CanPay(const MstAbilityElementRecord& row, const EntityStatus& owner)
{
    switch (row.CostType)
    {
    case MstAbilityCostTypeEnum::None: return true;
    case MstAbilityCostTypeEnum::Bp: return owner.CurrentBp() >= row.Cost;
    case MstAbilityCostTypeEnum::HpValue: return owner.Hp() >= row.Cost;
    case MstAbilityCostTypeEnum::HpRate:
        // The cost is in ten-thousandths of the maximum and is compared in hundredths of a point,
        // so that fractions count: a maximum of 333 and a cost of 1000 give 333 * 1000 / 100 =
        // 3330, that is 33.30, so 33 hit points are too few and 34 are enough.
        return FixedValueInt64(owner.Hp())
            >= FixedValueInt64::OfHundredths(owner.GetMaxHitPoint().Value * row.Cost / 100);
    }
    throw RuleError("an element of an ability has a cost of an unknown kind");
}

bool IsInReach(const MstAbilityLimitRecord* limit, const EntityStatus& owner)
{
    const auto* player = dynamic_cast<const PlayerEntityStatus*>(&owner);
    // Whoever isn't a player is checked with style 0.
    return IsValid(limit, player ? player->GetStyleId() : 0, BattleWorld::CurrentSetting().EventType);
}

// About one side alone.
bool IsMetBy(const MstAbilityConditionRecord& condition, const EntityStatus& subject)
{
    const auto& master = Master();
    switch (condition.ConditionType)
    {
    case Condition::SelfHpValue:
    // The rate is compared in ten-thousandths: 0.5 becomes 5000.
    case Condition::OtherHpValue: return IsValidValue(condition, int64_t(subject.HpRate() * 10'000.0f));
    case Condition::SelfActionNum:
    case Condition::OtherActionNum: return IsValidValue(condition, int64_t(subject.ActionCount()));
    case Condition::SelfBuffNum:
    case Condition::OtherBuffNum: return IsValidValue(condition, int64_t(subject.GetBuffNum()));
    case Condition::SelfDebuffNum:
    case Condition::OtherDebuffNum: return IsValidValue(condition, int64_t(subject.GetDebuffNum()));
    case Condition::SelfStatusAilment:
    case Condition::OtherStatusAilment: return subject.IsStatusAilment(condition.StatusAilment);
    case Condition::SelfSpecies:
    case Condition::OtherSpecies: return subject.GetSpeciesId() == condition.SpeciesId;
    case Condition::SelfAttribution:
    case Condition::OtherAttribution: return IsContainAttribution(&condition, master, subject.GetAttribution());
    case Condition::SelfStatusAilmentNum:
    case Condition::OtherStatusAilmentNum: return IsValidValue(condition, int64_t(subject.GetStatusAilmentNum()));
    // IsMet sends the two conditions on extra points here. Any other type that it passes on
    // without a case above would be read as extra points, too.
    default: return IsValidValue(condition, subject.GetExtraPoint(condition.ExtraPointType));
    }
}

// How many of a side have the ailment.
bool IsMetBySide(const MstAbilityConditionRecord& condition, ActorGroup side)
{
    const auto* world = BattleWorld::Current();
    // Without a current world the side plays no part and whatever Fighters() holds is counted.
    const auto fighters = world ? world->GetAllEntityByGroup(side) : BattleWorld::Fighters();
    const auto ailing = std::ranges::count_if(
        fighters, [&](const EntityStatus* fighter) { return fighter->IsStatusAilment(condition.StatusAilment); });
    // A side with nobody on it meets the condition, whatever number it asks for.
    return fighters.empty() || IsValidValue(condition, int64_t(ailing));
}

bool IsMet(const MstAbilityConditionRecord& condition, const AbilityElementData& element, const EntityStatus* owner,
    const EntityStatus* other, const List<MstAttributionEnum>& attributions)
{
    // Without an owner no condition is looked at, and all of them hold.
    if (!owner)
        return true;
    const auto& master = Master();
    const auto* world = BattleWorld::Current();
    const Stance* stance = owner->Stance();
    // Whoever isn't an enemy has the enemies as the other side.
    const ActorGroup otherSide = owner->Group() == ActorGroup::Enemy ? ActorGroup::Player : ActorGroup::Enemy;
    switch (condition.ConditionType)
    {
    case Condition::SelfHpValue:
    case Condition::SelfActionNum:
    case Condition::SelfBuffNum:
    case Condition::SelfDebuffNum:
    case Condition::SelfStatusAilment:
    case Condition::SelfSpecies:
    case Condition::SelfAttribution:
    case Condition::SelfStatusAilmentNum:
    case Condition::SelfExtraPointValue: return IsMetBy(condition, *owner);
    case Condition::OtherHpValue:
    case Condition::OtherActionNum:
    case Condition::OtherBuffNum:
    case Condition::OtherDebuffNum:
    case Condition::OtherStatusAilment:
    case Condition::OtherSpecies:
    case Condition::OtherAttribution:
    case Condition::OtherStatusAilmentNum:
    case Condition::OtherExtraPointValue: return !other || IsMetBy(condition, *other);
    case Condition::AttackAttribution:
        return attributions.IsAbsent() || IsContain(GetAttributionSetKeyId(&condition, master), master, attributions);
    case Condition::DistanceToOwnSide:
        // Without a stance there is nothing to measure and the condition holds. The cast cuts the
        // fraction off, so 3.9 is compared as 3.
        return !stance || IsValidValue(condition, int64_t(stance->GetDistanceTo(owner->Group())));
    case Condition::DistanceToOtherSide:
        return !stance || IsValidValue(condition, int64_t(stance->GetDistanceTo(otherSide)));
    case Condition::DistanceToTarget:
        return !other || IsValidValue(condition, int64_t((owner->GetPosition() - other->GetPosition()).Length()));
    // Unlike a missing target or stance, a missing world doesn't make this hold: 0 is compared
    // instead, here and for the numbers of both sides and the phase.
    case Condition::ChainNum: return IsValidValue(condition, world ? world->ChainCounter() : 0);
    case Condition::OwnSideNum:
        return IsValidValue(condition, int64_t(world ? world->GetEntityNumByGroup(owner->Group()) : 0));
    case Condition::OtherSideNum:
        return IsValidValue(condition, int64_t(world ? world->GetEntityNumByGroup(otherSide) : 0));
    // Positive when the other one is higher: owner 20 and other 25 give 5, the reverse gives -5.
    case Condition::LevelDiff: return !other || IsValidValue(condition, int64_t(other->Level() - owner->Level()));
    case Condition::Skill:
    {
        const auto* skill = stance ? stance->InvokeSkillRecord().get() : nullptr;
        // Holds as well while no skill is being invoked, so it restricts only what happens during
        // one.
        return !skill || skill->Id == condition.SkillId;
    }
    case Condition::HitAttributionNum: return IsValidValue(condition, int64_t(element.ConditionCount));
    case Condition::MoveDistance: return !stance || IsValidValue(condition, stance->GetMoveDistance());
    case Condition::OwnSideStatusAilmentNum: return IsMetBySide(condition, owner->Group());
    case Condition::OtherSideStatusAilmentNum: return IsMetBySide(condition, otherSide);
    case Condition::Direction: return !other || owner->IsDirection(*other, condition.Direction);
    case Condition::DirectionFromTarget: return !other || other->IsDirection(*owner, condition.Direction);
    case Condition::WeaponMasteryValue:
    {
        const auto* player = dynamic_cast<const PlayerEntityStatus*>(owner);
        // The stored value is divided by 100 before it is compared, so 2500 counts as 25. Whoever
        // isn't a player passes.
        return !player || IsValidValue(condition, player->GetWeaponMasteryRateValue() / 100);
    }
    case Condition::PhaseNum: return IsValidValue(condition, world ? world->GetPhaseNo() : 0);
    case Condition::OtherEnemyType:
        // A player as the other one fails this, whereas nobody at all passes.
        return !other || (other->Group() == ActorGroup::Enemy && other->EnemyType() == condition.EnemyType);
    // A type without a case above counts as met, so a new one has no effect until it gets its own
    // case.
    default: return true;
    }
}

} // namespace

bool IsValid(const AbilityElementData& element, const EntityStatus* owner, const EntityStatus* other,
    bool isLotteryAction, const List<MstAttributionEnum>& attributions, int64_t addLotteryAction)
{
    const auto row = element.GetAbilityElementRecord();
    // Without an owner, reach and cost are skipped, but a missing row still rules the element out.
    if (!row || (owner && (!IsInReach(GetLimitId(row), *owner) || !CanPay(*row, *owner))))
        return false;
    // A limit of 0 or less means any number of uses.
    if (const int64_t most = element.ActionNum(); most > 0 && element.ActionCount >= most)
        return false;
    // Both chances are added in ten-thousandths: 500 extra and 2000 of its own let draws from 0 to
    // 2499 pass. The draw comes before the condition, so a random number is spent even if the
    // condition then fails; swapping the two would shift all later draws.
    if (isLotteryAction && LotteryUtil::NextInt(0, 10'000) >= addLotteryAction + element.LotteryAction())
        return false;
    return IsMet(*GetConditionId(row), element, owner, other, attributions);
}

// Checks nothing itself, so IsValid has to come first. Clearing the condition count makes the
// element gather its hits from the start again.
void Use(AbilityElementData& element, EntityStatus* owner)
{
    ++element.ActionCount;
    element.ConditionCount = 0;
    const auto row = element.GetAbilityElementRecord();
    if (row && owner && row->CostType == MstAbilityCostTypeEnum::Bp) // hit points are only a condition
        owner->UseBp(int32_t(row->Cost));
}

void CheckAndUse(AbilityElementData& element, EntityStatus* owner)
{
    if (element.Effect() != MstAbilityEffectEnum::StatusChange)
        Use(element, owner);
}

void AddConditionCount(AbilityElementData& element, const EntityStatus* owner, int32_t count)
{
    const auto row = element.GetAbilityElementRecord();
    // While the owner has the ailment that this element would bring, nothing is gathered towards
    // it; otherwise those hits could bring it back as soon as it ends.
    const bool hasItAlready =
        row && row->Effect == MstAbilityEffectEnum::StatusChange && owner && owner->IsStatusAilment(row->StatusAilment);
    if (row && !hasItAlready)
        element.ConditionCount += count;
}

void UpdateHitAttributionCount(AbilityElementData& element, const EntityStatus* owner, MstAttributionEnum attribution)
{
    const auto condition = GetConditionId(element.GetAbilityElementRecord());
    // A condition with the id 0 is treated as none.
    if (condition && condition->Id != 0 && condition->ConditionType == Condition::HitAttributionNum
        && IsContainAttribution(condition, Master(), attribution))
        AddConditionCount(element, owner, 1);
}

void Announce(const AbilityElementData& element, EntityStatus* owner, bool isCutIn)
{
    if (!RuleNews::OnAbility.IsEmpty()) // texts cost more than all the rules
        RuleNews::OnAbility({.EntityActor = owner,
            .Text = element.DisplayName(),
            .Category = GetAbilityCategoryRecord(element.Effect()),
            .CutIn = isCutIn});
}

std::vector<Ref<AbilityElementData>> GetValidAbility(EntityStatus& owner, const EntityStatus* other,
    MstAbilityEffectEnum effect, const List<MstAttributionEnum>& attributions, int64_t addLotteryAction)
{
    using enum MstAbilityEffectEnum;
    // These four are things the owner does, so they fail altogether while it can't act. Other
    // effects don't depend on that.
    const bool isAnAction = effect == AutoGuard || effect == Scapegoat || effect == Pursuit || effect == Counter;
    std::vector<Ref<AbilityElementData>> valid;
    if (isAnAction && owner.IsInvalidAction())
        return valid;
    for (const auto& element : owner.GetAbilityElements())
        if (element->Effect() == effect && IsValid(*element, &owner, other, true, attributions, addLotteryAction))
        {
            // Used inside the loop so that each payment counts for the next check: with 3 battle
            // points and two elements that cost 2, the first leaves 1 and the second no longer
            // works. Callers must not use the returned elements again.
            Use(*element, &owner);
            valid.push_back(element);
        }
    return valid;
}

Ref<AbilityElementData> GetValidGuts(EntityStatus& owner)
{
    // Stops at the first one that works, so the elements after it keep their uses and battle
    // points are paid once. There is no other side here, so conditions about one hold.
    for (const auto& element : owner.GetAbilityElements())
        if (element->Effect() == MstAbilityEffectEnum::GutsByAttribute && IsValid(*element, &owner, nullptr, true))
        {
            Use(*element, &owner);
            return element;
        }
    return nullptr;
}

} // namespace App
