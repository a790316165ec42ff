/*
 * Runs one foe on the dungeon field: its figure, level, signs, hiding, touches and knock-back.
 * Setup picks the master rows and starts the state machine, which goes from Load to Execute, where
 * a routine follows the ground and marks special foes each frame. A second path,
 * OnCameraLateUpdate, works out the area effect and hands level and status to the icons. _isHide,
 * _isHideAppear and the collider decide together whether a touch becomes an encounter. News goes
 * out through callbacks, and whoever drives the foe must wait for SetupFinished.
 */
#include "dungeon/foes/DungeonEnemyActor.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "audio/AudioManager.hpp"
#include "base/Log.hpp"
#include "core/define/LayerDefine.hpp"
#include "core/define/TagDefine.hpp"
#include "core/util/CommonUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/dungeon/MstDungeonParamRecordExtensions.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldRecovery.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "dungeon/hud/DungeonEnemyStatusIconList.hpp"
#include "engine/ground/Touches.hpp"
#include "engine/space/MeshRenderer.hpp"
#include "engine/Tween.hpp"
#include "records/master/enemy.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonEnemyActor)

void DungeonEnemyActor::OnAwake()
{
    DungeonCharaActor::OnAwake();
    _charaStatusVfx = Get<DungeonCharaStatusVfx>();
    if (_collider)
        _collider->OnEnter.Add({this, &DungeonEnemyActor::OnTouch});
    // Not walkable until UpdateLoad has placed it; a hidden one waits longer, until HideAppear.
    SetWalkable(false);
}

void DungeonEnemyActor::WhenDestroyed()
{
    RemoveCameraLateUpdate({this, &DungeonEnemyActor::OnCameraLateUpdate});
    // The icon list belongs to the foe once SetStatusInfoObj has taken it, so it goes with it.
    CommonUtil::SafeDestroySceneObject(_statusIconList);
    DungeonCharaActor::WhenDestroyed();
}

// ---- how it comes

void DungeonEnemyActor::Setup(const SetupData& data)
{
    const MasterdataAccessor& master = Master();
    // Leaves Execute first, so that OnCameraLateUpdate does nothing while the records below are
    // being replaced.
    _stateMachine.Next(State::Init);
    // DungeonEnemyCtrlAI::UpdateInit polls this flag and builds no mind before UpdateLoad sets it
    // again.
    SetupFinished = false;
    _setupData = data;
    GetSceneObject()->Name = "DungeonEnemyActor_" + std::to_string(data.SymbolNo);
    AddCameraLateUpdate({this, &DungeonEnemyActor::OnCameraLateUpdate});
    _actionStatus = ActionStatus::None;
    _areaEffect = MstDungeonAreaEffectEnum::None;
    _areaEffectParam = nullptr;
    _areaAddLv = 0;
    GetTransform()->SetPosition(data.StartPosition);
    GetTransform()->SetRotation(data.StartRotation);
    _isHide = data.IsHide;
    _enemyRecord = master.Get<MstEnemyRecord>().Get(data.EnemyId);
    const auto foes = master.Get<MstDungeonEnemyRecord>().GetSet(data.DungeonEnemyId);
    // One DungeonEnemyId covers a set of rows, and SymbolNo picks the foe's own. With no match
    // both the row and the action rule stay null, which IsSetupValid accepts only when
    // DungeonEnemyId is 0.
    const auto own = std::ranges::find_if(foes, [&data](const auto& row) { return row->SymbolNo == data.SymbolNo; });
    _dungeonEnemyRecord = own == foes.end() ? nullptr : *own;
    _actionRuleRecord = _dungeonEnemyRecord
        ? master.Get<MstDungeonEnemyActionRuleRecord>().Get(_dungeonEnemyRecord->ActionRuleId)
        : nullptr;
    OnSetup();
    // When this fails the state stays at Init and SetupFinished stays false, so the foe is never
    // loaded and its controller goes on waiting.
    if (IsSetupValid())
        _stateMachine.Next(State::Load);
    else
        Log::Warning("dungeon", "nothing says how foe ", data.SymbolNo, " of dungeon ", data.DungeonEnemyId, " acts");
}

Routine DungeonEnemyActor::UpdateLoad()
{
    const auto pool = ObjectPoolManager::Instance();
    const auto motions = ActorModelUtil::GetEnemyMainMotionPaths(_setupData.EnemyId);
    pool->LoadDungeonEnemy(_setupData.EnemyId);
    // All motions are requested before the one wait below, so they load side by side with the
    // figure.
    for (const auto& motion : motions)
        pool->LoadCharaMotion(motion.Path);
    co_yield pool->WaitForLoading();

    if (const Handle<SceneObject> model = CreateModel(pool->GetDungeonEnemyPrefab(_setupData.EnemyId)))
    {
        co_yield Frame(); // its joints stand before motions find them
        _enemyModelInfo = model->GetInChildren<DungeonEnemyModelInfo>(true);
        TakeModel(model, motions, _enemyModelInfo ? _enemyModelInfo->OffsetTrans : nullptr);
        // The effects a motion needs are named in its clip's events, so they can be asked for only
        // after the clips are there. That is why a second wait follows.
        if (_animCallback)
            for (const auto& motion : _motionAsset.GetMains())
                for (const int64_t vfxId : _animCallback->GetEventInfo(motion.AnimClip.get()).GetUseVfxIds())
                    pool->LoadVfx(vfxId);
        co_yield pool->WaitForLoading();
        TakeModelInfo(_enemyModelInfo);
    }
    else
        Log::Warning("dungeon", "foe ", _setupData.EnemyId, " has no figure");
    // Reached with or without a figure: a foe whose model is missing still gets its place and
    // enters Execute.
    SetIdleAnim();
    Place(_setupData.StartPosition, _setupData.StartRotation);
    DestroyReplaceModel();
    SetWalkable(!_isHide);
    SetupFinished = true;
    _stateMachine.Next(State::Execute);
}

void DungeonEnemyActor::TakeModelInfo(DungeonEnemyModelInfo* info)
{
    if (const auto skin = _modelRoot->GetInChildren<MeshRenderer>(true))
    {
        // The rates multiply what the material already has, so the default of 1 changes nothing.
        skin->Paint.RimAdded *= _setupData.RimLightAddRate;
        skin->Paint.RimFactor *= _setupData.RimLightMulRate;
    }
    if (!info || !_collider)
        return; // the template's own size will do
    _collider->Centre = info->ColCenter;
    _collider->Axis = info->ColDir;
    _collider->Radius = info->ColRadius();
    _collider->Height = info->ColHeight();
}

Routine DungeonEnemyActor::UpdateExecute()
{
    while (true)
    {
        FollowGround();
        // A foe with a lifetime takes this branch even when its map icon is BA. In
        // PlayAppearEffect it is the other way round, and BA wins.
        if (IsRareEnemy())
            ExecRareEnemy();
        else if (IsBlackAlternative())
            ExecBlackAlternativeEnemy();
        co_yield Frame();
    }
}

// ---- what it is

MstDungeonEnemyMapIconEnum DungeonEnemyActor::GetMapIcon() const
{
    return _dungeonEnemyRecord ? _dungeonEnemyRecord->MapIcon : MstDungeonEnemyMapIconEnum::None;
}

SceneObject* DungeonEnemyActor::GetStatusIconTrans() const
{
    SceneObject* place = _enemyModelInfo ? _enemyModelInfo->StatusIconTrans : nullptr;
    return place ? place : GetLookPos();
}

int32_t DungeonEnemyActor::GetLv() const
{
    // Area and treasure may lower the level, but never below 1: base 5, treasure -3 and area -4
    // make -2, which becomes 1.
    return std::max(_areaAddLv + _setupData.BaseLv + _setupData.TreasureEffectAddLv, 1);
}

void DungeonEnemyActor::SetStatusInfoObj(DungeonEnemyStatusIconList* signs)
{
    // The former list is destroyed before its handle is overwritten, or nobody would hold it any
    // more.
    CommonUtil::SafeDestroySceneObject(_statusIconList);
    _statusIconList = signs;
}

bool DungeonEnemyActor::IsTold() const
{
    const auto menus = Dungeon<FieldMenus>();
    // Without menus or a message list nothing counts as being told, so the marks are not held
    // back.
    return menus && menus->GetAutoMessage() && menus->GetAutoMessage()->IsDisplayEnemyMessage(GetSymbolNo());
}

// After its coming was told, a rare one is marked while the player is near.
void DungeonEnemyActor::ExecRareEnemy()
{
    // Latches once the foe has come out, has not escaped and its message is gone. From then on
    // only the player's distance switches the mark on and off.
    _isRareActionStatusTrigger |= _isHideAppear && !_isEscape && !IsTold();
    if (_isRareActionStatusTrigger && _statusIconList)
        _statusIconList->SetRare(CheckNearPlayer(DisplayStatusIconLength));
}

void DungeonEnemyActor::ExecBlackAlternativeEnemy()
{
    // Asks the setup data and not _isHide, so a foe that began hidden stays out of this even after
    // ReleaseHide.
    if (_setupData.IsHide)
        return;
    // Two steps, in this order: the message within 15 metres, then the alert within 25 once the
    // message has gone. A player at 20 metres sees nothing at first; after coming to 15 and going
    // back to 20, he gets the alert.
    if (!_isBaMessageTrigger)
    {
        _isBaMessageTrigger = CheckNearPlayer(DisplayMessageLength);
        if (_isBaMessageTrigger)
            OnBAMessageTrigger(GetSymbolNo(), GetLv());
    }
    else if (!_isBaActionStatusTrigger && !IsTold() && CheckNearPlayer(DisplayStatusIconLength))
    {
        _isBaActionStatusTrigger = true;
        if (_statusIconList)
            _statusIconList->SetBaAlert(GetLv());
    }
}

// ---- each frame, once the camera stands

void DungeonEnemyActor::OnCameraLateUpdate()
{
    // Execute is reached only through a valid setup, so UpdateAreaEffect may read _enemyRecord
    // without a check.
    if (!_stateMachine.IsState(State::Execute))
        return;
    // Must come first: the icons and the level difference below use the _areaAddLv and the
    // visibility that it sets.
    UpdateAreaEffect();
    const auto views = Dungeon<FieldViews>();
    if (const Camera* camera = views ? views->GetMainCamera() : nullptr; camera && _statusIconList)
    {
        _statusIconList->SetDisplay(IsDisplayModel());
        _statusIconList->SetPos(camera, GetStatusIconTrans());
        _statusIconList->SetActionStatus(_actionStatus);
        _statusIconList->SetLvAdd(_areaAddLv);
    }
    // The difference is foe minus party, so a foe of level 12 against a party of level 10 gives 2.
    if (const auto crew = Dungeon<FieldRecovery>(); crew && _charaStatusVfx)
        _charaStatusVfx->SetDiffLv(GetLv() - crew->GetPartyLv());
    // UpdateAreaEffect may just have shown the model, so hiding has to have the last word.
    if (_isHide)
        SetDisplayModel(false);
}

void DungeonEnemyActor::UpdateAreaEffect()
{
    const auto events = Dungeon<FieldEvents>();
    const auto effect = events ? events->GetAreaEffect(GetTransform()->Position()) : MstDungeonAreaEffectEnum::None;
    // The record and the added level are looked up only when the effect changes, not each frame.
    if (std::exchange(_areaEffect, effect) != effect)
    {
        _areaEffectParam = effect == MstDungeonAreaEffectEnum::None
            ? nullptr
            : GetRecord(Master().Get<MstDungeonAreaEffectParamRecord>(), effect);
        _areaAddLv = GetAddLv(_areaEffectParam.get(), _enemyRecord->MagicAttributionId);
    }
    // Asked each frame, because the player moves: a foe that the area conceals shows itself within
    // 2 metres.
    SetDisplayModel(!IsEnemyHide(_areaEffectParam.get()) || CheckNearPlayer(HideReleaseLength));
}

// ---- whether it is there

void DungeonEnemyActor::HideAppear()
{
    // Makes EncountEnable true while _isHide is still set, so it can be touched before ReleaseHide
    // lets it be seen.
    _isHideAppear = true;
    SetWalkable(true);
}

void DungeonEnemyActor::ReleaseHide()
{
    // The controller calls this on many frames in a row. Only the first finds _isHide set, so the
    // lifetime starts once and isn't wound back.
    if (std::exchange(_isHide, false))
        _currentLifeTime = _setupData.LifeTime;
}

void DungeonEnemyActor::Escape()
{
    // Called each frame of the escape, but the message goes out only the first time.
    if (!std::exchange(_isEscape, true))
        OnEscapeMessageTrigger(GetSymbolNo());
    _isHide = true;
}

bool DungeonEnemyActor::CheckLifeTime(float seconds)
{
    // Tested before the time is taken off, so the end is told one call late. With 1.0 left and
    // steps of 0.4 it falls to 0.6, 0.2 and -0.2, all still true; the fourth call returns false.
    const bool isOver = _currentLifeTime < 0;
    _currentLifeTime -= seconds;
    if (isOver && _statusIconList)
        _statusIconList->SetDisplay(false);
    if (isOver && _collider)
        _collider->SetEnabled(false);
    return !isOver;
}

void DungeonEnemyActor::PlayAppearEffect()
{
    using Effect = MstDungeonCharaCommonVfxTypeEnum;
    // The held handle keeps a repeated call from starting the effect again.
    if (_appearVfx)
        return;
    if (IsRareEnemy() && !IsBlackAlternative())
        AudioManager::PlaySe(SeMap::BundleCue::Se_EnemyIn_Rarity);
    _appearVfx = GetPlayEffect(IsBlackAlternative() ? Effect::BAEnemyAppear
            : IsRareEnemy()                         ? Effect::RareEnemyAppear
                                                    : Effect::EnemyAppear);
}

void DungeonEnemyActor::PlayEscapeEffect()
{
    if (!_escapeVfx)
        _escapeVfx = GetPlayEffect(MstDungeonCharaCommonVfxTypeEnum::EnemyEscape);
}

// ---- who touches it

void DungeonEnemyActor::OnTouch(Collider* other)
{
    const std::string& tag = other->GetSceneObject()->Tag;
    // Attacks carry player tags of their own, and OnEncount passes on which kind it was.
    if (!EncountEnable() || !TagDefine::IsPlayerRelated(tag))
        return;
    OnEncount({.SymbolNo = GetSymbolNo(),
        .Lv = GetLv(),
        .Forward = GetTransform()->ForwardDirection(),
        .EnemyPos = GetTransform()->Position(),
        .IsNormalAttack = TagDefine::IsPlayerNormalAttack(tag),
        .IsDashAttack = TagDefine::IsPlayerDashAttack(tag)});
}

void DungeonEnemyActor::EncountCancel()
{
    if (!EncountEnable() || !_collider)
        return;
    // The flag records that the collider was turned off here, so ResumeEncountCancel leaves alone
    // one that was turned off elsewhere.
    _collider->SetEnabled(false);
    _encountCancel = true;
}

void DungeonEnemyActor::ResumeEncountCancel()
{
    // The flag is cleared last, only when the other conditions hold, so a resume that comes too
    // early can be repeated.
    if (EncountEnable() && _collider && std::exchange(_encountCancel, false))
        _collider->SetEnabled(true);
}

bool DungeonEnemyActor::CheckNearPlayer(float radius) const
{
    // Near means that a sphere round the foe hits something tagged as the player, so the edge of
    // his collider counts, not his centre.
    const auto near =
        Touches::Cast(ConvexBody::Sphere(GetTransform()->Position(), radius), Forward, 0, LayerDefine::EntityMask);
    return std::ranges::any_of(
        near, [](const auto& hit) { return hit.What && TagDefine::IsPlayer(hit.What->GetSceneObject()->Tag); });
}

Routine DungeonEnemyActor::KnockBack(Vector3 direction, bool isDashAttack)
{
    using Param = MstDungeonActionParamTypeEnum;
    const auto category =
        isDashAttack ? MstDungeonActionParamCategoryEnum::DashAttack : MstDungeonActionParamCategoryEnum::NormalAttack;
    // The values depend on the kind of attack; without FieldWays each is a default
    // FixedValueInt64.
    const auto get = [category](Param type)
    {
        const auto ways = Dungeon<FieldWays>();
        return ways ? ways->GetActionParamValue(category, type) : FixedValueInt64();
    };
    ResetNavMove();
    co_yield Seconds{0.05f};
    SetAnim(AnimType::KnockBack);
    // The direction is used as given, so it needs length 1 for the foe to be pushed exactly
    // KnockbackLength.
    Tween::Move(GetSceneObject(), GetTransform()->LocalPosition() + direction * get(Param::KnockbackLength).ToSingle(),
        get(Param::KnockbackTime).ToSingle());
    // The routine lasts for EffTime, whatever the tween takes. With 0.5 and frames of 0.2 it waits
    // three frames; with 0 it still waits one.
    for (FixedValueInt64 rest = get(Param::EffTime); rest >= 0; rest = rest - FixedValueInt64(Time->DeltaTime))
        co_yield Frame();
}

// ---- motions

void DungeonEnemyActor::SetAnim(AnimType type)
{
    using Motion = MstMotionMainTypeEnum;
    switch (type)
    {
    case AnimType::Idle: return PlayMotion(Motion::Idle);
    case AnimType::Walk: return PlayMotion(Motion::Walk);
    case AnimType::Run: return PlayMotion(Motion::Run);
    case AnimType::KnockBack: return PlayMotion(Motion::KnockBack);
    }
}

void DungeonEnemyActor::ResetAnim()
{
    if (!_animCallback)
        return;
    // Effects of the broken-off motion are cleared before Idle starts afresh.
    _animCallback->ClearEffect();
    RestartMotion(MstMotionMainTypeEnum::Idle);
}

} // namespace App
