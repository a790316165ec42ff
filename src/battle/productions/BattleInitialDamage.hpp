#pragma once
#include "battle/productions/BattleCutScene.hpp"
#include "engine/camera/VirtualCamera.hpp"
#include "engine/ClipPlayer.hpp"
#include "hub/battle/BattleBasicData.hpp"

namespace App
{

// A blow before the first turn: its scene, and then whatever the mode makes of it.
class BattleInitialDamage : public BattleCutScene
{
public:
    virtual void Initialize(const InitialDamage& initialDamage);
    virtual Routine WaitForCutScene(); // it can be skipped
    virtual Routine WaitForDamageEffect(); // deals the damage

protected:
    void AddDamage() const; // to all enemies

    InitialDamage _initialDamage;
};

// How it hits, seen by a camera of its own.
class InitialDamageEffect final : public QelComponent
{
public:
    Routine WaitForAnimation();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clipPlayer, _virtualCamera)); }

    Handle<ClipPlayer> _clipPlayer;
    Handle<VirtualCamera> _virtualCamera;
};

} // namespace App
