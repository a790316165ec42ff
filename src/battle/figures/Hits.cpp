/*
 * Carries a blow from its result to the end of the figure's reaction. WhenAttacked() keeps the
 * attack and brings a waiting figure into the state Damage; its routine UpdateDamage() then picks
 * a motion, plays it or trembles, lets the figure fly and leaves for Dead or for standing about.
 * Status->Hits.BlownAway carries the throw between them: it is cleared where the figure holds its
 * ground, and by FlyAway() once the landing place is known. Sight and sound of the hit are
 * separate from this and are left out for a model that is not seen.
 */
#include "audio/AudioManager.hpp"
#include "battle/BattleNews.hpp"
#include "battle/figures/CharacterActor.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/objects/BattleObjectManager.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "engine/space/MeshRenderer.hpp"
#include "records/audio/cues.hpp"

namespace App
{

using Cue = SeMap::BundleCue;
using Motion = MstMotionMainTypeEnum;

void CharacterActor::WhenAttacked(AttackData& attack)
{
    if (attack.Output.IsMiss && _model.IsSeen())
        AudioManager::PlaySe(Cue::Se_Miss);
    // Gathered with |=, so a later blow that does not kill cannot take a death back. It comes
    // before the early return below, which would otherwise lose it.
    _triggerDie |= attack.Output.Dead;
    // A throw is dropped here, before anything reads it: GetDamageMotion() would take it for a
    // reason to play BlowAway, and FlyAway() would move the figure.
    if (IsRooted() || attack.IsGuard())
        Status->Hits.BlownAway = {};
    if (attack.Output.Dead && IsInterruptSkill()) // its last word comes first
        if (CharacterActor* attacker = FigureOf(attack.Input.Attacker))
            attacker->SetReservedSkill(nullptr);
    // A miss or an empty effect ends here and leaves the figure's state alone, but a throw by
    // itself is enough to go on.
    if (!attack.IsDamage() && !attack.IsStatusChange() && Status->Hits.BlownAway == Vector3())
        return;
    // Must be stored before the state changes, since UpdateDamage() and GetDamageMotion() read the
    // attack from here.
    _damagedAttackData = attack;
    // A blow during the reaction to an earlier one starts the routine over with the new attack. In
    // other states the throw is cleared, or it would be left over for the next reaction.
    if (IsIdleState() || IsTurnWaitState())
        _stateMachine.Next(State::Damage);
    else if (IsDamageState())
        _stateMachine.Restart();
    else
        Status->Hits.BlownAway = {}; // whoever does something else stands firm
}

void CharacterActor::WhenBroken()
{
    // Remembered until GetDamageMotion() uses it up, so that only the first reaction chosen for
    // the break shows the Break motion.
    _isBreakMotion = true;
    if (const auto objects = BattleObjectManager::Instance())
        objects->RemoveBattleObject(Status.get());
}

// ---- what is seen and heard of it

void CharacterActor::ShowHit(const DamageData& damage, const AttackData& attack)
{
    const auto core = BattleCore::Instance();
    if (!core || !_model.IsSeen() || damage.Invalid)
        return;
    const EntityStatus* attacker = attack.Input.Attacker;
    const bool isBlow =
        damage.HitTypeEnum == MstBattleHitTypeEnum::Normal || damage.HitTypeEnum == MstBattleHitTypeEnum::Critical;
    const bool isOfElement = isBlow && attacker && !damage.InvalidAttributionEffect;
    const bool isCovering = _stateMachine.IsState(State::Cover);
    // Guarding or covering goes before everything else. Hits without an element, such as healing,
    // keep their own type. For a blow with an element the effect tells whether the weapon matches,
    // not whether the blow was critical: a critical one from an unmatched weapon looks Normal, a
    // normal one from a matched weapon looks Critical.
    const auto type = damage.IsGuard || isCovering ? MstBattleHitTypeEnum::Defend
        : !isOfElement                             ? damage.HitTypeEnum
        : IsMatchWeaponAttribute(attacker)         ? MstBattleHitTypeEnum::Critical
                                                   : MstBattleHitTypeEnum::Normal;
    core->PlayHitVfx(type, isOfElement ? attacker->GetAttribution() : MstAttributionEnum::None, this,
        attacker ? attacker->EntityActor() : nullptr);
    if (isCovering)
        PlayMotion(Motion::Defend);
    PlayHitSound(damage, attack);
}

void CharacterActor::PlayHitSound(const DamageData& damage, const AttackData& attack) const
{
    // Chosen apart from the visible effect: here damage.IsCritical decides between the sounds, and
    // the weapon's attribute plays no part. A player's figure has one sound for being hit,
    // whatever the strength; on others, over drive picks the second pair. Types not named stay
    // silent.
    switch (damage.IsGuard ? MstBattleHitTypeEnum::Defend : damage.HitTypeEnum)
    {
    case MstBattleHitTypeEnum::Normal:
    case MstBattleHitTypeEnum::Critical:
        AudioManager::PlaySe(Group == ActorGroup::Player ? Cue::Se_Damage
                : attack.Input.IsOverDrive               ? (damage.IsCritical ? Cue::Se_CriticalHit_02 : Cue::Se_Hit_02)
                : damage.IsCritical                      ? Cue::Se_CriticalHit_01
                                                         : Cue::Se_Hit_01);
        return;
    case MstBattleHitTypeEnum::Defend: AudioManager::PlaySe(Cue::Se_Guard); return;
    case MstBattleHitTypeEnum::Recovery:
        AudioManager::PlaySe(Cue::Se_Heal01);
        BattleNews::OnMark(Status.get(), BattleNews::Mark::Heal);
        return;
    case MstBattleHitTypeEnum::Dispel: AudioManager::PlaySe(Cue::Se_Debuff_Dispel); return;
    default: return;
    }
}

void CharacterActor::ShowDoom()
{
    constexpr float LifeTime = 2;
    const auto core = BattleCore::Instance();
    if (!core || !_model.IsSeen())
        return;
    AudioManager::PlaySe(Cue::Se_Debuff_Doom_02);
    if (SceneObject* effect = core->CreateCommonVfx(MstBattleCommonVfxTypeEnum::ActivateDoom, core->ObjectRoot()))
    {
        // Half the model's height above its position, so a figure 2 high gets the effect 1 above.
        // The effect hangs on the common root and not on the figure, hence its own removal after
        // LifeTime.
        effect->GetTransform()->SetPosition(GetTransform()->Position() + Up * (BattleModelHeight() / 2));
        core->DestroyLater(effect, LifeTime);
    }
}

SceneObject* CharacterActor::PlayStatusVfx(MstBattleCharaStatusTypeEnum type, MstStatusAilmentEnum ailment)
{
    // Null without a battle or for an unseen model, so a caller has to check before using the
    // result.
    const auto core = BattleCore::Instance();
    return core && _model.IsSeen() ? core->PlayCharaStatusVfx(type, ailment, Status->GetVfxSizeEnum(), this) : nullptr;
}

// Who lies on the ground has no use for the place in the air that its model stands in.
void CharacterActor::SetOffsetEnable(bool isEnabled)
{
    constexpr float MoveSeconds = 0.2f;
    // The exchange stores the new wish and compares it with the old one in one step, so asking
    // twice for the same thing sends a single request to the model.
    if (std::exchange(_isOffsetEnable, isEnabled) == isEnabled || !_model.Events())
        return;
    _model.Events()->RequestMovePos(
        {.Pos = isEnabled ? AnimEvent::MovePosType::OffsetTransOn : AnimEvent::MovePosType::OffsetTransOff,
            .MoveTime = MoveSeconds,
            .Easing = AnimEvent::EasingType::Linear});
}

void CharacterActor::WhenRecovered(const std::vector<MstStatusAilmentEnum>& ailments)
{
    for (const MstStatusAilmentEnum ailment : ailments)
    {
        // Only Down and Break have a motion for getting up. If both end at once, the later one in
        // the list is restarted last and stays in _recoveryMotion.
        const std::string motion = ailment == MstStatusAilmentEnum::Down
            ? _model.GetAnimStateName(Motion::FallDownRecovery)
            : ailment == MstStatusAilmentEnum::Break ? _model.GetAnimStateName(Motion::BreakRecovery)
                                                     : std::string();
        if (!_model.Find(motion))
            continue;
        _recoveryMotion = motion;
        _model.Restart(motion, FadeSeconds);
    }
    // Runs after the loop, so _recoveryMotion is already set when the waiting state begins anew.
    if (!ailments.empty() && (IsIdleState() || IsTurnWaitState()))
        _stateMachine.Restart(); // and stands about again
}

// ---- how it takes it

std::string CharacterActor::GetDamageMotion()
{
    // A dead or critically hit figure counts as blown even if nothing throws it.
    const bool isBlown = Status->Hits.BlownAway != Vector3() || IsNullOrDead(this) || _damagedAttackData.IsCritical();
    // The first match wins: someone lying down stays with FallDown even when broken, and a guarded
    // critical blow shows Defend. The first call after a break gives Break, the following ones
    // BreakKnockBack, because the exchange resets the flag. Whoever cannot act and is not blown
    // gets Invalid.
    const Motion type = Status->IsStatusAilment(MstStatusAilmentEnum::Down) ? Motion::FallDown
        : Status->IsBreak()            ? (std::exchange(_isBreakMotion, false) ? Motion::Break : Motion::BreakKnockBack)
        : _damagedAttackData.IsGuard() ? Motion::Defend
        : isBlown                      ? Motion::BlowAway
        : !Status->IsInvalidAction()   ? Motion::KnockBack
                                       : Motion::Invalid;
    return _model.GetAnimStateName(type);
}

Routine CharacterActor::UpdateDamage()
{
    constexpr float FallSeconds = 0.35f, RestSeconds = 0.5f, LeastSeconds = 0.4f;
    BattleNews::OnMark(Status.get(), BattleNews::Mark::Damage);
    SetRimBlinkRed(false);
    // Asked once and kept, since a second call could give another motion: the first one uses up
    // _isBreakMotion.
    const std::string motion = GetDamageMotion();
    const auto* state = _model.Find(motion);
    const EntityStatus* attacker = _damagedAttackData.Input.Attacker;
    // Turned to the attacker only for BlowAway; damage from oneself gives no direction to face.
    if (attacker && attacker != Status.get() && motion == _model.GetAnimStateName(Motion::BlowAway))
        LookAt(attacker->GetPosition());
    // Without a matching state, or when there is only a status change or a throw, a short tremble
    // stands in for the motion.
    if (state && _damagedAttackData.IsDamage())
        _model.Restart(motion, FadeSeconds);
    else if (_model.IsSeen())
        co_yield Tremble();
    // The flight ends before the motion does, leaving time to lie: a clip of 1.2 seconds gives 0.7
    // of flight, while one of 0.6 would give 0.1 and is raised to 0.4. Without a clip it is 0.4 as
    // well.
    if (Status->Hits.BlownAway != Vector3())
        co_yield FlyAway(state ? std::max(state->Length() - RestSeconds, LeastSeconds) : LeastSeconds);

    // A dead figure that still has an interrupt skill does not go to Dead here, but finishes its
    // motion and takes the usual way out.
    if (IsNullOrDead(this) && !IsInterruptSkill())
    {
        co_yield Pause(FallSeconds);
        _stateMachine.Next(State::Dead);
        co_return;
    }
    while (_model.IsPlaying(motion))
        co_yield Frame();
    SetNextIdle();
}

Routine CharacterActor::Tremble()
{
    constexpr float Length = 0.2f, Width = 0.2f;
    const Vector3 place = GetTransform()->Position(), back = -GetTransform()->ForwardDirection();
    for (float time = 0; time < Length; time += Time->DeltaTime)
    {
        GetTransform()->SetPosition(place + back * std::abs(std::sin(time / Length * 360) * Width));
        co_yield Frame();
    }
    // The last frame may leave it a little behind its place, so the exact place is put back.
    GetTransform()->SetPosition(place);
}

// Nobody flies off the field, or into others.
Vector3 CharacterActor::GetLandingPlace() const
{
    const auto core = BattleCore::Instance();
    const Vector3 way = Status->Hits.BlownAway;
    if (way == Vector3() || Status->IsStatusAilment(MstStatusAilmentEnum::Restriction))
        return GetPosition();
    // Each blocked goal is halved towards the figure, at most four times: a throw of 8 metres is
    // tried at 8, 4, 2 and 1, and ends no shorter than 0.5.
    Vector3 goal = core->GetFieldPosition(GetPosition() + way);
    for (int tries = 0; tries < 4 && !core->IsFreePosition(goal, *this); ++tries)
        goal = Lerp(GetPosition(), goal, 0.5f);
    return goal;
}

Routine CharacterActor::FlyAway(float seconds)
{
    // The goal has to be worked out before the next line clears the throw, which GetLandingPlace()
    // reads. Clearing it before the first frame passes keeps a restarted reaction from throwing
    // the figure again.
    const Vector3 from = GetTransform()->Position(), height = Up * from.Y, goal = GetLandingPlace();
    Status->Hits.BlownAway = {};
    if (goal == GetPosition())
        co_return;
    if (_model.IsSeen())
    {
        AudioManager::PlaySe(Cue::Se_Debuff_BlowOff);
        for (float time = 0; time < seconds; time += Time->DeltaTime)
        {
            GetTransform()->SetPosition(Lerp(from, goal + height, time / seconds));
            co_yield Frame();
        }
    }
    // The loop stops short of the full way, and an unseen model skips it altogether; both end up
    // exactly on the goal, at the height they had.
    GetTransform()->SetPosition(goal + height);
}

} // namespace App
