/*
 * Both buttons go out through Leave, which drops the tap unless idle, runs what comes next and
 * then closes the dialog by force.
 */
#include "draws/menu/GachaCollectedBarStampDialogContent.hpp"

namespace App
{

HOVRA_COMPONENT(GachaCollectedBarStampDialogContent)

void GachaCollectedBarStampDialogContent::WhenCreated()
{
    UIUtil::AddListener(_closeButton, {this, [this] { Leave({}); }});
    // _gotoExchange is read at the tap, so Initialize can fill it after this.
    UIUtil::AddListener(_gotoExchangeButton, {this, [this] { Leave(_gotoExchange); }});
}

void GachaCollectedBarStampDialogContent::Initialize(int64_t gachaId, int64_t barStamp, Callback<void()> gotoExchange)
{
    _gotoExchange = std::move(gotoExchange);
    _barStampIcon->Initialize(gachaId);
    UIUtil::SetText(_barStampNum, Text(std::to_string(barStamp)));
}

void GachaCollectedBarStampDialogContent::Leave(const Callback<void()>& next)
{
    if (!IsIdle())
        return;
    next();
    _parentDialog->ForceClose();
}

} // namespace App
