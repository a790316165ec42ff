/*
 * Runs one card in the order of turns. SetCharacter ties it to a fighter, draws them and starts
 * the state machine in Init; EachFrame then drives the states, which fly the card in or leave it
 * idle. SetIndex sends an idle card to another place, and slides between places run through Go,
 * whose tween asks for Idle when it ends. Short effects, the break and the resets share
 * _clipPlayerState.
 */
#include "battle/hud/order/ActiveOrderListItem.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/hud/StatusAilmentIcon.hpp"
#include "core/util/CommonUtil.hpp"
#include "records/master/enemy.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ActiveOrderListItem)

void ActiveOrderListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullRoot, _nullPlayer, _nullEnemy, _nullPrefab, _enemyFaceIcon, _button, _weakResistIcon,
        _gaugeHp, _gaugeHpEnemy, _gaugeOd, _textOrderNumber, _textLevel, _attributionIcon, _hitSign, _select,
        _clipPlayerState, _activeOrderListItemBpGauge, _imageBase, _imageActive, _spriteBasePlayer, _spriteBaseEnemy,
        _nullDanger, _nullBreakGauge, _nullBreak, _activateChildrenAlternately, _statusAilmentIcon, _animTurn,
        _textTurns));
    // These may be absent: the duration and the curve have defaults in the header, and ShowFace
    // tests _imageSize before it sets a picture.
    fields.BindOptional(NAMED(_animationDuration, _animationCurve, _imageSize, _spriteSizeSmall, _spriteSizeLarge));
}

void ActiveOrderListItem::WhenCreated()
{
    using Self = ActiveOrderListItem;
    // MoveInLoop gets no routine: it lasts until the settling tween that UpdateMoveIn started ends
    // and WhenMoved asks for Idle, unless another state is asked for first.
    _stateMachine.Register(State::Init, {this, &Self::UpdateInit});
    _stateMachine.Register(State::Idle, {this, &Self::UpdateIdle});
    _stateMachine.Register(State::MoveIn, {this, &Self::UpdateMoveIn});
    _stateMachine.Register(State::MoveInOut, {this, &Self::UpdateMoveInOut});
    _stateMachine.Register(State::MoveDown, {this, &Self::UpdateMoveDown});
    _stateMachine.Register(State::MoveUp, {this, &Self::UpdateMoveUp});
    _stateMachine.Register(State::Break, {this, &Self::UpdateBreak});
    UIUtil::AddListener(_button, {this, &Self::OnTap});
    UIUtil::AddListenerLongPress(_button, {this, &Self::OnTapLong});
}

// ---- whom it shows

void ActiveOrderListItem::SetCharacter(App::CharacterActor* characterActor, int index)
{
    const Callback<void()> update{this, &ActiveOrderListItem::UpdateStatusAilment};
    // Must come before _status changes, or the card would go on redrawing for its former fighter.
    // With the same fighter again, it keeps the callback from being added twice.
    if (_status)
        _status->OnUpdateStatusAilment.Remove(update);
    _characterActor = characterActor;
    _status = characterActor->Status.get();
    _status->OnUpdateStatusAilment.Add(update);
    ShowFighter(*_status);
    UpdateStatusAilment();

    // A slide still running would overwrite the position set below.
    if (_sequence)
        _sequence->Kill();
    _effect.Stop();
    _isBreak = false;
    _index = index;
    ShowIndex();
    GetSceneObject()->GetRect()->AnchoredPosition = {GetX(index), 0};
    // Stays hidden until Idle or MoveIn shows it, so nothing flashes up before a flight.
    UIUtil::SetDisplay(_nullRoot, false);
    _stateMachine.Next(State::Init);
}

void ActiveOrderListItem::ShowFighter(EntityStatus& status)
{
    const bool isPlayer = status.Group() == ActorGroup::Player;
    UIUtil::SetDisplay(_nullPlayer, isPlayer);
    UIUtil::SetDisplay(_nullEnemy, !isPlayer);
    _imageBase->Picture = isPlayer ? _spriteBasePlayer : _spriteBaseEnemy;
    (isPlayer ? _gaugeHp : _gaugeHpEnemy)->SetEntityActor(&status, false);
    if (isPlayer)
        _gaugeOd->SetCharacter(&status);
    _activeOrderListItemBpGauge->Initialize(&status);
    _attributionIcon->Initialize(status.GetAttribution(), StatusType::None, true);
    UIUtil::SetText(_textLevel, std::to_string(status.Level()));
    ShowFace(status);
    // Cards are reused, so the former break gauge goes first; a fighter without base break points
    // gets no new one.
    CommonUtil::SafeDestroySceneObject(_breakGauge);
    if (status.GetBaseBreakPoint() > 0)
        if (_breakGauge = BreakGauge::Create(_nullBreakGauge); _breakGauge)
            _breakGauge->Initialize(&status, false);
}

void ActiveOrderListItem::ShowFace(const EntityStatus& status)
{
    CommonUtil::SafeDestroy(_faceChara);
    const auto* enemy = dynamic_cast<const EnemyEntityStatus*>(&status);
    // Whoever is no enemy counts as Invalid, which hides the size badge.
    const auto size = enemy ? enemy->GetSize() : MstEnemySizeTypeEnum::Invalid;
    const bool isLarge = size == MstEnemySizeTypeEnum::Large;
    UIUtil::SetDisplay(_imageSize, isLarge || size == MstEnemySizeTypeEnum::Small);
    if (_imageSize)
        _imageSize->Picture = isLarge ? _spriteSizeLarge : _spriteSizeSmall;
    if (enemy)
        return _enemyFaceIcon->Initialize(enemy->GetEnemyId());
    // Others get their face from a template in their style; without a pool, a style or a StyleFace
    // the card has none.
    const auto pool = ObjectPoolManager::Instance();
    const auto style = pool ? pool->GetStyleSetting(status.GetId()) : nullptr;
    if (!style || !style->StyleFace)
        return;
    _faceChara = Instantiate(style->StyleFace, _nullPrefab);
    _faceChara->Name = "FaceChara";
}

void ActiveOrderListItem::UpdateStatusAilment()
{
    using enum MstStatusAilmentEnum;
    SceneObject* const icons = _activateChildrenAlternately->GetSceneObject();
    // Walks a copy, since destroying an icon may change the list of children.
    for (SceneObject* icon : std::vector(icons->Children()))
        icon->Destroy();
    for (const StatusAilmentData& data : _status->ActiveStatusAilmentDatas())
        if (data.StatusAilment == Freeze || data.StatusAilment == Sleep || data.StatusAilment == Stun)
            Instantiate<StatusAilmentIcon>(_statusAilmentIcon, icons)->Initialize(data.StatusAilment);
    _activateChildrenAlternately->Initialize();
}

void ActiveOrderListItem::SetSkill(const MstSkillRecord* skillRecord, const EntityStatus* attacker)
{
    _weakResistIcon->SetSkill(skillRecord, attacker, _status);
}

bool ActiveOrderListItem::IsTarget() const
{
    const auto* active = NormalBattleSystem::ActiveCharacter();
    return active && active->GetIsTurn() && _characterActor && active->LockOnTarget() == _characterActor;
}

// Aim, hit sign, danger and break are looked up anew each frame, so nobody has to report a change
// to the card.
void ActiveOrderListItem::EachFrame()
{
    _stateMachine.Update();
    _effect.Update();
    _select->SetActive(IsTarget());
    _hitSign->SetActive(_characterActor && _characterActor->IsHitSign());
    const auto core = BattleCore::Instance();
    UIUtil::SetDisplay(_nullDanger, core && !IsNullOrDead(_characterActor) && core->IsInCautionArea(*_characterActor));
    UIUtil::SetDisplay(_nullBreak, _status && _status->IsBreak());
}

void ActiveOrderListItem::OnTap()
{
    if (const auto system = NormalBattleSystem::Instance(); system && system->IsUserInput())
        system->SetLockOnTarget(_characterActor);
}

void ActiveOrderListItem::PlayEffect(const char* clip)
{
    // The first effect wins: a Heal that comes while Damage still plays is dropped, not queued.
    if (!_effect.IsRunning())
        _effect.Start(UIUtil::WaitForPlayAnimation(_clipPlayerState, clip));
}

// ---- its place

float ActiveOrderListItem::GetX(int index) const { return GetSceneObject()->GetRect()->GetRect().Width * float(index); }

void ActiveOrderListItem::ShowIndex()
{
    const std::string number = std::to_string(_index + 1);
    UIUtil::SetText(_textOrderNumber, number);
    for (const auto& label : _textTurns)
        UIUtil::SetText(label, number);
    UIUtil::SetDisplay(_imageActive, _index == 0);
}

void ActiveOrderListItem::SetIndex(int index)
{
    // A pending break gets through even when the place stays the same.
    if (index == _index && !_isBreak)
        return;
    if (_sequence)
        _sequence->Complete();
    // Compares with the old _index, so it must come before the assignment below: from 2 to 5 is
    // MoveUp, from 2 to 0 MoveDown. A break takes precedence, and its flag is used up only by an
    // idle card; otherwise it stays set for a later call.
    if (_stateMachine.IsState(State::Idle)) // else its way leads to the new place, or it waits for the next order
        _stateMachine.Next(std::exchange(_isBreak, false) ? State::Break
                : index > _index                          ? State::MoveUp
                                                          : State::MoveDown);
    _index = index;
    ShowIndex();
}

void ActiveOrderListItem::Go(float seconds, float arc)
{
    RectTransform* const rect = GetSceneObject()->GetRect();
    // Start and goal are fixed as the slide begins. The way across follows the curve, but the arc
    // follows the plain share: it is 0 at both ends and full halfway, so an arc of -100 gives -75
    // at a quarter and -100 at half.
    const auto step = [this, rect, arc, from = rect->AnchoredPosition, to = Vector2{GetX(_index), 0}](float share)
    { rect->AnchoredPosition = Lerp(from, to, _animationCurve(share)) + Vector2{0, arc * 4 * share * (1 - share)}; };
    _sequence = Tween::Go(0.0f, 1.0f, seconds, {this, step},
        {.Way = Ease::Linear, .OnComplete = {this, &ActiveOrderListItem::WhenMoved}});
}

bool ActiveOrderListItem::IsMoveInAnimation() const
{
    using enum State;
    // Init counts too, so a card that has not yet chosen between MoveIn and Idle is already taken
    // as flying in.
    const State state = _stateMachine.Current();
    return state == Init || state == MoveIn || state == MoveInLoop || state == MoveInOut;
}

Routine ActiveOrderListItem::UpdateInit()
{
    UIUtil::Restart(_clipPlayerState, "Default"); // it may have been somebody's who fell
    const auto system = NormalBattleSystem::Instance();
    // A newly assigned card flies in only during the start state of a battle; otherwise it simply
    // appears at its place.
    _stateMachine.Next(system && system->IsStartState() ? State::MoveIn : State::Idle);
    co_return;
}

Routine ActiveOrderListItem::UpdateIdle()
{
    UIUtil::SetDisplay(_nullRoot, true);
    UIUtil::SetDisplay(_animTurn, false);
    co_return;
}

Routine ActiveOrderListItem::UpdateMoveIn()
{
    constexpr float Delay = 0.06f, Flight = 0.5f, Settling = 0.1f; // seconds
    constexpr Vector2 Outside{1200, 0};
    UIUtil::SetDisplay(_nullRoot, false);
    GetSceneObject()->GetRect()->AnchoredPosition = {GetX(_index), 0};
    // The cards come one after another: index 0 at once, index 3 after 0.18 seconds.
    co_yield Seconds(float(_index) * Delay);
    UIUtil::SetDisplay(_nullRoot, true);
    UIUtil::Restart(_clipPlayerState, "Default");
    // The card itself already lies at its place; _nullRoot alone flies, from x 1200 to 0.
    _nullRoot->GetRect()->AnchoredPosition = Outside;
    Tween::Move(_nullRoot, {}, Flight, {.Way = Ease::Linear});
    UIUtil::SetDisplay(_animTurn, true);
    co_yield UIUtil::WaitForPlayAnimation(_animTurn, "In");
    UIUtil::Restart(_animTurn, "Loop");
    Go(Settling); // the order may have changed meanwhile
    _stateMachine.Next(State::MoveInLoop);
}

Routine ActiveOrderListItem::UpdateMoveInOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_animTurn, "Out");
    _stateMachine.Next(State::Idle);
}

Routine ActiveOrderListItem::UpdateMoveDown()
{
    Go(_animationDuration);
    co_return;
}

Routine ActiveOrderListItem::UpdateMoveUp()
{
    constexpr float Dip = -100;
    Go(_animationDuration, Dip);
    co_return;
}

Routine ActiveOrderListItem::UpdateBreak()
{
    // Effects play on the same clip player, so one still running would get in the way of BreakOut.
    _effect.Stop();
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayerState, "BreakOut");
    // MoveIn reads _index afresh, so the card comes back at the place that SetIndex gave it.
    _stateMachine.Next(State::MoveIn);
}

} // namespace App
