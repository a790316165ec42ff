#pragma once
#include "drama/place/IDramaEffectPlayer.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Coroutine.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Plays the clips "In", "Loop" and "Out" beside it, those that there are.
class DramaUIEffectPlayer final : public Component, public IDramaEffectPlayer
{
public:
    void SetOrderInLayer(int /*order*/) override {}
    bool IsLoop() const override; // the clip "Loop" does
    void Play() override;
    Routine WaitForPlayEnd() override { return IsLoop() ? Routine() : WaitForStopEnd(); }
    void Stop() override;
    Routine WaitForStopEnd() override;
    bool IsTerminated() const override;

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_animation)); }
    void WhenCreated() override;
    void EachFrame() override { _runner.Update(); }
    void WhenDisabled() override;

    void Begin(Routine states);
    Routine PlayStates(std::vector<std::string> names);

    Handle<ClipPlayer> _animation; // the one beside it, unless named
    Coroutine _runner;
};

} // namespace App
