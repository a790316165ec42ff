/*
 * Writes the player's gem sum into a label and passes taps on the charge button to
 * OnTapChargeButton, which must be set before Initialize.
 */
#include "menus/side/CommonGemInfo.hpp"

#include "hub/item/Belongings.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonGemInfo)

void CommonGemInfo::Initialize()
{
    UIUtil::AddListener(_gemChargeButton, OnTapChargeButton);
    UpdateGenNum();
}

void CommonGemInfo::UpdateGenNum()
{
    // Without Belongings the label keeps its text.
    if (const auto belongings = Hub<Belongings>())
        UIUtil::SetText(_gemNumText, std::to_string(belongings->GetGemSum()));
}

} // namespace App
