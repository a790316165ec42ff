/*
 * Decides for a figure which skill it uses, when that may begin and whom it reaches. A choice goes
 * into _currentSkillRecord, which the aiming and the area on the ground follow, and then into
 * _reservedSkillRecord, from which the state Skill takes it. After that _skill does the work, and
 * events of the motion are passed on to it. CanInvoke is the gate that choosing, starting,
 * chaining and cancelling share. The tests of reach lay the skill's shape along _skillDirection,
 * which has to be up to date before they are asked.
 */
#include "battle/figures/CharacterActor.hpp"
#include "battle/figures/SkillShape.hpp"
#include "battle/flow/BattleManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "core/util/CommonUtil.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/master/enemy.hpp"
#include "records/master/model.hpp"

namespace App
{

// ---- which one

bool CharacterActor::IsUseOverDrive() const
{
    using enum BattleSettings::AutoOverDriveEnum;
    // A berserker doesn't save up for anything: whatever the settings say, the answer is no, as it
    // is outside a normal battle.
    const auto system = NormalBattleSystem::Instance();
    if (!system || Status->IsStatusAilment(MstStatusAilmentEnum::Berserker))
        return false;
    return system->Settings.AutoOverDrive == Enable
        || (system->Settings.AutoOverDrive == EnableOnlyBoss && BattleWorld::Current()->IsExistBoss());
}

// The simple way is the first skill, and overdrive whenever there is one; the other takes what brings the most for its
// cost.
Ref<const MstSkillRecord> CharacterActor::GetEffectiveSkill(const EntityActor* target) const
{
    const bool isUseOverDrive = IsUseOverDrive();
    const auto* player = dynamic_cast<const PlayerEntityStatus*>(Status.get());
    // Slot4 is tried before Slot1 and needs leave for an overdrive. If neither can be invoked, the
    // search below decides after all.
    if (player && !BattleWorld::Current()->Setting->UseEffectiveSkill)
        for (const auto slot : {MstPlayerSkillSlotEnum::Slot4, MstPlayerSkillSlotEnum::Slot1})
            if (const auto skill = player->GetSkillRecord(slot);
                skill && CanInvoke(skill) && (slot == MstPlayerSkillSlotEnum::Slot1 || isUseOverDrive))
                return skill;

    Ref<const MstSkillRecord> best;
    float most = 0;
    for (const auto& skill : Status->GetSkillRecords())
    {
        const bool isOverDrive = skill->TriggerType == MstSkillTriggerTypeEnum::OverDrive;
        if ((isOverDrive && !isUseOverDrive) || !CanInvoke(skill))
            continue;
        const MstSkillRecord& row = *skill;
        const int64_t rate = GetDamageRate(row, Status.get(), target ? target->Status.get() : nullptr);
        // Damage for each point of cost: a rate of 12,000 for 3 is worth 4,000 and beats 15,000
        // for 5, which is worth 3,000.
        const float worth = rate <= 0 ? 0 : float(rate) / float(GetCost(row, *Status));
        // Of two equals the earlier one stays. A skill without damage is worth 0 and never gets
        // in, so the result can be null.
        if (worth > most)
        {
            most = worth;
            best = skill;
        }
    }
    return best;
}

void CharacterActor::SetCurrentSkillRecord(const Ref<const MstSkillRecord>& skill)
{
    // The choice is fixed once a skill is reserved or while blows are still to come, since the
    // area and the targets go by _currentSkillRecord. Choosing the same skill again changes
    // nothing.
    if (!skill || _reservedSkillRecord || (IsSkillState() && _skill.IsWaitHit())
        || (_currentSkillRecord && _currentSkillRecord->Id == skill->Id))
        return;
    _currentSkillRecord = skill;
    if (const auto system = NormalBattleSystem::Instance())
        system->SetActiveSkill(); // a foe that has capsized plans anew while somebody else acts
    if (!IsValidTarget(_lockOnTarget, true))
        SetAutoLockOnTarget();
}

void CharacterActor::SetReservedSkill(const Ref<const MstSkillRecord>& skill)
{
    if (_requestTurnEnd)
        return;
    // Null withdraws a reservation. A skill gets in only if the place is free and it is the one
    // being aimed, so what was shown is what will be used.
    const bool isAimed = skill && (!_currentSkillRecord || _currentSkillRecord->Id == skill->Id);
    if (!skill || (isAimed && !_reservedSkillRecord && !IsAutoMoveState()))
        _reservedSkillRecord = skill;
}

// A motion that there is no more of can't go on.
bool CharacterActor::CanInvoke(const MstSkillRecord* skill, int32_t motionIndex) const
{
    if (!skill || IsNullOrDead(_lockOnTarget))
        return false;
    // The first motion needs no test. With three extra paths the indices 1 and 2 pass and 3 is
    // refused; an empty list sets no limit.
    const auto category =
        motionIndex < 1 ? nullptr : Master().Get<MstMotionExtraCategoryRecord>().Get(skill->MotionExtraCategoryId);
    if (category)
        if (const auto paths = Status->GetExtraAnimationPaths(*category);
            !paths.empty() && size_t(motionIndex) >= paths.size())
            return false;
    // App:: is needed, because the member of the same name hides the free function here.
    return App::CanInvoke(*skill, *Status);
}

bool CharacterActor::IsRequiredHit(const MstSkillRecord& skill) const
{
    const auto* enemy = dynamic_cast<const EnemyEntityStatus*>(Status.get());
    // A skill without a shape may be used with nobody in reach, and so may an enemy's skill whose
    // target type is None.
    return skill.ShapeId != 0 && (!enemy || enemy->GetTargetType(skill.Id) != MstEnemyTargetTypeEnum::None);
}

bool CharacterActor::InvokeSkill(const Ref<const MstSkillRecord>& skill)
{
    // CanInvoke stands first because it refuses null, and IsRequiredHit dereferences the skill.
    if (!CanInvoke(skill) || (IsNullOrDead(this) && !IsInterruptSkill()) || IsSkillState()
        || (IsRequiredHit(*skill) && !BattleCore::Instance()->IsInDamageArea(*this)))
        return false;
    // Has to be set before the change of state, for SkillUse::Enter finds its skill here. It skips
    // the conditions of SetReservedSkill.
    _reservedSkillRecord = skill;
    _stateMachine.Next(State::Skill);
    return true;
}

bool CharacterActor::IsWaitSkill() const
{
    // Ends as soon as the same skill could follow with its next motion, even if the present one is
    // still playing. If it can't, the wait lasts as long as the state.
    return IsSkillState()
        && (_skill.IsBusy() || !_skill.Record() || !CanInvoke(_skill.Record(), _skill.Continuous() + 1));
}

bool CharacterActor::IsCancel() const
{
    // The same skill goes on with its next motion, which must exist, while another begins with its
    // first. Without a reservation CanInvoke gets null and refuses, so only a movement can cancel.
    const bool isSame = _reservedSkillRecord && _skill.Record() && _reservedSkillRecord->Id == _skill.Record()->Id;
    return CanInvoke(_reservedSkillRecord, isSame ? _skill.Continuous() + 1 : 0)
        || (CanInputMove() && BattleCore::Instance()->ActorController.IsMove());
}

bool CharacterActor::IsAuto() const
{
    const auto system = NormalBattleSystem::Instance();
    return Group == ActorGroup::Enemy || (system && system->IsAutoBattle())
        || Status->IsStatusAilment(MstStatusAilmentEnum::Berserker);
}

// ---- its motions

// They know only that something flies to the middle of an area, or to its end.
void CharacterActor::AimMotion(const MstSkillRecord& skill)
{
    const auto& events = _model.Events();
    if (!events)
        return;
    events->SetSelfObj(_model.Object(), _model.Object(), _transModel);
    if (const auto shape = GetSkillShape(&skill, GetSkillExpansion(&skill)))
    {
        // Both places lie on the line of _skillDirection: from the origin, facing along Z, a
        // CentreZ of 3 gives (0, 0, 3).
        const Vector3 here = GetTransform()->Position();
        events->SetPos(AnimEvent::MovePosType::PosCenter, here + _skillDirection * shape->CentreZ());
        events->SetPos(AnimEvent::MovePosType::PosLimit, here + _skillDirection * shape->LimitZ());
    }
    events->SetSkillTag(skill.Id);
}

void CharacterActor::OnInfo(const ClipEvent&, const AnimEvent::InfoData& info)
{
    // Releases the first wait in PlayMotion, so that a player's next order can cut the motion
    // short.
    if (info.Info == AnimEvent::InfoType::EnableCancel)
        _skill.EnableCancel();
}

void CharacterActor::OnSkillHit(const ClipEvent&, const AnimEvent::HitData& hit)
{
    if (_customAttack && !IsSkillState())
        StrikeCustom();
    // Called in any state, for OnHit turns away blows outside a skill by itself.
    _skill.OnHit(hit);
}

// ---- whom it reaches

int32_t CharacterActor::GetSkillExpansion(const MstSkillRecord* skill) const
{
    if (!skill)
        return 0;
    const int32_t expansion = App::GetSkillExpansion(skill, Status.get(), nullptr);
    // What abilities add to the size counts only for skills that aren't single attacks.
    return IsSingleAttack(skill) ? expansion : expansion + Status->GetAbilitySkillExpansion(skill->Id);
}

// As it aims: towards its target.
bool CharacterActor::IsInArea(const MstSkillRecord* skill, const EntityActor* target) const
{
    const auto shape = GetSkillShape(skill, GetSkillExpansion(skill));
    // Somebody always reaches themselves, and a skill without a shape reaches everybody. Past this
    // line target is dereferenced, so callers have to rule out null.
    if (!shape || target == this)
        return true;
    const Vector3 ahead = _skillDirection, way = target->GetPosition() - GetPosition();
    // Turns the way into the shape's own frame, X to the side and Z ahead, and drops the height.
    // Facing (1, 0, 0), a target at (5, 0, 2) from here becomes (-2, 0, 5).
    const Vector3 place(Vector3::Dot(way, Vector3(ahead.Z, 0, -ahead.X)), 0, Vector3::Dot(way, ahead));
    return shape->Contains(place, target->ColliderRadius());
}

// An area counts only where its target stands in it, too, but for a circle round its user; enemies always show theirs.
bool CharacterActor::IsShapeVisible() const
{
    const auto shape = GetSkillShape(_currentSkillRecord, GetSkillExpansion(_currentSkillRecord));
    return Status->IsVision || (Group == ActorGroup::Enemy && _isTurn) || (shape && shape->IsRoundUser())
        || (_lockOnTarget && IsInArea(_currentSkillRecord, _lockOnTarget));
}

bool CharacterActor::IsInDamageArea(const EntityActor* target) const
{
    // The target locked on needs only to stand in the area. Others also need a skill that isn't a
    // single attack and a visible shape, so a player's cone that misses its target mostly spares
    // the bystanders too.
    return !IsNullOrDead(target) && IsValidTarget(target, false)
        && (target == _lockOnTarget || (!IsSingleAttack(_currentSkillRecord) && IsShapeVisible()))
        && IsInArea(_currentSkillRecord, target);
}

bool CharacterActor::IsTargetInArea(const MstSkillRecord* skill) const
{
    if (!skill)
        return false;
    return !IsRequiredHit(*skill) || GetTargetEnum(skill) == MstSkillTargetEnum::Self
        || (!IsNullOrDead(_lockOnTarget) && IsInArea(skill, _lockOnTarget));
}

Vector3 CharacterActor::SkillCentre() const
{
    const auto shape = GetSkillShape(_currentSkillRecord, GetSkillExpansion(_currentSkillRecord));
    // Without a shape the centre is the user's own place.
    return GetPosition() + _skillDirection * (shape ? shape->CentreZ() : 0);
}

// On the ground, as long as somebody aims or gives a warning.
void CharacterActor::UpdateSkillCollision()
{
    const auto core = BattleCore::Instance();
    const auto system = NormalBattleSystem::Instance();
    const auto shape = GetSkillShape(_currentSkillRecord, GetSkillExpansion(_currentSkillRecord));
    const bool isAiming = _isTurn || Status->IsVision || IsSkillState() || IsCaution(_currentSkillRecord)
        || (_reservedSkillRecord && IsInterruptSkill());
    const bool isGone = IsNullOrDead(this) && !IsInterruptSkill();
    // Tested before the wait for blows below, so the area vanishes even in the middle of a skill
    // once its user is gone or the game state ends.
    if (!shape || isGone || !isAiming || !system || !system->IsGameState())
    {
        CommonUtil::SafeDestroySceneObject(_skillDamageCollision);
        return;
    }
    // Enter sets this and the last blow or FinishHits clears it, so the area stands still in
    // between.
    if (_skill.IsWaitHit())
        return; // it stays where the blow was aimed
    // Made only when first needed, and again after each removal above; otherwise the same object
    // is just brought up to date.
    if (!_skillDamageCollision)
    {
        _skillDamageCollision = (new SceneObject("SkillCollision", core->ObjectRoot()))->Add<SkillDamageCollision>();
        _skillDamageCollision->Initialize(this, core->CreateSkillTarget(_skillDamageCollision->GetSceneObject()));
    }
    _skillDamageCollision->SetShape(*shape, core->GetSkillColour(_currentSkillRecord));
    _skillDamageCollision->SetEnable(CanInvoke(_currentSkillRecord));
    _skillDamageCollision->SetVisible(IsShapeVisible(), !IsSingleAttack(_currentSkillRecord));
    _skillDamageCollision->SetSkillTargetActive(!shape->IsRoundUser());
    UpdateDamageCollision(_skillDamageCollision, GetPosition() + core->Offset(), _skillDirection);
}

} // namespace App
