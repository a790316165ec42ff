/*
 * Drives one foe through its life: wait for its figure, stay hidden until called, act by its AI,
 * and escape when a rare one's time is over. Update steps the state machine, whose routines pass
 * control on with Next. The AI decides, the actor shows the result, and the AI's callbacks ask
 * FieldFoes for links and summons. _link ties a foe to the one whose call it follows, and
 * _releaseHide both ends the hiding and permits such links.
 */
#include "dungeon/foes/DungeonEnemyCtrlAI.hpp"

#include "audio/AudioManager.hpp"
#include "dungeon/core/FieldFoes.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "engine/Clock.hpp"
#include "records/master/enemy.hpp"

namespace App
{

void DungeonEnemyCtrlAI::Init(Handle<DungeonCharaActor> actor)
{
    const auto add = [this](State state, auto routine) { _stateMachine.Register(state, {this, routine}); };
    add(State::Init, &DungeonEnemyCtrlAI::UpdateInit);
    add(State::Hide, &DungeonEnemyCtrlAI::UpdateHide);
    add(State::Execute, &DungeonEnemyCtrlAI::UpdateExecute);
    add(State::Escape, &DungeonEnemyCtrlAI::UpdateEscape);
    DungeonCharaActor* figure = actor;
    // Null for any other kind of actor; UpdateInit then goes on waiting and no AI is made.
    _enemy = dynamic_cast<DungeonEnemyActor*>(figure);
    const auto meet = [this](const EncountInfo& info)
    {
        const auto foes = Dungeon<FieldFoes>();
        // Touches are dropped while there is no AI yet or while it ignores the player.
        if (foes && _ai && !_ai->IsIgnorePlayer())
            foes->EncountPlayer(info);
    };
    if (_enemy)
        _enemy->OnEncount = {this, meet};
}

void DungeonEnemyCtrlAI::Clear()
{
    // Must come before the handles are emptied, since it compares _link with _enemy to see whether
    // a call is open.
    FinishLinkEnemy();
    _enemy = _link = nullptr;
}

void DungeonEnemyCtrlAI::Pause(bool isPaused)
{
    // Kept even when there is no AI, because UpdateExecute asks this flag itself.
    _pause = isPaused;
    if (_ai)
        _ai->Pause(isPaused);
}

void DungeonEnemyCtrlAI::SetIgnorePlayer(bool isIgnored)
{
    if (_ai)
        _ai->SetIgnorePlayer(isIgnored);
}

bool DungeonEnemyCtrlAI::IsAwake() const { return _enemy && _ai && _enemy->GetSceneObject()->IsActive(); }

// ---- its life

void DungeonEnemyCtrlAI::CreateAI()
{
    _ai = DungeonEnemyAIBase::Create(*_enemy);
    if (!_ai)
        return;
    const auto call = [this](int64_t speciesId, float distance, DungeonPlayerActor* player)
    {
        // A foe that already has a link, its own or another's, can't start a new call.
        if (const auto foes = Dungeon<FieldFoes>(); foes && player && _enemy && !_link)
            foes->StartLinkEnemy(_enemy, speciesId, distance, player);
    };
    const auto summon = [this](const std::vector<DungeonEnemySpawn::EnemySummon>& summonEnemys)
    {
        if (const auto foes = Dungeon<FieldFoes>())
            foes->ExecEnemySummon(_enemy, summonEnemys);
    };
    _ai->OnCallEnemy = {this, call};
    _ai->OnSummonEnemy = {this, summon};
    _ai->OnChaseEnd = {this, &DungeonEnemyCtrlAI::FinishLinkEnemy};
}

Routine DungeonEnemyCtrlAI::UpdateInit()
{
    while (!_enemy || !_enemy->SetupFinished)
        co_yield Frame();
    CreateAI();
    _stateMachine.Next(_enemy->IsHide() ? State::Hide : State::Execute);
}

Routine DungeonEnemyCtrlAI::UpdateHide()
{
    _enemy->SetDisplay(true);
    // Forgets earlier releases, so only a call made from now on brings it out.
    _releaseHide = false;
    while (!IsAwake() || !_releaseHide)
        co_yield Frame();
    const MstDungeonEnemyActionRuleRecord& rule = _ai->Rule();
    _enemy->PlayAppearEffect();
    // The rule's times are seconds left before idle, not seconds passed. With HideToIdleSec 3,
    // HideencountToIdleSec 2 and HideappearToIdleSec 1, it can be touched after about 1 second, is
    // seen after 2 and is free after 3.
    bool isTouchable = false;
    // While a story goes on it comes out, and stands there until that is over.
    for (float rest = rule.HideToIdleSec; IsAwake(); co_yield Frame())
    {
        if (rest < rule.HideencountToIdleSec && !std::exchange(isTouchable, true))
            _enemy->HideAppear();
        // The second test makes sure it is shown before the loop can end normally, even if
        // HideappearToIdleSec is 0 or less.
        if (rest < rule.HideappearToIdleSec || rest < 0)
        {
            _enemy->ReleaseHide();
            _enemy->SetIdleAnim();
            _ai->UpdateAI(_enemy->Agent());
            _ai->Pause(true);
        }
        const auto run = Dungeon<FieldRun>();
        // During a dungeon event the loop goes on with rest below 0, and the foe stands idle until
        // the event ends.
        if (rest < 0 && !(run && run->IsDungeonEvent()))
            break;
        if (rest >= 0)
            rest -= Clock::DeltaTime();
    }
    // Catches a loop that ended before the touch threshold was passed.
    if (!isTouchable && _enemy)
        _enemy->HideAppear();
    // Takes back the pause set while it was coming out; otherwise the AI would enter Execute
    // paused.
    if (_ai)
        _ai->Pause(false);
    _stateMachine.Next(State::Execute);
}

Routine DungeonEnemyCtrlAI::UpdateExecute()
{
    for (;; co_yield Frame())
    {
        // In this loop continue still runs the co_yield in the header, so a paused foe gives up
        // its frame and doesn't spin.
        if (_pause || !IsAwake())
            continue;
        // Read before the AI runs, so this frame is judged by the state it began with.
        const bool isHidden = _enemy->IsHide();
        _ai->UpdateAI(_enemy->Agent());
        if (isHidden)
        {
            _ai->Pause(true);
            _enemy->SetDisplay(false);
            continue;
        }
        _enemy->SetAnim(_ai->GetCurrentAnimType());
        _enemy->SetActionStatus(_ai->GetActionStatus());
        // Only rare foes have a lifetime, so for the others this loop has no way out.
        if (_enemy->IsRareEnemy() && !_enemy->CheckLifeTime(Clock::DeltaTime()))
            break;
    }
    AudioManager::PlaySe(SeMap::BundleCue::Se_Enemy_Out);
    _ai->Pause(true);
    _stateMachine.Next(State::Escape);
}

Routine DungeonEnemyCtrlAI::UpdateEscape()
{
    // The effect starts at 3 and the foe vanishes below 2.9, so the effect has about 0.1 seconds
    // to cover it.
    constexpr float whole = 3, seen = 2.9f; // seconds, until it has gone
    for (float rest = whole; rest >= 0; rest -= Clock::DeltaTime())
    {
        if (!IsAwake())
            co_return;
        _enemy->PlayEscapeEffect();
        if (rest < seen)
        {
            // IsEnableLink asks for this flag, so a foe that is leaving answers no more calls.
            _releaseHide = false;
            _enemy->Escape();
        }
        co_yield Frame();
    }
    // The foe may have gone during the last wait, so the handle is checked again.
    if (const auto field = Dungeon<FieldSpawning>(); field && _enemy)
        field->ClearEnemyEntity(_enemy->GetSymbolNo(), true);
}

// ---- calls

bool DungeonEnemyCtrlAI::IsEnableLink(
    const DungeonEnemyActor& caller, int64_t speciesId, float distance, const DungeonPlayerActor* player) const
{
    const auto isNear = [&]
    {
        const Vector3 way = caller.GetTransform()->Position() - _enemy->GetTransform()->Position();
        return distance > 0 && way.Length() <= distance;
    };
    // A species of 0 or less fits every foe, while a distance of 0 or less fits none. The path is
    // sought last, only when all else agrees.
    return player && _releaseHide && !player->IsInvisible() && _ai
        && _ai->Rule().ActiveType == MstDungeonEnemyActiveTypeEnum::Chase
        && (speciesId <= 0 || _enemy->GetEnemyRecord()->SpeciesId == speciesId) && isNear()
        && _enemy->CalculatePath(player->GetTransform()->Position());
}

void DungeonEnemyCtrlAI::RequestLink(
    DungeonEnemyActor* caller, int64_t speciesId, float distance, DungeonPlayerActor* player)
{
    // The null checks must stand before IsEnableLink, which uses both foes unchecked.
    if (!caller || !_enemy || _link || !IsEnableLink(*caller, speciesId, distance, player))
        return;
    _link = caller;
    // The caller links to itself, which marks it as the owner of the call; only the others are
    // forced onto the player.
    if (_enemy != caller)
        _ai->SetForceFocus(player);
}

void DungeonEnemyCtrlAI::RequestUnlink(DungeonEnemyActor* caller)
{
    // A null caller passes this test and releases any link, whoever made it.
    if (caller && _link != caller)
        return;
    _link = nullptr;
    if (_ai)
        _ai->ClearForceFocus();
}

void DungeonEnemyCtrlAI::FinishLinkEnemy() // of those whom it has called
{
    const auto foes = Dungeon<FieldFoes>();
    // Only the foe that made the call may end it; one that merely answered leaves it standing.
    if (foes && _enemy && _link == _enemy)
        foes->FinishLinkEnemy(_enemy);
}

} // namespace App
