/*
 * Leads the player through scripted lesson fights. OnAwake registers the steps as coroutines and
 * reads the kind of fight; Play enters the first step, and UpdateOwn drives the machine until
 * Clear ends it. A step alternates between blocking the screen while messages run and lighting a
 * control while it polls the battle for what the player has done. It holds the fight back through
 * shared switches, skills off and turns held, which a step hands back itself or leaves to Clear.
 * The methods on order and names serve the battle system while it sets up its fighters.
 */
#include "battle/flow/BattleTutorialSystem.hpp"

#include "art/actor/InputManager.hpp"
#include "battle/flow/BattleManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "records/master/enemy.hpp"
#include "records/master/tutorial.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BattleTutorialSystem)

namespace
{

using enum MstTutorialMessageTypeEnum;

constexpr int64_t PlaceMax = 16;

// Each does nothing where nobody explains.
void SetBlock(bool isOn)
{
    if (const auto tutorials = TutorialManager::Instance())
        tutorials->SetTransparentBlock(isOn);
}

Routine Say(MstTutorialMessageTypeEnum message)
{
    const auto tutorials = TutorialManager::Instance();
    return tutorials ? tutorials->ShowMessage(message) : Routine();
}

Routine SayLast(MstTutorialMessageTypeEnum message)
{
    const auto tutorials = TutorialManager::Instance();
    return tutorials ? tutorials->ShowAndHideMessage(message) : Routine();
}

Routine HideRect()
{
    const auto tutorials = TutorialManager::Instance();
    return tutorials ? tutorials->HideRectBlock() : Routine();
}

void SetSkillsEnable(bool isEnabled) { BattleCore::Instance()->InvalidSkill = !isEnabled; }
// Holding doesn't stop the turn under way: UpdateFinishTurn waits near its end for as long as the
// pause is on, so messages can come before the next turn.
void SetTurnsHeld(bool isHeld) { NormalBattleSystem::Instance()->SetSystemPause(isHeld); }

// Looks up whoever acts at this moment, so the result must not be kept across a turn without
// comparing it again, as WaitForSpentBeats does.
CharacterActor* Student() { return NormalBattleSystem::ActiveCharacter(); }

void SetOverDrivePoint(int32_t point)
{
    if (const CharacterActor* student = Student())
        student->Status->SetOverDrivePoint(point);
}

} // namespace

void BattleTutorialSystem::Bind(SceneFields& fields)
{
    // Bound as optional: a scene may lack some of these images, and ShowRectBlock then returns an
    // empty Routine for them.
    fields.BindOptional(NAMED(_imageSwipeVertical, _imageSkillIcon, _imageBp, _imageActiveOrder, _imageActiveOrderItem,
        _imageChain, _imageOverDrive));
}

void BattleTutorialSystem::OnAwake()
{
    SerializedSingletonActor::OnAwake();
    using Self = BattleTutorialSystem;
    _stateMachine.Register(State::Idle, {this, &Self::UpdateOnOnesOwn});
    _stateMachine.Register(State::PrologueBattle01Type01, {this, &Self::UpdatePrologueBattle01Type01});
    _stateMachine.Register(State::PrologueBattle01Type02, {this, &Self::UpdatePrologueBattle01Type02});
    _stateMachine.Register(State::PrologueBattle01Type03, {this, &Self::UpdatePrologueBattle01Type03});
    _stateMachine.Register(State::PrologueBattle02Type01, {this, &Self::UpdatePrologueBattle02Type01});
    _stateMachine.Register(State::PrologueBattle03Type01, {this, &Self::UpdatePrologueBattle03Type01});
    _stateMachine.Register(State::PrologueBattle03Type02, {this, &Self::UpdateOnOnesOwn});
    _stateMachine.Register(State::PrologueBattle03Type03, {this, &Self::UpdateOnOnesOwn});

    const MstTutorialTypeEnum type = BattleManager::Instance()->Setting()->Tutorial;
    if (!IsValid(type))
        return;
    _tutorialTypeEnum = type;
    if (const auto tutorials = TutorialManager::Instance())
        _tutorialBattleSetting = tutorials->GetBattleSetting(type);
}

void BattleTutorialSystem::OnStart() { OnUpdate.Add({this, &BattleTutorialSystem::UpdateOwn}); }

void BattleTutorialSystem::UpdateOwn()
{
    // Once Clear has run no step is resumed, wherever it was waiting.
    if (!_finish)
        _stateMachine.Update();
}

bool BattleTutorialSystem::IsPrologueBattle()
{
    using enum MstTutorialTypeEnum;
    const auto lesson = Instance();
    const MstTutorialTypeEnum type = lesson ? lesson->TutorialTypeEnum() : Invalid;
    return type == PrologueBattle01 || type == PrologueBattle02 || type == PrologueBattle03;
}

void BattleTutorialSystem::Play()
{
    switch (_tutorialTypeEnum)
    {
    case MstTutorialTypeEnum::PrologueBattle01: return _stateMachine.Next(State::PrologueBattle01Type01);
    case MstTutorialTypeEnum::PrologueBattle02: return _stateMachine.Next(State::PrologueBattle02Type01);
    case MstTutorialTypeEnum::PrologueBattle03: return _stateMachine.Next(State::PrologueBattle03Type01);
    default: return;
    }
}

// Can come in the middle of a step, when skills are off or a turn is held. Both are released
// before the check for the manager, so the fight gets them back even where there is nobody to
// explain.
Routine BattleTutorialSystem::Clear()
{
    _finish = true;
    _stateMachine.Next(State::Idle);
    SetSkillsEnable(true);
    SetTurnsHeld(false);
    const auto tutorials = TutorialManager::Instance();
    if (!tutorials)
        co_return;
    tutorials->ClearBlock();
    co_yield tutorials->HideMessage();
}

// ---- who acts when

MstPartyUnitPositionEnum BattleTutorialSystem::GetUnitPositionEnum(int64_t order) const
{
    if (_tutorialBattleSetting)
        for (const auto& unit : _tutorialBattleSetting->UnitSettings)
            if (unit.Order == order)
                return unit.UnitPos;
    return MstPartyUnitPositionEnum::Max;
}

int64_t BattleTutorialSystem::GetEnemyOrder(int64_t index) const
{
    // Counts only the places no party unit takes, since --index runs only after the check for Max
    // has passed. With units on 1 and 3, index 2 skips 1, counts 2, skips 3 and returns 4. The
    // index starts at 1, and the search ends at PlaceMax.
    for (int64_t order = 1; order <= PlaceMax; ++order)
        if (GetUnitPositionEnum(order) == MstPartyUnitPositionEnum::Max && --index == 0)
            return order;
    return -1;
}

// Party members are found by their position in the setting, enemies by the SubId of their set
// record, which serves as the index among the free places.
int64_t BattleTutorialSystem::GetOrder(const EntityStatus* status) const
{
    if (!_tutorialBattleSetting)
        return 0;
    if (const auto* player = dynamic_cast<const PlayerEntityStatus*>(status))
    {
        const auto* unit = _tutorialBattleSetting->GetUnitSetting(player->UnitPosition());
        return unit ? unit->Order : 0;
    }
    const auto* enemy = dynamic_cast<const EnemyEntityStatus*>(status);
    return enemy ? GetEnemyOrder(FieldOf(enemy->EnemyData().EnemySetRecord, &MstEnemySetRecord::SubId)) : 0;
}

int32_t BattleTutorialSystem::GetTurnPoint(const EntityStatus* status) const
{
    // An earlier place begins with more points: order 1 starts 1,000 below RequiredTurnPoint,
    // order 3 starts 3,000 below it. InitTurnPoints adds this after resetting the fighter's
    // points.
    constexpr int64_t Step = 1'000;
    return int32_t(EntityStatus::RequiredTurnPoint - Step * GetOrder(status));
}

std::string BattleTutorialSystem::GetFakeName(const EntityStatus* status) const
{
    const auto* player = dynamic_cast<const PlayerEntityStatus*>(status);
    const auto* unit =
        player && _tutorialBattleSetting ? _tutorialBattleSetting->GetUnitSetting(player->UnitPosition()) : nullptr;
    return unit ? unit->Name : "";
}

// ---- what all lessons are made of

Routine BattleTutorialSystem::WaitForInput()
{
    constexpr float Breath = 1.75f; // the controls come, and the view settles
    const auto system = NormalBattleSystem::Instance();
    while (!system->IsInAction() || !system->IsEnableUserInput() || system->RestBp() == 0) // a turn runs out
        co_yield Frame();
    co_yield Seconds(Breath);
}

Routine BattleTutorialSystem::WaitForSpentBeats()
{
    const Handle<CharacterActor> student = Student();
    const auto system = NormalBattleSystem::Instance();
    // The handle keeps the figure from the start of the wait. The wait ends when that figure is
    // gone, when another acts, when its points reach 0 or when the turn finishes, so a player who
    // ends the turn early doesn't stall the lesson.
    while (student && student == Student() && student->Status->CurrentBp() > 0 && !system->IsFinishTurn())
        co_yield Frame();
}

Routine BattleTutorialSystem::ShowRectBlock(
    Handle<SceneObject> image, GestureType gestureType, bool transparent, bool enableFocus)
{
    const auto tutorials = TutorialManager::Instance();
    if (!tutorials || !image)
        return {};
    TutorialManager::RectBlockSetting setting{.Transform = image,
        .Size = image->GetRect()->GetRect().Size(),
        .EnableFocus = enableFocus,
        .GestureType = gestureType};
    if (transparent)
        setting.SetTransparent();
    return tutorials->ShowRectBlock(setting);
}

Routine BattleTutorialSystem::Explain(Handle<SceneObject> image, MstTutorialMessageTypeEnum message, bool isLast)
{
    co_yield ShowRectBlock(image, GestureType::None, false, true);
    co_yield isLast ? SayLast(message) : Say(message);
}

Routine BattleTutorialSystem::UpdateOnOnesOwn() { co_yield Frame(); }

// ---- the first fight: walk there, and strike

Routine BattleTutorialSystem::UpdatePrologueBattle01Type01()
{
    SetSkillsEnable(false);
    SetBlock(true);
    co_yield WaitForInput();
    co_yield Say(PrologueBattle01_01);
    co_yield SayLast(PrologueBattle01_02);
    SetBlock(false);
    co_yield ShowRectBlock(_imageSwipeVertical, GestureType::SwipeVertical, true, false);
    while (!Student() || !BattleCore::Instance()->IsInDamageArea(*Student()))
        co_yield Frame();

    // The steering input is cleared before the skill icon is lit, so that a drag still held from
    // the walk doesn't carry on into the tapping part.
    BattleCore::Instance()->ActorController.Clear();
    if (const auto stick = InputManager::Instance())
        stick->ForceDragClear();
    SetSkillsEnable(true);
    co_yield ShowRectBlock(_imageSkillIcon, GestureType::Tap, true, true);
    co_yield WaitForSpentBeats();
    // Skills go off as soon as the points are spent and stay off until the next step's
    // WaitForInput has passed.
    SetSkillsEnable(false);
    SetBlock(true);
    co_yield HideRect();
    _stateMachine.Next(State::PrologueBattle01Type02);
}

Routine BattleTutorialSystem::UpdatePrologueBattle01Type02()
{
    SetBlock(true);
    co_yield WaitForInput();
    SetSkillsEnable(true);
    co_yield Say(PrologueBattle01_06);
    co_yield Explain(_imageBp, PrologueBattle01_07);
    co_yield Explain(_imageSkillIcon, PrologueBattle01_08);
    co_yield Explain(_imageSkillIcon, PrologueBattle01_09, true);
    SetBlock(false);
    co_yield ShowRectBlock(_imageSkillIcon, GestureType::Tap, true, true);
    co_yield WaitForSpentBeats();
    SetSkillsEnable(false);
    co_yield HideRect();
    _stateMachine.Next(State::PrologueBattle01Type03);
}

Routine BattleTutorialSystem::UpdatePrologueBattle01Type03()
{
    co_yield WaitForInput();
    SetSkillsEnable(true);
    co_yield Frame();
}

// ---- the second one: who acts when, and what a row of blows is worth

Routine BattleTutorialSystem::UpdatePrologueBattle02Type01()
{
    SetBlock(true);
    co_yield WaitForInput();
    co_yield Say(PrologueBattle02_01);
    co_yield Say(PrologueBattle02_02);
    co_yield Explain(_imageActiveOrder, PrologueBattle02_03);
    co_yield Explain(_imageActiveOrderItem, PrologueBattle02_04, true);
    SetBlock(false);
    co_yield ShowRectBlock(_imageActiveOrderItem, GestureType::Tap, true, true);
    // SetFlag reports that a target was chosen. The second condition lets the lesson go on when
    // the turn ends without a choice.
    while (!_flag && !NormalBattleSystem::Instance()->IsFinishTurn())
        co_yield Frame();

    co_yield ShowRectBlock(_imageSkillIcon, GestureType::Tap, true, true);
    // Held before the points are spent: otherwise the turn could finish and the next fighter act
    // before the chain is explained.
    SetTurnsHeld(true);
    co_yield WaitForSpentBeats();
    SetSkillsEnable(false);
    co_yield HideRect();
    SetBlock(true);
    co_yield Say(PrologueBattle02_06);
    co_yield Explain(_imageChain, PrologueBattle02_07);
    co_yield SayLast(PrologueBattle02_08);
    co_yield SayLast(PrologueBattle02_09);
    co_yield HideRect();
    SetTurnsHeld(false);
    SetSkillsEnable(true);
    SetBlock(false);
}

// ---- the third one: overdrive

Routine BattleTutorialSystem::UpdatePrologueBattle03Type01()
{
    constexpr int32_t OneTurnShort = 915; // three Beats at a weak spot fill the rest, two don't
    constexpr int32_t Beats = 2;
    const auto system = NormalBattleSystem::Instance();
    SetOverDrivePoint(0);
    SetBlock(true);
    co_yield WaitForInput();
    co_yield Say(PrologueBattle03_06);
    co_yield Say(PrologueBattle03_07);
    co_yield SayLast(PrologueBattle03_08);
    SetBlock(false);
    // Held early, so that the wait below stops in the finished turn and the messages come before
    // the next one. The release must precede the next WaitForInput, which needs a new turn in
    // action to return.
    SetTurnsHeld(true);
    while (!system->IsFinishTurn())
        co_yield Frame();

    SetBlock(true);
    co_yield Say(PrologueBattle03_09);
    co_yield Say(PrologueBattle03_10);
    co_yield Explain(_imageOverDrive, PrologueBattle03_01);
    co_yield Say(PrologueBattle03_02);
    co_yield SayLast(PrologueBattle03_11);
    co_yield HideRect();
    SetTurnsHeld(false);
    co_yield WaitForInput();
    SetBlock(false);
    // Set only now, in a turn with controls, because SetOverDrivePoint reaches whoever is acting.
    SetOverDrivePoint(OneTurnShort);
    // Goes on in the first frame when all three hold: a turn in action, at least three points left
    // and the overdrive ready. With RestBp at 2 it waits for a later turn.
    while (!system->IsInAction() || system->RestBp() <= Beats || !Student()->Status->IsOverDriveReady())
        co_yield Frame();

    SetTurnsHeld(true);
    SetBlock(true);
    co_yield SayLast(PrologueBattle03_05);
    SetTurnsHeld(false);
    SetBlock(false);
    _stateMachine.Next(State::PrologueBattle03Type02);
}

} // namespace App
