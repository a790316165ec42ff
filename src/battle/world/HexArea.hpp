#pragma once
#include "core/actor/ActorGroup.hpp"
#include "core/App.hpp"
#include "engine/SceneFields.hpp"
#include "hub/battle/BattleConstants.hpp"

namespace App
{

// A cell of a battle's ground where somebody can appear.
class HexArea final : public Component
{
public:
    static constexpr float RearBorder = 5; // metres; nobody appears further from the middle line

    int32_t PriorityLinkEnemy = 0; // for those whom others call; 0 for never

    bool IsFree() const; // nobody alive stands there
    // On the side of that group. Max as the type takes every free cell.
    bool CanSpawn(
        ActorGroup group, BattleConstants::EncountType type, BattleConstants::EncountDirection direction) const;
    bool CanSpawnLinkEnemy() const { return PriorityLinkEnemy > 0 && IsFree(); }

private:
    void Bind(SceneFields& fields) override
    {
        fields.BindOptional(NAMED(PriorityLinkEnemy, _radius, _isForSurroundedPlayers, _isForSurroundingEnemies));
    }

    float _radius = 1;
    bool _isForSurroundedPlayers = false, _isForSurroundingEnemies = false; // in an attack from behind, or all sides
};

// Whether somebody who stands there is on the side of that group.
bool IsOnSide(ActorGroup group, BattleConstants::EncountDirection direction, Vector3 place);

} // namespace App
