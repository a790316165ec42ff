/*
 * Fills a tab from its Setting, with either the on or the off look, and can be called again for
 * the same button.
 */
#include "missions/MissionTabButton.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(MissionTabButton)

void MissionTabButton::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _titles, _badgeNum, _objOn, _objOff, _badge));
}

void MissionTabButton::Setup(const Setting& setting)
{
    if (!setting.ButtonTitle.empty())
        for (const auto& title : _titles)
            UIUtil::SetText(title, setting.ButtonTitle);
    UIUtil::SetDisplay(_objOn, setting.OnOff);
    UIUtil::SetDisplay(_objOff, !setting.OnOff);
    UIUtil::SetButtonInteractable(_button, !setting.OnOff);
    // Without this, each further Setup would add one more listener, and a single tap would run
    // them all.
    UIUtil::RemoveAllListeners(_button);
    UIUtil::AddListener(_button, setting.OnClick);
    UIUtil::SetDisplay(_badge, setting.AchieveNum > 0);
    // 99 is shown as it is, 100 as 99+.
    UIUtil::SetText(_badgeNum, setting.AchieveNum < 100 ? std::to_string(setting.AchieveNum) : "99+");
}

} // namespace App
