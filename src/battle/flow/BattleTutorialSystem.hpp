#pragma once
#include "battle/figures/CharacterActor.hpp"
#include "core/actor/SerializedSingletonActor.hpp"
#include "core/StateMachine.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "kit/tutorial/TutorialSettings.hpp"

namespace App
{

// The prologue's three fights, in which somebody explains: one control stays lit, and the lesson goes on once the
// player has used it. It never decides anything about the fight, and whatever the player does instead, the fight goes
// on.
class BattleTutorialSystem final : public SerializedSingletonActor<BattleTutorialSystem>
{
public:
    enum class State
    {
        Idle,
        PrologueBattle01Type01, // walking, and the first blow
        PrologueBattle01Type02, // battle points
        PrologueBattle01Type03, // on one's own
        PrologueBattle02Type01, // the order of turns, and the chain
        PrologueBattle02Type02,
        PrologueBattle02Type03,
        PrologueBattle02Type04,
        PrologueBattle02Type05,
        PrologueBattle02Type06,
        PrologueBattle03Type01, // overdrive
        PrologueBattle03Type02, // on one's own
        PrologueBattle03Type03
    };

    BattleTutorialSystem() : SerializedSingletonActor(ActorGroup::System) {}

    MstTutorialTypeEnum TutorialTypeEnum() const { return _tutorialTypeEnum; }
    const Handle<App::TutorialBattleSetting>& TutorialBattleSetting() const { return _tutorialBattleSetting; }
    static bool IsPrologueBattle(); // one of the three is fought now
    State CurrentState() const { return _stateMachine.Current(); }

    void Play(); // when the opening is over; does nothing in any other fight
    Routine Clear(); // it is decided
    void SetFlag(bool flag) { _flag = flag; } // the player has chosen whom to aim at
    bool IsSkipResult() const { return _tutorialBattleSetting && _tutorialBattleSetting->IsSkipResult; }

    // ---- places in the order of turns, from 1

    MstPartyUnitPositionEnum GetUnitPositionEnum(int64_t order) const; // Max for none
    int64_t GetEnemyOrder(int64_t index) const; // of those that the party leaves; -1 when there aren't as many
    int64_t GetOrder(const EntityStatus* status) const; // 0 for whoever has none
    int32_t GetTurnPoint(const EntityStatus* status) const; // with which it begins
    std::string GetFakeName(const EntityStatus* status) const; // empty: its own

private:
    using GestureType = TutorialRectBlock::GestureType;

    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void OnStart() override;
    void UpdateOwn();

    Routine UpdatePrologueBattle01Type01();
    Routine UpdatePrologueBattle01Type02();
    Routine UpdatePrologueBattle01Type03();
    Routine UpdatePrologueBattle02Type01();
    Routine UpdatePrologueBattle03Type01();
    static Routine UpdateOnOnesOwn();

    static Routine WaitForInput();
    static Routine WaitForSpentBeats(); // or until the turn is over for another reason
    static Routine ShowRectBlock(
        Handle<SceneObject> image, GestureType gestureType, bool transparent, bool enableFocus);
    // What is lit; after the last message the window leaves.
    static Routine Explain(Handle<SceneObject> image, MstTutorialMessageTypeEnum message, bool isLast = false);

    // What the screen leaves free: where a finger steers, the first skill, its battle points and so on.
    Handle<SceneObject> _imageSwipeVertical, _imageSkillIcon, _imageBp, _imageActiveOrder, _imageActiveOrderItem,
        _imageChain, _imageOverDrive;

    bool _flag = false, _finish = false;
    MstTutorialTypeEnum _tutorialTypeEnum{};
    Handle<App::TutorialBattleSetting> _tutorialBattleSetting; // none in an ordinary fight
    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App
