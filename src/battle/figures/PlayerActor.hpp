/*
 * A figure of the player's group, which adds typed access to its status and its own way of
 * building a model.
 */
#pragma once
#include "battle/figures/CharacterActor.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"

namespace App
{

class PlayerActor final : public CharacterActor
{
public:
    PlayerActor() : CharacterActor(ActorGroup::Player) {}

    // The cast is unchecked: Status must hold a PlayerEntityStatus, or be null, which gives null.
    PlayerEntityStatus* PlayerStatus() const { return static_cast<PlayerEntityStatus*>(Status.get()); }

private:
    SceneObject* CreateModel(SceneObject* parent) override;
};

} // namespace App
