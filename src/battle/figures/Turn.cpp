/*
 * Plays what happens to a character at the beginning and at the end of its turn. InvokeStartTurn
 * counts the turn, picks a target, lets ailments run out or strike, and then either waits for a
 * command or asks for the turn's end. InvokeEndTurn deals the lasting damage, heals, wakes
 * sleepers, counts durations down and returns to Idle. Damage and messages go through SufferFrom
 * and Tell, which take time. As the figure can die at several of these steps, death is tested
 * again between them.
 */
#include "battle/figures/CharacterActor.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/objects/BattleObjectManager.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/attack/InvokeAbility.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "battle/world/BattleCore.hpp"
#include "core/Message.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "records/master/battle.hpp"
#include "records/master/message_ids.hpp"

#include <array>

namespace App
{

namespace
{

using enum MstStatusAilmentEnum;
using Text = MstMessageTypeEnum;

// What the number means depends on the ailment: a radius for ElectricShock and Sleep, points to
// lose for Burning, Choking and Down, and a figure in the message for Curse.
int32_t ParamOf(MstStatusAilmentEnum ailment)
{
    const auto row = GetRecord(Master().Get<MstStatusAilmentParamRecord>(), ailment);
    return int32_t(FieldOf(row, &MstStatusAilmentParamRecord::Param));
}

// The attack is rebuilt from the values stored with the ailment and goes out in the name of
// whoever inflicted it. The target may be null, as SufferElectricShock passes it for objects.
AttackData BuildAilment(const StatusAilmentData& held, const EntityStatus* target)
{
    return BuildAttackDataStatusAilment(
        held.Sender, target, held.StatusAilment, held.AddValue, held.BreakValue, held.Overwrite);
}

} // namespace

// ---- what happens to it at both ends of a turn, and the words for it

Routine CharacterActor::Tell(MstStatusAilmentEnum ailment, MstMessageTypeEnum message, std::string more)
{
    // Without a NormalBattleSystem the routine ends at once. Callers apply their effect outside of
    // it, so only the words are lost.
    if (const auto system = NormalBattleSystem::Instance())
        co_yield system->WaitForBattleInfoWindowWithCamera(
            Message::Get(message, {GetDisplayName(ailment), Status->GetName(), more}), this);
}

Routine CharacterActor::SufferFrom(MstStatusAilmentEnum ailment, MstMessageTypeEnum message)
{
    // Someone dead or without the ailment passes through with no effect and no message, so callers
    // need no test of their own.
    const StatusAilmentData* held = IsNullOrDead(this) ? nullptr : Status->GetStatusAilmentData(ailment);
    if (!held)
        co_return;
    AttackData attack = BuildAilment(*held, Status.get());
    ExecAttackData(attack);
    co_yield Tell(ailment, message);
}

// It leaps to friends who stand near.
Routine CharacterActor::SufferElectricShock()
{
    const StatusAilmentData* held = IsNullOrDead(this) ? nullptr : Status->GetStatusAilmentData(ElectricShock);
    if (!held)
        co_return;
    // A copy, because the loop below strikes this figure too, and the values must outlast whatever
    // that does to its stored ailments.
    const StatusAilmentData shock = *held;
    // The search leaves out the figure it starts from, so it is added by hand and struck last. It
    // also finds enemies nearby, which the loop skips by group.
    Actors struck = GetEntityActorsLessThan(float(ParamOf(ElectricShock)));
    struck.push_back(this);
    for (EntityActor* friendly : struck)
    {
        if (friendly->Group != Group)
            continue;
        // The bolt is only for show. When none can be rented the damage falls all the same.
        if (const auto bolt = BattleCore::Instance()->RentChainLightning(GetSceneObject()))
            bolt->Initialize(friendly->GetPosition());
        AttackData attack = BuildAilment(shock, friendly->Status->IsObject() ? nullptr : friendly->Status.get());
        friendly->ExecAttackData(attack);
    }
    // The shock discharges once: it is removed after the strike and does not return next turn
    // unless inflicted anew.
    Status->RemoveStatusAilmentData(ElectricShock);
    co_yield Tell(ElectricShock, Text::BattleMsgElectricShock);
}

void CharacterActor::LosePoints(MstStatusAilmentEnum ailment, MstCharaStatusTypeEnum type)
{
    // The two calls count in opposite directions. With a parameter of 3, overdrive gets -3 added
    // while UseBp is told to use 3, and the display shows -3 in both cases.
    const int32_t points = ParamOf(ailment);
    if (type == MstCharaStatusTypeEnum::OverDrivePoint)
        Status->AddOverDrivePoint(-points);
    else
        Status->UseBp(points);
    Status->ShowPoints(type, -points);
}

// Of those that forbid the same thing only the worst one is told.
Routine CharacterActor::TellAilments()
{
    using Case = std::pair<MstStatusAilmentEnum, MstMessageTypeEnum>;
    // Each row runs from worst to mildest, and its first match ends that row only. Somebody with
    // Freeze, Sleep and Slow is told of Freeze and of Slow, so at most two messages come from
    // here.
    constexpr std::array<std::array<Case, 3>, 2> Worst{{
        {{{Freeze, Text::BattleMsgFreeze}, {Sleep, Text::BattleMsgSleep}, {Break, Text::BattleMsgBreak}}},
        {{{Restriction, Text::BattleMsgRestriction}, {Slow, Text::BattleMsgSlow}, {Stun, Text::BattleMsgStun}}},
    }};
    for (const auto& cases : Worst)
        for (const auto& [ailment, message] : cases)
            if (Status->IsStatusAilment(ailment))
            {
                co_yield Tell(ailment, message);
                break;
            }
    // The message names the one who drew the attention, so it is left out when there is no sender.
    if (const EntityStatus* sender = Status->SenderOf(Attention))
        co_yield Tell(Attention, Text::BattleMsgAttention, sender->GetName());
    if (Status->IsStatusAilment(Berserker))
        co_yield Tell(Berserker, Text::BattleMsgBerserker);
    if (Status->IsStatusAilment(Blindness))
        co_yield Tell(Blindness, Text::BattleMsgBlindness);
    if (Status->IsStatusAilment(Curse))
        co_yield Tell(Curse, Text::BattleMsgCurse, std::to_string(ParamOf(Curse)));
}

Routine CharacterActor::WaifForInvokeAbility(MstAbilityTriggerEnum trigger)
{
    const auto system = NormalBattleSystem::Instance();
    // The abilities are invoked even when nobody can show their text. Those without a text take
    // effect silently.
    for (const auto& element : InvokeAbility(*Status, trigger))
        if (const std::string text = element->DisplayText(); system && !text.empty())
            co_yield system->WaitForBattleInfoWindowWithCamera(text, this);
}

// ---- the beginning

Routine CharacterActor::InvokeStartTurn()
{
    constexpr float Breath = 0.4f;
    // Cleared before anything else, because this same method may ask for the end further down,
    // when the turn is skipped.
    _requestTurnEnd = false;
    auto* world = BattleWorld::Current();
    auto& totals = world->Result->BattleTotalizingData;
    const bool isPlayer = Group == ActorGroup::Player;
    if (const auto* player = dynamic_cast<PlayerEntityStatus*>(Status.get()))
        totals.AddTurnCountPlayer(player->Member());
    else
        totals.AddTurnCountEnemy(Status->GetId());
    if (const auto system = NormalBattleSystem::Instance())
        system->SetActiveCharacter(this);
    _cameras.SetPaused(false);
    SetAutoLockOnTarget();
    Status->Hits.TotalDamage = 0;
    Status->AddActionCount(1);
    // The battle's turn count rises only when the leader of the enemies begins a turn, not with
    // each figure's turn.
    if (world->LeaderEnemy() == Status.get())
        co_yield BattleCore::Instance()->AddTurnCount(1);

    // The list of what has just ended is kept, as Down is looked up in it further below.
    // InvokeEndTurn makes the same call with false.
    const auto ended = Status->UpdateStatusAilmentData(true);
    WhenRecovered(ended);
    // Getting up again has to finish before areas and shocks can strike.
    while (_reaction.IsRecovering())
        co_yield Frame();
    co_yield Pause(Breath);
    const auto objects = BattleObjectManager::Instance();
    if (objects && !IsNullOrDead(this))
        co_yield objects->CheckDamageArea(this);
    // It tests for death itself, so it needs no guard after the damage area.
    co_yield SufferElectricShock();
    if (!IsNullOrDead(this))
        co_yield Pause(Breath);
    if (!IsNullOrDead(this) && Status->IsStatusAilment(Doom))
    {
        ShowDoom();
        co_yield SufferFrom(Doom, Text::BattleMsgDoom);
    }
    // Whoever has died by now leaves without _isTurn being set and without waiting for a command.
    if (IsNullOrDead(this))
        co_return;
    if (isPlayer && Status->IsStatusAilment(Burning))
    {
        LosePoints(Burning, MstCharaStatusTypeEnum::OverDrivePoint);
        co_yield Tell(Burning, Text::BattleMsgBurning02);
    }
    co_yield WaifForInvokeAbility(MstAbilityTriggerEnum::StartTurn);
    // The abilities of the turn's start come before this calculation, so that it can take them
    // into account. Choking takes its points after UpdateBp, from the updated amount.
    Status->Calculate();
    Status->UpdateBp();
    if (isPlayer && !IsNullOrDead(this) && Status->IsStatusAilment(Choking))
    {
        LosePoints(Choking, MstCharaStatusTypeEnum::BattlePoint);
        co_yield Tell(Choking, Text::BattleMsgChoking02);
    }
    BattleNews::OnBpGauge(this);
    // Down costs its points at the moment it ends, not while it lasts.
    if (isPlayer && std::ranges::find(ended, Down) != ended.end())
        LosePoints(Down, MstCharaStatusTypeEnum::BattlePoint);

    _isAutoLockOn = true;
    if (!IsNullOrDead(this))
        co_yield TellAilments();
    SetTargetRotationToLockOnTarget();
    _isTurn = true;
    // Somebody able to act waits for a command. Otherwise the reserved skill is dropped, so that
    // it cannot be used later, and the turn goes straight to its end.
    if (!Status->IsSkipTurn())
    {
        _stateMachine.Next(State::TurnWait);
        co_return;
    }
    _reservedSkillRecord = nullptr;
    RequestTurnEnd();
}

// ---- the end

std::vector<std::string> CharacterActor::WakeNeighbours()
{
    // All sleepers are woken before the first name is shown, as showing takes time. The figure
    // whose turn ends is not among them, since the search leaves it out.
    std::vector<std::string> names;
    for (EntityActor* other : GetEntityActorsLessThan(float(ParamOf(Sleep))))
        if (other->Group == Group && other->Status->IsStatusAilment(Sleep))
        {
            other->Status->RemoveStatusAilmentData(Sleep);
            names.push_back(other->Status->GetName());
        }
    return names;
}

Routine CharacterActor::InvokeEndTurn()
{
    // A blow still being played finishes first, and only then is it clear whether the figure
    // lives.
    while (IsDamageState())
        co_yield Frame();
    if (IsNullOrDead(this))
        co_return;
    _isTurn = false;
    _cameras.SetPaused(true);
    _reservedSkillRecord = nullptr;
    // A deadly poison makes the next two calls do nothing, because SufferFrom tests for death. One
    // check after all three is therefore enough.
    co_yield SufferFrom(Poison, Text::BattleMsgPoison);
    co_yield SufferFrom(Burning, Text::BattleMsgBurning);
    co_yield SufferFrom(Choking, Text::BattleMsgChoking);
    if (IsNullOrDead(this))
        co_return;
    if (const auto* held = Status->GetStatusAilmentData(Regenerate))
    {
        // Negative amounts are raised to 0, so a stored -50 heals nothing instead of doing harm.
        AttackData heal = BuildAttackDataHeal(held->Sender, std::max(held->ParameterInt1, 0),
            std::max(held->ParameterInt2, 0), held->TargetParam, held->ExtraPointType);
        ExecAttackData(heal);
        co_yield Tell(Regenerate, Text::BattleMsgRegenerate);
    }
    if (const auto objects = BattleObjectManager::Instance())
    {
        objects->CheckHealArea(*this);
        objects->UpdateHealAreaTurn(Status.get());
    }
    co_yield WaifForInvokeAbility(MstAbilityTriggerEnum::EndTurn);
    for (const std::string& name : WakeNeighbours())
        if (const auto system = NormalBattleSystem::Instance())
            co_yield system->WaitForBattleInfoWindowWithCamera(
                Message::Get(Text::BattleMsgRecoverySleep, {GetDisplayName(Sleep), name}), this);

    // Durations are counted down after the effects above, so an ailment that runs out here has
    // still struck this turn.
    Status->UpdateStatusEffectData();
    Status->UpdateAdditionalAbility();
    WhenRecovered(Status->UpdateStatusAilmentData(false));
    while (_reaction.IsRecovering())
        co_yield Frame();
    Status->TurnCount = 0;
    Status->UseTurnPoint();
    // The enemy prepares its next action last, with effects and ailments already updated. Life is
    // tested again because the steps since the last check may have ended it.
    if (auto* enemy = dynamic_cast<EnemyEntityStatus*>(Status.get()); enemy && IsAlive(this))
        enemy->PrepareNextAction();
    _stateMachine.Next(State::Idle);
}

} // namespace App
