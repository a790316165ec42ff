/*
 * Shows an enemy's normal or secret face. Initialize checks the id and requests the load through
 * LoadingIcon, whose frame update calls WhenLoaded when the wait is over; both faces go through
 * ShowFace and share one load state.
 */
#include "kit/icons/EnemyIcon.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/enemy.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EnemyIcon)

void EnemyIcon::Initialize(int64_t enemyId)
{
    _enemyId = Master().Get<MstEnemyRecord>().Get(enemyId) ? enemyId : 0;
    Request(_enemyId);
    _isInit = true;
}

void EnemyIcon::Load(int64_t enemyId)
{
    if (enemyId > 0 && _loadInfo.IsAllowRequest(enemyId))
        ShowFace(EnemySpriteType::Normal);
}

void EnemyIcon::SetSecret() { ShowFace(EnemySpriteType::Secret); }

void EnemyIcon::ShowFace(EnemySpriteType type)
{
    // Drops the earlier request first, since both faces load into the same _icon.
    _loadInfo.Cancel();
    SpriteManager::SetEnemyFace(_icon, type, _enemyId, _loadInfo);
}

void EnemyIcon::WhenLoaded()
{
    // LoadingIcon also ends its wait when no load was begun, as for id 0.
    if (!_loadInfo.LoadState)
        return;
    SetIconDisplay(true);
    _isLoadFinished = true;
}

void EnemyIcon::SetIconDisplay(bool onOff) { UIUtil::SetDisplay(_icon, onOff); }

} // namespace App
