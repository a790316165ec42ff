#include "tools/fights/Hand.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/status/PlayerEntityStatus.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"

namespace App
{

namespace
{

double GetHealth(const EntityStatus* fighter)
{
    return double(fighter->Hp()) / double(fighter->GetMaxHitPointDamaged());
}

template <class Fighters, class F>
EntityStatus* FindLeast(const Fighters& fighters, F&& valueOf)
{
    EntityStatus* least = nullptr;
    for (const auto& fighter : fighters)
        if (IsAlive(fighter) && (!least || valueOf(fighter) < valueOf(least)))
            least = fighter;
    return least;
}

EntityStatus* FindMostHurt() { return FindLeast(BattleWorld::Current()->Players(), GetHealth); }
EntityStatus* FindWeakestFoe()
{
    return FindLeast(BattleWorld::Current()->Enemys(), [](const EntityStatus* foe) { return foe->Hp(); });
}

bool IsSecondWind(const MstSkillRecord* skill) { return skill->TriggerType == MstSkillTriggerTypeEnum::OverDrive; }
bool IsHelp(const MstSkillRecord* skill) { return GetTargetEnum(skill) == MstSkillTargetEnum::OwnSide; }

// What the skill takes from all whom it reaches, and none has more to lose than it has left. Whoever is badly hurt
// comes before any of that.
double GetWorth(const MstSkillRecord* skill, const CharacterActor& self)
{
    constexpr double Urgent = 1e6, Low = 0.45;
    if (IsSecondWind(skill))
        return Urgent;
    if (IsHelp(skill))
        return GetHealth(FindMostHurt()) < Low ? Urgent : 0;
    double worth = 0;
    for (const auto& foe : BattleWorld::Current()->Enemys())
        if (IsAlive(foe) && (!IsSingleAttack(skill) || foe == FindWeakestFoe()))
        {
            const double force = double(self.Status->GetAtk()) - double(foe->GetDef()) / 2;
            const double rate = double(GetDamageRate(*skill, self.Status.get(), foe)) / 10'000;
            worth += std::min(force * rate, double(foe->Hp()));
        }
    return worth / GetCost(*skill, *self.Status.operator->());
}

} // namespace

void Hand::WhenTurn(bool isIn) const
{
    if (!isIn)
        return;
    const auto system = NormalBattleSystem::Instance();
    const CharacterActor* active = system->ActiveCharacter();
    const auto* player = active ? dynamic_cast<const PlayerEntityStatus*>(active->Status.get()) : nullptr;
    system->SetAutoBattleEnable(!player || player->GetStyleId() != StyleId);
}

void Hand::Act() const
{
    const auto system = NormalBattleSystem::Instance();
    if (!system->IsInAction() || !system->IsEnableUserInput() || !system->IsCharacterTurnWait())
        return;
    CharacterActor* self = system->ActiveCharacter();
    if (self->GetReservedSkill() || !IsAlive(self->LockOnTarget()))
        return;
    const auto skill = Choose(*self);
    if (!skill)
    {
        system->FinishTurn();
        return;
    }
    self->SetCurrentSkillRecord(skill);
    self->SetLockOnTarget((IsHelp(skill) ? FindMostHurt() : FindWeakestFoe())->EntityActor());
    if (self->IsTargetInArea(skill))
        system->ReserveSkill(skill, self);
    else if (!system->AutoMove())
        system->FinishTurn();
}

Ref<const MstSkillRecord> Hand::Choose(const CharacterActor& self) const
{
    const auto& player = dynamic_cast<const PlayerEntityStatus&>(*self.Status.operator->());
    Ref<const MstSkillRecord> best;
    double most = 0;
    for (const auto& skill : player.GetSkillRecords())
    {
        const bool isMeant = player.GetSkillSlotEnum(*skill.operator->()) == Slot;
        const bool isForced = SlotUse == Use::Always && !IsSecondWind(skill);
        if (!self.CanInvoke(skill) || (isForced && !isMeant) || (SlotUse == Use::Never && isMeant))
            continue;
        const double worth = isForced ? 1 : GetWorth(skill, self);
        if (worth > most)
        {
            most = worth;
            best = skill;
        }
    }
    return best;
}

} // namespace App
