#pragma once
#include "battle/figures/CharacterActor.hpp"
#include "core/QelComponent.hpp"

namespace App
{

// Whoever stands about does something else now and then.
class BehaviorPlayer final : public QelComponent
{
public:
    void Initialize(CharacterActor* figure, const CharacterModel& model); // nothing when the model has no such motion

private:
    Routine Live();
    bool IsStandingAbout() const;

    Handle<CharacterActor> _characterActor;
    Handle<const CharacterModel> _model;
    std::string _idleState, _behaviorState;
};

} // namespace App
