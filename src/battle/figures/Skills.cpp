#include "battle/attack/BuildAttackData.hpp"
#include "battle/attack/InvokeAbility.hpp"
#include "battle/figures/CharacterActor.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/status/PlayerEntityStatus.hpp"
#include "battle/world/BattleCore.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"

namespace App
{

namespace
{

constexpr int64_t Whole = 10'000;

} // namespace

void CharacterActor::SetCurrentSkillRecord(const Ref<const MstSkillRecord>& skill)
{
    if (!skill || _reservedSkillRecord || (_currentSkillRecord && _currentSkillRecord->Id == skill->Id))
        return;
    _currentSkillRecord = skill;
    BattleNews::OnActiveSkill(this, skill);
    if (!IsValidTarget(_lockOnTarget, true))
        SetAutoLockOnTarget();
}

void CharacterActor::SetReservedSkill(const Ref<const MstSkillRecord>& skill)
{
    if (_requestTurnEnd)
        return;
    const bool isAimed = skill && (!_currentSkillRecord || _currentSkillRecord->Id == skill->Id);
    if (!skill || (isAimed && !_reservedSkillRecord && !IsMoveState()))
        _reservedSkillRecord = skill;
}

bool CharacterActor::CanInvoke(const MstSkillRecord* skill) const
{
    return skill && !IsNullOrDead(_lockOnTarget) && App::CanInvoke(*skill, *Status.operator->());
}

bool CharacterActor::InvokeSkill(const Ref<const MstSkillRecord>& skill)
{
    if (!CanInvoke(skill) || IsNullOrDead(this) || IsSkillState() || !IsInDamageArea(_lockOnTarget))
        return false;
    _reservedSkillRecord = skill;
    _stateMachine.Next(State::Skill);
    return true;
}

bool CharacterActor::IsOverDriveSkill() const
{
    return _invokeSkillRecord && _invokeSkillRecord->TriggerType == MstSkillTriggerTypeEnum::OverDrive;
}

bool CharacterActor::IsInDamageArea(const EntityActor* target) const
{
    return !IsNullOrDead(target) && IsValidTarget(target, false)
        && (target == _lockOnTarget || !IsSingleAttack(_currentSkillRecord)) && IsInArea(_currentSkillRecord, target);
}

// ---- who isn't led by the player

bool CharacterActor::IsAuto() const
{
    const auto system = NormalBattleSystem::Instance();
    return Group == ActorGroup::Enemy || (system && system->IsAutoBattle())
        || Status->IsStatusAilment(MstStatusAilmentEnum::Berserker);
}

Ref<const MstSkillRecord> CharacterActor::GetInvokeSkill()
{
    for (const auto& skill : Status->GetSkillRecords())
        if (CanInvoke(skill))
            return skill;
    return nullptr;
}

void CharacterActor::ReserveByItself()
{
    const auto skill = GetInvokeSkill();
    SetCurrentSkillRecord(skill);
    SetReservedSkill(skill);
}

// ---- a skill under way

void CharacterActor::EnterSkill()
{
    if (_lockOnTarget && _lockOnTarget != this)
        LookAt(_lockOnTarget->GetPosition());
    _invokeSkillRecord = std::exchange(_reservedSkillRecord, nullptr);
    auto* world = BattleWorld::Current();
    if (Group == ActorGroup::Player && !IsOverDriveSkill() && !Status->IsOverDriveMax())
        Status->AddOverDrivePoint(
            BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::OverDriveDamage) * _invokeSkillRecord->Cost);
    world->InvokeEveryoneAbility(MstAbilityTriggerEnum::PreAction);
}

void CharacterActor::ExitSkill()
{
    _invokeSkillRecord = nullptr;
    _spellComplete = false;
    BattleNews::OnInfoClosed();
    BattleWorld::Current()->InvokeEveryoneAbility(MstAbilityTriggerEnum::PostAction);
    for (const auto& target : std::exchange(_hitActors, {}))
        if (target)
            target->Hits.IsHit = target->Hits.IsGuts = false;
}

Routine CharacterActor::UpdateSkill()
{
    const auto& master = MasterdataAccessor::Instance();
    auto* world = BattleWorld::Current();
    const bool isDamageSkill = IsDamageSkill(_invokeSkillRecord, master);
    EntityStatus& self = *Status.operator->();
    self.UseBp(GetCost(*_invokeSkillRecord.operator->(), self));
    if (_invokeSkillRecord->HpCost > 0)
        self.AddMaxHpDamage(_invokeSkillRecord->HpCost);
    if (IsOverDriveSkill())
        self.AddOverDrivePoint(-BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::MaxOverDrive));
    BattleNews::OnNextOrder();

    for (const auto& entity : BattleCore::Instance()->Entities())
        if (entity && IsInDamageArea(entity))
        {
            EntityStatus* cover = isDamageSkill ? world->IsCover(&self, entity->Status.get()) : nullptr;
            _hitActors.push_back(cover ? cover : entity->Status.get());
        }
    auto& totals = world->Result->BattleTotalizingData;
    if (const auto* player = dynamic_cast<PlayerEntityStatus*>(&self))
        totals.AddTargetCountPlayer(
            player->Member(), self.GetSkillSlotEnum(*_invokeSkillRecord.operator->()), int64_t(_hitActors.size()));
    else
        totals.AddTargetCountEnemy(self.GetId(), _invokeSkillRecord->Id, int64_t(_hitActors.size()));
    if (isDamageSkill)
        InvokeAbility(self, MstAbilityTriggerEnum::Attack, _lockOnTarget ? _lockOnTarget->Status.get() : nullptr);
    for (const auto& target : _hitActors)
        target->Hits.IsHitOnce = false;

    _doneDamageRate = 0;
    if (_model.PlaySkill(*_invokeSkillRecord.operator->(), _continuousSkill))
        while (_model.IsPlayingSkill())
            co_yield Frame();
    if (_doneDamageRate < Whole) // of a motion without blows, all of it
        OnSkillHitInt(Whole - _doneDamageRate, true);
    if (isDamageSkill)
        for (const auto& target : _hitActors)
            if (target && target->Hits.IsHitOnce)
                InvokeAbilityAttackOther(self, *target.operator->());
    co_yield Frame();
    _stateMachine.Next(IsNullOrDead(this) ? State::Dead : State::TurnWait);
}

void CharacterActor::OnSkillHit(const ClipEvent&, const AnimEvent::HitData& hit)
{
    if (!IsSkillState() || !_invokeSkillRecord)
        return;
    _doneDamageRate += hit.DispRate;
    OnSkillHitInt(hit.DispRate, hit.Last);
}

void CharacterActor::OnSkillHitInt(int64_t rate, bool isLast)
{
    auto* world = BattleWorld::Current();
    bool hasHit = false, isReflected = false, isWeak = false;
    for (const auto& target : _hitActors)
    {
        if (!target || IsNullOrDead(target))
            continue;
        AttackData attack = BuildAttackData(*Status.operator->(), *_invokeSkillRecord.operator->(), rate, isLast);
        target->ExecAttackData(attack);
        world->AddBattleActionLog(
            *Status.operator->(), *target.operator->(), _invokeSkillRecord->Id, attack.GetDamageResult());
        hasHit |= !attack.Output.IsMiss;
        isReflected |= attack.Output.IsReflection;
        isWeak |= attack.IsWeak();
    }
    auto* player = dynamic_cast<PlayerEntityStatus*>(Status.get());
    if (player && hasHit && !isReflected)
        world->AddChainCount(IsDamageSkill(_invokeSkillRecord, MasterdataAccessor::Instance()), player);
    if (player && isLast && isWeak && !IsOverDriveSkill() && !player->IsOverDriveMax())
        player->AddOverDrivePoint(BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::OverDriveDamageAdd));
}

} // namespace App
