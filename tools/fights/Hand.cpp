/*
 * Plays the crew's side of a fight: whenever the battle waits for a player's turn, it picks a
 * skill and a target and passes them on. Act asks Choose for a plan, Choose has Aim find the best
 * target for each skill that can be used, and Aim lets a Judge put a number on each pair. All
 * worth is counted in hit points that the foes lose, so that blows, healing, shells and ailments
 * can be compared. Nothing is remembered between two calls; each choice is made from the battle as
 * it stands.
 */
#include "tools/fights/Hand.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "data/queries/battle/MstBattleDamageRecordExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/skill.hpp"

namespace App
{

namespace
{

using Effect = MstSkillEffectEnum;
using Ailment = MstStatusAilmentEnum;

constexpr double Whole = 10'000; // rates are per ten thousand
// An ordinary turn is reckoned as 3 beats at 0.75 each, or 2.25 times the force. This serves as
// the guess for turns that are still to come, whoever takes them.
constexpr double BeatsATurn = 3, RateOfABeat = 0.75;

bool IsSecondWind(const MstSkillRecord* skill) { return skill->TriggerType == MstSkillTriggerTypeEnum::OverDrive; }
// Whatever is not aimed at the other side counts as help, and Aim then looks for its target among
// the crew.
bool IsHelp(const MstSkillRecord* skill) { return GetTargetEnum(skill) != MstSkillTargetEnum::OtherSide; }

double GetForce(const EntityStatus& attacker, const EntityStatus& target)
{
    // An attack of 100 against a defence of 60 gives 70. Against 300 it would be -50, and the
    // floor of 1 keeps a blow from turning into a gain for the foe.
    return std::max(double(attacker.GetAtk()) - double(target.GetDef()) / 2, 1.0);
}

std::vector<EntityStatus*> GetLiving(ActorGroup group)
{
    std::vector<EntityStatus*> living;
    for (EntityStatus* fighter : BattleWorld::Current()->GetAllEntityByGroup(group))
        if (IsAlive(fighter))
            living.push_back(fighter);
    return living;
}

double GetSum(ActorGroup group)
{
    double sum = 0;
    for (const EntityStatus* fighter : GetLiving(group))
        sum += double(fighter->Hp());
    return sum;
}

// What a skill is worth to the crew, in hit points that its foes lose.
class Judge
{
public:
    // With 6000 hit points left among the foes and 2000 in the crew, one of the crew's is worth 3
    // of theirs, so the crew grows more careful as it weakens. The floor of 1 keeps the division
    // sound when nobody is left.
    Judge(const EntityStatus& self, const MstSkillRecord& skill)
        : _self(self),
          _skill(skill),
          _ours(GetSum(ActorGroup::Enemy) / std::max(GetSum(ActorGroup::Player), 1.0))
    {
    }

    double WorthOn(const EntityStatus& target) const
    {
        // Help does no harm, so it is worth only what its elements bring. An attack may fall below
        // zero here when the foe gives back more than it takes.
        double worth = IsHelp(&_skill) ? 0 : HarmTo(target) - ComesBackFrom(target) + CapsizeOf(target);
        // An element that comes only sometimes counts for that share: a chance of 5000 halves its
        // worth.
        for (const SkillElementData& element : _self.GetSkillElements(_skill))
            worth += WorthOf(element, target) * double(element.LotteryAction()) / Whole;
        return worth;
    }
    // A cost of 500 with 2000 hit points at most, each worth 3, makes 300. Aim takes it off once
    // for each use, not for each target.
    double Price() const { return double(_skill.HpCost) / Whole * double(_self.GetMaxHitPointDamaged()) * _ours; }

private:
    // Nobody has more to lose than is left, and whoever falls strikes no more.
    double HarmTo(const EntityStatus& foe) const
    {
        const double harm = GetForce(_self, foe) * double(GetDamageRate(_skill, &_self, &foe)) / Whole;
        // A blow of 800 on a foe with 500 left counts 500, and on top of it the turn that the foe
        // will not have. Exactly 500 is enough for that.
        return harm < double(foe.Hp()) ? harm : double(foe.Hp()) + BlowOf(foe);
    }

    // What the foe gives back of it.
    double ComesBackFrom(const EntityStatus& foe) const
    {
        // Several reflections add up: 2000 and 1000 give back 0.3 of the harm, weighed as the
        // crew's hit points. A skill with DefenseReflection gets nothing back, whatever the foe
        // has.
        int64_t rate = 0;
        for (const auto& element : foe.GetAbilityElements())
            if (element->Effect() == MstAbilityEffectEnum::Reflection)
                rate += element->RateValue();
        for (const SkillElementData& element : _self.GetSkillElements(_skill))
            if (element.Effect() == Effect::DefenseReflection)
                return 0;
        return HarmTo(foe) * double(rate) / Whole * _ours;
    }

    // Whoever capsizes misses a turn while everybody else has another one: each blow that counts is a part of that.
    double CapsizeOf(const EntityStatus& foe) const
    {
        const auto condition = BattleWorld::Current()->Setting->GetBreakCondition();
        // A foe without break points left cannot be tilted any further, and a blow that the
        // fight's own condition does not accept tilts nobody.
        if (foe.CurrentBreakPoint() <= 0
            || !IsValidAttack(condition, foe, {.IsWeak = foe.IsWeak(_skill, &_self), .Damage = int64_t(HarmTo(foe))}))
            return 0;
        int64_t taken = 1;
        for (const SkillElementData& element : _self.GetSkillElements(_skill))
            if (element.Effect() == Effect::AddShieldDamage)
                taken += element.AddValue();
        return TiltOf(foe, taken);
    }
    double TiltOf(const EntityStatus& foe, int64_t taken) const
    {
        const double turns =
            GetForce(_self, foe) * BeatsATurn * RateOfABeat * double(GetLiving(ActorGroup::Player).size());
        // With a force of 100 and four members alive, the extra turns are worth 900. If the foe's
        // own turn is worth 300 and it has 6 break points in all, each one taken counts 200. The
        // floor of 1 is there for a foe with none.
        return (BlowOf(foe) + turns) * double(taken) / double(std::max<int64_t>(foe.GetBaseBreakPoint(), 1));
    }

    // What the foe's next turn takes from the crew.
    double BlowOf(const EntityStatus& foe) const
    {
        const auto* enemy = dynamic_cast<const EnemyEntityStatus*>(&foe);
        // The crew, a foe with nothing queued and one that skips its turn all give 0, so effects
        // that are measured by this blow are worth nothing on them.
        if (!enemy || enemy->QueueSkillRecords.empty() || foe.IsSkipTurn())
            return 0;
        const auto& skill = enemy->QueueSkillRecords.front();
        const double reached = IsSingleAttack(skill) ? 1 : double(GetLiving(ActorGroup::Player).size());
        const double rate = double(GetTotalDamageRate(skill, MasterdataAccessor::Instance())) / Whole;
        // The force is reckoned against whoever is choosing, who stands in for everybody the blow
        // reaches.
        return GetForce(foe, _self) * rate * reached * _ours;
    }

    // What the others still do to the foe before its turn ends.
    double FollowersOn(const EntityStatus& foe) const
    {
        double harm = 0;
        // Only those whose turn comes before the foe's count, and together they cannot take more
        // than it has left.
        for (const EntityStatus* friendly : GetLiving(ActorGroup::Player))
            if (friendly != &_self && TurnOrder::IsBefore(*friendly, foe))
                harm += GetForce(*friendly, foe) * BeatsATurn * RateOfABeat;
        return std::min(harm, double(foe.Hp()));
    }

    // A blow that somebody else could hardly bear.
    double ShelterFrom(const EntityStatus& foe) const
    {
        const EntityStatus* meant = foe.LockOnTarget();
        if (!meant || meant == &_self || meant->Group() != ActorGroup::Player)
            return 0;
        // BlowOf is already weighed, so the weight is taken off again before it is compared with
        // real hit points. With a blow of 500, somebody with 580 left is in danger, as that is
        // under 600, and a helper with 700 can bear it: that is worth 1000, weighed.
        const double blow = BlowOf(foe) / _ours;
        return double(meant->Hp()) <= blow * 1.2 && double(_self.Hp()) > blow ? 2 * blow * _ours : 0;
    }

    double HealOn(const EntityStatus& friendly, double rate) const
    {
        constexpr double Low = 0.45, Urgent = 3, Idle = 0.4;
        const double most = double(friendly.GetMaxHitPointDamaged()), missing = most - double(friendly.Hp());
        // Healing beyond what is missing counts for nothing. With 1000 at most and a rate of 0.3,
        // somebody at 400 makes it 300 times 3, while somebody at 500 makes it only 300 times 0.4,
        // before the weight.
        return std::min(rate * most, missing) * _ours * (missing > (1 - Low) * most ? Urgent : Idle);
    }

    // A Second Wind hits for four and a half times the usual.
    double SecondWindOf(const EntityStatus& friendly) const
    {
        constexpr double Rate = 4.5;
        const bool isReady = friendly.IsOverDriveMax();
        // The first living foe serves as the measure, so there must be one.
        return isReady ? 0 : Rate * GetForce(friendly, *GetLiving(ActorGroup::Enemy).front());
    }

    // Whatever a shell takes is hit points that nobody loses; one that still holds needs no other.
    double ShellOn(const EntityStatus& friendly, double rate) const
    {
        return friendly.GetBarrierPoint() > 0 ? 0 : rate * double(friendly.GetMaxHitPointDamaged()) * _ours;
    }

    double WorthOfAilment(const SkillElementData& element, const EntityStatus& target) const
    {
        const Ailment ailment = element.StatusAilment();
        const double turns = double(element.TurnNum());
        // An ailment that is already there is worth nothing again, so turns are not spent on
        // renewing it.
        if (target.IsStatusAilment(ailment))
            return 0;
        // Where this very ailment is what lets blows count, it is worth one tilt from each living
        // member, which goes before its usual worth below.
        if (const auto condition = BattleWorld::Current()->Setting->GetBreakCondition(); condition
            && condition->ConditionType == MstBattleBreakConditionTypeEnum::StatusAilment
            && condition->StatusAilment == ailment && target.CurrentBreakPoint() > 0)
            return TiltOf(target, int64_t(GetLiving(ActorGroup::Player).size())); // now every blow does
        // Regenerate counts as one heal of all its turns at half worth. Burning and Poison over 3
        // turns on 10,000 hit points make 1500, but 600 on a boss. Sleep, Freeze and Stun are
        // worth one turn of the foe, however long they last.
        switch (ailment)
        {
        case Ailment::Regenerate: return HealOn(target, double(element.RateValue()) / Whole * turns) / 2;
        case Ailment::Attention: return ShelterFrom(target);
        case Ailment::Burning:
        case Ailment::Poison: return double(target.GetMaxHitPointDamaged()) * (target.IsBoss() ? 0.02 : 0.05) * turns;
        case Ailment::Sleep:
        case Ailment::Freeze:
        case Ailment::Stun: return BlowOf(target);
        case Ailment::Restriction: return BlowOf(target) / 2; // it still reaches whoever stands near
        default: return 0;
        }
    }

    double WorthOf(const SkillElementData& element, const EntityStatus& target) const
    {
        const double rate = double(element.RateValue()) / Whole;
        // This is worked out before the switch, so a living foe is needed even when the effect is
        // a heal.
        const double turn = GetForce(_self, *GetLiving(ActorGroup::Enemy).front()) * BeatsATurn * RateOfABeat;
        const bool isAttack = element.TargetParam() == MstCharaStatusTypeEnum::Attack;
        // Debuff counts the same whatever it lowers, while a Buff counts only for speed and
        // attack. SelfBuff gets one turn fewer than Buff: at a rate of 0.2 and a turn of 450, two
        // turns make 180 as a Buff and 90 as a SelfBuff. An effect without a case here adds
        // nothing to a skill, so a new one stays unnoticed until it gets its own.
        switch (element.Effect())
        {
        case Effect::Heal:
            return element.TargetParam() == MstCharaStatusTypeEnum::OverDrivePoint ? rate * SecondWindOf(target)
                                                                                   : HealOn(target, rate);
        case Effect::AddBarrier: return ShellOn(target, rate);
        case Effect::StatusChange: return WorthOfAilment(element, target);
        case Effect::RemoveStatusChange: return target.IsStatusAilment(element.StatusAilment()) ? turn : 0;
        case Effect::AddAbilityElement: return rate * FollowersOn(target);
        case Effect::Debuff: return rate * BlowOf(target);
        case Effect::TurnPoint: // nobody loses more than they have gained
            return std::min(rate, double(target.CurrentTurnPoint()) / EntityStatus::RequiredTurnPoint) * BlowOf(target);
        case Effect::RemoveBuff: return target.GetBuffNum() > 0 ? BlowOf(target) / 3 : 0;
        case Effect::Buff:
            if (element.TargetParam() == MstCharaStatusTypeEnum::Speed)
                return rate * turn; // the next one comes sooner
            return isAttack ? rate * turn * double(element.TurnNum()) : 0;
        case Effect::SelfBuff: return isAttack ? rate * turn * double(element.TurnNum() - 1) : 0;
        default: return 0;
        }
    }

    // Both are only referred to, so a Judge must not outlive the fighter and the skill; Aim keeps
    // it for one pass.
    const EntityStatus& _self;
    const MstSkillRecord& _skill;
    const double _ours; // what one of the crew's hit points is worth
};

// Without a skill it means that nothing is worth doing, and Act then ends the turn.
struct Plan
{
    Ref<const MstSkillRecord> Skill;
    EntityStatus* Target = nullptr;
    double Worth = 0;
};

Plan Aim(const EntityStatus& self, const Ref<const MstSkillRecord>& skill)
{
    const Judge judge(self, *skill);
    Plan best{skill, nullptr, 0};
    // Starting at -1 lets a target of no worth still be taken, which a forced skill needs. If each
    // target is worth -1 or less, there is none, and Choose drops the plan.
    double most = -1, sum = 0;
    for (EntityStatus* target : GetLiving(IsHelp(skill) ? ActorGroup::Player : ActorGroup::Enemy))
    {
        const double worth = judge.WorthOn(*target);
        sum += worth;
        if (worth > most)
        {
            most = worth;
            best.Target = target;
        }
    }
    // With targets worth 300 and 200 and a price of 100, a single attack is worth 200 and one that
    // reaches them all 400. The target is the best one in both cases.
    best.Worth = (IsSingleAttack(skill) ? most : sum) - judge.Price();
    return best;
}

Plan Choose(const CharacterActor& self, const Hand& hand)
{
    constexpr double Urgent = 1e6;
    // Whoever is not a player's fighter makes this cast throw.
    const auto& player = dynamic_cast<const PlayerEntityStatus&>(*self.Status);
    const bool isMeant = player.GetStyleId() == hand.StyleId;
    Plan best;
    for (const auto& skill : player.GetSkillRecords())
    {
        const bool isOfSlot = isMeant && player.GetSkillSlotEnum(*skill) == hand.Slot;
        // Under Always, everything but the slot's skill and a Second Wind is left out for this
        // coat. If the slot's skill cannot be used just then, the turn passes without another one
        // in its place.
        const bool isForced = isMeant && hand.SlotUse == Hand::Use::Always && !IsSecondWind(skill);
        if (!self.CanInvoke(skill) || (isForced && !isOfSlot) || (hand.SlotUse == Hand::Use::Never && isOfSlot))
            continue;
        Plan plan = Aim(player, skill);
        // A Second Wind goes before anything else. A forced skill gets 1, so that it is used even
        // where it would be a loss. The others are compared by worth per cost: 600 at a cost of 3
        // gives 200 and loses to 250 at a cost of 1.
        plan.Worth = IsSecondWind(skill) ? Urgent
            : isForced                   ? 1
                                         : plan.Worth / double(std::max(GetCost(*skill, player), 1));
        // The first plan has to beat 0, so a skill that costs more than it brings is left alone.
        // On a tie the earlier skill stays.
        if (plan.Target && plan.Worth > best.Worth)
            best = plan;
    }
    return best;
}

} // namespace

void Hand::Act() const
{
    const auto system = NormalBattleSystem::Instance();
    // This may be called at any time, as it does nothing until the battle waits for a player's
    // choice.
    if (!system->IsInAction() || !system->IsEnableUserInput() || !system->IsCharacterTurnWait())
        return;
    CharacterActor* self = system->ActiveCharacter();
    // A skill that is reserved already must not be replaced by a second choice in the same turn.
    if (self->GetReservedSkill() || !IsAlive(self->LockOnTarget()))
        return;
    const Plan plan = Choose(*self, *this);
    // A plan with a skill has a target too, since Choose keeps no other, so the target needs no
    // test below.
    if (!plan.Skill)
    {
        system->FinishTurn();
        return;
    }
    self->SetCurrentSkillRecord(plan.Skill);
    self->SetLockOnTarget(plan.Target->EntityActor());
    // Out of reach, the fighter is sent on its way and nothing is reserved yet; a later call
    // chooses anew from the new place. If it cannot move either, the turn has to end here, or the
    // battle would go on waiting for it.
    if (self->IsTargetInArea(plan.Skill))
        system->ReserveSkill(plan.Skill, self);
    else if (!system->AutoMove())
        system->FinishTurn();
}

} // namespace App
