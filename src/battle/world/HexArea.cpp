/*
 * Decides whether somebody of a group may appear on a cell. CanSpawn first asks the battle whether
 * the cell is free, then lets the kind of encounter choose between the side of the middle line,
 * worked out by IsOnSide, and the cell's own flags.
 */
#include "battle/world/HexArea.hpp"

#include "battle/world/BattleCore.hpp"

#include <stdexcept>

namespace App
{

HOVRA_COMPONENT(HexArea)

bool HexArea::IsFree() const
{
    const Vector3 place = GetTransform()->Position();
    return BattleCore::Instance()->IsFree({place.X, 0, place.Z}, _radius);
}

bool IsOnSide(ActorGroup group, BattleConstants::EncountDirection direction, Vector3 place)
{
    using enum BattleConstants::EncountDirection;
    float ahead = 0; // of the players, who look at the enemies
    switch (direction)
    {
    case Up: ahead = place.Z; break;
    case Down: ahead = -place.Z; break;
    case Left: ahead = -place.X; break;
    case Right: ahead = place.X; break;
    case Max: return true;
    default: throw std::invalid_argument("direction");
    }
    // With Up, a cell at Z = -3 has ahead = -3, so away is 3 for players, which makes it theirs,
    // and -3 for enemies. Both bounds are strict: a cell on the middle line or exactly at the
    // border belongs to neither side.
    const float away = group == ActorGroup::Player ? -ahead : ahead;
    return away > 0 && away < HexArea::RearBorder;
}

bool HexArea::CanSpawn(
    ActorGroup group, BattleConstants::EncountType type, BattleConstants::EncountDirection direction) const
{
    using enum BattleConstants::EncountType;
    if (!IsFree())
        return false;
    switch (type)
    {
    case Max: return true;
    case Normal:
    case PreemptiveAttack: return IsOnSide(group, direction, GetTransform()->Position());
    case BackAttack:
    // The direction plays no part here; the flags set in the scene decide.
    case SurroundingsAttack: return group == ActorGroup::Player ? _isForSurroundedPlayers : _isForSurroundingEnemies;
    default: throw std::invalid_argument("encountType");
    }
}

} // namespace App
