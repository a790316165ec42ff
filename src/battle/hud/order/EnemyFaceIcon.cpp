/*
 * Hides the face for ids below 1 and passes the id to LoadingIcon, with Load setting the sprite.
 */
#include "battle/hud/order/EnemyFaceIcon.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EnemyFaceIcon)

void EnemyFaceIcon::Initialize(int64_t enemyId)
{
    UIUtil::SetDisplay(_nullRoot, enemyId > 0);
    Request(enemyId);
    _isInit = true;
    Restart();
}

void EnemyFaceIcon::Load(int64_t enemyId) { SpriteManager::SetEnemyFace(_image, enemyId, _loadInfo); }

} // namespace App
