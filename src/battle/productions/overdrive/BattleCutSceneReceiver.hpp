#pragma once
#include "core/App.hpp"
#include "engine/sequence/Director.hpp"

namespace App
{

// Stands beside a sequence and knows how far its marks have led. It never goes back.
class BattleCutSceneReceiver final : public Component
{
public:
    enum class State
    {
        Ready, // nothing was told yet
        CutScene,
        Damage // the blow is due
    };
    static constexpr int CutSceneTag = 0, DamageTag = 1; // of the marks

    State GetState() const { return _state; }

private:
    void WhenCreated() override;
    void OnNotify(const SequenceMark& mark);

    State _state = State::Ready;
};

} // namespace App
