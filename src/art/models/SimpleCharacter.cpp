/*
 * Builds a player or a foe from pooled assets and plays its motions by name. Initialize stores the
 * ids and starts the matching init state, which requests everything, waits for the pool, creates
 * the figure and passes the loaded motions to its clip player. Then the machine rests in Idle, and
 * PlayAnimation leads to Animation and back. The clip names tie it together: NameClip makes them
 * both when clips are added and when a motion is looked up.
 */
#include "art/models/SimpleCharacter.hpp"

#include "art/models/AnimationCallback.hpp"
#include "art/models/ObjectPoolManager.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/Clock.hpp"
#include "records/master/model.hpp"

namespace App
{

HOVRA_COMPONENT(SimpleCharacter)

using namespace ActorModelUtil;

namespace
{

constexpr float FadeSeconds = 0.2f;

// A main motion with SubId 3 becomes "main3". Whatever is neither main nor style counts as extra,
// which fits the three groups that are loaded here.
std::string NameClip(const MotionPathData& motion)
{
    const char* prefix = motion.Group == MotionGroup::Main ? "main"
        : motion.Group == MotionGroup::Style               ? "style"
                                                           : "extra";
    return prefix + std::to_string(motion.SubId);
}

template <class Asset>
std::string NameOfFirst(const std::optional<Asset>& motion)
{
    return motion ? NameClip(*motion) : "";
}

// Only starts the loads; the caller has to wait for the pool before it takes the clips.
void LoadMotions(const MotionPaths& motions)
{
    for (const MotionPathData& motion : motions)
        ObjectPoolManager::Instance()->LoadCharaMotion(motion.Path);
}

MotionPaths Join(MotionPaths motions, const MotionPaths& more)
{
    motions.insert(motions.end(), more.begin(), more.end());
    return motions;
}

} // namespace

void SimpleCharacter::Initialize(int64_t styleId, int64_t weaponId)
{
    _styleId = styleId;
    _weaponId = weaponId;
    Start(State::InitPlayer);
}

void SimpleCharacter::Initialize(int64_t enemyId)
{
    _enemyId = enemyId;
    Start(State::InitEnemy);
}

// The routines are registered at the first call and not again when a figure is initialized anew.
// Until then the machine stands at InitPlayer without a routine, so nothing is loaded for ids not
// yet set.
void SimpleCharacter::Start(State state)
{
    if (!std::exchange(_init, true))
    {
        _stateMachine.Register(State::InitPlayer, {this, &SimpleCharacter::UpdateInitPlayer});
        _stateMachine.Register(State::InitEnemy, {this, &SimpleCharacter::UpdateInitEnemy});
        _stateMachine.Register(State::Idle, {this, &SimpleCharacter::UpdateIdle});
        _stateMachine.Register(State::Animation, {this, &SimpleCharacter::UpdateAnimation});
    }
    _stateMachine.Next(state);
}

Routine SimpleCharacter::UpdateInitPlayer()
{
    const auto pool = ObjectPoolManager::Instance();
    const MotionPaths motions = Join(Join(GetPlayerMainMotionPaths(_styleId), GetPlayerStyleMotionPaths(_styleId)),
        GetPlayerExtraMotionPaths(_styleId));
    // All requests come before the wait, because the wait covers only what the pool has been asked
    // for by then.
    pool->LoadBattlePlayer(_styleId);
    pool->LoadWeapon(_weaponId);
    LoadMotions(motions);
    co_yield pool->WaitForLoading();

    // Without a prefab there is no figure, yet the state still goes on to Idle. IsIdle therefore
    // doesn't prove that something is visible.
    if (const auto prefab = pool->GetBattlePlayerPrefab(_styleId))
    {
        _gameObject = Instantiate(prefab, GetSceneObject());
        AttachWeapon(_weaponId, _gameObject, pool->GetWeaponPrefab(_weaponId));
    }
    TakeMotions(motions);
    _stateMachine.Next(State::Idle);
}

// Goes the same way as a player, but without style motions and without a weapon.
Routine SimpleCharacter::UpdateInitEnemy()
{
    const auto pool = ObjectPoolManager::Instance();
    const MotionPaths motions = Join(GetEnemyMainMotionPaths(_enemyId), GetEnemyExtraMotionPaths(_enemyId));
    pool->LoadBattleEnemy(_enemyId);
    LoadMotions(motions);
    co_yield pool->WaitForLoading();

    if (const auto prefab = pool->GetBattleEnemyPrefab(_enemyId))
        _gameObject = Instantiate(prefab, GetSceneObject());
    TakeMotions(motions);
    _stateMachine.Next(State::Idle);
}

void SimpleCharacter::TakeMotions(const MotionPaths& motions)
{
    // Motions of an earlier figure have to go first, or lookups could still find them.
    _motionAsset.Clear();
    _motionAsset.AddLoaded(motions);
    _animation = _gameObject ? _gameObject->GetInChildren<ClipPlayer>(true) : nullptr;
    // Without a clip player the motions can still be looked up by type, but PlayAnimation refuses
    // to play them.
    if (!_animation)
        return;
    if (const auto events = _gameObject->Get<AnimationCallback>())
        events->SetSelfObj(GetSceneObject(), _gameObject, nullptr);
    for (const auto& some : {_motionAsset.GetMains(), _motionAsset.GetStyles(), _motionAsset.GetExtras()})
        for (const auto& motion : some)
            _animation->AddClip(NameClip(motion), motion.AnimClip);
}

Routine SimpleCharacter::UpdateIdle()
{
    // The new figure takes over the layer of the parent here, and again after each motion, in case
    // the parent's has changed.
    if (const SceneObject* parent = GetSceneObject()->Parent())
        SetLayerRecursively(GetSceneObject(), parent->Layer);
    _animationName.clear();
    if (_animation)
        _animation->CrossFade(GetAnimStateName(MstMotionMainTypeEnum::Idle), FadeSeconds);
    co_return;
}

// A request during another motion or before the figure is ready is dropped, not queued. The name
// must be a clip the player knows, since UpdateAnimation uses what Find returns without a check.
void SimpleCharacter::PlayAnimation(const std::string& name)
{
    if (!IsIdle() || !_animation || !_animation->Find(name))
        return;
    _animationName = name;
    _stateMachine.Next(State::Animation);
}

Routine SimpleCharacter::UpdateAnimation()
{
    _animation->CrossFade(_animationName, FadeSeconds);
    const float length = _animation->Find(_animationName)->Length();
    // Counts the clip's length itself, so a looping clip ends after one round, too. With 1 s and
    // frames of 0.25 s it yields at 0, 0.25, 0.5, 0.75 and 1, then returns to idle.
    for (float time = 0; time <= length; time += Clock::DeltaTime())
        co_yield Frame();
    _stateMachine.Next(State::Idle);
}

std::string SimpleCharacter::GetAnimStateName(MstMotionMainTypeEnum type) const
{
    return NameOfFirst(_motionAsset.GetMainFirst(type));
}

std::string SimpleCharacter::GetAnimStateName(MstMotionStyleTypeEnum type) const
{
    return NameOfFirst(_motionAsset.GetStyleFirst(type));
}

// The index counts only motions that were loaded: if the first of three is missing, 0 names the
// second. A null category looks for id 0, not for extras of all categories, and an index out of
// range gives an empty name.
std::string SimpleCharacter::GetAnimStateName(const MstMotionExtraCategoryRecord* category, int index) const
{
    const auto motions = _motionAsset.GetExtras(category ? category->Id : 0);
    return index >= 0 && index < int(motions.size()) ? NameClip(motions[size_t(index)]) : "";
}

} // namespace App
