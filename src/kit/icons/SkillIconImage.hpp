/*
 * Keeps the skill id, the two load states and the state machine that runs the loading. Initialize
 * works before creation as well as after, and EachFrame drives the machine.
 */
#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "data/queries/style/ClientSkillData.hpp"

namespace App
{

// A skill's picture with what it does besides in the corners.
class SkillIconImage final : public QelComponent
{
public:
    // Only Init has a routine: Idle comes before the first skill, Loop after loading.
    enum class State
    {
        Idle,
        Init,
        Loop
    };

    void Initialize(const ClientSkillRecord& skill);
    void SetIconDisplay(bool enable);
    bool IsValidSub() const { return _isValidSub; } // it has a second picture

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateInit();

    Handle<SceneObject> _nullIconRoot, _nullMain, _nullSub, _nullArea, _nullSpell, _nullBurstSlash;
    Handle<Image> _imageMain, _imageSub;
    // 0 until a skill is given, which WhenCreated checks.
    int64_t _skillId = 0;
    bool _isValidSub = false;
    SpriteManager::LoadInfo _loadInfoMain, _loadInfoSub;
    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App
