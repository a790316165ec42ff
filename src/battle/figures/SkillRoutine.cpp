/*
 * Takes a character through one skill, from the reserved record to the last effect on its user.
 * EnterSkill moves _reservedSkillRecord into _invokeSkillRecord and resets the counters,
 * UpdateSkill then pays, turns, settles the targets and plays the motion over many frames, and
 * ExitSkill clears up. While the motion plays, its events call OnSkillHit, which deals shares of
 * the damage to _hitActors and sums them in _doneDamageRate; OnSkillHitFinish deals what is left.
 * A reservation made meanwhile decides whether the skill counts as continued.
 */
#include "battle/figures/CharacterActor.hpp"
#include "battle/figures/CharacterActorController.hpp"
#include "battle/figures/SkillShape.hpp"
#include "battle/flow/BattleManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/productions/HitStopManager.hpp"
#include "battle/productions/spell/SpellMain.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/attack/InvokeAbility.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "data/rules/QueryContext.hpp"
#include "engine/Tween.hpp"

namespace App
{

namespace
{

// Rates count in ten-thousandths: this is all of a skill's damage, and the top of the roll for a
// spell.
constexpr int64_t Whole = 10'000;

BattleTotalizingData& Totals() { return BattleWorld::Current()->Result->BattleTotalizingData; }

} // namespace

// What a blow has done to everybody together.
struct BlowResult
{
    bool IsStruck = false; // somebody, even if it missed
    // Gathered with |= over the targets, so one of them is enough to set a flag.
    bool IsHit = false, IsReflected = false, IsWeak = false, IsCritical = false, IsBreak = false;
    bool IsOnBroken = false, IsDead = false;
};

// ---- before and after

void CharacterActor::EnterSkill()
{
    BattleCore::Instance()->SetAllSelectActorCameraActive(false);
    if (!_reservedSkillRecord)
        return;
    // Emptying the reservation lets a record found there later mean that another skill was chosen
    // during this one.
    _invokeSkillRecord = std::exchange(_reservedSkillRecord, nullptr);
    _isWaitHit = true;
    _isEnableCancel = false;
    _doneDamageRate = 0;
    _hitCount = 0;
    _spellComplete = false;
    if (const auto system = NormalBattleSystem::Instance(); system && IsOverDriveSkill())
        system->SetUserInput(false);
    // The gauge grows with the skill's cost, but not from an over-drive skill, for which
    // UpdateSkill empties it, nor once it is full.
    if (Group == ActorGroup::Player && !IsOverDriveSkill() && !Status->IsOverDriveMax())
        Status->AddOverDrivePoint(
            BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::OverDriveDamage) * _invokeSkillRecord->Cost);
    BattleWorld::Current()->InvokeEveryoneAbility(MstAbilityTriggerEnum::PreAction);
}

void CharacterActor::ExitSkill()
{
    const auto core = BattleCore::Instance();
    _invokeSkillRecord = nullptr;
    _isWaitHit = _isSummoning = _spellComplete = false;
    core->DestroySpellMain();
    core->DestroyBurstSlash();
    core->UnloadOverDriveCutScene();
    SetSkillMode(false);
    BattleNews::OnInfoClosed();
    BattleWorld::Current()->InvokeEveryoneAbility(MstAbilityTriggerEnum::PostAction);
    // Exchanging the list for an empty one also readies it for FindHitActors, which only appends.
    for (const auto& target : std::exchange(_hitActors, {}))
        if (target)
            target->Hits.IsHit = target->Hits.IsGuts = false;
    // UpdateSkill has released them already if it got that far; this catches a skill that ended
    // sooner.
    for (const auto& cover : std::exchange(_coverActors, {}))
        if (cover)
            cover->SetCoverCharacter(nullptr);
    if (const auto system = NormalBattleSystem::Instance())
        system->UpdateUserInput();
}

void CharacterActor::PaySkill()
{
    // Paid before the check for a NormalBattleSystem, so the cost falls due without one, too; only
    // range, order and last target depend on it.
    Status->UseBp(GetCost(*_invokeSkillRecord.operator->(), *Status.operator->()));
    if (_invokeSkillRecord->HpCost > 0)
        Status->AddMaxHpDamage(_invokeSkillRecord->HpCost);
    const auto system = NormalBattleSystem::Instance();
    if (!system)
        return;
    system->UpdateMoveRange(true);
    BattleNews::OnNextOrder();
    system->SetLastAttackedActor(_lockOnTarget);
}

// Motions know only that something flies to the middle of an area, or to its end.
void CharacterActor::AimMotion(const MstSkillRecord& skill)
{
    const auto& events = _model.Events();
    if (!events)
        return;
    events->SetSelfObj(_model.Object(), _model.Object(), _transModel);
    // Without an area neither position is set. With a centre 2.5 m ahead, PosCenter lies 2.5 m
    // from here along _skillDirection, whichever way the model itself faces.
    if (const auto shape = GetSkillShape(&skill, GetSkillExpansion(&skill)))
    {
        const Vector3 here = GetTransform()->Position();
        events->SetPos(AnimEvent::MovePosType::PosCenter, here + _skillDirection * shape->CentreZ());
        events->SetPos(AnimEvent::MovePosType::PosLimit, here + _skillDirection * shape->LimitZ());
    }
    events->SetSkillTag(skill.Id);
}

// Whom it will hit is settled before it begins; a friend may step in.
void CharacterActor::FindHitActors()
{
    auto* world = BattleWorld::Current();
    const bool isDamageSkill = IsDamageSkill(_invokeSkillRecord, Master());
    for (const auto& entity : BattleCore::Instance()->Entities())
    {
        if (!entity || !IsInDamageArea(entity))
            continue;
        // Only a damage skill asks for a cover, who then stands in the list instead of the friend.
        EntityStatus* cover = isDamageSkill ? world->IsCover(Status.get(), entity->Status.get()) : nullptr;
        _hitActors.push_back(cover ? cover : entity->Status.get());
        auto* covered = dynamic_cast<CharacterActor*>(static_cast<EntityActor*>(entity));
        if (CharacterActor* figure = FigureOf(cover); figure && covered)
        {
            figure->SetCoverCharacter(covered);
            // Kept so that UpdateSkill or ExitSkill can end the covering.
            _coverActors.push_back(figure);
        }
    }
    // Counts the list as settled here, covers included, not those whom the blows reach in the end.
    if (const auto* player = dynamic_cast<const PlayerEntityStatus*>(Status.get()))
        Totals().AddTargetCountPlayer(
            player->Member(), player->GetSkillSlotEnum(*_invokeSkillRecord.operator->()), int64_t(_hitActors.size()));
    else
        Totals().AddTargetCountEnemy(Status->GetId(), _invokeSkillRecord->Id, int64_t(_hitActors.size()));
}

void CharacterActor::ShowSkill()
{
    if (!IsOverDriveSkill() || !BattleCore::Instance()->HasOverDriveCutScene()) // whose scene has done so
        SetSkillMode(true);
    const auto* player = dynamic_cast<const PlayerEntityStatus*>(Status.get());
    // With nobody listening, the work of composing the text is spared.
    if (!player || BattleNews::OnInfo.IsEmpty())
        return;
    const QueryContext context;
    const auto slot = player->GetSkillSlotEnum(*_invokeSkillRecord.operator->());
    BattleNews::OnInfo(GetDescription(_invokeSkillRecord, context, player->GetStyleId(),
                           player->PartyUnitData()->AbilityPanels, slot, 0),
        GetDisplayName(Master().Get<MstSkillRecord>(), _invokeSkillRecord->Id), BattleNews::InfoColor::Normal);
}

// ---- games of the hand

Routine CharacterActor::DrawSpell()
{
    const auto core = BattleCore::Instance();
    const int64_t spellId = GetSpellId(_invokeSkillRecord);
    // At a rate of 2500 a roll of 2500 or more ends it here, so about one try in four gets its
    // spell.
    if (Group != ActorGroup::Player || spellId <= 0 || core->GetRandomRange(0, Whole) >= Status->GetSpellRate())
        co_return;
    const auto element = GetSkillSpellElementRecord(Master().Get<MstSkillSpellElementRecord>(), spellId);
    const auto spell = element ? core->CreateSpellMain(element) : nullptr;
    if (!spell)
        co_return;
    const auto system = NormalBattleSystem::Instance();
    if (system)
        system->SetUserInput(false);
    co_yield spell->WaitForFinish();
    // The spell is checked again after the wait, and its result kept before DestroySpellMain;
    // UpdateSkill reads _spellComplete later.
    _spellComplete = spell && spell->IsComplete();
    core->DestroySpellMain();
    if (system)
        system->UpdateUserInput();
}

// Each blow of the motion becomes a stroke.
void CharacterActor::BeginBurstSlash()
{
    constexpr int64_t Needed = 3;
    constexpr auto Points = MstBattleExtraPointTypeEnum::BurstSlash;
    if (Group != ActorGroup::Player || GetBurstSlashId(_invokeSkillRecord) <= 0
        || Status->GetExtraPoint(Points) < Needed)
        return;
    // Abilities run while the points are still there; after that all of them are spent, 5 as well
    // as 3.
    InvokeAbility(*Status.operator->(), MstAbilityTriggerEnum::BeforeBurstSlash,
        _lockOnTarget ? _lockOnTarget->Status.get() : nullptr);
    Status->SetExtraPoint(Points, 0);
    // This is the name that UpdateSkillCollisionHit will play, so the strokes follow the events of
    // that very motion; _continuousSkill mustn't change in between.
    const auto* motion = _model.Find(_model.GetAnimStateName(*_invokeSkillRecord.operator->(), _continuousSkill));
    if (motion && _model.Events())
        BattleCore::Instance()->CreateBurstSlashMain(_model.Events()->GetEventInfo(motion->Source), _lockOnTarget);
    if (const auto system = NormalBattleSystem::Instance(); system && BattleCore::Instance()->IsBurstSlash())
        system->SetUserInput(false);
}

// ---- the skill

Routine CharacterActor::UpdateSkill()
{
    constexpr float Aligned = 5; // degrees
    if (!_invokeSkillRecord)
    {
        _stateMachine.Next(State::TurnWait);
        co_return;
    }
    EntityStatus& self = *Status.operator->();
    // Asked anew at each use, for the target may change or vanish while the routine waits.
    const auto other = [this] { return _lockOnTarget ? _lockOnTarget->Status.get() : nullptr; };
    const bool isDamageSkill = IsDamageSkill(_invokeSkillRecord, Master());
    const bool isOverDrive = IsOverDriveSkill();
    PaySkill();
    SetNavMeshAgentEnable(false);
    UpdateSkillDirection();
    AimMotion(*_invokeSkillRecord.operator->());
    LookAt(GetPosition() + _skillDirection);
    // The last 5 degrees aren't waited for, and an unseen model not at all.
    while (_model.IsSeen() && IsRotation() && GetTargetRotationDiff() > Aligned)
        co_yield Frame();
    co_yield DrawSpell();

    // Comes after both waits, so it judges everybody by where they stand now; the blows below draw
    // on this list.
    FindHitActors();
    if (isOverDrive)
    {
        if (const auto* player = dynamic_cast<const PlayerEntityStatus*>(&self))
            Totals().AddOverDriveCount(player->Member());
        // Taking the maximum away empties a full gauge, ahead of the abilities that answer to the
        // over-drive.
        self.AddOverDrivePoint(-BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::MaxOverDrive));
        InvokeAbility(self, MstAbilityTriggerEnum::BeforeOverDrive, other());
        co_yield BattleCore::Instance()->CreateOverDriveCutScene(this);
    }
    ShowSkill();
    for (const CharacterActor* figure : BattleCore::Instance()->Characters())
        figure->Status->Hits.IsHit = figure->Status->Hits.IsGuts = figure->Status->Hits.CanCounter = false;
    if (isDamageSkill)
        InvokeAbility(self, MstAbilityTriggerEnum::Attack, other());
    // Gathered before the blows, yet handed to InvokeSelfElements only after them.
    const std::vector<SkillElementData> elements = GetValidElements();
    // Cleared here and read again after the motion, to tell whom this skill has hit.
    for (const auto& target : _hitActors)
        if (target)
            target->Hits.IsHitOnce = false;
    if (_spellComplete)
    {
        constexpr float Shown = 2;
        InvokeAbility(self, MstAbilityTriggerEnum::CompleteSpell, other());
        if (SceneObject* light =
                BattleCore::Instance()->CreateCommonVfx(MstBattleCommonVfxTypeEnum::ActivateSpell, GetSceneObject()))
            BattleCore::Instance()->DestroyLater(light, Shown);
    }
    // Has to come before the motion, whose blows ask for the results of the strokes.
    BeginBurstSlash();

    co_yield UpdateSkillCollisionHit();
    OnSkillHitFinish();
    // Walks over a copy, so a change to _hitActors by an ability can't break the loop.
    if (isDamageSkill)
        for (const auto& target : std::vector(_hitActors))
            if (target && target->Hits.IsHitOnce)
                InvokeAbilityAttackOther(self, *target.operator->());
    co_yield PlayIdleMotion();
    co_yield WaitForAnimationCamera();
    if (isOverDrive)
    {
        co_yield BattleCore::Instance()->EndOverDriveDamage();
        BattleCore::Instance()->UnloadOverDriveCutScene();
    }
    // A follow-up keeps the count that UpdateSkillCollisionHit has just worked out; otherwise the
    // series ends.
    if (!_reservedSkillRecord)
        _continuousSkill = 0;
    SetSkillMode(false);
    for (const auto& cover : std::exchange(_coverActors, {}))
        if (cover)
            cover->SetCoverCharacter(nullptr);

    co_yield InvokeSelfElements(elements);
    if (isOverDrive)
    {
        InvokeAbility(self, MstAbilityTriggerEnum::AfterOverDrive, other());
        BattleWorld::Current()->InvokeEveryoneAbility(MstAbilityTriggerEnum::AfterFriendOverDrive, &self);
    }
    if (BattleCore::Instance()->IsBurstSlash())
        InvokeAbility(self, MstAbilityTriggerEnum::InvokeBurstSlash, other());
    // The user may have died during the skill; Dead then takes the place of TurnWait, and
    // AnswerSkill is left out.
    if (IsNullOrDead(this) && !IsInterruptSkill())
    {
        _stateMachine.Next(State::Dead);
        co_return;
    }
    // Holds the turn while a dead target is still locked on, until the lock is empty or on
    // somebody else. A user who aims at itself is excepted, or it would wait for its own end.
    while (_model.IsSeen() && _lockOnTarget && _lockOnTarget != this && _lockOnTarget->IsDead())
        co_yield Frame();
    if (const auto system = NormalBattleSystem::Instance(); system && isDamageSkill)
        system->AnswerSkill(*this);
    _stateMachine.Next(State::TurnWait);
}

// The motion, and the moment after its blows in which the next skill may begin.
Routine CharacterActor::UpdateSkillCollisionHit()
{
    constexpr float SpeedRate = 0.1f;
    const std::string motion = _model.GetAnimStateName(*_invokeSkillRecord.operator->(), _continuousSkill);
    const auto manager = BattleManager::Instance();
    const bool isPlayer = Group == ActorGroup::Player;
    if (_model.Find(motion))
    {
        _model.Restart(motion, CharacterModel::CrossFade);
        _model.SetSpeed(motion, 1);
        // A player waits for OnInfo to raise _isEnableCancel, or for the motion's end; others go
        // straight on to the loop that plays it out.
        while (isPlayer && _model.IsPlaying(motion) && !_isEnableCancel)
            co_yield Frame();
        // The time for a follow-up counts from this moment, not from the start of the motion.
        const float hitTime = _stateTime;
        const bool isFollowed = isPlayer && CanInvoke(_invokeSkillRecord, _continuousSkill + 1);
        // The rest of the clip then runs at a tenth of its speed, which leaves longer to choose:
        // 0.3 s become 3 s.
        if (isFollowed && _model.IsPlaying(motion) && manager->IsSlowMotion)
            _model.SetSpeed(motion, SpeedRate);
        while (_model.IsPlaying(motion) && !IsCancel())
            co_yield Frame();
        // Without slow motion the wait can outlast the clip: with hitTime 1.2 and SlowMotionTime
        // 0.5 it lasts until _stateTime is 1.7, unless IsCancel ends it.
        while (isFollowed && !manager->IsSlowMotion && _stateTime < hitTime + manager->SlowMotionTime && !IsCancel())
            co_yield Frame();
        Transform* model = _model.Object()->GetTransform();
        // The clip may have carried the model away from its actor. A move attack first brings the
        // actor there, and only then is the model's offset cleared; the other way round, the
        // distance covered would be lost. After other skills the model returns to the actor.
        if (IsMoveAttack(_invokeSkillRecord))
            GetTransform()->SetPosition(model->Position());
        model->SetLocalPosition({});
        if (const auto system = NormalBattleSystem::Instance())
            system->UpdateMoveRange(true);
    }
    // Reserving the same Id again takes the count from 0 to 1; another skill or none sets it to 0.
    // This comes last because the motion's name and CanInvoke above need the old count.
    const bool isAgain = _reservedSkillRecord && _reservedSkillRecord->Id == _invokeSkillRecord->Id;
    _continuousSkill = isAgain ? _continuousSkill + 1 : 0;
}

// ---- its blows

void CharacterActor::OnInfo(const ClipEvent&, const AnimEvent::InfoData& info)
{
    // Once raised it isn't lowered by later events; EnterSkill does that for the next skill.
    _isEnableCancel |= info.Info == AnimEvent::InfoType::EnableCancel;
}

void CharacterActor::OnSkillHit(const ClipEvent&, const AnimEvent::HitData& hit)
{
    if (_customAttack && !IsSkillState())
        StrikeCustom();
    // After a blow marked Last, _isWaitHit is false and further events of the motion deal nothing.
    if (!IsSkillState() || !_invokeSkillRecord || !_isWaitHit)
        return;
    OnSkillHitInt(hit.DispRate, hit.Last);
    _isWaitHit = !hit.Last;
    _doneDamageRate += hit.DispRate;
}

// A motion without blows, or none at all, leaves everything for the end.
void CharacterActor::OnSkillHitFinish()
{
    // Blows of 3000 and 4000 leave 3000 for here. The rest is dealt even if a blow was already
    // marked as last.
    if (_doneDamageRate < Whole)
        OnSkillHitInt(Whole - _doneDamageRate, true);
    _isWaitHit = false;
}

// Picks who takes this blow by the skill's HitType, and may lower `rate` for the caller.
std::vector<EntityStatus*> CharacterActor::GetBlowTargets(int64_t& rate) const
{
    Actors actors;
    std::vector<EntityStatus*> targets;
    for (const auto& target : _hitActors)
    {
        if (!target)
            continue;
        targets.push_back(target);
        // The nearest and the random choice need an actor, so a target without one can only be
        // struck by All or Devide.
        if (EntityActor* actor = target->EntityActor())
            actors.push_back(actor);
    }
    const auto only = [](const EntityActor* actor)
    { return actor ? std::vector{actor->Status.get()} : std::vector<EntityStatus*>(); };
    switch (_invokeSkillRecord->HitType)
    {
    case MstSkillHitTypeEnum::All: return targets;
    case MstSkillHitTypeEnum::One: return only(GetNearestEntityActor(actors));
    case MstSkillHitTypeEnum::Random: return only(GetRandomEntityActor(actors));
    // 10'000 among three gives 3333 each, and the remainder is dropped. The dead count here, as
    // the caller passes over them later; an empty list gives 0 instead of a division by zero.
    case MstSkillHitTypeEnum::Devide: rate = targets.empty() ? 0 : rate / int64_t(targets.size()); return targets;
    default: return {};
    }
}

void CharacterActor::OnSkillHitInt(int64_t rate, bool isLast)
{
    const auto system = NormalBattleSystem::Instance();
    if (system && system->IsBattleFinished())
        return;
    auto* world = BattleWorld::Current();
    BlowResult blow;
    const auto strokes = GetSkillBurstSlashRecord(_invokeSkillRecord, Master());
    // The first blow asks for stroke 0, so _hitCount goes up only afterwards, and does so even for
    // a blow without targets.
    const auto stroke =
        strokes ? BattleCore::Instance()->GetBurstSlashResult(_hitCount) : BurstSlashNotes::Result::None;
    ++_hitCount;
    // GetBlowTargets runs once, before the first round, so `rate` already holds the divided share
    // when the attacks are built.
    for (EntityStatus* target : GetBlowTargets(rate))
    {
        if (IsNullOrDead(target))
            continue;
        // Built anew for each target, as the results are read from its Output after
        // ExecAttackData.
        AttackData attack = BuildAttackData(*Status.operator->(), *_invokeSkillRecord.operator->(), rate, isLast);
        if (stroke != BurstSlashNotes::Result::None)
        {
            // Even a missed stroke asks for a sure hit and only falls back to NormalRateValue; a
            // great one adds a sure critical to GoodRateValue.
            attack.Input.AbsolutelyHit = true;
            attack.Input.AbsolutelyCritical |= stroke == BurstSlashNotes::Result::Great;
            attack.Input.DamageBoost =
                stroke == BurstSlashNotes::Result::Miss ? strokes->NormalRateValue : strokes->GoodRateValue;
        }
        target->ExecAttackData(attack);
        world->AddBattleActionLog(*Status.operator->(), *target, _invokeSkillRecord->Id, attack.GetDamageResult());
        blow.IsStruck = true;
        blow.IsHit |= !attack.Output.IsMiss;
        blow.IsReflected |= attack.Output.IsReflection;
        blow.IsWeak |= attack.IsWeak();
        blow.IsCritical |= attack.IsCritical();
        blow.IsBreak |= attack.Output.IsBreak;
        blow.IsOnBroken |= target->IsBreak();
        blow.IsDead |= attack.Output.Dead;
    }
    if (isLast && IsMoveAttack(_invokeSkillRecord))
        StepAfterTarget();
    const bool isDamageSkill = IsDamageSkill(_invokeSkillRecord, Master());
    auto* player = dynamic_cast<PlayerEntityStatus*>(Status.get());
    // Called once per blow, however many targets it hit; a single reflection prevents it.
    if (player && blow.IsHit && !blow.IsReflected)
        world->AddChainCount(isDamageSkill, player);
    // `blow` starts afresh each time, so only a weakness met by the last blow adds to the gauge.
    if (player && isLast && blow.IsWeak && !IsOverDriveSkill() && !player->IsOverDriveMax())
        player->AddOverDrivePoint(BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::OverDriveDamageAdd));
    if (isDamageSkill && _model.IsSeen() && blow.IsStruck)
        FeelBlow(blow);
}

// Whoever drives a foe back goes along, and the next blow reaches it, too.
void CharacterActor::StepAfterTarget()
{
    constexpr float StepSeconds = 0.2f;
    const auto* target = dynamic_cast<const CharacterActor*>(static_cast<const EntityActor*>(_lockOnTarget));
    if (IsNullOrDead(target) || target == this || IsRooted()
        || Status->IsStatusAilment(MstStatusAilmentEnum::Restriction))
        return;
    const auto row =
        GetSkillParamEffectRecord(Master().Get<MstSkillEffectParamRecord>(), MstSkillEffectEnum::ForcedBlow);
    // The distance of a ForcedBlow limits the step: with a landing place 5 m off and a Distance of
    // 3, the user goes 3 m towards it.
    const float longest = float(FieldOf(row, &MstSkillEffectParamRecord::Distance));
    const Vector3 way = target->GetLandingPlace() - target->GetPosition();
    const Vector3 goal =
        BattleCore::Instance()->GetFieldPosition(GetPosition() + way.Normalized() * std::min(way.Length(), longest));
    if (IsArrived(goal) || !BattleCore::Instance()->IsFreePosition(goal, *this))
        return;
    // The controller gets the whole step at once, while a visible figure glides there in 0.2 s.
    _characterActorController->MoveInitialPosition(goal - GetPosition());
    const Vector3 from = GetTransform()->Position(), to = goal + Up * from.Y;
    if (_model.IsSeen())
        Tween::Go(from, to, StepSeconds, {this, [this](Vector3 place) { GetTransform()->SetPosition(place); }});
    else
        GetTransform()->SetPosition(to);
}

// Time holds its breath, and the ground shakes.
void CharacterActor::FeelBlow(const BlowResult& blow)
{
    const auto* world = BattleWorld::Current();
    const bool isGreat = blow.IsCritical || blow.IsBreak;
    const auto hitStop = HitStopManager::Instance();
    // The first match wins: a deadly critical slows time as a death, not as a critical, and the
    // boss scene replaces any stop.
    if (blow.IsDead && world->Setting->UseBossDefeatProduction && world->IsVictoryConditions())
        BattleCore::Instance()->PlayBossDefeatProduction();
    else if (hitStop && blow.IsDead)
        hitStop->Slow(0.5f, 0.1f, 0.1f);
    else if (hitStop && isGreat)
        hitStop->Slow(1, 0.05f, 0);
    else if (hitStop)
        hitStop->Stop(0.1f);

    if (BattleCore::Instance()->IsBurstSlash())
        return; // its strokes shake by themselves
    // For a player's blow a broken foe goes first, so there even a critical shakes with 0.5
    // instead of 1.3.
    if (Group == ActorGroup::Enemy)
        ShakeCamera(isGreat ? 1.3f : 0.75f, 2);
    else if (blow.IsOnBroken)
        ShakeCamera(0.5f, 2);
    else
        ShakeCamera(isGreat ? 1.3f : 0.3f, isGreat ? 2 : 1.5f);
}

} // namespace App
