#pragma once
#include "art/models/CharaMotionAssetData.hpp"
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// A figure that stands about on a screen: it stays idle and plays one motion at a time when it is asked to.
//   object->Add<SimpleCharacter>()->Initialize(styleId, weaponId);
class SimpleCharacter final : public QelComponent
{
public:
    void Initialize(int64_t styleId, int64_t weaponId);
    void Initialize(int64_t enemyId);

    // Only while it is idle.
    void PlayAnimation(const std::string& name);
    void PlayAnimation(MstMotionMainTypeEnum type) { PlayAnimation(GetAnimStateName(type)); }
    void PlayAnimation(MstMotionStyleTypeEnum type) { PlayAnimation(GetAnimStateName(type)); }
    void PlayAnimation(const MstMotionExtraCategoryRecord* category, int index)
    {
        PlayAnimation(GetAnimStateName(category, index));
    }
    // Empty when it has no such motion.
    std::string GetAnimStateName(MstMotionMainTypeEnum type) const;
    std::string GetAnimStateName(MstMotionStyleTypeEnum type) const;
    std::string GetAnimStateName(const MstMotionExtraCategoryRecord* category, int index) const;
    Transform* AnimationTrans() const { return _animation ? _animation->GetTransform() : nullptr; }
    bool IsIdle() const { return _stateMachine.IsState(State::Idle); }

private:
    enum class State
    {
        InitPlayer,
        InitEnemy,
        Idle,
        Animation
    };

    void EachFrame() override { _stateMachine.Update(); }
    void Start(State state);
    Routine UpdateInitPlayer();
    Routine UpdateInitEnemy();
    Routine UpdateIdle();
    Routine UpdateAnimation();
    void TakeMotions(const ActorModelUtil::MotionPaths& motions);

    int64_t _styleId = 0, _weaponId = 0, _enemyId = 0;
    Handle<SceneObject> _gameObject;
    CharaMotionAssetData _motionAsset;
    std::string _animationName;
    bool _init = false;
    Handle<ClipPlayer> _animation;
    StateMachine<State> _stateMachine{State::InitPlayer};
};

} // namespace App
