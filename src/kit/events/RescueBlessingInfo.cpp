/*
 * Shows a bonus rate with its spirit and count, or a mark for no effect, and passes the rate on
 * when the info button is tapped.
 */
#include "kit/events/RescueBlessingInfo.hpp"

#include "base/Format.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RescueBlessingInfo)

void RescueBlessingInfo::WhenCreated()
{
    // _setting is read at the tap, so this one listener serves every later Setup.
    UIUtil::AddListener(_btnInfo, {this, [this] { _setting.OnClickInfoCallback(_setting.BonusRate); }});
}

void RescueBlessingInfo::Setup(Setting setting)
{
    _setting = std::move(setting);
    // A rate of 1 multiplies by nothing and counts as no bonus; 1.25 is shown as ×1.25.
    const bool hasBonus = _setting.BonusRate > 1;
    _spiritIcon->Initialize(_setting.SpiritId, false, 1);
    UIUtil::SetText(_textBonusRate, hasBonus ? Format("×{0:F2}", {_setting.BonusRate}) : "--------");
    UIUtil::SetDisplay(_textSpiritTotalNum, hasBonus);
    UIUtil::SetText(_textSpiritTotalNum, Format("×{0}", {_setting.SpiritTotalNum}));
    UIUtil::SetDisplay(_objNoEffect, !hasBonus);
}

} // namespace App
