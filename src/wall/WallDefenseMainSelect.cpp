/*
 * Keeps the player's choice as a mode that a tap sets and Reset clears; Reset also shows the flag
 * only if a wave has arrived and the own targets include an Apostle.
 */
#include "wall/WallDefenseMainSelect.hpp"

#include "ui/UIUtil.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseMainSelect)

void WallDefenseMainSelect::WhenCreated()
{
    UIUtil::AddListener(_buttonNormal, {this, [this] { CurrentMode = Mode::Normal; }});
}

void WallDefenseMainSelect::Reset()
{
    const auto model = WallDefenseSystem::Instance();
    CurrentMode = Mode::None;
    UIUtil::SetDisplay(
        _nullInvasion, model->IsArrivedWave() && !model->GetOwnTargetData(MstWdEnemyTypeEnum::Apostle).empty());
}

} // namespace App
