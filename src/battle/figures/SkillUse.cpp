/*
 * Carries one skill of a figure from its price to its aftermath. Enter takes the reserved skill
 * into _record, Update runs as a routine over many frames, and Exit puts things back. Update pays,
 * turns the figure, settles _hitActors and plays the motion, whose events arrive through OnHit
 * meanwhile; FinishHits deals the share of damage that is left. Both lead to Strike, which attacks
 * the living targets of one blow and gathers the results. Effects on the user come last; a
 * transformation is only noted then, and InvokeTransformation carries it out later.
 */
#include "battle/figures/SkillUse.hpp"

#include "battle/figures/CharacterActor.hpp"
#include "battle/figures/CharacterActorController.hpp"
#include "battle/figures/SelfEffect.hpp"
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

// Shares of damage and the chance of a spell are both counted in ten thousandths, so 2,500 means a
// quarter.
constexpr int64_t Whole = 10'000;

BattleTotalizingData& Totals() { return BattleWorld::Current()->Result->BattleTotalizingData; }

} // namespace

// What a blow has done to everybody together.
struct BlowResult
{
    bool IsStruck = false; // somebody, even if it missed
    // Gathered over the targets of one blow with |=, so a single critical hit among three targets
    // makes the whole blow critical.
    bool IsHit = false, IsReflected = false, IsWeak = false, IsCritical = false, IsBreak = false;
    bool IsOnBroken = false, IsDead = false;
};

// ---- before and after

void SkillUse::Enter()
{
    // With nothing reserved _record stays empty, as Exit left it, and Update goes straight on to
    // TurnWait.
    BattleCore::Instance()->SetAllSelectActorCameraActive(false);
    if (!_self._reservedSkillRecord)
        return;
    // Taking the skill out of the reservation frees that place for the next one, which PlayMotion
    // and Exit look for there.
    _record = std::exchange(_self._reservedSkillRecord, nullptr);
    _isWaitHit = true;
    _isEnableCancel = false;
    _doneDamageRate = 0;
    _hitCount = 0;
    _spellComplete = false;
    if (const auto system = NormalBattleSystem::Instance(); system && IsOverDrive())
        system->SetUserInput(false);
    // The cost in the skill's row earns overdrive points: a system parameter of 5 and a cost of 3
    // make 15. An overdrive itself earns none, nor does somebody who is at the maximum already.
    if (_self.Group == ActorGroup::Player && !IsOverDrive() && !_self.Status->IsOverDriveMax())
        _self.Status->AddOverDrivePoint(
            BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::OverDriveDamage) * _record->Cost);
    BattleWorld::Current()->InvokeEveryoneAbility(MstAbilityTriggerEnum::PreAction);
}

void SkillUse::Exit()
{
    const auto core = BattleCore::Instance();
    _record = nullptr;
    _isWaitHit = _isSummoning = _spellComplete = false;
    // Update ends some of these by itself, but Exit doesn't rely on how far it got.
    core->DestroySpellMain();
    core->DestroyBurstSlash();
    core->UnloadOverDriveCutScene();
    _self.SetSkillMode(false);
    if (!_self._reservedSkillRecord) // else the next one's name takes the place of this one's
        BattleNews::OnInfoClosed();
    BattleWorld::Current()->InvokeEveryoneAbility(MstAbilityTriggerEnum::PostAction);
    // The list is emptied before it is walked, so the next skill starts without targets. A handle
    // whose status is gone is passed over.
    for (const auto& target : std::exchange(_hitActors, {}))
        if (target)
            target->Hits.IsHit = target->Hits.IsGuts = false;
    ReleaseCovers();
    // Enter and BeginBurstSlash switch the input off and leave it to this call to settle it again.
    if (const auto system = NormalBattleSystem::Instance())
        system->UpdateUserInput();
}

bool SkillUse::IsOverDrive() const { return _record && _record->TriggerType == MstSkillTriggerTypeEnum::OverDrive; }

void SkillUse::Pay()
{
    // The price in BP goes through GetCost, which looks at the status as well, whereas the price
    // in HP is the plain number of the row.
    _self.Status->UseBp(GetCost(*_record, *_self.Status));
    if (_record->HpCost > 0)
        _self.Status->AddMaxHpDamage(_record->HpCost);
    const auto system = NormalBattleSystem::Instance();
    if (!system)
        return;
    system->UpdateMoveRange(true);
    BattleNews::OnNextOrder();
    system->SetLastAttackedActor(_self._lockOnTarget);
}

void SkillUse::ReleaseCovers()
{
    // Update calls this before the effects on the user, and Exit calls it again; the second time
    // the list is empty and nothing happens.
    for (const auto& cover : std::exchange(_coverActors, {}))
        if (cover)
            cover->SetCoverCharacter(nullptr);
}

// Whom it will hit is settled before it begins; a friend may step in.
void SkillUse::FindHitActors()
{
    auto* world = BattleWorld::Current();
    const bool isDamageSkill = IsDamageSkill(_record, Master());
    for (const auto& entity : BattleCore::Instance()->Entities())
    {
        // The area is that of _currentSkillRecord, not of _record, for IsInDamageArea measures by
        // the former.
        if (!entity || !_self.IsInDamageArea(entity))
            continue;
        // Only a damaging skill lets a friend step in. The friend is listed instead of the one it
        // covers, and once more if it is on the list already, so a blow on all strikes it once for
        // each entry.
        EntityStatus* cover = isDamageSkill ? world->IsCover(_self.Status.get(), entity->Status.get()) : nullptr;
        _hitActors.push_back(cover ? cover : entity->Status.get());
        auto* covered = dynamic_cast<CharacterActor*>(static_cast<EntityActor*>(entity));
        // Figures are remembered so that ReleaseCovers can undo the link. A cover without a figure
        // still takes the blow, but has no link.
        if (CharacterActor* figure = FigureOf(cover); figure && covered)
        {
            figure->SetCoverCharacter(covered);
            _coverActors.push_back(figure);
        }
    }
    if (const auto* player = dynamic_cast<const PlayerEntityStatus*>(_self.Status.get()))
        Totals().AddTargetCountPlayer(player->Member(), player->GetSkillSlotEnum(*_record), int64_t(_hitActors.size()));
    else
        Totals().AddTargetCountEnemy(_self.Status->GetId(), _record->Id, int64_t(_hitActors.size()));
}

void SkillUse::Show()
{
    if (!IsOverDrive() || !BattleCore::Instance()->HasOverDriveCutScene()) // whose scene has done so
        _self.SetSkillMode(true);
    // Only the skills of a PlayerEntityStatus are announced, and the text is put together only if
    // somebody listens.
    const auto* player = dynamic_cast<const PlayerEntityStatus*>(_self.Status.get());
    if (!player || BattleNews::OnInfo.IsEmpty())
        return;
    const QueryContext context;
    const auto slot = player->GetSkillSlotEnum(*_record);
    BattleNews::OnInfo(
        GetDescription(_record, context, player->GetStyleId(), player->PartyUnitData()->AbilityPanels, slot, 0),
        GetDisplayName(Master().Get<MstSkillRecord>(), _record->Id), BattleNews::InfoColor::Normal);
}

// ---- games of the hand

Routine SkillUse::DrawSpell()
{
    // The draw must lie below the spell rate: at a rate of 2,500 a draw of 2,499 goes on and one
    // of 2,500 ends it. On each early return _spellComplete is still false from Enter.
    const auto core = BattleCore::Instance();
    const int64_t spellId = GetSpellId(_record);
    if (_self.Group != ActorGroup::Player || spellId <= 0
        || core->GetRandomRange(0, Whole) >= _self.Status->GetSpellRate())
        co_return;
    const auto element = GetSkillSpellElementRecord(Master().Get<MstSkillSpellElementRecord>(), spellId);
    const auto spell = element ? core->CreateSpellMain(element) : nullptr;
    if (!spell)
        co_return;
    const auto system = NormalBattleSystem::Instance();
    if (system)
        system->SetUserInput(false);
    co_yield spell->WaitForFinish();
    // The outcome has to be read before DestroySpellMain. Frames have passed in the wait, so spell
    // is tested once more, and none counts as not complete.
    _spellComplete = spell && spell->IsComplete();
    core->DestroySpellMain();
    if (system)
        system->UpdateUserInput();
}

// Each blow of the motion becomes a stroke.
void SkillUse::BeginBurstSlash()
{
    constexpr int64_t Needed = 3;
    constexpr auto Points = MstBattleExtraPointTypeEnum::BurstSlash;
    if (_self.Group != ActorGroup::Player || GetBurstSlashId(_record) <= 0
        || _self.Status->GetExtraPoint(Points) < Needed)
        return;
    // These abilities run while the points are still there. Afterwards all of them are spent, not
    // just the three that are needed.
    InvokeAbility(*_self.Status, MstAbilityTriggerEnum::BeforeBurstSlash,
        _self._lockOnTarget ? _self._lockOnTarget->Status.get() : nullptr);
    _self.Status->SetExtraPoint(Points, 0);
    // _continuous picks the motion just as PlayMotion will, so the strokes follow the events of
    // the motion that is about to play.
    const auto* motion = _self._model.Find(_self._model.GetAnimStateName(*_record, _continuous));
    if (motion && _self._model.Events())
        BattleCore::Instance()->CreateBurstSlashMain(
            _self._model.Events()->GetEventInfo(motion->Source), _self._lockOnTarget);
    if (const auto system = NormalBattleSystem::Instance(); system && BattleCore::Instance()->IsBurstSlash())
        system->SetUserInput(false);
}

// ---- the skill

Routine SkillUse::Update()
{
    constexpr float Aligned = 5; // degrees
    if (!_record)
    {
        _self._stateMachine.Next(CharacterActor::State::TurnWait);
        co_return;
    }
    EntityStatus& self = *_self.Status;
    // Looks the target up at each call, since after a wait it can be another one or none.
    const auto other = [this] { return _self._lockOnTarget ? _self._lockOnTarget->Status.get() : nullptr; };
    const bool isDamageSkill = IsDamageSkill(_record, Master());
    const bool isOverDrive = IsOverDrive();
    Pay();
    _self.SetNavMeshAgentEnable(false);
    // The direction comes first, for AimMotion and LookAt both work with _skillDirection.
    _self.UpdateSkillDirection();
    _self.AimMotion(*_record);
    _self.LookAt(_self.GetPosition() + _self._skillDirection);
    // Only a model that is seen takes frames to turn. Five degrees or fewer are close enough to go
    // on.
    while (_self._model.IsSeen() && _self.IsRotation() && _self.GetTargetRotationDiff() > Aligned)
        co_yield Frame();
    co_yield DrawSpell();

    // Comes after the turn and the spell, both of which take time, so the targets are those in the
    // area now and not those at the moment of the order.
    FindHitActors();
    if (isOverDrive)
    {
        if (const auto* player = dynamic_cast<const PlayerEntityStatus*>(&self))
            Totals().AddOverDriveCount(player->Member());
        self.AddOverDrivePoint(-BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::MaxOverDrive));
        InvokeAbility(self, MstAbilityTriggerEnum::BeforeOverDrive, other());
        co_yield BattleCore::Instance()->CreateOverDriveCutScene(&_self);
    }
    Show();
    for (const CharacterActor* figure : BattleCore::Instance()->Characters())
        figure->Status->Hits.IsHit = figure->Status->Hits.IsGuts = false;
    if (isDamageSkill)
        InvokeAbility(self, MstAbilityTriggerEnum::Attack, other());
    // Conditions are tested before the first blow and the list is kept until the end, so what the
    // blows change no longer decides which elements are on it.
    const std::vector<SkillElementData> elements = GetValidElements();
    // Cleared before the motion and read after FinishHits, so that a hit from an earlier skill
    // doesn't count for this one.
    for (const auto& target : _hitActors)
        if (target)
            target->Hits.IsHitOnce = false;
    if (_spellComplete)
    {
        constexpr float Shown = 2;
        InvokeAbility(self, MstAbilityTriggerEnum::CompleteSpell, other());
        if (SceneObject* light = BattleCore::Instance()->CreateCommonVfx(
                MstBattleCommonVfxTypeEnum::ActivateSpell, _self.GetSceneObject()))
            BattleCore::Instance()->DestroyLater(light, Shown);
    }
    BeginBurstSlash();

    // Blows land during this wait, as the motion's events call OnHit. FinishHits must come after
    // it, or it would deal the full share at once and turn the later events away.
    co_yield PlayMotion();
    FinishHits();
    // Walks a copy, so that an ability invoked here can change _hitActors without disturbing the
    // loop.
    if (isDamageSkill)
        for (const auto& target : std::vector(_hitActors))
            if (target && target->Hits.IsHitOnce)
                InvokeAbilityAttackOther(self, *target);
    co_yield _self.PlayIdleMotion();
    co_yield _self._cameras.WaitForAnimation();
    if (isOverDrive)
    {
        co_yield BattleCore::Instance()->EndOverDriveDamage();
        BattleCore::Instance()->UnloadOverDriveCutScene();
    }
    // A row of equal skills lasts only while the next one is already reserved; otherwise the
    // motions start again from the first.
    if (!_self._reservedSkillRecord)
        _continuous = 0;
    _self.SetSkillMode(false);
    ReleaseCovers();

    co_yield InvokeSelfElements(elements);
    if (isOverDrive)
    {
        InvokeAbility(self, MstAbilityTriggerEnum::AfterOverDrive, other());
        BattleWorld::Current()->InvokeEveryoneAbility(MstAbilityTriggerEnum::AfterFriendOverDrive, &self);
    }
    if (BattleCore::Instance()->IsBurstSlash())
        InvokeAbility(self, MstAbilityTriggerEnum::InvokeBurstSlash, other());
    // Whoever has died in the meantime goes to Dead instead of TurnWait, unless its skill is one
    // that interrupts.
    if (IsNullOrDead(&_self) && !_self.IsInterruptSkill())
    {
        _self._stateMachine.Next(CharacterActor::State::Dead);
        co_return;
    }
    // Waits as long as a dead target stays locked on. Another target, or none, ends it, and so
    // does a model that is no longer seen.
    while (
        _self._model.IsSeen() && _self._lockOnTarget && _self._lockOnTarget != &_self && _self._lockOnTarget->IsDead())
        co_yield Frame();
    _self._stateMachine.Next(CharacterActor::State::TurnWait);
}

// The motion, and the moment after its blows in which the next skill may begin.
Routine SkillUse::PlayMotion()
{
    constexpr float SpeedRate = 0.1f;
    const std::string motion = _self._model.GetAnimStateName(*_record, _continuous);
    const auto manager = BattleManager::Instance();
    const bool isPlayer = _self.Group == ActorGroup::Player;
    if (_self._model.Find(motion))
    {
        _self._model.Restart(motion, CharacterModel::CrossFade);
        _self._model.SetSpeed(motion, 1);
        // EnableCancel, called from an event of the motion, ends this wait for a player's figure.
        // Others pass at once to the next loop, which knows no such lock.
        while (isPlayer && _self._model.IsPlaying(motion) && !_isEnableCancel)
            co_yield Frame();
        const float hitTime = _self._stateTime;
        // Asks whether the same skill could go on with its next motion; only then is it worth
        // holding the moment open for another order.
        const bool isFollowed = isPlayer && _self.CanInvoke(_record, _continuous + 1);
        if (isFollowed && _self._model.IsPlaying(motion) && manager->IsSlowMotion)
            _self._model.SetSpeed(motion, SpeedRate);
        while (_self._model.IsPlaying(motion) && !_self.IsCancel())
            co_yield Frame();
        // Without slow motion the moment is kept open by waiting. If hitTime is 1.2,
        // SlowMotionTime 0.5 and the motion ends at 1.4, a figure without a new order stands until
        // 1.7.
        while (isFollowed && !manager->IsSlowMotion && _self._stateTime < hitTime + manager->SlowMotionTime
            && !_self.IsCancel())
            co_yield Frame();
        // The figure takes over the place to which the motion has carried its model, and only then
        // is the model's offset cleared. The other way round the distance would be lost and the
        // figure would stay where it began.
        Transform* model = _self._model.Object()->GetTransform();
        if (IsMoveAttack(_record))
            _self.GetTransform()->SetPosition(model->Position());
        model->SetLocalPosition({});
        if (const auto system = NormalBattleSystem::Instance())
            system->UpdateMoveRange(true);
    }
    // Counts uses in a row, which choose the motion: the first plays with 0, the same skill
    // reserved again raises it to 1, then to 2. Another skill or none sets it back to 0.
    const bool isAgain = _self._reservedSkillRecord && _self._reservedSkillRecord->Id == _record->Id;
    _continuous = isAgain ? _continuous + 1 : 0;
}

// ---- its blows

void SkillUse::OnHit(const AnimEvent::HitData& hit)
{
    // Events after the one marked last are dropped. Their share isn't added to _doneDamageRate
    // either, so FinishHits makes up for it.
    if (!_self.IsSkillState() || !_record || !_isWaitHit)
        return;
    Strike(hit.DispRate, hit.Last);
    _isWaitHit = !hit.Last;
    _doneDamageRate += hit.DispRate;
}

// A motion without blows, or none at all, leaves everything for the end.
void SkillUse::FinishHits()
{
    // Events with shares of 3,000 and 4,000 leave 3,000 for one more blow, even if the second was
    // marked last. From 10,000 on nothing is added.
    if (_doneDamageRate < Whole)
        Strike(Whole - _doneDamageRate, true);
    // Without an event marked last the flag would still be set, and IsBusy would go on answering
    // yes.
    _isWaitHit = false;
}

std::vector<EntityStatus*> SkillUse::GetBlowTargets(int64_t& rate) const
{
    // Handles whose status is gone are left out, but the dead stay in, and Strike skips them. The
    // nearest and the random choice need an actor, so a status without one can't be picked there.
    CharacterActor::Actors actors;
    std::vector<EntityStatus*> targets;
    for (const auto& target : _hitActors)
    {
        if (!target)
            continue;
        targets.push_back(target);
        if (EntityActor* actor = target->EntityActor())
            actors.push_back(actor);
    }
    const auto only = [](const EntityActor* actor)
    { return actor ? std::vector{actor->Status.get()} : std::vector<EntityStatus*>(); };
    switch (_record->HitType)
    {
    case MstSkillHitTypeEnum::All: return targets;
    case MstSkillHitTypeEnum::One: return only(_self.GetNearestEntityActor(actors));
    // Drawn anew for each blow, so the blows of one skill can spread over several targets.
    case MstSkillHitTypeEnum::Random: return only(_self.GetRandomEntityActor(actors));
    // The share is divided by everybody listed, the dead included, and rounded down: 10,000 on
    // three targets gives 3,333 each.
    case MstSkillHitTypeEnum::Devide: rate = targets.empty() ? 0 : rate / int64_t(targets.size()); return targets;
    default: return {};
    }
}

void SkillUse::Strike(int64_t rate, bool isLast)
{
    // Once the battle is finished no blow lands any more, though OnHit goes on adding up the
    // shares.
    const auto system = NormalBattleSystem::Instance();
    if (system && system->IsBattleFinished())
        return;
    auto* world = BattleWorld::Current();
    BlowResult blow;
    const auto strokes = GetSkillBurstSlashRecord(_record, Master());
    // _hitCount is still the index of this blow, counted from 0, and is raised just afterwards.
    const auto stroke =
        strokes ? BattleCore::Instance()->GetBurstSlashResult(_hitCount) : BurstSlashNotes::Result::None;
    ++_hitCount;
    // GetBlowTargets runs once, before the first pass, and may lower rate, so all attacks of the
    // loop are built with the divided share.
    for (EntityStatus* target : GetBlowTargets(rate))
    {
        if (IsNullOrDead(target))
            continue;
        AttackData attack = BuildAttackData(*_self.Status, *_record, rate, isLast);
        // Any result makes the blow certain to hit, even Miss, which only gets the normal boost
        // instead of the good one. Great adds a critical hit, and |= keeps one that was set
        // already. strokes can't be null here, for without it stroke is None.
        if (stroke != BurstSlashNotes::Result::None)
        {
            attack.Input.AbsolutelyHit = true;
            attack.Input.AbsolutelyCritical |= stroke == BurstSlashNotes::Result::Great;
            attack.Input.DamageBoost =
                stroke == BurstSlashNotes::Result::Miss ? strokes->NormalRateValue : strokes->GoodRateValue;
        }
        target->ExecAttackData(attack);
        world->AddBattleActionLog(*_self.Status, *target, _record->Id, attack.GetDamageResult());
        blow.IsStruck = true;
        blow.IsHit |= !attack.Output.IsMiss;
        blow.IsReflected |= attack.Output.IsReflection;
        blow.IsWeak |= attack.IsWeak();
        blow.IsCritical |= attack.IsCritical();
        blow.IsBreak |= attack.Output.IsBreak;
        blow.IsOnBroken |= target->IsBreak();
        blow.IsDead |= attack.Output.Dead;
    }
    if (isLast && IsMoveAttack(_record))
        StepAfterTarget();
    const bool isDamageSkill = IsDamageSkill(_record, Master());
    auto* player = dynamic_cast<PlayerEntityStatus*>(_self.Status.get());
    // Counts once for the blow, however many it hit. One reflection among the targets is enough to
    // add nothing.
    if (player && blow.IsHit && !blow.IsReflected)
        world->AddChainCount(isDamageSkill, player);
    // Only the last blow earns this, and it must have found a weakness itself; what earlier blows
    // found isn't remembered.
    if (player && isLast && blow.IsWeak && !IsOverDrive() && !player->IsOverDriveMax())
        player->AddOverDrivePoint(BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::OverDriveDamageAdd));
    if (isDamageSkill && _self._model.IsSeen() && blow.IsStruck)
        FeelBlow(blow);
}

// Whoever drives a foe back goes along, and the next blow reaches it, too.
void SkillUse::StepAfterTarget()
{
    constexpr float StepSeconds = 0.2f;
    const auto* target = dynamic_cast<const CharacterActor*>(static_cast<const EntityActor*>(_self._lockOnTarget));
    if (IsNullOrDead(target) || target == &_self || _self.IsRooted()
        || _self.Status->IsStatusAilment(MstStatusAilmentEnum::Restriction))
        return;
    const auto row =
        GetSkillParamEffectRecord(Master().Get<MstSkillEffectParamRecord>(), MstSkillEffectEnum::ForcedBlow);
    const float longest = float(FieldOf(row, &MstSkillEffectParamRecord::Distance));
    // Measures how far the target still has to go to its landing place and takes the same way from
    // the user's own place, up to Distance: with a Distance of 4 a way of 6 becomes 4, and one of
    // 3 stays 3.
    const Vector3 way = target->_reaction.GetLandingPlace() - target->GetPosition();
    const Vector3 goal = BattleCore::Instance()->GetFieldPosition(
        _self.GetPosition() + way.Normalized() * std::min(way.Length(), longest));
    if (_self.IsArrived(goal) || !BattleCore::Instance()->IsFreePosition(goal, _self, _self._lockOnTarget))
        return;
    // The controller gets the whole step at once, while the transform glides after it in 0.2
    // seconds, or jumps if the model isn't seen.
    _self._characterActorController->MoveInitialPosition(goal - _self.GetPosition());
    const Vector3 from = _self.GetTransform()->Position(), to = goal + Up * from.Y;
    if (_self._model.IsSeen())
        Tween::Go(from, to, StepSeconds, {&_self, [this](Vector3 place) { _self.GetTransform()->SetPosition(place); }});
    else
        _self.GetTransform()->SetPosition(to);
}

// Time holds its breath, and the ground shakes.
void SkillUse::FeelBlow(const BlowResult& blow)
{
    const auto* world = BattleWorld::Current();
    const bool isGreat = blow.IsCritical || blow.IsBreak;
    const auto hitStop = HitStopManager::Instance();
    // The first case that fits wins, so a critical blow that kills counts as a death. Only the
    // boss production works without a HitStopManager.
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
    // For a player's figure a broken target comes before a critical hit: a critical blow on it
    // shakes with 0.5, not with 1.3.
    if (_self.Group == ActorGroup::Enemy)
        _self.ShakeCamera(isGreat ? 1.3f : 0.75f, 2);
    else if (blow.IsOnBroken)
        _self.ShakeCamera(0.5f, 2);
    else
        _self.ShakeCamera(isGreat ? 1.3f : 0.3f, isGreat ? 2 : 1.5f);
}

// ---- what it does to its user

std::vector<SkillElementData> SkillUse::GetValidElements() const
{
    std::vector<SkillElementData> valid;
    // An effect that doesn't go by target is tested once. One that does is listed for each target
    // that passes, so with two out of three it works twice in InvokeSelfElements.
    for (const SkillElementData& element : _self.Status->GetSkillElements(*_record))
        if (!SelfEffect::IsByTarget(element.Effect()))
        {
            if (element.IsValid(_self.Status.get(), nullptr, true))
                valid.push_back(element);
        }
        else
            for (const auto& target : _hitActors)
                if (element.IsValid(_self.Status.get(), target, true))
                    valid.push_back(element);
    return valid;
}

Routine SkillUse::InvokeSelfElements(std::vector<SkillElementData> elements)
{
    // The list is taken by value, so it lasts over the waits between its elements.
    constexpr float Breath = 0.4f;
    for (const SkillElementData& element : elements)
    {
        if (element.Effect() == MstSkillEffectEnum::Summoning)
            co_yield Summon(element);
        // Nobody is summoned yet. The element is kept, and IsTransforming answers yes until
        // InvokeTransformation fetches it.
        if (element.Effect() == MstSkillEffectEnum::Transformation)
        {
            _self.SetSelectActorCameraActive(true);
            co_yield _self.Pause(Breath);
            _transformation = element; // its death brings the others
        }
        SelfEffect(*_self.Status, element, _self.Status->GetSkillElements(*_record)).Work();
    }
}

Routine SkillUse::InvokeTransformation()
{
    // The element is taken out before Summon starts, so a second call does nothing, and
    // IsTransforming already answers no during the summoning.
    if (_transformation)
        co_yield Summon(*std::exchange(_transformation, {}));
}

Routine SkillUse::Summon(SkillElementData element)
{
    // element is a copy because this routine waits, while InvokeTransformation hands over a
    // temporary.
    const auto system = NormalBattleSystem::Instance();
    const auto row = element.GetSkillElementRecord();
    EnemySetData set = EnemySetData::CreateDummyBattle(FieldOf(row, &MstSkillElementRecord::EnemySetId));
    if (!system || !set.IsValid())
        co_return;
    const bool isTransformation = element.Effect() == MstSkillEffectEnum::Transformation;
    // The user's level plus AddValue, but at least 1: level 10 with 5 gives 15, and with -12 it
    // gives 1.
    set.SetLv(std::max(_self.Status->Level() + int32_t(element.AddValue()), 1));
    // Only the first enemy of the set inherits the treasure model, and only from an enemy that
    // transforms.
    if (const auto* enemy = dynamic_cast<const EnemyEntityStatus*>(_self.Status.get()); enemy && isTransformation)
        if (const auto& first = set.Enemys.front().BattleEnemyData)
            first->TreasureModelId = enemy->GetTreasureModelId();
    // Keeps IsBusy true over the wait, so that IsWaitSkill holds until everybody has been spawned.
    _isSummoning = true;
    co_yield system->SpawnEnemySetInt(
        std::move(set), &_self, int32_t(element.TurnNum()), !isTransformation, isTransformation);
    _isSummoning = false;
}

} // namespace App
