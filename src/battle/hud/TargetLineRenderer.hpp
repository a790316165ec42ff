#pragma once
#include "battle/figures/CharacterActor.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/space/PolyLine.hpp"

namespace App
{

// An arc from an enemy to whoever it aims at: for a moment when it has chosen them, and as long as the player aims at
// the enemy.
class TargetLineRenderer final : public QelComponent
{
public:
    void SetOwner(CharacterActor* owner);
    void In(); // from its beginning, once the fight has begun
    bool IsActiveTarget() const; // whoever acts aims at its enemy

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clipPlayer, _line)); }
    void WhenCreated() override;
    void EachFrame() override { _life.Update(); }
    void AfterFrame() override;
    Routine Live();

    Handle<ClipPlayer> _clipPlayer;
    Handle<PolyLine> _line;
    Handle<CharacterActor> _owner;
    Handle<EntityActor> _target; // of its owner
    bool _isCalled = false;
    Coroutine _life;
};

} // namespace App
