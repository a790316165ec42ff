/*
 * Finds the abilities of a fighter that answer a trigger and carries them out on their targets.
 * InvokeAll picks the elements that fit and are valid, a callback settles whom each one is for,
 * and InvokeAbilityElementData does the effect, either directly or as an attack through
 * ExecAttackData. A bool travels back the same way: true means that the element has worked, and
 * only then is it used and reported to the caller. Such an attack may invoke abilities in turn, so
 * an element still at work is passed over.
 */
#include "battle/rules/attack/InvokeAbility.hpp"

#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/attack/GiveStatusEffects.hpp"
#include "battle/rules/attack/HitEffects.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/status/AbilityElements.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "data/rules/common/RuleError.hpp"
#include "records/master/ability.hpp"

#include <algorithm>
#include <set>

namespace App
{

namespace
{

using Target = MstAbilityTargetEnum;
using Ability = MstAbilityEffectEnum;

// Everybody whom an element for a whole side is meant for.
BattleWorld::Fighters SideOf(const EntityStatus& owner, Target target)
{
    const auto* world = BattleWorld::Current();
    if (!world)
        return {};
    // Bosses are taken from all fighters, whichever side the owner is on.
    if (target == Target::Boss)
    {
        auto fighters = world->GetAllEntityActors();
        std::erase_if(fighters, [](const EntityStatus* fighter) { return !fighter->IsBoss(); });
        return fighters;
    }
    const bool isEnemy = owner.Group() == ActorGroup::Enemy;
    return world->GetAllEntityByGroup(target == Target::OwnSide ? owner.Group()
            : isEnemy                                           ? ActorGroup::Player
                                                                : ActorGroup::Enemy);
}

bool InvokeOnTargets(
    EntityStatus& owner, const Ref<AbilityElementData>& element, MstAbilityTriggerEnum trigger, EntityStatus* other)
{
    const Target target = element->GetAbilityElementRecord()->Target;
    switch (target)
    {
    case Target::Invalid:
    case Target::All: return false;
    case Target::Self: return InvokeAbilityElementData(owner, element, &owner);
    case Target::Other: // of an attack each one hit has its own turn
        return trigger != MstAbilityTriggerEnum::Attack && InvokeAbilityElementData(owner, element, other);
    case Target::OwnSide:
    case Target::OtherSide:
    case Target::Boss:
    {
        bool hasWorked = false;
        // With an other, InvokeAll has already checked the element against it; without one, each
        // fighter is checked here. The |= doesn't cut short, so fighters after the first success
        // are served too.
        for (EntityStatus* fighter : SideOf(owner, target))
            if (other || IsValid(*element, &owner, fighter, false))
                hasWorked |= InvokeAbilityElementData(owner, element, fighter);
        return hasWorked;
    }
    }
    throw RuleError("an element of an ability has targets of an unknown kind");
}

// Each that has worked is used; of those with the same row the first one is told.
template <class F>
EntityStatus::Abilities InvokeAll(
    EntityStatus& owner, MstAbilityTriggerEnum trigger, const EntityStatus* other, F&& invoke)
{
    // Static, so that an InvokeAbility nested in the work of an element finds it here: if A sets
    // off B and B would set off A, A is passed over. Elements are told apart by address, so a
    // second one with the same row isn't held back.
    static std::set<const AbilityElementData*> atWork; // they may set off others, but never themselves
    struct Rest
    {
        const AbilityElementData* Element;
        ~Rest() { atWork.erase(Element); } // also after an error
    };
    EntityStatus::Abilities worked;
    for (const auto& element : owner.GetAbilityElements())
    {
        const auto row = element->GetAbilityElementRecord();
        if (!row || row->AbilityTrigger != trigger || atWork.contains(element.get())
            || !IsValid(*element, &owner, other, true))
            continue;
        atWork.insert(element.get());
        const Rest rest{element.get()};
        // An element without effect is neither reported nor used, and Rest still takes it out of
        // atWork on the way.
        if (!invoke(element))
            continue;
        if (std::ranges::none_of(
                worked, [&](const auto& earlier) { return earlier->AbilityElementId == element->AbilityElementId; }))
            worked.push_back(element);
        CheckAndUse(*element, &owner);
    }
    return worked;
}

// One element of a skill that does what the ability says; the target may still escape it.
bool Attack(EntityStatus& owner, EntityStatus& target, const Ref<AbilityElementData>& element, OverrideValue override,
    bool isSure, int64_t lotteryAction = 10'000)
{
    AttackData attack = BuildAttackDataElement(&owner, override, element->Turn(), element);
    attack.Input.DamageDataList.front().SkillElementData->OverrideValue.LotteryAction = lotteryAction;
    attack.Input.AbsolutelyHit = isSure;
    attack.Input.Text = element->DisplayName();
    target.ExecAttackData(attack);
    // True stands for the attempt, not for the outcome, which ExecAttackData doesn't hand back
    // here.
    return true;
}

} // namespace

EntityStatus::Abilities InvokeAbility(EntityStatus& owner, MstAbilityTriggerEnum trigger, EntityStatus* other)
{
    return InvokeAll(
        owner, trigger, other, [&](const auto& element) { return InvokeOnTargets(owner, element, trigger, other); });
}

// Fills the gap that InvokeOnTargets leaves for the Attack trigger: only elements aimed at Other
// pass, so those for the owner or a whole side don't work once more for each one hit.
EntityStatus::Abilities InvokeAbilityAttackOther(EntityStatus& owner, EntityStatus& other)
{
    return InvokeAll(owner, MstAbilityTriggerEnum::Attack, &other,
        [&](const auto& element)
        {
            return element->GetAbilityElementRecord()->Target == Target::Other
                && InvokeAbilityElementData(owner, element, &other);
        });
}

bool InvokeAbilityElementData(EntityStatus& owner, const Ref<AbilityElementData>& element, EntityStatus* target)
{
    if (!target)
        return false;
    const auto row = element->GetAbilityElementRecord();
    const bool isCharacter = !target->IsObject();
    // Returns true so that it can end a chain of &&, where it runs only when all before it has
    // worked.
    const auto announced = [&]
    {
        Announce(*element, &owner);
        return true;
    };
    auto* world = BattleWorld::Current();
    switch (row->Effect)
    {
    case Ability::Buff:
    case Ability::BuffAndAccuracyDown01:
    case Ability::BuffAndAccuracyDown02:
    case Ability::BuffAndAccuracyDown03: AddStatusEffectByAbility(*target, &owner, element); return true;
    case Ability::Debuff:
        // The resistance is a draw, so it is asked just once, and not at all for an object, which
        // takes no debuff here.
        if (!isCharacter || IsResistDebuff(*target, row->TargetParam))
            return false;
        AddStatusEffectByAbility(*target, &owner, element);
        return true;
    case Ability::DeleteStatusEffect:
        // An object is left alone, and false keeps the element from being used up on it.
        if (isCharacter)
            target->RemoveAllStatusEffectData();
        return isCharacter;
    case Ability::StatusChange: // told and used when it comes
        // Evasion is ruled out by isSure; the element's rate goes along as LotteryAction in place
        // of the full 10,000.
        return Attack(owner, *target, element,
            {.Effect = MstSkillEffectEnum::StatusChange,
                .StatusAilment = row->StatusAilment,
                .RateValue = element->RateValue(),
                .AddValue = element->AddValue()},
            true, element->RateValue());
    case Ability::Recovery:
    {
        AttackData heal = BuildAttackDataHeal(
            &owner, element->RateValue(), element->AddValue(), row->TargetParam, row->ExtraPointType);
        target->ExecAttackData(heal);
        return announced();
    }
    case Ability::KillSummonedTarget:
        if (world)
            world->AllKillBySummoner(&owner);
        return true;
    case Ability::AddChain:
        if (world)
            world->AddChainCount(int32_t(element->AddValue()), dynamic_cast<PlayerEntityStatus*>(&owner));
        return announced();
    case Ability::AddBarrier: target->AddBarrierShare(element->RateValue(), element->AddValue()); return announced();
    case Ability::Break:
        if (isCharacter)
            target->SubtractBreakPoint(target->CurrentBreakPoint());
        return isCharacter;
    case Ability::RemoveStatusChange:
        // Checked first, so an element that finds nothing to remove is neither told nor used.
        return target->IsStatusAilment(row->StatusAilment)
            && Attack(owner, *target, element,
                {.Effect = MstSkillEffectEnum::RemoveStatusChange, .StatusAilment = row->StatusAilment}, true)
            && announced();
    case Ability::RemoveBuffTargetParam:
    case Ability::RemoveDebuffTargetParam:
    {
        const bool isBuff = row->Effect == Ability::RemoveBuffTargetParam;
        using enum MstBattleCharaStatusTypeEnum;
        return target->IsStatusEffect(isBuff ? Buff : Debuff, row->TargetParam)
            && Attack(owner, *target, element,
                {.Effect = isBuff ? MstSkillEffectEnum::RemoveBuffTargetParam
                                  : MstSkillEffectEnum::RemoveDebuffTargetParam,
                    .TargetParam = row->TargetParam},
                false)
            && announced();
    }
    case Ability::RemoveBuff:
    case Ability::RemoveDebuff:
        // Unlike the two cases above, this doesn't look at what the target has: the attempt alone
        // counts as worked, even with nothing to remove.
        return Attack(owner, *target, element,
                   {.Effect = row->Effect == Ability::RemoveBuff ? MstSkillEffectEnum::RemoveBuff
                                                                 : MstSkillEffectEnum::RemoveDebuff,
                       .AddValue = element->AddValue()},
                   false)
            && announced();
    case Ability::AddAbilityElement:
        AddAbilityElement(target, row->AddAbilityElementId, element->Turn());
        return announced();
    // Other effects do nothing when triggered; Reflection, for one, is looked up by the hit itself
    // with GetValidAbility.
    default: return false;
    }
}

} // namespace App
