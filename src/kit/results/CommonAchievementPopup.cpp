#include "kit/results/CommonAchievementPopup.hpp"

#include "records/master/event.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonAchievementPopup)

void CommonAchievementPopup::Setup(const Setting& setting)
{
    _isShown = true;
    UIUtil::SetText(_textMessage, setting.Message);
    UIUtil::SetDisplay(_iconChara, setting.StyleId > 0);
    if (setting.StyleId > 0)
        _iconChara->InitializeByStyleId(GetSceneObject(), setting.StyleId);
    _iconRank->Initialize(setting.ContributionRank);
}

Routine CommonAchievementPopup::Play(Setting setting)
{
    constexpr float ReadingTime = 3; // seconds
    if (setting.Message.empty())
        co_return;
    Setup(setting);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Default");
    co_yield Seconds{ReadingTime};
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
}

void CommonAchievementPopup::PlayIn(const Setting& setting)
{
    if (setting.Message.empty())
        return;
    Setup(setting);
    UIUtil::PlaySafe(_anim, "In_Delay");
}

void CommonAchievementPopup::PlayOut()
{
    if (_isShown)
        UIUtil::PlaySafe(_anim, "Out");
}

} // namespace App
