/*
 * Plays out what an attack does to a fighter: sound and effect, the motion it answers with, the
 * push across the field, and the change to death or back to idling. Take keeps the attack and
 * moves the state machine to the damage state or restarts it; Update is the routine that then
 * reads the kept attack. The push lives in the status as BlownAway: Take may cancel it,
 * GetLandingPlace turns it into a goal, and FlyAway uses it up. Show and PlaySound work on single
 * parts of the damage and don't touch the state machine, save that Show asks it about covering.
 */
#include "battle/figures/HitReaction.hpp"

#include "audio/AudioManager.hpp"
#include "battle/BattleNews.hpp"
#include "battle/figures/CharacterActor.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/world/BattleField.hpp"
#include "engine/space/MeshRenderer.hpp"
#include "records/audio/cues.hpp"

namespace App
{

using Cue = SeMap::BundleCue;
using Motion = MstMotionMainTypeEnum;

void HitReaction::Take(const AttackData& attack)
{
    if (attack.Output.IsMiss && _self._model.IsSeen())
        AudioManager::PlaySe(Cue::Se_Miss);
    // Gathered with |= so that a later attack that doesn't kill can't take the death back.
    _hasDied |= attack.Output.Dead;
    // Whoever is rooted or guards isn't pushed. This comes before the check below, so that the
    // cancelled push doesn't count as a reason to react.
    if (_self.IsRooted() || attack.IsGuard())
        _self.Status->Hits.BlownAway = {};
    // The attacker's reserved skill is dropped, so that it doesn't get in before the skill with
    // which the dying fighter interrupts.
    if (attack.Output.Dead && _self.IsInterruptSkill()) // its last word comes first
        if (CharacterActor* attacker = FigureOf(attack.Input.Attacker))
            attacker->SetReservedSkill(nullptr);
    if (!attack.IsDamage() && !attack.IsStatusChange() && _self.Status->Hits.BlownAway == Vector3())
        return;
    // Copied, since Update reads it over many frames, long after the caller's attack may have
    // gone.
    _attack = attack;
    if (_self.IsIdleState() || _self.IsTurnWaitState())
        _self._stateMachine.Next(CharacterActor::State::Damage);
    else if (_self.IsDamageState())
        _self._stateMachine.Restart();
    else
        _self.Status->Hits.BlownAway = {}; // whoever does something else stands firm
}

// ---- what is seen and heard of it

void HitReaction::Show(const DamageData& damage, const AttackData& attack) const
{
    const auto core = BattleCore::Instance();
    if (!core || !_self._model.IsSeen() || damage.Invalid)
        return;
    const EntityStatus* attacker = attack.Input.Attacker;
    const bool isBlow =
        damage.HitTypeEnum == MstBattleHitTypeEnum::Normal || damage.HitTypeEnum == MstBattleHitTypeEnum::Critical;
    const bool isOfElement = isBlow && attacker && !damage.InvalidAttributionEffect;
    const bool isCovering = _self._stateMachine.IsState(CharacterActor::State::Cover);
    // Decides the look alone. Guarding or covering shows as a defence; heals, dispels and blows
    // without an element keep their own type. For a blow with an element, Critical stands for a
    // matching weapon attribute and not for critical damage, so a critical hit without a match
    // looks Normal here while PlaySound still plays the critical cue.
    const auto type = damage.IsGuard || isCovering ? MstBattleHitTypeEnum::Defend
        : !isOfElement                             ? damage.HitTypeEnum
        : IsMatchWeaponAttribute(attacker)         ? MstBattleHitTypeEnum::Critical
                                                   : MstBattleHitTypeEnum::Normal;
    core->PlayHitVfx(type, isOfElement ? attacker->GetAttribution() : MstAttributionEnum::None, &_self,
        attacker ? attacker->EntityActor() : nullptr);
    if (isCovering)
        _self.PlayMotion(Motion::Defend);
    // The sound goes by the damage's own guard flag, so covering changes the effect and the motion
    // but not what is heard.
    PlaySound(damage, attack);
}

void HitReaction::PlaySound(const DamageData& damage, const AttackData& attack) const
{
    switch (damage.IsGuard ? MstBattleHitTypeEnum::Defend : damage.HitTypeEnum)
    {
    case MstBattleHitTypeEnum::Normal:
    case MstBattleHitTypeEnum::Critical:
        // A player's figure has one sound for being hit. For the others it depends on whether the
        // attack is an overdrive and whether this part is critical.
        AudioManager::PlaySe(_self.Group == ActorGroup::Player ? Cue::Se_Damage
                : attack.Input.IsOverDrive ? (damage.IsCritical ? Cue::Se_CriticalHit_02 : Cue::Se_Hit_02)
                : damage.IsCritical        ? Cue::Se_CriticalHit_01
                                           : Cue::Se_Hit_01);
        return;
    case MstBattleHitTypeEnum::Defend: AudioManager::PlaySe(Cue::Se_Guard); return;
    case MstBattleHitTypeEnum::Recovery:
        AudioManager::PlaySe(Cue::Se_Heal01);
        BattleNews::OnMark(_self.Status.get(), BattleNews::Mark::Heal);
        return;
    case MstBattleHitTypeEnum::Dispel: AudioManager::PlaySe(Cue::Se_Debuff_Dispel); return;
    default: return;
    }
}

void HitReaction::ShowDoom() const
{
    constexpr float LifeTime = 2;
    const auto core = BattleCore::Instance();
    if (!core || !_self._model.IsSeen())
        return;
    AudioManager::PlaySe(Cue::Se_Debuff_Doom_02);
    // Hung below the battle's root and not the fighter's, so that it outlasts a figure that is
    // taken away at once.
    if (SceneObject* effect = core->CreateCommonVfx(MstBattleCommonVfxTypeEnum::ActivateDoom, core->ObjectRoot()))
    {
        effect->GetTransform()->SetPosition(_self.GetTransform()->Position() + Up * (_self.BattleModelHeight() / 2));
        core->DestroyLater(effect, LifeTime);
    }
}

// Who lies on the ground has no use for the place in the air that its model stands in.
void HitReaction::SetOffsetEnable(bool isEnabled)
{
    constexpr float MoveSeconds = 0.2f;
    // The exchange stores the new wish and compares the old one in one step, so a repeated call
    // doesn't start the move again.
    if (std::exchange(_isOffsetEnable, isEnabled) == isEnabled || !_self._model.Events())
        return;
    _self._model.Events()->RequestMovePos(
        {.Pos = isEnabled ? AnimEvent::MovePosType::OffsetTransOn : AnimEvent::MovePosType::OffsetTransOff,
            .MoveTime = MoveSeconds,
            .Easing = AnimEvent::EasingType::Linear});
}

void HitReaction::Recover(const std::vector<MstStatusAilmentEnum>& ailments)
{
    for (const MstStatusAilmentEnum ailment : ailments)
    {
        const std::string motion = ailment == MstStatusAilmentEnum::Down
            ? _self._model.GetAnimStateName(Motion::FallDownRecovery)
            : ailment == MstStatusAilmentEnum::Break ? _self._model.GetAnimStateName(Motion::BreakRecovery)
                                                     : std::string();
        // Ailments other than Down and Break have no motion here and are passed over, as is a
        // motion the model lacks. If several are found, the last one is what plays and what
        // IsRecovering watches.
        if (!_self._model.Find(motion))
            continue;
        _recoveryMotion = motion;
        _self._model.Restart(motion, CharacterActor::FadeSeconds);
    }
    if (!ailments.empty() && (_self.IsIdleState() || _self.IsTurnWaitState()))
        _self._stateMachine.Restart(); // and stands about again
}

bool HitReaction::IsRecovering() const { return _self._model.IsPlaying(_recoveryMotion); }

// ---- how it takes it

std::string HitReaction::GetDamageMotion()
{
    // A critical hit counts as blown away even without a push: the motion plays, but the figure
    // stays where it is.
    const bool isBlown = _self.Status->Hits.BlownAway != Vector3() || IsNullOrDead(&_self) || _attack.IsCritical();
    // The first match wins: lying down beats a break, a break beats a guard, and a guard beats
    // being blown away. The exchange uses up the break flag, so the first reaction plays Break and
    // later ones BreakKnockBack. That makes this a call with a side effect, to be made once for
    // each reaction.
    const Motion type = _self.Status->IsStatusAilment(MstStatusAilmentEnum::Down) ? Motion::FallDown
        : _self.Status->IsBreak() ? (std::exchange(_isBreakMotion, false) ? Motion::Break : Motion::BreakKnockBack)
        : _attack.IsGuard()       ? Motion::Defend
        : isBlown                 ? Motion::BlowAway
        : !_self.Status->IsInvalidAction() ? Motion::KnockBack
                                           : Motion::Invalid;
    return _self._model.GetAnimStateName(type);
}

Routine HitReaction::Update()
{
    constexpr float FallSeconds = 0.35f, RestSeconds = 0.5f, LeastSeconds = 0.4f;
    BattleNews::OnMark(_self.Status.get(), BattleNews::Mark::Damage);
    _self.SetRimBlinkRed(false);
    if (IsNullOrDead(&_self) && BattleCore::Instance()->IsInitialDamage)
        _self.SetSelectActorCameraActive(true); // until it has gone
    const std::string motion = GetDamageMotion();
    const auto* state = _self._model.Find(motion);
    const EntityStatus* attacker = _attack.Input.Attacker;
    // Narrower than in GetDamageMotion: a critical hit without a push doesn't turn a living
    // fighter towards its attacker.
    const bool isThrown = _self.Status->Hits.BlownAway != Vector3() || IsNullOrDead(&_self);
    if (attacker && attacker != _self.Status.get() && isThrown
        && motion == _self._model.GetAnimStateName(Motion::BlowAway))
        _self.LookAt(attacker->GetPosition());
    // Trembling stands in for a motion the model lacks. If the motion exists but the attack did no
    // damage, neither is played.
    if (state && _attack.IsDamage())
        _self._model.Restart(motion, CharacterActor::FadeSeconds);
    else if (!state && _self._model.IsSeen())
        co_yield Tremble();
    if (_self.Status->Hits.BlownAway != Vector3())
        co_yield FlyAway(state ? std::max(state->Length() - RestSeconds, LeastSeconds) : LeastSeconds);

    if (IsNullOrDead(&_self) && !_self.IsInterruptSkill())
    {
        co_yield _self.Pause(FallSeconds);
        _self._stateMachine.Next(CharacterActor::State::Dead);
        // Returns here, as going on would send the dead fighter back to idling.
        co_return;
    }
    while (_self._model.IsPlaying(motion))
        co_yield Frame();
    _self.SetNextIdle();
}

Routine HitReaction::Tremble()
{
    constexpr float Length = 0.2f, Width = 0.2f;
    // Place and direction are taken once, so the swings don't add up. The absolute value below
    // keeps the figure behind its place, by 0.2 at most.
    const Vector3 place = _self.GetTransform()->Position(), back = -_self.GetTransform()->ForwardDirection();
    for (float time = 0; time < Length; time += _self.Time->DeltaTime)
    {
        _self.GetTransform()->SetPosition(place + back * std::abs(std::sin(time / Length * 360) * Width));
        co_yield Frame();
    }
    // The loop may end in mid-swing, so the starting place is restored exactly.
    _self.GetTransform()->SetPosition(place);
}

// Nobody flies off the field, not even with one side, or into others; great ones not as far, so that the crew comes up
// to them.
Vector3 HitReaction::GetLandingPlace() const
{
    const auto core = BattleCore::Instance();
    const Vector3 way = _self.Status->Hits.BlownAway;
    // Without a push, or under Restriction, the answer is the present place, which FlyAway takes
    // as a sign not to move.
    if (way == Vector3() || _self.Status->IsStatusAilment(MstStatusAilmentEnum::Restriction))
        return _self.GetPosition();
    const float radius = _self.ColliderRadius(), now = BattleField::Radius - _self.GetPosition().Length();
    // The margin follows the present gap to the rim, held between one radius and RadiiFromRim
    // radii.
    Vector3 goal = core->GetFieldPosition(_self.GetPosition() + way, std::clamp(now, radius, RadiiFromRim * radius));
    // A goal that lies against the push would draw the fighter back inwards, so it stays put.
    if (Vector3::Dot(goal - _self.GetPosition(), way) < 0) // it has walked to the rim by itself
        return _self.GetPosition();
    for (int tries = 0; tries < 4 && !core->IsFreePosition(goal, _self); ++tries)
        goal = Lerp(_self.GetPosition(), goal, 0.5f);
    return goal;
}

Routine HitReaction::FlyAway(float seconds)
{
    // The landing place lies on the ground, so the height of the model's transform is kept aside
    // and added again; without it a raised figure would sink while it flies.
    const Vector3 from = _self.GetTransform()->Position(), height = Up * from.Y, goal = GetLandingPlace();
    // Cleared after GetLandingPlace has read it and before the first wait, so that a push from a
    // new hit during the flight isn't wiped out.
    _self.Status->Hits.BlownAway = {};
    if (goal == _self.GetPosition())
        co_return;
    if (_self._model.IsSeen())
    {
        AudioManager::PlaySe(Cue::Se_Debuff_BlowOff);
        for (float time = 0; time < seconds; time += _self.Time->DeltaTime)
        {
            _self.GetTransform()->SetPosition(Lerp(from, goal + height, time / seconds));
            co_yield Frame();
        }
    }
    // Sets the exact goal, since the last step of the loop falls short of it. An unseen figure
    // skips the flight and gets here at once.
    _self.GetTransform()->SetPosition(goal + height);
}

} // namespace App
