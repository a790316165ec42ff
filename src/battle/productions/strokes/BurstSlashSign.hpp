#pragma once
#include "core/StateMachine.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

class CharacterActor;

// On a skill's button: how many strokes somebody has saved up, and whether that is enough.
class BurstSlashSign final : public Component
{
public:
    static constexpr const char* TemplatePath = "battle/BurstSlashSign";
    enum class State
    {
        Idle,
        Loop,
        Charge
    };

    void Initialize(CharacterActor* characterActor);
    bool IsReady() const { return _value >= int64_t(_nullValue.size()); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_nullValue, _nullNormal, _nullCharge)); }
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    int64_t GetValue() const;
    void UpdateValue();
    void ShowCharge(bool isCharged) const;

    std::vector<Handle<SceneObject>> _nullValue; // one for each point
    Handle<SceneObject> _nullNormal, _nullCharge;

    Handle<CharacterActor> _characterActor;
    int64_t _value = -1; // as it is shown
    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App
