/*
 * Steers how a fighter is looked at: the camera over its shoulder, the camera clips that belong to
 * skills, and whether the figure is drawn at all. CreateCameras has to run first, because
 * UpdateCameraPosition and ShakeCamera do nothing without the controllers it fetches.
 * UpdateCameraPosition places a target group from the fighter, its lock-on target and the current
 * skill. SetSkillMode changes camera settings that the whole battle shares, so switching it on has
 * to be followed by switching it off.
 */
#include "art/camera/MixingController.hpp"
#include "battle/figures/CharacterActor.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/productions/TpsCameraTargetGroup.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "ui/camera/ShakeController.hpp"

#include <random>

namespace App
{

// ---- the one over its shoulder

void CharacterActor::CreateCameras()
{
    // Stands before the check because a fighter without a shoulder camera can still have camera
    // clips for its skills.
    CreateAnimationCamera();
    if (!TpsCamera)
        return;
    const auto core = BattleCore::Instance();
    SceneObject* rig = TpsCamera->GetSceneObject();
    _mixingController = rig->Get<MixingController>();
    _shakeController = rig->Get<ShakeController>();
    _tpsCameraTargetGroup = core->CreateTpsTargetGroup();
    if (_tpsCameraTargetGroup)
        for (const auto& camera : rig->GetAllInChildren<VirtualCamera>(true))
        {
            // The cameras follow the group's two points and not the figures, so placing the group
            // anew redirects all of them at once.
            camera->Follow = _tpsCameraTargetGroup->Follow();
            camera->LookAt = _tpsCameraTargetGroup->Lookat();
        }
    constexpr float LifeTime = 4; // it still shows the fall
    OnKill.Add({this, [this]
        {
            // Read at the moment of the kill, so that an object which is gone by then is passed
            // over.
            for (const auto& object : {TpsCamera ? TpsCamera->GetSceneObject() : nullptr,
                     _tpsCameraTargetGroup ? _tpsCameraTargetGroup->GetSceneObject() : nullptr})
                if (object)
                    BattleCore::Instance()->DestroyLater(object, LifeTime);
        }});
}

void CharacterActor::SetFollowCameraActive(bool isActive)
{
    SetSceneObjectActive(TpsCamera, isActive);
    UpdateCameraPosition();
}

// The player's side is always seen from behind: whoever is attacked stands before the camera, too.
void CharacterActor::UpdateCameraPosition()
{
    constexpr float Back = 5;
    // When one of these is missing, or the position is paused, the last framing stays as it is.
    if (_isPauseCameraPosition || !_lockOnTarget || !_tpsCameraTargetGroup || !_mixingController)
        return;
    using enum MixingController::Type;
    const Vector3 own = GetPosition(), target = _lockOnTarget->GetPosition();
    const Vector3 ownHead = own + Up * BattleModelHeight(),
                  targetHead = target + Up * _lockOnTarget->BattleModelHeight();
    const bool isPlayer = Group == ActorGroup::Player, isSingle = IsSingleAttack(_currentSkillRecord);
    const bool isAhead = FieldOf(_currentSkillRecord, &MstSkillRecord::PositionOffset) != 0;
    auto& group = *_tpsCameraTargetGroup.operator->();
    if (_lockOnTarget == this)
    {
        // Aiming at itself gives no line between two figures, so a point 5 units behind its head,
        // along the world's Forward, stands in for one end.
        _mixingController->SetType(BirdView_Fix);
        group.SetPosition(ownHead - Forward * Back, true, own, false);
    }
    else if (isPlayer)
    {
        _mixingController->SetType(isSingle ? Normal : isAhead ? AreaAttack : BirdView);
        group.SetPosition(own, true, isSingle ? targetHead : target, false);
    }
    else
    {
        // Mirrors the branch above: the player's figure is the first point again, though here it
        // is the target, and the flag true moves to the second point, which is this fighter's own.
        _mixingController->SetType(isSingle ? Normal : isAhead ? AreaAttackEnemy : BirdView);
        group.SetPosition(target, false, isSingle || isAhead ? ownHead : own, true);
    }

    const Vector3 look = group.Lookat()->GetTransform()->Position(), way = look - GetTransform()->Position();
    const float radius = _lockOnTarget->BattleModelRadius(), half = _lockOnTarget->BattleModelHeight() / 2;
    // The squared distance on the ground less the squared radius, divided by half the target's
    // height: 5 units away, with radius 1 and height 2, this gives (25 - 1) / 1 = 24.
    _mixingController->SetDistance((way.X * way.X + way.Z * way.Z - radius * radius) / half);
    _mixingController->SetLookAtPosition(look - BattleCore::Instance()->Offset());
}

void CharacterActor::ShakeCamera(float duration, float strength)
{
    static std::minstd_rand Sideways; // for looks alone: no lottery knows of it
    // The sideways part is drawn from -1 to 1 and the upward part is fixed at 1, so strength 2
    // shakes by up to 2 to either side and by 2 upwards.
    if (_shakeController)
        _shakeController->Shake(
            duration, Vector3(std::uniform_real_distribution(-1.0f, 1.0f)(Sideways), 1, 0) * strength);
}

namespace
{

// Finds the point on the line from the eye to the target's middle that is nearest to the figure on
// the ground, then measures how far that point is from its feet. Say the eye is 3 high, the
// target's middle 1 high and 10 ahead, the figure 4 ahead and 1 aside: share is 0.4, and the line
// passes 1 beside and 2.2 above the feet. With radius 0.5 and height 1.6 the limits are 1.2 and
// 2.3, so it is in the way.
bool IsBetween(const EntityActor& figure, Vector3 eye, const EntityActor& target)
{
    constexpr float Margin = 0.7f;
    const Vector3 way = target.GetTransform()->Position() + Up * (target.BattleModelHeight() / 2) - eye;
    const Vector3 feet = figure.GetTransform()->Position() - eye;
    const float share = (feet.X * way.X + feet.Z * way.Z) / (way.X * way.X + way.Z * way.Z);
    const Vector3 beside = way * share - feet;
    // An eye straight above the target divides by 0; the share is then infinite or no number and
    // fails these comparisons.
    return share > 0 && share < 1 && beside.Y < figure.BattleModelHeight() + Margin
        && Vector3(beside.X, 0, beside.Z).Length() < figure.ColliderRadius() + Margin;
}

} // namespace

// Whoever stands in the way of the view isn't seen, but for those whom it is about.
bool CharacterActor::IsRendererWanted() const
{
    if (!_isRequestRendererEnable || !_model.IsSeen())
        return _isRequestRendererEnable;
    const auto system = NormalBattleSystem::Instance();
    const CharacterActor* active = system ? system->ActiveCharacter() : nullptr;
    const EntityActor* target = active ? active->LockOnTarget() : nullptr;
    if (active == this || target == this)
        return true;
    const auto core = BattleCore::Instance();
    // Hides figures of the player's side alone, and just while the active one has its turn against
    // the other side. Those inside the skill's area stay visible, since it concerns them.
    if (target && active->GetIsTurn() && target->Group != active->Group && Group == ActorGroup::Player
        && core->WorldCamera() && !active->IsInDamageArea(this))
        if (const Vector3 eye = core->WorldCamera()->GetTransform()->Position();
            IsBetween(*this, eye, *active) || IsBetween(*this, eye, *target))
            return false;
    // The setting is in hundredths: 150 becomes 1.5 and is compared as 2.25 with the squared
    // distance. A value of 0 or less switches the check off.
    const float least = float(BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::InvalidRenderCameraDistance)) / 100;
    return least <= 0 || core->GetCameraSqrMagnitude(GetTransform()->Position()) > least * least;
}

// ---- skills that are looked at by themselves

void CharacterActor::CreateAnimationCamera()
{
    _animationCamera = _model.IsSeen() ? BattleCore::Instance()->CreateAnimationCamera(*this) : nullptr;
    if (!_animationCamera)
        return;
    _animationCamera->LookAt = TargetTransform();
    const auto player = _animationCamera->Get<ClipPlayer>();
    // Clips are named by skill id, the same key under which PlayAnimationCamera and
    // WaitForAnimationCamera look them up.
    for (const auto& skill : Status->GetSkillRecords())
        if (const auto clip = ObjectPoolManager::Instance()->GetCameraAnimation(skill->CameraPath); player && clip)
            player->AddClip(std::to_string(skill->Id), clip);
}

bool CharacterActor::PlayAnimationCamera()
{
    const auto player = _animationCamera ? _animationCamera->Get<ClipPlayer>() : nullptr;
    const std::string clip = _invokeSkillRecord ? std::to_string(_invokeSkillRecord->Id) : "";
    // Decided before the shared camera settings are touched, so a skill without a clip leaves them
    // alone.
    if (!player || !player->Find(clip))
        return false;
    const auto core = BattleCore::Instance();
    core->SetCameraCutMode(true);
    core->SetOverDriveSceneMode(BattleCore::OverDriveSceneMode::Damage);
    _animationCamera->GetSceneObject()->SetActive(true);
    player->Restart(clip);
    return true;
}

Routine CharacterActor::WaitForAnimationCamera()
{
    const auto player = _animationCamera ? _animationCamera->Get<ClipPlayer>() : nullptr;
    const std::string clip = _invokeSkillRecord ? std::to_string(_invokeSkillRecord->Id) : "";
    while (player && !player->IsFinished(clip))
        co_yield Frame();
}

void CharacterActor::SetSkillMode(bool isOn)
{
    // A repeated call changes nothing, which keeps a second switch-on from restarting the clip.
    if (!_model.IsSeen() || _skillMode == isOn)
        return;
    const auto core = BattleCore::Instance();
    // False whenever the mode goes off, so the call below also switches the select camera off
    // then.
    const bool isForItself = isOn && _hitActors.size() == 1 && _hitActors.front() == Status.get();
    _skillMode = isOn;
    SetSelectActorCameraActive(isForItself);
    if (!isOn)
    {
        SetSceneObjectActive(_animationCamera, false);
        core->SetCameraCutMode(false);
        core->SetOverDriveSceneMode(BattleCore::OverDriveSceneMode::None);
        core->SetRendererTarget(false, {});
        return;
    }
    Actors shown{this};
    const bool isPlayed = PlayAnimationCamera();
    // Targets join the picture just when a clip really plays and the skill is no blow. If the
    // fighter remains alone in the list and the skill isn't for itself, the renderer target isn't
    // set.
    if (isPlayed && !IsBlow(_invokeSkillRecord, Master()))
        for (const auto& target : _hitActors)
            if (target && target->EntityActor())
                shown.push_back(target->EntityActor());
    if (isForItself || shown.size() > 1)
        core->SetRendererTarget(true, shown);
}

} // namespace App
