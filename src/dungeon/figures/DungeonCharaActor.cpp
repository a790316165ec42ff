/*
 * Gives walking figures their model, motions, paths and effects. A derived class stores its data
 * and moves the state machine to Load; its UpdateLoad() can run LoadStyleModel(), which fills the
 * pool, builds the model, hands it to TakeModel() and sets SetupFinished. Motions are looked up by
 * type and SubId through FindMotion(), whose result is the clip name that TakeModel() registered.
 * Movement goes through the navigation agent, with _curNavMoveDestPos holding the last destination
 * it accepted.
 */
#include "dungeon/figures/DungeonCharaActor.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "base/Log.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "engine/space/ParticleSystem.hpp"
#include "ui/camera/CameraLateSetting.hpp"

#include <algorithm>

namespace App
{

void DungeonCharaActor::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_modelRoot, _replaceRoot));
    fields.BindOptional(NAMED(_lookPos));
}

void DungeonCharaActor::OnAwake()
{
    DungeonBaseActor::OnAwake();
    _stateMachine.Register(State::Load, {this, &DungeonCharaActor::UpdateLoad});
    _stateMachine.Register(State::Execute, {this, &DungeonCharaActor::UpdateExecute});
    OnUpdate.Add({this, [this] { _stateMachine.Update(); }});
    _agent = Get<NavigationAgent>();
    _collider = Get<Collider>();
}

// ---- what is seen

SceneObject* DungeonCharaActor::CreateModel(const Ref<const Template>& source)
{
    if (!source || !_modelRoot)
        return nullptr;
    // Walks a copy, because SetParent() takes children out of the list being read.
    for (SceneObject* old : std::vector(_modelRoot->Children()))
        old->SetParent(_replaceRoot);
    return Instantiate(source, _modelRoot);
}

void DungeonCharaActor::DestroyReplaceModel()
{
    if (_replaceRoot)
        for (SceneObject* old : std::vector(_replaceRoot->Children()))
            old->Destroy();
}

void DungeonCharaActor::TakeModel(SceneObject* model, const ActorModelUtil::MotionPaths& motions, SceneObject* offset)
{
    _simpleAnim = model->GetInChildren<ClipPlayer>(true);
    _animCallback = model->GetInChildren<AnimationCallback>(true);
    _springMng = ActorModelUtil::GetSecondaryMotion(model);
    if (_animCallback)
        _animCallback->SetSelfObj(GetSceneObject(), _modelRoot, offset);
    _motionAsset.Clear();
    _motionAsset.AddLoaded(motions);
    if (_simpleAnim)
        for (const auto& motion : _motionAsset.GetMains())
            _simpleAnim->AddClip(std::to_string(motion.SubId), motion.AnimClip);
}

std::string DungeonCharaActor::FindMotion(MstMotionMainTypeEnum type, int64_t subId) const
{
    // 0 or an unknown SubId falls back to the first motion of the type; the result is empty when
    // the type has none.
    auto motion = subId > 0 ? _motionAsset.GetMain(type, subId) : std::nullopt;
    if (!motion)
        motion = _motionAsset.GetMainFirst(type);
    return motion ? std::to_string(motion->SubId) : std::string();
}

void DungeonCharaActor::PlayMotion(MstMotionMainTypeEnum type, int64_t subId)
{
    if (const std::string clip = FindMotion(type, subId); _simpleAnim && !clip.empty())
        _simpleAnim->CrossFade(clip, AnimCrossFadeTime);
}

void DungeonCharaActor::RestartMotion(MstMotionMainTypeEnum type, int64_t subId)
{
    if (const std::string clip = FindMotion(type, subId); _simpleAnim && !clip.empty())
        _simpleAnim->Restart(clip, AnimCrossFadeTime);
}

void DungeonCharaActor::SetMotionSpeed(MstMotionMainTypeEnum type, float speed)
{
    if (const std::string clip = FindMotion(type); _simpleAnim && !clip.empty())
        _simpleAnim->SetSpeed(clip, speed);
}

void DungeonCharaActor::SetWalkable(bool isWalkable)
{
    // Agent and collider are switched together, so a figure that is still loading neither walks
    // nor is touched.
    if (_agent)
        _agent->SetEnabled(isWalkable);
    if (_collider)
        _collider->SetEnabled(isWalkable);
}

void DungeonCharaActor::FollowGround()
{
    if (_springMng)
        _springMng->GroundHeight = GetTransform()->Position().Y;
}

// Runs over several frames: fill the pool, build the model unseen, load the effects its motions
// use, then show it. SetupFinished comes last, because controllers start on it.
Routine DungeonCharaActor::LoadStyleModel(int64_t styleId, int64_t weaponId)
{
    SetWalkable(false);
    const auto pool = ObjectPoolManager::Instance();
    const auto motions = ActorModelUtil::GetPlayerMainMotionPaths(styleId);
    pool->LoadDungeonPlayer(styleId);
    pool->LoadWeapon(weaponId);
    for (const auto& motion : motions)
        pool->LoadCharaMotion(motion.Path);
    co_yield pool->WaitForLoading();

    if (const Handle<SceneObject> model = CreateModel(pool->GetDungeonPlayerPrefab(styleId)))
    {
        ActorModelUtil::AttachWeapon(weaponId, model, pool->GetWeaponPrefab(weaponId));
        ActorModelUtil::SetRendererEnable(model, false); // its joints must stand before motions find them
        co_yield Frame();
        _modelInfo = model->GetInChildren<DungeonPlayerModelInfo>(true);
        TakeModel(model, motions, _modelInfo ? _modelInfo->OffsetTrans : nullptr);
        if (_animCallback)
        {
            PrepareEvents(*_animCallback);
            // Which effects are needed is known only from the events of the loaded clips, hence a
            // second wait below.
            for (const auto& motion : _motionAsset.GetMains())
                for (const int64_t vfxId : _animCallback->GetEventInfo(motion.AnimClip.get()).GetUseVfxIds())
                    pool->LoadVfx(vfxId);
        }
        co_yield pool->WaitForLoading();
        if (ActorModelUtil::IsMatchWeaponAttribute(styleId, weaponId))
            ActorModelUtil::SetWeaponModelEffect(true, model);
        ActorModelUtil::SetRendererEnable(model, true);
    }
    else
        Log::Warning("dungeon", "no figure wears coat ", styleId);
    // Reached without a prefab, too, so that controllers waiting for SetupFinished are not held up
    // for ever.
    Place(GetTransform()->Position(), GetTransform()->Rotation());
    FollowGround();
    // Not before the new model is shown, or nobody would be seen for a while.
    DestroyReplaceModel();
    SetIdleAnim();
    SetWalkable(true);
    SetupFinished = true;
}

float DungeonCharaActor::GetDashAnimSpeed(const Ref<const MstDungeonPlayerParamRecord>& params, bool isDash)
{
    // The motion follows the dash within limits: DashMultiply 1.5 plays at 1.3 and 0.8 at 1.
    // Walking, or having no row, gives 1.
    return isDash && params ? std::clamp(params->DashMultiply, 1.0f, 1.3f) : 1;
}

void DungeonCharaActor::Place(Vector3 position, Quaternion rotation)
{
    // With no place on the mesh near, the figure stands at the position as given.
    GetTransform()->SetPosition(FieldWays::SamplePosition(_agent, position).value_or(position));
    GetTransform()->SetRotation(rotation);
}

void DungeonCharaActor::SetDisplay(bool isShown) { GetSceneObject()->SetActive(isShown); }

void DungeonCharaActor::SetDisplayModel(bool isShown)
{
    if (_modelRoot)
        _modelRoot->SetActive(isShown);
}

bool DungeonCharaActor::IsDisplayModel() const { return _modelRoot && _modelRoot->IsActive(); }
SceneObject* DungeonCharaActor::GetLookPos() const
{
    // Without a bound _lookPos, cameras look at the figure's own object.
    SceneObject* look = _lookPos;
    return look ? look : GetSceneObject();
}
void DungeonCharaActor::InitMaterial() { _baseMaterialColor.Initialize(GetSceneObject(), "_ShadowColor"); }
void DungeonCharaActor::Clear() { GetSceneObject()->Destroy(); }

void DungeonCharaActor::AddCameraLateUpdate(const Callback<void()>& update)
{
    const auto views = Dungeon<FieldViews>();
    // Without views or a camera nothing is registered, and the caller is not told.
    if (auto* camera = views ? views->GetCameraLateSetting() : nullptr)
        camera->OnLateUpdate.AddOnce(update);
}

void DungeonCharaActor::RemoveCameraLateUpdate(const Callback<void()>& update)
{
    const auto views = Dungeon<FieldViews>();
    if (auto* camera = views ? views->GetCameraLateSetting() : nullptr)
        camera->OnLateUpdate.Remove(update);
}

// ---- ways

std::optional<Vector3> DungeonCharaActor::SetNavMove(Vector3 target, NavMove how)
{
    const auto place = FieldWays::SamplePosition(_agent, target);
    // Warp() jumps, SetDestination() walks. A refusal returns before the destination is noted, so
    // the previous one stays.
    if (!place || !(how.IsQuick ? _agent->Warp(*place) : _agent->SetDestination(*place)))
        return std::nullopt;
    _curNavMoveDestPos = place;
    return place;
}

bool DungeonCharaActor::IsNavMove() const
{
    // A path whose rest is within the stopping distance counts as done, even while the agent still
    // has it.
    return _agent && _agent->HasPath() && _agent->RemainingDistance() > _agent->StoppingDistance;
}

void DungeonCharaActor::ResetNavMove()
{
    if (!_agent)
        return;
    // The destination is forgotten for a hidden figure as well; the agent is asked only while the
    // figure is active in the tree.
    _curNavMoveDestPos.reset();
    if (GetSceneObject()->IsActiveInTree())
        _agent->ResetPath();
}

std::optional<NavigationPath> DungeonCharaActor::CalculatePath(Vector3 target) const
{
    return FieldWays::SampleAndCalculatePath(_agent, target);
}

// ---- effects

SceneObject* DungeonCharaActor::CreateEffect(int64_t vfxId, float scale) const
{
    const auto source = ObjectPoolManager::Instance()->GetVfxPrefab(vfxId);
    if (!source)
        return nullptr;
    SceneObject* effect = Instantiate(source, GetSceneObject());
    const bool isCapsule = _collider && _collider->Shape == Collider::Form::Capsule;
    effect->GetTransform()->SetLocalPosition({});
    // The effect grows with the figure: a capsule 2 high with scale 0.5 gives 1. Another shape, or
    // no collider, gives 0.1.
    effect->GetTransform()->SetLocalScale(One * (isCapsule ? _collider->Height * scale : 0.1f));
    return effect;
}

namespace
{

const MstDungeonCharaCommonVfxRecord* FindCommonVfx(MstDungeonCharaCommonVfxTypeEnum type)
{
    // The first row of the type counts; rows with an Id of 0 or less are passed over.
    for (const auto& row : Master().Get<MstDungeonCharaCommonVfxRecord>())
        if (row.VfxType == type && row.Id > 0)
            return &row;
    return nullptr;
}

} // namespace

SceneObject* DungeonCharaActor::GetPlayEffect(MstDungeonCharaCommonVfxTypeEnum type) const
{
    const auto* effect = FindCommonVfx(type);
    return effect ? CreateEffect(effect->VfxId, effect->Scale) : nullptr;
}

Ref<const Template> DungeonCharaActor::GetCommonVfx(MstDungeonCharaCommonVfxTypeEnum type)
{
    const auto* effect = FindCommonVfx(type);
    return effect ? ObjectPoolManager::Instance()->GetVfxPrefab(effect->VfxId) : nullptr;
}

Routine DungeonCharaActor::PlayEffect(MstDungeonCharaCommonVfxTypeEnum type, bool isForce)
{
    // Entries whose object is gone would otherwise keep their type blocked.
    std::erase_if(_effectList, [](const CharaEffect& effect) { return !effect.Object; });
    if (!isForce && std::ranges::any_of(_effectList, [type](const auto& effect) { return effect.Type == type; }))
        co_return;
    const Handle<SceneObject> effect = GetPlayEffect(type);
    if (!effect)
        co_return;
    // A forced effect is listed, too, and so holds back later unforced ones of its type.
    _effectList.push_back({effect, type});
    const auto isPlaying = [](const auto& particles) { return particles && particles->IsPlaying(); };
    // The effect may be destroyed while this waits, so the handle is asked again after each frame.
    // An effect without particle systems ends at once.
    while (effect && std::ranges::any_of(effect->GetAllInChildren<ParticleSystem>(), isPlaying))
        co_yield Frame();
    if (effect)
        effect->Destroy();
}

} // namespace App
