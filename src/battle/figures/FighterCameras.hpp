#pragma once
#include "battle/rules/status/EntityStatus.hpp"
#include "engine/camera/VirtualCamera.hpp"

namespace App
{

class CharacterActor;
class MixingController;
class ShakeController;
class TpsCameraTargetGroup;

// How somebody who fights is looked at: over their shoulder in their turn, and by themselves while they use a skill. A
// part of a CharacterActor.
class FighterCameras final : public Tracked
{
public:
    explicit FighterCameras(CharacterActor& self) : _self(self) {}

    void Create(); // once its model is there
    void Update(); // late in every frame
    void SetFollowActive(bool isActive);
    void SetPaused(bool isPaused) { _isPaused = isPaused; } // they stay where they are
    void Shake(float duration, float strength);
    void SetSkillMode(bool isOn); // it is looked at by itself
    Routine WaitForAnimation(); // of the skill under way
    bool IsInSight() const; // it doesn't stand in the way of the view

private:
    using Actors = std::vector<EntityActor*>;

    void CreateAnimationCamera();
    bool PlayAnimation(); // whether there is one for the skill under way
    std::string GetAnimationName() const;

    CharacterActor& _self;
    Handle<TpsCameraTargetGroup> _targetGroup;
    Handle<MixingController> _mixingController;
    Handle<ShakeController> _shakeController;
    Handle<VirtualCamera> _animationCamera; // moves by a clip for each skill that has one, by its id
    bool _isPaused = false, _skillMode = false;
};

} // namespace App
