/*
 * Fills the panel of a foe with its name, type, backlight, hit points, top attacker and picture.
 * Initialize does all of it, while UpdateHpGauge can be called alone later to bring just the gauge
 * up to date.
 */
#include "wall/fight/WallDefenseTargetInfoItem.hpp"

#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/event/WallDefenseTargetData.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseTargetInfoItem)

void WallDefenseTargetInfoItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_enemyImage, _lights, _textName, _textType, _hpGauge, _mvpPlayer));
}

void WallDefenseTargetInfoItem::Initialize(const WallDefenseTargetData& target)
{
    const MstWdEnemyTypeEnum type = target.GetEnemyTypeEnum();
    UIUtil::SetText(_textName, target.GetEnemyName());
    UIUtil::SetText(_textType, GetDisplayName(type));
    // Index into _lights, of which one is lit: 1 for a Majin, 2 for an Apostle, 0 for all other
    // types.
    const size_t light = type == MstWdEnemyTypeEnum::Majin ? 1 : type == MstWdEnemyTypeEnum::Apostle ? 2 : 0;
    for (size_t i = 0; i < _lights.size(); ++i)
        UIUtil::SetDisplay(_lights[i], i == light);
    UpdateHpGauge(target);

    // The player's own foe shows no top attacker, and its data is not read for one.
    const bool isKnown = target.TargetKind != WallDefenseTargetData::Kind::Own;
    UIUtil::SetDisplay(_mvpPlayer, isKnown);
    if (isKnown)
        _mvpPlayer->Initialize(target.GetData());

    // Hidden first, so a foe without an id does not keep the picture of the one before.
    UIUtil::SetDisplay(_enemyImage, false);
    if (const int64_t enemyId = target.GetEnemyId(); enemyId > 0)
        SpriteManager::SetEnemyKneeUp(
            _enemyImage, GetEnemySpriteType(type), enemyId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
}

} // namespace App
