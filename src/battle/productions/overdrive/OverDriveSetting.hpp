#pragma once
#include "battle/productions/overdrive/BattleCutSceneReceiver.hpp"
#include "battle/productions/overdrive/OverDriveSkillName.hpp"
#include "core/QelComponent.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/Clip.hpp"

namespace App
{

class CharacterActor;

// What every scene of an overdrive is made of: somebody with a weapon in the hand, a camera that sees nothing else, the
// skill's name over it, and one sequence for each length.
class OverDriveSetting final : public QelComponent
{
public:
    void Initialize(const CharacterActor& characterActor, bool isShort); // the sequence begins
    Routine WaitForState(BattleCutSceneReceiver::State state); // until it is over, or the sequence is
    void OnTapSkip(); // on to the blow
    double GetSkipTime() const;
    void SetUiEnable(bool isShown);
    void SetTheatreEnable(bool isShown);
    Handle<Engine::Camera> Camera() const { return _camera; }
    Ref<const Clip> AnimationClip() const; // how the blow is struck; none for a motion like any other

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;

    Handle<SceneObject> _nullCharacter;
    Handle<SceneObject> _theatre; // a place and a light of its own, in place of the battle's
    Handle<Engine::Camera> _camera;
    Handle<SceneObject> _uiRoot; // hangs on the battle's canvas while the sequence plays
    Handle<Director> _director, _directorSkip, _currentDirector;
    std::string _animationClip; // of the character's clip player
    Handle<BattleCutSceneReceiver> _battleCutSceneReceiver;
    Handle<OverDriveSkillName> _overDriveSkillName;
};

} // namespace App
