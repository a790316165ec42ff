/*
 * Feeds the badges of the home's system buttons and passes their taps on. SetBadge refreshes the
 * whole set from HomeState and QuestTotals, SetBadgeButtonType changes a single mark between
 * refreshes, and OnTap puts a relogin check before the owner's callback.
 */
#include "home/SystemButtonSet.hpp"

#include "core/time/AppTimeUtil.hpp"
#include "hub/home/HomeState.hpp"
#include "hub/quest/QuestTotals.hpp"

namespace App
{

HOVRA_COMPONENT(SystemButtonSet)

using Type = MstHomeButtonTypeEnum;

void SystemButtonSet::SetBadge(bool isTutorial)
{
    const auto home = Hub<HomeState>();
    // In the tutorial each count is 0, whatever the hub holds.
    const auto count = [&](Type type) { return isTutorial ? 0 : home->GetHomeButtonInfo(type).BadgeNum; };
    Find(Type::Information)->SetComBadge(!isTutorial && !home->GetNewMarkWebInfoTabs().empty());
    // Friend requests have no button here, so their mark sits on Menu, where SystemMenu shows it
    // again on its friend button.
    Find(Type::Menu)->SetComBadge(count(Type::Friend) > 0);
    Find(Type::PresentBox)->SetComNumBadge(count(Type::PresentBox));
    Find(Type::SNS)->SetComNumBadge(count(Type::SNS));
    Find(Type::Mission)->SetComNumBadge(isTutorial ? 0 : Hub<QuestTotals>()->GetMissionBadgeNum());
}

void SystemButtonSet::SetBadgeButtonType(Type type, bool onOff)
{
    // Other types are ignored and keep what SetBadge gave them.
    if (type == Type::Information)
        Find(type)->SetComBadge(onOff);
}

void SystemButtonSet::OnTap(Type type)
{
    // When this holds, the tap is used up by OnRelogin and the owner never hears of it.
    if (AppTimeUtil::CheckReloginDialog())
        OnRelogin();
    else
        OnTapSystemButton(type);
}

} // namespace App
