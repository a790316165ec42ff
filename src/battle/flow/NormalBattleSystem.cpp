/*
 * Runs a battle as a state machine whose states are coroutines. Init loads the world and InitEnemy
 * places the first foes, then the fight rests in Ready until PlayBattle starts it. From there each
 * round passes InitEnemy, which also judges the outcome, InitTurn, InTurn and FinishTurn, with
 * InterruptSkill stepping out of InTurn and back. A decided fight goes to Result, where a lost one
 * may be continued, and ends through Finalize. The state shared with the rest of the battle lies
 * in BattleCore, and the display is told and awaited through BattleNews.
 */
#include "battle/flow/NormalBattleSystem.hpp"

#include "audio/AudioManager.hpp"
#include "battle/flow/BattleManager.hpp"
#include "battle/flow/BattleTutorialSystem.hpp"
#include "battle/objects/BattleObjectManager.hpp"
#include "battle/rules/attack/GiveStatusEffects.hpp"
#include "battle/rules/status/EnemyEntityStatus.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/rules/item/Prices.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/Platform.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "records/audio/cues.hpp"
#include "records/master/audio.hpp"
#include "records/master/settings.hpp"
#include "records/master/tutorial.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

using BattleConstants::BattleResultEnum;

HOVRA_COMPONENT(NormalBattleSystem)

void NormalBattleSystem::OnAwake()
{
    SerializedSingletonActor::OnAwake();
    using Self = NormalBattleSystem;
    // Ready and Finish get no routine here: in Ready the fight waits for PlayBattle, and Finish is
    // where UpdateFinalize leaves it.
    _stateMachine.Register(State::Init, {this, &Self::UpdateInit});
    _stateMachine.Register(State::InitEnemy, {this, &Self::UpdateInitEnemy});
    _stateMachine.Register(State::Start, {this, &Self::UpdateStart});
    _stateMachine.Register(State::InitTurn, {this, &Self::UpdateInitTurn});
    // InTurn alone has hooks, and they run again around each InterruptSkill, so one turn may be
    // entered and left several times.
    _stateMachine.Register(
        State::InTurn, {this, &Self::UpdateInTurn}, {this, &Self::EnterInTurn}, {this, &Self::ExitInTurn});
    _stateMachine.Register(State::FinishTurn, {this, &Self::UpdateFinishTurn});
    _stateMachine.Register(State::Result, {this, &Self::UpdateResult});
    _stateMachine.Register(State::Finalize, {this, &Self::UpdateFinalize});
    _stateMachine.Register(State::InterruptSkill, {this, &Self::UpdateInterruptSkill});
    Background::OnChange.Add({this, &Self::OnBackground});
    if (_uiInAnimation)
        _uiInAnimation->StopsWhenHidden = false; // a first shot may hide it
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
    if (IsBattlePause()) // not all steps take time, and the result would take the menu away
        return;
    _stateMachine.Update();
    const auto world = BattleCore::Instance();
    // The battle clock counts only in the states IsGameState names, so the opening, the offer to
    // continue and the result cost no time, and neither do cut scenes and spells.
    if (IsGameState() && !world->IsCutScene() && !world->IsSpell())
        world->Clock.Run(Time->DeltaTime);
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
    // Already true while IsInAction still holds, if the figure has given up its turn; the
    // tutorial's waits would otherwise notice it a step late.
    return GetState() == State::FinishTurn || (IsInAction() && active && !active->GetIsTurn());
}

void NormalBattleSystem::CreateBattlePause()
{
    const auto lesson = BattleTutorialSystem::Instance();
    // No menu before the fight has started, after it is decided, over a pause already on or in a
    // lesson with its own setting.
    if (!_playBattle || IsBattleFinished() || IsBattlePause() || (lesson && lesson->TutorialBattleSetting()))
        return;
    if (const CharacterActor* active = ActiveCharacter(); active && active->IsOverDriveSkill())
        return; // its scene has a time of its own
    BattleNews::OnPause();
}

void NormalBattleSystem::OnBackKey()
{
    if (IsGameState())
        CreateBattlePause();
}

void NormalBattleSystem::OnBackground(bool isBehind)
{
    // Going behind asks for the menu; coming back does nothing, so the fight waits for the player
    // to resume it.
    if (isBehind)
        OnBackKey();
}

void NormalBattleSystem::SetOverlayImageEnable(bool isShown) { SetSceneObjectActive(_overlayImage, isShown); }

void NormalBattleSystem::PlayBattle()
{
    if (!BattleNews::OnPause.IsEmpty()) // else the key belongs to the screen below
        _backKey.Push(this, {this, &NormalBattleSystem::OnBackKey});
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
    // Copied, because UpdateInitialStatusEffect removes each effect once it has been given, and
    // the settings should keep theirs.
    _initialStatusEffects.assign(
        world->Setting->InitialStatusEffects.begin(), world->Setting->InitialStatusEffects.end());
    if (world->IsSeen())
        PlayNormalBgm();
    co_yield world->Load();
    world->CreateBattleFormation();
    SpawnParty();
    BattleNews::OnSetUp();
    ApplySpeed();
    // Against a boss the separate setting for bosses replaces auto battle. IsAutoAfter remembers
    // that it was on, and UpdateFinalize switches it on again.
    if (IsAutoBattle() && world->IsExistBoss())
    {
        SetAutoBattleEnable(Settings.IsBossAuto);
        Settings.IsAutoAfter = true;
    }
    // Comes after the choice for auto battle, since a prologue fight switches it off whatever the
    // settings say.
    SetTutorial(world->Setting->Tutorial);
    _stateMachine.Next(State::InitEnemy);
}

void NormalBattleSystem::SetTutorial(MstTutorialTypeEnum tutorialTypeEnum)
{
    if (!BattleTutorialSystem::IsPrologueBattle())
        return;
    BattleBasicData& setting = *BattleCore::Instance()->Setting;
    // Takes chance out of the lesson fights: without random damage, evasion and criticals the
    // messages can rely on what a blow does. Overdrive is open only in the third, which teaches
    // it.
    setting.InvalidRandomDamage = setting.InvalidMoveRange = setting.InvalidEvasion = setting.InvalidCritical = true;
    setting.InvalidOverDrive = tutorialTypeEnum != MstTutorialTypeEnum::PrologueBattle03;
    SetAutoBattleEnable(false);
}

void NormalBattleSystem::PlayNormalBgm()
{
    const int64_t id = BattleCore::Instance()->Setting->GetBgmId();
    if (id > 0 && Master().Get<MstAudioBgmRecord>().Get(id))
        AudioManager::PlayBgm(id);
    else
        AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Battle01);
}

// Everybody of the party who isn't there yet.
void NormalBattleSystem::SpawnParty()
{
    const auto world = BattleCore::Instance();
    if (!world->Setting->PartyData)
        return;
    const auto lesson = BattleTutorialSystem::Instance();
    for (const auto& [position, unit] : world->Setting->PartyData->Units)
        if (unit && !world->GetPlayerActor(unit.operator->()))
            if (PlayerActor* player = world->SpawnPlayer(position, unit); player && lesson)
                player->PlayerStatus()->SetFakeName(lesson->GetFakeName(player->Status.get()));
}

void NormalBattleSystem::InitTurnPoints()
{
    const auto lesson = BattleTutorialSystem::Instance();
    for (EntityStatus* fighter : BattleCore::Instance()->GetCharacterActors())
    {
        fighter->InitTurnPoint();
        if (!lesson || !lesson->TutorialBattleSetting())
            continue;
        // The reset drops what InitTurnPoint gave, since AddTurnPoint adds; a lesson needs exact
        // points for the order it talks about.
        fighter->ResetTurnPoint();
        fighter->AddTurnPoint(lesson->GetTurnPoint(fighter));
    }
}

void NormalBattleSystem::RebuildOrder()
{
    const auto world = BattleCore::Instance();
    TurnOrder::List fighters;
    for (EntityStatus* fighter : world->GetCharacterActors())
        fighters.push_back(fighter);
    world->Order.Set(std::move(fighters));
}

// Who has fallen decides; none while both sides can go on.
std::optional<BattleResultEnum> NormalBattleSystem::JudgeSides() const
{
    const auto world = BattleCore::Instance();
    // The party is checked first, so if both sides fall at once it is a loss.
    if (world->GetEntityNumByGroup(ActorGroup::Player) == 0)
        return BattleResultEnum::Lose;
    // Counted only once the fight runs, because InitLeaderEnemy is called at the end of
    // UpdateInitEnemy's first pass, after this has already been asked.
    const bool isLeaderDead = _playBattle
        && world->Setting->VictoryConditions == BattleConstants::VictoryConditions::DefeatLeader
        && world->IsDeadLeaderEnemy();
    return world->GetEnemyNum() == 0 || isLeaderDead ? std::optional(BattleResultEnum::Win) : std::nullopt;
}

// Whether it is over, and how.
std::optional<BattleResultEnum> NormalBattleSystem::Judge() const
{
    const auto world = BattleCore::Instance();
    const bool isOutOfTime = world->Clock.IsTimeUp() || world->Clock.IsTurnLimit();
    // A clock that has run out doesn't override a side that is already gone: the last foe falling
    // in the last second is still a win. Otherwise an escape ends as TimeUp, other fights as
    // Break.
    if (!isOutOfTime || world->GetEntityNumByGroup(ActorGroup::Player) == 0 || world->GetEnemyNum() == 0)
        return JudgeSides();
    return world->Setting->IsEscapeBattle() ? BattleResultEnum::TimeUp : BattleResultEnum::Break;
}

Routine NormalBattleSystem::UpdateInitEnemy()
{
    const auto world = BattleCore::Instance();
    RebuildOrder();
    if (world->GetEntityNumByGroup(ActorGroup::Player) > 0)
    {
        // Three ways of bringing foes: before the start the first set; in a wave battle the next
        // set once the field is empty; otherwise, before each turn, as many waiting sets as have
        // room. With the party gone none come.
        const bool isWave = world->Setting->SpawnType == BattleConstants::SpawnType::Wave;
        if (_playBattle && !isWave)
            co_yield InstantiateAllEnemy();
        else if (!_playBattle || world->GetEnemyNum() == 0)
            co_yield InstantiateEneset();
        RebuildOrder();
    }
    // Judged after the new foes are placed, so an empty field isn't taken for a win while the next
    // set can still fill it.
    if (const auto result = Judge())
    {
        if (*result == BattleResultEnum::Break && world->Setting->IsSeasonChallengeBattle())
            world->PlayDefeatEffectAllEnemy();
        End(*result);
        co_return;
    }
    if (_playBattle)
    {
        _stateMachine.Next(State::InitTurn);
        co_return;
    }
    // Reached only before the start: during the fight the branch above returns. The leader and the
    // starting points are thus settled with the first set on the field.
    world->InitLeaderEnemy();
    InitTurnPoints();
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
    if (IsInAction())
    {
        SetUserInput(false);
        BattleNews::OnTurn(false);
    }
    End(BattleResultEnum::Lose);
    if (_battleStart)
        _battleStart->Stop();
}

Routine NormalBattleSystem::UpdateStart()
{
    const auto world = BattleCore::Instance();
    const auto manager = BattleManager::Instance();
    // Stays on until the initial damage is done; UpdateInitialDamage takes it back.
    world->HasLastWords = true;
    SortOrder();
    // Counts down along the order, so with four fighters the first gets 4 and the last 1.
    // UpdateFinishTurn later adds 1 to every fighter's count, which keeps these differences.
    int32_t place = int32_t(world->Order.Fighters().size());
    for (const auto& fighter : world->Order.Fighters())
        fighter->TurnCount = place--;
    BattleNews::OnStart();
    UIUtil::Restart(_uiInAnimation, "In");
    InitializeTimer();

    _battleStart = world->CreateBattleStart();
    while (!_battleStart->IsFinish())
        co_yield Frame();
    if (world->Setting->IsWallDefenseBattle())
    {
        world->ResetSkip();
        world->SetSkipEnable(true);
    }
    else if (world->Setting->IsEscapeBattle()
        && !world->Setting->GetSystemAbilityDatas(BattleBasicData::EscapeTag).empty())
    {
        BattleNews::OnEscape();
        co_yield BattleNews::Wait(BattleNews::Show::CutIn);
    }
    // Damage comes before status effects, and both before the clock is released, so neither costs
    // time.
    co_yield UpdateInitialDamage();
    co_yield UpdateInitialStatusEffect();
    if (const auto condition = world->Setting->GetBreakCondition())
    {
        co_yield BattleNews::Wait(BattleNews::Show::EnemyNames);
        BattleNews::OnBreakCondition(condition);
        co_yield BattleNews::Wait(BattleNews::Show::BreakInfo);
    }
    co_yield PlayTutorial();
    if (world->Setting->IsSeasonChallengeBattle())
    {
        world->NextPhase();
        co_yield Seconds(1);
    }
    co_yield Seconds(manager->EncountTimeF);
    for (CharacterActor* character : world->Characters())
        character->StartBattle();
    world->Clock.IsStopped = false;
    _stateMachine.Next(State::InitEnemy);
}

Routine NormalBattleSystem::PlayTutorial()
{
    const MstTutorialTypeEnum type = BattleCore::Instance()->Setting->Tutorial;
    const auto dataType = IsValid(type) ? GetDataType(type) : MstTutorialDataTypeEnum::Invalid;
    const auto lesson = BattleTutorialSystem::Instance();
    // An operation lesson is only set going and runs beside the fight, so the start doesn't wait
    // for it; pictures return a Routine that UpdateStart waits out.
    if (dataType == MstTutorialDataTypeEnum::Operation && lesson)
        lesson->Play();
    else if (dataType == MstTutorialDataTypeEnum::Image && TutorialManager::Instance())
        return TutorialManager::Instance()->ShowImage(type);
    return {};
}

// Both stand still until everybody has begun.
void NormalBattleSystem::InitializeTimer()
{
    const auto world = BattleCore::Instance();
    const BattleBasicData& setting = *world->Setting;
    if (setting.IsEscapeBattle())
    {
        const BattleEscapeData& escape = *setting.BattleEscapeData;
        // Assigns a whole new clock, so fields not named here fall back to their defaults.
        // TurnLimit must therefore be set afterwards.
        world->Clock = {
            .PlayTime = escape.StartTime, .TimeLimit = float(escape.TimeLimit), .PauseTime = escape.ItemStopTime};
    }
    else
        world->Clock = {.TimeLimit = setting.TimeLimit};
    if (BattleManager::Instance()->IsExistTimer())
        BattleNews::OnTimer();
    world->Clock.TurnLimit = setting.TurnLimit;
    if (setting.TurnLimit > 0)
        BattleNews::OnTurnsLeft(setting.TurnLimit);
}

Routine NormalBattleSystem::UpdateInitialDamage()
{
    const auto world = BattleCore::Instance();
    if (!world->Setting->InitialDamages.empty())
    {
        world->IsInitialDamage = true;
        co_yield BattleNews::Wait(BattleNews::Show::Pause);
        const List<InitialDamage> damages = world->Setting->InitialDamages;
        for (const InitialDamage& damage : damages)
            if (damage.DispType != InitialDamage::DisplayType::None)
                co_yield world->CreateInitialDamage(damage);
        world->SetOverDriveSceneMode(BattleCore::OverDriveSceneMode::None);
        world->IsInitialDamage = false;
    }
    // Runs even without initial damage, so that the skip offer and HasLastWords are taken back in
    // either case.
    world->SetSkipEnable(false);
    world->HasLastWords = false;
    co_yield UpdateInterruptSkillInt(); // who has fallen by it may still act
}

Routine NormalBattleSystem::UpdateInitialStatusEffect()
{
    const auto world = BattleCore::Instance();
    const auto players = world->GetAllEntityByGroup(ActorGroup::Player);
    std::erase_if(_initialStatusEffects,
        [&](const InitialStatusEffect& effect)
        {
            // An effect waits until the slowest player has acted often enough: with ActivateTurn
            // 2, counts of 2 and 1 leave it pending, while 2 and 2 give it to every player and
            // remove it from the list, so it is given once.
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
    world->SetAllSelectActorCameraActive(false);
    // Initial effects that have come due are given at the start of a player's turn, not of a
    // foe's.
    if (const auto* first = world->Order.First(); first && first->Group() == ActorGroup::Player)
        co_yield UpdateInitialStatusEffect();

    // A handle and not a bare pointer: the figure can be gone after each co_yield below.
    const Handle<CharacterActor> active = ActiveCharacter();
    world->SetAllNavMeshObstacleEnable(true, active);
    const auto* enemy = active ? dynamic_cast<const EnemyEntityStatus*>(active->Status.get()) : nullptr;
    world->SetWallDefenseCamera(false);
    SetFollowCameraActive(active);
    world->SetWallDefenseCamera(enemy && enemy->IsWallDefense()); // the last one to be shown is live
    if (_battleStart)
    {
        co_yield _battleStart->Out();
        _battleStart->GetSceneObject()->Destroy();
    }
    if (active)
        co_yield active->InvokeStartTurn();
    // Asked after InvokeStartTurn, because the figure may not survive the start of its turn. Such
    // a turn goes to FinishTurn without entering InTurn, so OnTurn(true) isn't sent and no log is
    // begun.
    if (IsNullOrDead(active))
    {
        _stateMachine.Next(State::FinishTurn);
        co_return;
    }
    BattleNews::OnTurn(true);
    BattleCore::OpenBreakInfoWindow(active->LockOnTarget());
    active->SetInitialPosition();
    _stateMachine.Next(State::InTurn);
}

void NormalBattleSystem::EnterInTurn()
{
    const auto world = BattleCore::Instance();
    // Runs anew after an interruption as well; the empty list is right then, because ExitInTurn
    // has already handed the earlier logs over.
    world->ActionStart = TimeUtil::ServerTime();
    world->ActionLogs = List<Ref<BattleActionLog>>::Empty();
    world->HasLastWords = true;
    UpdateMoveRange(true);
    UpdateUserInput();
}

// An action under way is never cut short.
bool NormalBattleSystem::DoesTurnGoOn() const
{
    const CharacterActor* active = ActiveCharacter();
    // While the figure is still acting, neither victory nor the time limit ends the turn. Once it
    // waits, it needs life, two standing sides and time left. The turn limit isn't asked here;
    // Judge sees it before the next turn.
    if (IsAlive(active) && !active->IsTurnWaitState())
        return true;
    return active && active->Status->Hp() >= 1 && !JudgeSides() && !BattleCore::Instance()->Clock.IsTimeUp();
}

Routine NormalBattleSystem::UpdateInTurn()
{
    const auto world = BattleCore::Instance();
    while (true)
    {
        if (!world->InterruptSkills.empty()) // the last foe's, too, before the fight is decided
        {
            _stateMachine.Next(State::InterruptSkill);
            co_return;
        }
        // DoesTurnGoOn comes first: it is true only with an active figure, which the call after it
        // needs.
        if (!DoesTurnGoOn() || ActiveCharacter()->IsRequestTurnEnd())
            break;
        world->UpdateTargetSign(*ActiveCharacter());
        world->UpdateHitSign(*ActiveCharacter());
        co_yield Frame();
    }
    _stateMachine.Next(State::FinishTurn);
}

void NormalBattleSystem::ExitInTurn()
{
    const auto world = BattleCore::Instance();
    world->HasLastWords = false;
    // Takes the logs out in one step, leaving the world's list empty, so none is handed over
    // twice.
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
    // The tutorial holds the turn here to explain something; Order.EndTurn hasn't run yet, so the
    // order is still that of the turn just played.
    while (_systemPause)
        co_yield Frame();
    if (!world->Setting->InvalidWaitForFlyText)
        co_yield BattleNews::Wait(BattleNews::Show::FlyText);
    co_yield BattleNews::Wait(BattleNews::Show::Order);
    BattleNews::OnTurn(false);
    BattleNews::OnInfoClosed();
    for (const auto& fighter : world->Order.Fighters())
        if (fighter)
        {
            ++fighter->TurnCount;
            if (const auto figure = FigureOf(fighter))
                figure->SetHitSignActive(false);
        }
    world->SetAllSelectActorCameraActive(false);
    if (CharacterActor* active = ActiveCharacter())
        active->SetReservedSkill(nullptr);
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
    while (DialogManager::IsOpenDialog())
        co_yield Frame();
    // A continue is offered only for a loss that the player didn't choose and that the settings
    // allow. When accepted it returns before the clean-up below, so the fight that goes on isn't
    // taken apart.
    if (world->Result->BattleResultEnum == BattleResultEnum::Lose && !_giveUp && world->Setting->ValidContinue)
    {
        const auto answer = co_await AskToContinue();
        if (answer.Result)
        {
            co_yield Continue(answer);
            co_return;
        }
    }
    TimeScale.Reset();
    const auto lesson = BattleTutorialSystem::Instance();
    if (lesson)
        co_yield lesson->Clear();
    world->ResetChainCount();
    for (CharacterActor* character : world->Characters())
        character->EndBattle();
    if (const auto objects = BattleObjectManager::Instance())
        objects->RemoveBattleObject();
    world->SetDispNormal(false);
    world->SetDispCommon(false);
    BattleNews::OnAlert(false);
    world->ApplyResult();
    world->Result->IsGiveUp = _giveUp;
    // A lesson may go without the result screen, but only after the result has been applied above.
    if (lesson && lesson->IsSkipResult())
    {
        AudioManager::StopBgmAll();
        _stateMachine.Next(State::Finalize);
        co_return;
    }
    if (world->IsSeen())
    {
        if (world->Setting->IsSeasonChallengeBattle() || world->Result->BattleResultEnum == BattleResultEnum::Win)
            AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_BattleResult_Win);
        else
            AudioManager::StopBgmAll();
        co_yield Seconds(1);
    }
    BattleNews::OnResult();
    co_yield BattleNews::Wait(BattleNews::Show::Result);
    _stateMachine.Next(State::Finalize);
}

// Whoever shows the offer holds the fight until it is answered; without anybody it is declined.
Reply<ContinueOffer::ResultData> NormalBattleSystem::AskToContinue()
{
    if (BattleNews::OnContinue.IsEmpty())
        co_return {};
    // Shared with whoever shows the offer: they fill it in, and it is read only once the wait is
    // over.
    const Answer<ContinueOffer::ResultData> answer;
    const int64_t price = GetContinuePrice(1);
    const auto [free, paid] = BattleManager::Instance()->GetGemCount();
    // Free and paid gems count together: 60 free and 40 paid cover a price of 100.
    BattleNews::OnContinue({price, free + paid >= price, answer});
    co_yield BattleNews::Wait(BattleNews::Show::Continue);
    co_return *answer;
}

// The party stands up again, and acts first.
Routine NormalBattleSystem::Continue(ContinueOffer::ResultData answer)
{
    const auto world = BattleCore::Instance();
    const auto isFalling = [](const CharacterActor* figure)
    { return figure->Group == ActorGroup::Player && IsNullOrDead(figure); };
    while (std::ranges::any_of(world->Characters(), isFalling)) // nobody stands beside themselves
        co_yield Frame();
    // Added up, because a fight can be continued more than once and the result carries the total.
    ++world->Result->ContinueCount;
    world->Result->UseFreeGem += answer.UseFreeGem;
    world->Result->UsePayGem += answer.UsePayGem;
    world->Setting->CreateContinuePartyData();
    if (const auto party = world->Setting->PartyData)
    {
        if (world->IsSeen())
        {
            BattleCore::LoadPlayers(*party);
            co_yield ObjectPoolManager::Instance()->WaitForLoading();
        }
        SpawnParty();
        co_yield Frame(); // only started figures are among the world's
        co_yield world->WaitForAllIdle();
        BattleNews::OnFlash();
        RebuildOrder();
        world->Order.SetBreak();
        if (const auto objects = BattleObjectManager::Instance())
            objects->RemoveBattleObject();
        for (CharacterActor* character : world->Characters())
            character->SetRendererEnable(true);
    }
    RebuildOrder();
    UpdateActiveOrder();
    // Goes straight to InitTurn, past UpdateInitEnemy, so no new set comes and nothing is judged
    // there before this turn.
    _stateMachine.Next(State::InitTurn);
}

Routine NormalBattleSystem::UpdateFinalize()
{
    if (Settings.IsAutoAfter)
        SetAutoBattleEnable(true);
    TimeScale.Reset(); // auto has a speed of its own
    _navMeshBuilder.Remove();
    _stateMachine.Next(State::Finish);
    co_return;
}

Routine NormalBattleSystem::Unload()
{
    // Another scene becomes the active one before the battle's is unloaded; if the remembered one
    // can't, the first of all takes its place.
    const std::string back = ReturnActiveSceneName;
    if (!Scene::SetActive(back))
        Scene::SetActive(Scene::All().front()->Name());
    const auto sequences = SequenceManager::Instance(); // this system goes with its scene
    // The field's path is read while the battle still exists, so the field goes before the
    // battle's own scene.
    if (BattleCore::Instance()->IsSeen())
        co_yield sequences->UnloadAsync(BattleCore::Instance()->Setting->GetFieldPath());
    co_yield sequences->UnloadAsync(SceneDefine::GetName(SceneDefine::StaticScene::BattleSystem));
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
}

} // namespace App
