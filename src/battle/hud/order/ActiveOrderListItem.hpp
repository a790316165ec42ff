#pragma once
#include "battle/hud/BreakGauge.hpp"
#include "battle/hud/CardMark.hpp"
#include "battle/hud/HpGauge.hpp"
#include "battle/hud/OdGauge.hpp"
#include "battle/hud/order/ActiveOrderListItemBpGauge.hpp"
#include "battle/hud/order/EnemyFaceIcon.hpp"
#include "battle/hud/WeakResistIcon.hpp"
#include "engine/Tween.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "ui/AppButton.hpp"
#include "ui/layout/ActivateChildrenAlternately.hpp"

namespace App
{

class CharacterActor;

// Somebody's card in the order of turns: how they are, what the chosen skill does to them, and who is aimed at. It
// slides to its new place whenever the order changes, and flies in as a fight begins and after it was broken.
class ActiveOrderListItem final : public QelComponent
{
public:
    Callback<void(App::CharacterActor*)> OnLongPress; // whom it shows

    enum class State
    {
        None,
        Init,
        Idle,
        MoveIn,
        MoveInLoop, // settles
        MoveInOut, // its large number goes
        MoveDown, // forward in the order
        MoveUp, // back, in an arc below the others
        Break
    };

    void SetCharacter(CharacterActor* characterActor, int index);
    void SetIndex(int index); // 0 acts now
    void SetSkill(const MstSkillRecord* skillRecord, const EntityStatus* attacker);

    // What happens to somebody shows for a moment, unless something else still does.
    void ExecDamage() { PlayEffect("Damage"); }
    void ExecHeal() { PlayEffect("Heal"); }
    void ExecDead() { PlayEffect("Dead"); }
    void ExecBreak() { _isBreak = true; } // with the next order

    void MoveInOut() { _stateMachine.Next(State::MoveInOut); }
    bool IsStateMoveIn() const { return _stateMachine.IsState(State::MoveIn); }
    bool IsMoveInAnimation() const;
    App::CharacterActor* GetCharacterActor() const { return _characterActor; }
    float GetX(int index) const; // where that card lies

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;

    void ShowIndex();
    void ShowFighter(EntityStatus& status);
    void ShowFace(const EntityStatus& status);
    void UpdateStatusAilment();
    void PlayEffect(const char* clip);
    void Go(float seconds, float arc = 0); // to its place
    void WhenMoved() { _stateMachine.Next(State::Idle); }
    bool IsTarget() const; // of whoever acts
    void OnTap();
    void OnTapLong() { OnLongPress(_characterActor); }

    Routine UpdateInit();
    Routine UpdateIdle();
    Routine UpdateMoveIn();
    Routine UpdateMoveInOut();
    Routine UpdateMoveDown();
    Routine UpdateMoveUp();
    Routine UpdateBreak();

    Handle<SceneObject> _nullRoot;
    Handle<SceneObject> _nullPlayer, _nullEnemy; // what only one side has
    Handle<SceneObject> _nullPrefab; // of the face that a coat brings along
    Handle<EnemyFaceIcon> _enemyFaceIcon;
    Handle<AppButton> _button;
    Handle<WeakResistIcon> _weakResistIcon;
    Handle<HpGauge> _gaugeHp, _gaugeHpEnemy; // a foe's leans the other way
    Handle<OdGauge> _gaugeOd;
    Handle<Label> _textOrderNumber, _textLevel;
    Handle<AttributionIcon> _attributionIcon;
    Handle<CardMark> _hitSign, _select; // the skill would reach them; they are aimed at
    Handle<ClipPlayer> _clipPlayerState;
    Handle<ActiveOrderListItemBpGauge> _activeOrderListItemBpGauge;
    float _animationDuration = 0.3f;
    Curve _animationCurve = Ease::OutQuad;
    Handle<Image> _imageBase, _imageActive, _imageSize;
    std::string _spriteBasePlayer, _spriteBaseEnemy, _spriteSizeSmall, _spriteSizeLarge;
    Handle<SceneObject> _nullDanger, _nullBreakGauge, _nullBreak;
    Handle<ActivateChildrenAlternately> _activateChildrenAlternately; // the ailments, one after the other
    Ref<const Template> _statusAilmentIcon;
    Handle<ClipPlayer> _animTurn; // the large number, while it flies in
    std::vector<Handle<Label>> _textTurns;

    Handle<App::CharacterActor> _characterActor;
    Handle<EntityStatus> _status;
    int _index = 0;
    Handle<Tween> _sequence; // its way to another place
    bool _isBreak = false;
    Handle<SceneObject> _faceChara;
    Handle<BreakGauge> _breakGauge;
    Coroutine _effect;
    StateMachine<State> _stateMachine{State::None};
};

} // namespace App
