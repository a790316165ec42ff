/*
 * Steers the cameras of one fighter: a shoulder view that frames it together with its target, and
 * a camera that plays a clip for the skill under way. Create takes its parts from the camera rig
 * and loads the clips, so the model's camera point has to exist by then. Update places the target
 * group and picks a view from the skill's shape. SetSkillMode switches to the clip and back,
 * changing the battle's cut mode, scene mode and shown actors along with it. Clips are stored and
 * found by skill id.
 */
#include "battle/figures/FighterCameras.hpp"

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

void FighterCameras::Create()
{
    // Comes before the check below, so a fighter without a shoulder camera still gets its skill
    // clips.
    CreateAnimationCamera();
    const Handle<VirtualCamera> camera = _self.TpsCamera;
    if (!camera)
        return;
    const auto core = BattleCore::Instance();
    SceneObject* rig = camera->GetSceneObject();
    _mixingController = rig->Get<MixingController>();
    _shakeController = rig->Get<ShakeController>();
    _targetGroup = core->CreateTpsTargetGroup();
    if (_targetGroup)
        for (const auto& view : rig->GetAllInChildren<VirtualCamera>(true))
        {
            // All views of the rig share the same two points, so moving the group moves the aim of
            // each of them.
            view->Follow = _targetGroup->Follow();
            view->LookAt = _targetGroup->Lookat();
        }
    constexpr float LifeTime = 4; // it still shows the fall
    // The handles are captured by value instead of `this`, so the handler doesn't depend on this
    // object, and each is checked because its target may already be gone.
    _self.OnKill.Add({Always, [camera, group = _targetGroup]
        {
            if (camera)
                BattleCore::Instance()->DestroyLater(camera->GetSceneObject(), LifeTime);
            if (group)
                BattleCore::Instance()->DestroyLater(group->GetSceneObject(), LifeTime);
        }});
}

void FighterCameras::SetFollowActive(bool isActive)
{
    SetSceneObjectActive(_self.TpsCamera, isActive);
    // Places the view at once, so that it doesn't show where things stood when it was last
    // updated.
    Update();
}

// The player's side is always seen from behind: whoever is attacked stands before the camera, too.
void FighterCameras::Update()
{
    constexpr float Back = 5;
    const EntityActor* target = _self.LockOnTarget();
    if (_isPaused || !target || !_targetGroup || !_mixingController)
        return;
    using enum MixingController::Type;
    const Vector3 own = _self.GetPosition(), place = target->GetPosition();
    const Vector3 ownHead = own + Up * _self.BattleModelHeight(), targetHead = place + Up * target->BattleModelHeight();
    const auto& skill = _self.CurrentSkillRecord();
    const bool isPlayer = _self.Group == ActorGroup::Player, isSingle = IsSingleAttack(skill);
    const bool isAhead = FieldOf(skill, &MstSkillRecord::PositionOffset) != 0;
    auto& group = *_targetGroup;
    if (target == &_self)
    {
        _mixingController->SetType(BirdView_Fix);
        // `Forward` is a fixed direction and not the fighter's own, so this view doesn't swing
        // round when the fighter turns.
        group.SetPosition(ownHead - Forward * Back, true, own, false);
    }
    else if (isPlayer)
    {
        // A single attack gets the normal view. An attack on several gets the area view if its
        // skill has a position offset, and the bird's view otherwise.
        _mixingController->SetType(isSingle ? Normal : isAhead ? AreaAttack : BirdView);
        group.SetPosition(own, true, isSingle ? targetHead : place, false);
    }
    else
    {
        _mixingController->SetType(isSingle ? Normal : isAhead ? AreaAttackEnemy : BirdView);
        // The order is swapped compared with the player's branch: the target's place comes first
        // and the attacker second, with the flags swapped to match.
        group.SetPosition(place, false, isSingle || isAhead ? ownHead : own, true);
    }

    const Vector3 look = group.Lookat()->GetTransform()->Position(), way = look - _self.GetTransform()->Position();
    const float radius = target->BattleModelRadius(), half = target->BattleModelHeight() / 2;
    // This isn't a length in metres but the squared distance on the ground less the squared
    // radius, divided by half the target's height. With a way of 3 and 4, a radius of 1 and a
    // height of 2, it is (25 - 1) / 1 = 24. Limits compared with it have to be on the same scale.
    _mixingController->SetDistance((way.X * way.X + way.Z * way.Z - radius * radius) / half);
    _mixingController->SetLookAtPosition(look - BattleCore::Instance()->Offset());
}

void FighterCameras::Shake(float duration, float strength)
{
    static std::minstd_rand Sideways; // for looks alone: no lottery knows of it
    if (_shakeController)
        _shakeController->Shake(
            duration, Vector3(std::uniform_real_distribution(-1.0f, 1.0f)(Sideways), 1, 0) * strength);
}

// Whoever stands too near isn't seen, but for those whom it is about.
bool FighterCameras::IsInSight() const
{
    const CharacterActor* active = NormalBattleSystem::ActiveCharacter();
    // The active character and its target stay visible however near the camera comes.
    if (active == &_self || (active && active->LockOnTarget() == &_self))
        return true;
    const float least = float(BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::InvalidRenderCameraDistance)) / 100;
    // The setting is in hundredths: 150 becomes 1.5 and is compared as 2.25 with the squared
    // distance. Zero or less turns the hiding off.
    return least <= 0
        || BattleCore::Instance()->GetCameraSqrMagnitude(_self.GetTransform()->Position()) > least * least;
}

// ---- skills that are looked at by themselves

void FighterCameras::CreateAnimationCamera()
{
    _animationCamera = _self.IsSeen() ? BattleCore::Instance()->CreateAnimationCamera(_self) : nullptr;
    if (!_animationCamera)
        return;
    _animationCamera->LookAt = _self.TargetTransform();
    const auto player = _animationCamera->Get<ClipPlayer>();
    // Skills whose camera path yields no clip are passed over; PlayAnimation later finds nothing
    // under their id and returns false.
    for (const auto& skill : _self.Status->GetSkillRecords())
        if (const auto clip = ObjectPoolManager::Instance()->GetCameraAnimation(skill->CameraPath); player && clip)
            player->AddClip(std::to_string(skill->Id), clip);
}

std::string FighterCameras::GetAnimationName() const
{
    const auto skill = _self.InvokeSkillRecord();
    return skill ? std::to_string(skill->Id) : "";
}

bool FighterCameras::PlayAnimation()
{
    const auto player = _animationCamera ? _animationCamera->Get<ClipPlayer>() : nullptr;
    const std::string clip = GetAnimationName();
    // Leaves before anything is switched, so a skill without a clip changes neither the cut mode
    // nor the scene mode.
    if (!player || !player->Find(clip))
        return false;
    const auto core = BattleCore::Instance();
    core->SetCameraCutMode(true);
    core->SetOverDriveSceneMode(BattleCore::OverDriveSceneMode::Damage);
    _animationCamera->GetSceneObject()->SetActive(true);
    player->Restart(clip);
    return true;
}

Routine FighterCameras::WaitForAnimation()
{
    const auto player = _animationCamera ? _animationCamera->Get<ClipPlayer>() : nullptr;
    // The name is worked out afresh from the invoked skill, so that skill must still be the one
    // PlayAnimation started. Without a player the wait ends at once.
    const std::string clip = GetAnimationName();
    while (player && !player->IsFinished(clip))
        co_yield Frame();
}

void FighterCameras::SetSkillMode(bool isOn)
{
    // Asking for the present mode again does nothing, so a clip under way isn't restarted.
    if (!_self.IsSeen() || _skillMode == isOn)
        return;
    const auto core = BattleCore::Instance();
    const auto& targets = _self.HitActors();
    // True when the fighter is the one and only target of its skill; the close camera is then
    // used.
    const bool isForItself = isOn && targets.size() == 1 && targets.front() == _self.Status.get();
    _skillMode = isOn;
    _self.SetSelectActorCameraActive(isForItself);
    // Leaving undoes all the switches without asking which of them were set, as entering may have
    // set only some.
    if (!isOn)
    {
        _self.ObjectRoot()->SetActive(true);
        SetSceneObjectActive(_animationCamera, false);
        core->SetCameraCutMode(false);
        core->SetOverDriveSceneMode(BattleCore::OverDriveSceneMode::None);
        core->SetRendererTarget(false, {});
        return;
    }
    Actors shown{&_self};
    const bool isPlayed = PlayAnimation();
    _self.ObjectRoot()->SetActive(!isPlayed); // what glows around it would cover the view
    // For a blow the targets aren't added, so the list holds the fighter alone and the shown
    // actors aren't narrowed down, unless the skill is for the fighter itself.
    if (isPlayed && !IsBlow(_self.InvokeSkillRecord(), Master()))
        for (const auto& target : targets)
            if (target && target->EntityActor())
                shown.push_back(target->EntityActor());
    if (isForItself || shown.size() > 1)
        core->SetRendererTarget(true, shown);
}

} // namespace App
