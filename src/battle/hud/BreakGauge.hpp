#pragma once
#include "battle/rules/status/EntityStatus.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

#include <array>

namespace App
{

// How much somebody still stands before they capsize.
class BreakGauge final : public QelComponent
{
public:
    static Handle<BreakGauge> Create(SceneObject* parent); // as this battle's conditions want it

    // `isBreakEff`: over a head, where the end is a sight of its own.
    void Initialize(EntityStatus* entityActor, bool isBreakEff);

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;
    void WhenDisabled() override;
    void UpdateValue();
    Routine Live();
    Routine EnterStage(std::string entry, std::string loop);
    Routine ExecHeal();
    Routine PlayBreakPlus(int64_t value);
    int64_t Points() const { return _entityActor ? _entityActor->CurrentBreakPoint() : 0; }

    Handle<ClipPlayer> _clipPlayer;
    std::vector<Handle<Label>> _textValues;
    Handle<ClipPlayer> _animHeal;
    std::array<Handle<ClipPlayer>, 2> _clipPlayerBreakPlusList; // over a head, and elsewhere
    std::array<Handle<Label>, 2> _textBreakPlusList;

    Handle<EntityStatus> _entityActor;
    bool _isStatusBar = false;
    int64_t _value = -1; // as it is shown
    Coroutine _life;
};

} // namespace App
