#include "battle/flow/NormalBattleSystem.hpp"

#include "battle/attack/GiveStatusEffects.hpp"
#include "battle/flow/BattleManager.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "engine/SceneFields.hpp"
#include "ui/quality/QualityDefine.hpp"

#include <algorithm>

namespace App
{

using BattleConstants::BattleResultEnum;

HOVRA_COMPONENT(NormalBattleSystem)

void NormalBattleSystem::OnAwake()
{
    SerializedSingletonActor::OnAwake();
    using Self = NormalBattleSystem;
    _stateMachine.Register(State::Init, {this, &Self::UpdateInit});
    _stateMachine.Register(State::InitEnemy, {this, &Self::UpdateInitEnemy});
    _stateMachine.Register(State::Start, {this, &Self::UpdateStart});
    _stateMachine.Register(State::InitTurn, {this, &Self::UpdateInitTurn});
    _stateMachine.Register(
        State::InTurn, {this, &Self::UpdateInTurn}, {this, &Self::EnterInTurn}, {this, &Self::ExitInTurn});
    _stateMachine.Register(State::FinishTurn, {this, &Self::UpdateFinishTurn});
    _stateMachine.Register(State::Result, {this, &Self::UpdateResult});
    _stateMachine.Register(State::Finalize, {this, &Self::UpdateFinalize});
    _stateMachine.Register(State::InterruptSkill, {this, &Self::UpdateInterruptSkill});
}

void NormalBattleSystem::OnStart()
{
    OnUpdate.Add({this, &NormalBattleSystem::UpdateOwn});
    _stateMachine.Next(State::Init);
}

void NormalBattleSystem::WhenDestroyed()
{
    BattleNews::Clear();
    SerializedSingletonActor::WhenDestroyed();
}

void NormalBattleSystem::UpdateOwn()
{
    _stateMachine.Update();
    if (IsGameState() && !BattleCore::Instance()->IsCutScene())
        BattleCore::Instance()->Clock.Run(Time->DeltaTime);
}

bool NormalBattleSystem::IsGameState() const
{
    switch (GetState())
    {
    case State::InitEnemy:
    case State::InitTurn:
    case State::InTurn:
    case State::FinishTurn:
    case State::InterruptSkill: return true;
    default: return false;
    }
}

bool NormalBattleSystem::IsFinishTurn() const
{
    const CharacterActor* active = ActiveCharacter();
    return GetState() == State::FinishTurn || (IsInAction() && active && !active->GetIsTurn());
}

void NormalBattleSystem::PlayBattle()
{
    _playBattle = BattleCore::Instance()->IsPlayBattle = true;
    if (IsReady())
        _stateMachine.Next(State::Start);
}

// ---- before it begins

Routine NormalBattleSystem::UpdateInit()
{
    const auto world = BattleCore::Instance();
    const auto manager = BattleManager::Instance();
    world->Setting = manager->Setting();
    world->Result = manager->Result();
    world->BreakIgnoreDef = manager->BreakIgnoreDef;
    world->SetChainCount(world->Setting->InitialChain);
    _initialStatusEffects.assign(
        world->Setting->InitialStatusEffects.begin(), world->Setting->InitialStatusEffects.end());
    co_yield world->Load();
    world->CreateBattleFormation();
    if (world->Setting->PartyData)
        for (const auto& [position, unit] : world->Setting->PartyData->Units)
            world->SpawnPlayer(position, unit);
    BattleNews::OnSetUp();
    ApplySpeed();
    if (IsAutoBattle() && world->IsExistBoss())
    {
        SetAutoBattleEnable(Settings.IsBossAuto);
        _restoreAuto = true;
    }
    _stateMachine.Next(State::InitEnemy);
    co_return;
}

void NormalBattleSystem::RebuildOrder()
{
    const auto world = BattleCore::Instance();
    TurnOrder::List fighters;
    for (EntityStatus* fighter : world->GetCharacterActors())
        fighters.push_back(fighter);
    world->Order.Set(std::move(fighters));
}

// Whether it is over, and how; the first reason counts.
std::optional<BattleResultEnum> NormalBattleSystem::Judge() const
{
    const auto world = BattleCore::Instance();
    if (world->GetEntityNumByGroup(ActorGroup::Player) == 0)
        return BattleResultEnum::Lose;
    if (world->GetEnemyNum() == 0)
        return BattleResultEnum::Win;
    if (world->Clock.IsTimeUp() || world->Clock.IsTurnLimit())
        return world->Setting->IsEscapeBattle() ? BattleResultEnum::TimeUp : BattleResultEnum::Break;
    if (_playBattle && world->Setting->VictoryConditions == BattleConstants::VictoryConditions::DefeatLeader
        && world->IsDeadLeaderEnemy())
        return BattleResultEnum::Win;
    return std::nullopt;
}

Routine NormalBattleSystem::UpdateInitEnemy()
{
    const auto world = BattleCore::Instance();
    RebuildOrder();
    if (world->GetEntityNumByGroup(ActorGroup::Player) > 0)
    {
        const bool isWave = world->Setting->SpawnType == BattleConstants::SpawnType::Wave;
        if (_playBattle && !isWave)
            co_yield InstantiateAllEnemy();
        else if (!_playBattle || world->GetEnemyNum() == 0)
            co_yield InstantiateEneset();
        RebuildOrder();
    }
    if (const auto result = Judge())
    {
        End(*result);
        co_return;
    }
    if (_playBattle)
    {
        _stateMachine.Next(State::InitTurn);
        co_return;
    }
    world->InitLeaderEnemy();
    for (EntityStatus* fighter : world->GetCharacterActors())
        fighter->InitTurnPoint();
    _stateMachine.Next(State::Ready);
}

// A fight that never began has nothing to show.
void NormalBattleSystem::End(BattleResultEnum result)
{
    BattleManager::Instance()->SetResult(result);
    _stateMachine.Next(_playBattle ? State::Result : State::Finalize);
}

void NormalBattleSystem::OnGiveUp()
{
    _giveUp = true;
    End(BattleResultEnum::Lose);
}

Routine NormalBattleSystem::UpdateStart()
{
    const auto world = BattleCore::Instance();
    for (CharacterActor* character : world->Characters())
        if (character->Group == ActorGroup::Player)
            character->InvokeIn();
    co_yield world->WaitForAllIdle();
    SortOrder();
    int32_t place = int32_t(world->Order.Fighters().size());
    for (const auto& fighter : world->Order.Fighters())
        fighter->TurnCount = place--;
    if (world->Setting->IsEscapeBattle())
    {
        const auto& escape = *world->Setting->BattleEscapeData;
        world->Clock = {
            .PlayTime = escape.StartTime, .TimeLimit = float(escape.TimeLimit), .PauseTime = escape.ItemStopTime};
    }
    else
        world->Clock = {.TimeLimit = world->Setting->TimeLimit};
    world->Clock.TurnLimit = world->Setting->TurnLimit;

    for (const InitialDamage& damage : world->Setting->InitialDamages)
        if (damage.DispType != InitialDamage::DisplayType::None)
            world->AddDamageAll(damage.DamageValue, damage.DamageRate, ActorGroup::Enemy);
    co_yield UpdateInterruptSkillInt();
    co_yield UpdateInitialStatusEffect();
    if (world->Setting->IsSeasonChallengeBattle())
        world->NextPhase();
    co_yield Seconds(BattleManager::Instance()->EncountTimeF);
    for (CharacterActor* character : world->Characters())
        character->StartBattle();
    world->Clock.IsStopped = false;
    _stateMachine.Next(State::InitEnemy);
}

Routine NormalBattleSystem::UpdateInitialStatusEffect()
{
    const auto world = BattleCore::Instance();
    const auto players = world->GetAllEntityByGroup(ActorGroup::Player);
    std::erase_if(_initialStatusEffects,
        [&](const InitialStatusEffect& effect)
        {
            const bool isDue = std::ranges::all_of(
                players, [&](const EntityStatus* player) { return player->ActionCount() >= effect.ActivateTurn; });
            if (isDue)
                for (EntityStatus* player : players)
                    AddInitialStatusEffect(player, effect);
            return isDue;
        });
    co_yield Frame();
}

// ---- a turn

Routine NormalBattleSystem::UpdateInitTurn()
{
    const auto world = BattleCore::Instance();
    world->Order.ExecTurnPoint();
    SortOrder();
    UpdateActiveOrder();
    if (const auto* first = world->Order.First(); first && first->Group() == ActorGroup::Player)
        co_yield UpdateInitialStatusEffect();
    const Handle<CharacterActor> active = ActiveCharacter();
    if (active)
        co_yield active->InvokeStartTurn();
    if (IsNullOrDead(active))
    {
        _stateMachine.Next(State::FinishTurn);
        co_return;
    }
    BattleNews::OnTurn(true);
    active->SetInitialPosition();
    _stateMachine.Next(State::InTurn);
}

void NormalBattleSystem::EnterInTurn()
{
    const auto world = BattleCore::Instance();
    world->ActionStart = TimeUtil::ServerTime();
    world->ActionLogs = List<Ref<BattleActionLog>>::Empty();
    UpdateMoveRange(true);
    UpdateUserInput();
}

// An action under way is never cut short.
bool NormalBattleSystem::DoesTurnGoOn() const
{
    const auto world = BattleCore::Instance();
    const CharacterActor* active = ActiveCharacter();
    if (IsAlive(active) && !active->IsTurnWaitState())
        return true;
    const auto result = Judge();
    return active && active->Status->Hp() >= 1
        && (!result || (*result != BattleResultEnum::Win && world->Clock.IsTurnLimit() && !world->Clock.IsTimeUp()));
}

Routine NormalBattleSystem::UpdateInTurn()
{
    while (DoesTurnGoOn() && !ActiveCharacter()->IsRequestTurnEnd())
    {
        if (!BattleCore::Instance()->InterruptSkills.empty())
        {
            _stateMachine.Next(State::InterruptSkill);
            co_return;
        }
        co_yield Frame();
    }
    _stateMachine.Next(State::FinishTurn);
}

void NormalBattleSystem::ExitInTurn()
{
    const auto world = BattleCore::Instance();
    world->Result->AddBattleActionLogs(std::exchange(world->ActionLogs, {}));
}

Routine NormalBattleSystem::UpdateInterruptSkill()
{
    UpdateUserInput();
    co_yield UpdateInterruptSkillInt();
    _stateMachine.Next(State::InTurn);
}

Routine NormalBattleSystem::UpdateFinishTurn()
{
    const auto world = BattleCore::Instance();
    SetUserInput(false);
    if (const Handle<CharacterActor> active = ActiveCharacter(); active && IsExistTurn())
        co_yield active->InvokeEndTurn();
    while (_systemPause)
        co_yield Frame();
    if (!world->Setting->InvalidWaitForFlyText)
        co_yield BattleNews::Wait(BattleNews::Show::FlyText);
    co_yield BattleNews::Wait(BattleNews::Show::Order);
    BattleNews::OnTurn(false);
    BattleNews::OnInfoClosed();
    for (const auto& fighter : world->Order.Fighters())
        if (fighter)
            ++fighter->TurnCount;
    for (const auto& enemy : world->Enemys())
        if (IsAlive(enemy))
            enemy->CheckActionRule();
    world->Order.EndTurn();
    co_yield InfoChangeAction();
    co_yield BattleNews::Wait(BattleNews::Show::NextTurn);
    _stateMachine.Next(State::InitEnemy);
}

// ---- the end

Routine NormalBattleSystem::UpdateResult()
{
    const auto world = BattleCore::Instance();
    world->ResetChainCount();
    for (CharacterActor* character : world->Characters())
        character->EndBattle();
    world->SetDispNormal(false);
    world->SetDispCommon(false);
    world->ApplyResult();
    world->Result->IsGiveUp = _giveUp;
    _stateMachine.Next(State::Finalize);
    co_return;
}

Routine NormalBattleSystem::UpdateFinalize()
{
    if (_restoreAuto)
        SetAutoBattleEnable(true);
    _stateMachine.Next(State::Finish);
    co_return;
}

Routine NormalBattleSystem::Unload()
{
    const std::string back = ReturnActiveSceneName;
    if (!Scene::SetActive(back))
        Scene::SetActive(Scene::All().front()->Name());
    const auto sequences = SequenceManager::Instance(); // this system goes with its scene
    if (BattleCore::Instance()->IsSeen())
        co_yield sequences->UnloadAsync(BattleCore::Instance()->Setting->GetFieldPath());
    co_yield sequences->UnloadAsync(SceneDefine::GetName(SceneDefine::StaticScene::BattleSystem));
}

} // namespace App
