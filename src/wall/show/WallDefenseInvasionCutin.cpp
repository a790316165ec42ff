/*
 * Plays a cut-in with one enemy's picture: Initialize asks for the sprite and then calls Start,
 * and Play waits for that load, if there is one, before it comes in, waits for a tap and goes out.
 */
#include "wall/show/WallDefenseInvasionCutin.hpp"

#include "engine/SceneFields.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseInvasionCutin)

void WallDefenseInvasionCutin::Bind(SceneFields& fields)
{
    WallDefenseCutin::Bind(fields);
    fields.Bind(NAMED(_imageChara));
}

void WallDefenseInvasionCutin::Initialize(int64_t enemyId)
{
    SpriteManager::SetEnemyKneeUp(_imageChara, enemyId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    Start();
}

Routine WallDefenseInvasionCutin::Play()
{
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    co_yield ComeIn(SeMap::BundleCue::Se_WallDefense_Invasion);
    co_yield WaitForTap();
    co_yield GoOut();
}

} // namespace App
