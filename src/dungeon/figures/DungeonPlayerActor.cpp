/*
 * Runs the leader: model, motions, input, speed, stamina gauge and the effects on it. Setup()
 * stores the data and starts Load; Execute then counts down the unseen time and reports the
 * position to the running quest. UpdateController() turns taps, drags and a kept destination into
 * movement, while the gauge is placed by a callback that runs after the cameras. GetSpeed() feeds
 * both input and paths, so a changed rate reaches the two alike. Gauge and icon list belong to the
 * figure once handed over and are destroyed with it.
 */
#include "dungeon/figures/DungeonPlayerActor.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "core/util/CommonUtil.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonPlayerStatusIconList.hpp"
#include "dungeon/hud/DungeonStaminaGauge.hpp"
#include "engine/Clock.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "records/master/audio.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

HOVRA_COMPONENT(DungeonPlayerActor)

void DungeonPlayerActor::Bind(SceneFields& fields)
{
    DungeonCharaActor::Bind(fields);
    fields.BindOptional(NAMED(_objDirArrowRoot, _objDirArrowAuto, _objDirArrowNormal));
}

void DungeonPlayerActor::OnAwake()
{
    DungeonCharaActor::OnAwake();
    OnUpdate.Add({this, &DungeonPlayerActor::UpdateOwn});
    SetWalkable(false);
    SetDirectionArrowAuto();
}

void DungeonPlayerActor::WhenEnabled()
{
    if (_stateMachine.IsState(State::Execute))
        ResetAnim();
}

void DungeonPlayerActor::WhenDestroyed()
{
    // The camera setting would otherwise go on calling a figure that is gone.
    RemoveCameraLateUpdate({this, &DungeonPlayerActor::OnCameraLateUpdate});
    CommonUtil::SafeDestroySceneObject(_statusIconList);
    CommonUtil::SafeDestroySceneObject(_staminaGauge);
    DestroyActionCollision();
    DungeonCharaActor::WhenDestroyed();
}

void DungeonPlayerActor::UpdateOwn()
{
    // Walking a path counts as moving even when UpdateController() is not called.
    if (IsNavMove())
        ResetStableIdleTimer();
}

// ---- how it comes

void DungeonPlayerActor::Setup(const SetupData& data)
{
    _stateMachine.Next(State::Init);
    _setupData = data;
    GetSceneObject()->Name = "DungeonPlayerActor_" + std::to_string(data.StyleId);
    GetTransform()->SetPosition(data.StartPosition);
    GetTransform()->SetRotation(data.StartRotation);
    _paramRecord = GetDungeonPlayerParam(Master(), data.StyleId);
    AddCameraLateUpdate({this, &DungeonPlayerActor::OnCameraLateUpdate});
    OnSetup();
    if (!_paramRecord)
        return;
    // A change of coat after a finished setup keeps the stamina as it was; before that it starts
    // from the new row. The old value of SetupFinished decides this, so it is reset only
    // afterwards.
    if (!SetupFinished)
        Stamina.Setup(*_paramRecord);
    SetupFinished = false;
    _stateMachine.Next(State::Load);
}

Routine DungeonPlayerActor::UpdateLoad()
{
    _stableIdleSince.reset();
    // The row is there, because Setup() enters Load only with one. The effect is asked for first,
    // so that the waits in LoadStyleModel() can cover it.
    ObjectPoolManager::Instance()->LoadVfx(_paramRecord->PreemptiveAttackVfxId);
    co_yield LoadStyleModel(_setupData.StyleId, _setupData.WeaponId);
    InitMaterial();
    _stateMachine.Next(State::Execute);
}

void DungeonPlayerActor::PrepareEvents(AnimationCallback& events) const
{
    events.SetSkillTag(_setupData.SkillId);
    events.SetVoiceTag(MstAudioVoiceCategoryEnum::Style, _setupData.StyleId);
}

Routine DungeonPlayerActor::UpdateExecute()
{
    while (true)
    {
        FollowGround();
        // Counts in Execute only, so the time stands still while a model loads. The effect goes in
        // the frame in which the rest reaches 0 or less: 0.01 s left and a frame of 0.02 s end it.
        if (_invisibleTime > 0)
        {
            _invisibleTime -= Time->DeltaTime;
            if (_invisibleTime <= 0)
                RemoveOdorEff();
        }
        if (const auto quest = Hub<PlayingQuest>(); quest && quest->IsValidDungeonExploring())
        {
            const Vector3 place = GetTransform()->Position();
            quest->DungeonExploring->PlayerPos = {place.X, place.Y, place.Z};
        }
        co_yield Frame();
    }
}

// ---- motions

void DungeonPlayerActor::SetAnim(AnimType type)
{
    using Motion = MstMotionMainTypeEnum;
    switch (type)
    {
    case AnimType::Idle: return PlayMotion(Motion::Idle, _overrideIdleSubId);
    case AnimType::Run: return PlayMotion(Motion::Run, _overrideRunSubId);
    case AnimType::AttackDash:
        // A figure without a dash blow of its own strikes the plain one instead.
        if (!FindMotion(Motion::DungeonAttackDash).empty())
            return RestartMotion(Motion::DungeonAttackDash);
        [[fallthrough]];
    case AnimType::Attack: return RestartMotion(Motion::DungeonAttack);
    }
}

void DungeonPlayerActor::ResetAnim()
{
    if (!_animCallback)
        return;
    _animCallback->ClearEffect();
    RestartMotion(MstMotionMainTypeEnum::Idle, _overrideIdleSubId);
}

bool DungeonPlayerActor::IsAttackFinished() const
{
    // Both blows are asked about, since AnimType::AttackDash may have played either. Without a
    // clip player there is nothing to wait for.
    const auto isFinished = [this](MstMotionMainTypeEnum type)
    { return !_simpleAnim || _simpleAnim->IsFinished(FindMotion(type)); };
    return isFinished(MstMotionMainTypeEnum::DungeonAttack) && isFinished(MstMotionMainTypeEnum::DungeonAttackDash);
}

void DungeonPlayerActor::OverrideRunSubId(int32_t subId, float speedRate)
{
    _overrideRunSubId = subId;
    _overrideRunSpdRate = speedRate;
}

// ---- ways

DungeonPlayerActor::Speed DungeonPlayerActor::GetSpeed() const
{
    Speed speed;
    if (_paramRecord)
        speed = {_paramRecord->MoveSpeed, _paramRecord->DashMultiply};
    if (_overrideIdleSubId > 0)
        speed.Walk *= _overrideRunSpdRate;
    // Both factors multiply: a DashMultiply of 1.5 and a rate of 1.2 make a dash 1.8 times as fast
    // as walking.
    speed.DashRate *= _dashRate;
    return speed;
}

void DungeonPlayerActor::SetSpeedRate(float rate)
{
    // 0 or less leaves the old rate, so a dash can't be brought to a standstill this way.
    if (rate > 0)
        _dashRate = rate;
}

void DungeonPlayerActor::AddSpeedRate(float rate)
{
    // Adds up over calls: a rate of 1.2 and then 0.3 more make 1.5.
    if (rate > 0)
        _dashRate += rate;
}

std::optional<Vector3> DungeonPlayerActor::SetNavMove(Vector3 target, NavMove how)
{
    const Speed speed = GetSpeed();
    if (_agent)
        _agent->Speed = speed.Walk * (how.IsDash ? speed.DashRate : 1);
    return DungeonCharaActor::SetNavMove(target, how);
}

void DungeonPlayerActor::ResetNavMove()
{
    DungeonCharaActor::ResetNavMove();
    // Stopping also drops the saved destination, so a later RestoreNavMovePosition() does nothing.
    _backupNavMoveDestPos.reset();
}

void DungeonPlayerActor::BackupNavMovePosition()
{
    // Without a current destination the one saved earlier stays.
    if (_curNavMoveDestPos)
        _backupNavMoveDestPos = _curNavMoveDestPos;
}

void DungeonPlayerActor::RestoreNavMovePosition()
{
    // Taken out before the call, so a backup is used once. The figure goes on without a dash.
    if (const auto place = std::exchange(_backupNavMoveDestPos, std::nullopt))
        SetNavMove(*place, {});
}

bool DungeonPlayerActor::UpdateController(ActorController& controller, MoveType& moveType)
{
    constexpr float near = 2; // metres: it has come to where it was sent
    ResetStableIdleTimer();
    if (!_agent)
        return false;
    _latestDashInput = controller.IsDash();
    // A tap calls off the present way, except on the way to the goal, which only a drag ends here.
    if (controller.IsTriggerTapAction() && moveType != MoveType::AutoToGoal)
    {
        controller.ClearAutoInput();
        _curNavMoveDestPos.reset();
        _agent->ResetPath();
        moveType = MoveType::Manual;
    }
    if (controller.IsTriggerDrag())
    {
        _agent->ResetPath();
        moveType = MoveType::Manual;
    }
    else if (moveType != MoveType::AutoToGoal && _curNavMoveDestPos)
    {
        // At 1.5 m it has arrived; at 3 m it is sent again. Sending it each time lets a dash begin
        // or end on the way.
        if ((*_curNavMoveDestPos - GetTransform()->Position()).Length() <= near)
        {
            _curNavMoveDestPos.reset();
            moveType = MoveType::Manual;
        }
        else
            SetNavMove(*_curNavMoveDestPos, {.IsDash = _latestDashInput});
    }
    const Speed speed = GetSpeed();
    // IgnoreInput ends the evaluation before controller.Update(), so input moves nothing and no
    // obstacle is reported.
    const bool hitObstacle = !IgnoreInput && controller.Update(_agent, speed.Walk, speed.DashRate, Time->DeltaTime);
    SetMotionSpeed(MstMotionMainTypeEnum::Run, GetDashAnimSpeed(_paramRecord, controller.IsDash()));
    return hitObstacle;
}

// ---- standing still

void DungeonPlayerActor::ResetStableIdleTimer()
{
    _stableIdleSince = Clock::RealTime();
    _timerStart = true;
}

void DungeonPlayerActor::RestartStableIdleTimerWithoutFirst()
{
    // Does nothing until ResetStableIdleTimer() has started the timer once.
    if (_timerStart)
        _stableIdleSince = Clock::RealTime();
}

bool DungeonPlayerActor::IsStableIdle() const
{
    constexpr double stable = 0.499;
    // No time noted, as at the start of UpdateLoad(), counts as idle. After 0.4 s it is not yet
    // idle, after 0.5 s it is.
    return !_stableIdleSince || Clock::RealTime() - *_stableIdleSince > stable;
}

// ---- unseen

void DungeonPlayerActor::SetInvisibleTime(float seconds)
{
    if (seconds > 0)
    {
        _invisibleTime = seconds;
        PlayOdorEff();
    }
    else
        RemoveOdorEff();
}

void DungeonPlayerActor::AddInvisibleTime(float seconds)
{
    // Adds to what is left: 3 s and 5 s more make 8 s. A negative value that uses up the rest
    // removes the effect.
    _invisibleTime += seconds;
    SetInvisibleTime(_invisibleTime);
}

// ---- breath and blows

void DungeonPlayerActor::SetStaminaGauge(DungeonStaminaGauge* gauge)
{
    CommonUtil::SafeDestroySceneObject(_staminaGauge);
    _staminaGauge = gauge;
}

void DungeonPlayerActor::OnCameraLateUpdate()
{
    const auto views = Dungeon<FieldViews>();
    const Camera* camera = views ? views->GetMainCamera() : nullptr;
    // Outside Execute the model may be changing, so its joints are not used for the gauge.
    if (!_stateMachine.IsState(State::Execute) || !camera || !_modelInfo || !_staminaGauge)
        return;
    UIUtil::SetDisplay(_staminaGauge, !Stamina.IsStaminaMax());
    _staminaGauge->SetPos(camera, _modelInfo->StaminaTrans);
    // With more than one bar the gauge shows how full the topmost is, and the number counts that
    // one, too: 2.4 gives 0.4 and 3. With 0.6 it shows 0.6 and 0.
    const float bars = Stamina.GetCurrentGauge(), whole = std::floor(bars);
    const bool isMany = bars > 1;
    _staminaGauge->SetValue(isMany ? bars - whole : bars, Stamina.IsStaminaValid());
    _staminaGauge->SetNum(int(whole) + isMany);
}

void DungeonPlayerActor::CreateActionCollision()
{
    _actionCollision.CreateCapsule(this, GetSceneObject()->Parent(), GetSceneObject());
}

// ---- what hangs on it

void DungeonPlayerActor::SetStatusInfoObj(DungeonPlayerStatusIconList* icons)
{
    CommonUtil::SafeDestroySceneObject(_statusIconList);
    _statusIconList = icons;
    if (icons)
        icons->ResetStatusIcon();
}

void DungeonPlayerActor::SetDisplayDirectionArrow(bool isShown)
{
    if (!_lockChangeDisplayArrow)
        UIUtil::SetDisplay(_objDirArrowRoot, isShown);
}

void DungeonPlayerActor::SetDirectionArrowAuto()
{
    const bool isAuto = IsNavMove();
    // Asks whether the arrow is shown already, so that "Loop" does not start again with each call.
    // While the root is hidden, the switch waits for a later call.
    if (isAuto && _objDirArrowAuto && !_objDirArrowAuto->IsActive() && UIUtil::IsDisplayHierarchy(_objDirArrowRoot))
    {
        UIUtil::SetDisplay(_objDirArrowAuto, true);
        UIUtil::Restart(_objDirArrowAuto->Get<ClipPlayer>(), "Loop");
        UIUtil::SetDisplay(_objDirArrowNormal, false);
    }
    else if (!isAuto)
    {
        UIUtil::SetDisplay(_objDirArrowAuto, false);
        UIUtil::SetDisplay(_objDirArrowNormal, true);
    }
}

void DungeonPlayerActor::PlayEffectAt(
    Handle<SceneObject>& effect, MstDungeonCharaCommonVfxTypeEnum type, SceneObject* place)
{
    // A living effect is left alone, so repeated calls don't pile up. Once it is gone, the empty
    // handle lets a new one come.
    if (!effect && place)
        if (const auto source = GetCommonVfx(type))
            effect = Instantiate(source, place);
}

void DungeonPlayerActor::PlayMiasmaEff()
{
    if (_modelInfo)
        PlayEffectAt(_miasmaEff, MstDungeonCharaCommonVfxTypeEnum::Miasma, _modelInfo->CenterTrans);
}

void DungeonPlayerActor::PlayRippleEff()
{
    if (_modelInfo)
        PlayEffectAt(_rippleEff, MstDungeonCharaCommonVfxTypeEnum::Ripple, _modelInfo->FootTrans);
}

void DungeonPlayerActor::PlayOdorEff()
{
    if (_modelInfo)
        PlayEffectAt(_odorEff, MstDungeonCharaCommonVfxTypeEnum::EscapeOdor, _modelInfo->CenterTrans);
}

void DungeonPlayerActor::RemoveOdorEff() { CommonUtil::SafeDestroy(_odorEff); }

SceneObject* DungeonPlayerActor::GetPreemptiveAttackEffect(SceneObject* parent) const
{
    const auto source =
        _paramRecord ? ObjectPoolManager::Instance()->GetVfxPrefab(_paramRecord->PreemptiveAttackVfxId) : nullptr;
    // No handle is kept, unlike for the effects above, so the caller has to look after the new
    // object. UpdateLoad() has asked the pool for its template.
    return source && parent ? Instantiate(source, parent) : nullptr;
}

} // namespace App
