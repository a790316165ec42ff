/*
 * Shows a foe's level and its health as number and bar, from either the remaining or the current
 * value, as the caller asks.
 */
#include "wall/fight/WallDefenseHpGauge.hpp"

#include "core/util/StringExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/event/WallDefenseTargetData.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseHpGauge)

void WallDefenseHpGauge::Initialize(const WallDefenseTargetData& target, bool isReviseHp)
{
    const int64_t hp = isReviseHp ? target.GetRemainingHp() : target.GetCurrentHp(), maxHp = target.GetMaxHp();
    UIUtil::SetText(_textLevel, std::to_string(target.GetLevel()));
    UIUtil::SetText(_textHp, StringExtensions::WithComma(hp));
    // A maximum below 1 gives an empty bar instead of a division by zero.
    UIUtil::SetGaugeValue(_gaugeHp, maxHp < 1 ? 0 : float(hp) / float(maxHp));
}

} // namespace App
