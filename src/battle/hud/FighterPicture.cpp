/*
 * Chooses the face by the kind of fighter: enemies by their enemy id, players by their own.
 */
#include "battle/hud/FighterPicture.hpp"

#include "battle/rules/status/EnemyEntityStatus.hpp"

namespace App
{

void SetFace(Image* image, const EntityStatus* fighter, SpriteManager::LoadInfo& loadInfo)
{
    // A null fighter gets past this, as dynamic_cast turns null into null.
    if (const auto* enemy = dynamic_cast<const EnemyEntityStatus*>(fighter))
        SpriteManager::SetEnemyFace(image, enemy->GetEnemyId(), loadInfo);
    else if (fighter && fighter->Group() == ActorGroup::Player)
        SpriteManager::SetStyleFace(image, fighter->GetId(), loadInfo);
}

} // namespace App
