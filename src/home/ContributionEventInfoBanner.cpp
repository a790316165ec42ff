/*
 * Shows the player's contribution rank with a reward badge and, near the end of the event, the
 * time that is left. Initialize switches it on if there is a rank setting for now, otherwise
 * Disable shows the off state. While _event is set, EachFrame keeps the time up to date and calls
 * Disable once the event is over. SetBadge and ShowRemainTime both read _event, so it has to be
 * set or cleared before they are called.
 */
#include "home/ContributionEventInfoBanner.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/event/MstContributionEventRecordExtensions.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/rules/settings/MstCommonSettingParamRecordExtensions.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/settings.hpp"

namespace App
{

HOVRA_COMPONENT(ContributionEventInfoBanner)

void ContributionEventInfoBanner::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rankOnRoot, _rankOffRoot, _remainTimeBase, _remainTimeText, _rankNameText, _playerNameText,
        _badge, _button, _nameColors, _rankIcon));
}

void ContributionEventInfoBanner::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTap(); }});
}

void ContributionEventInfoBanner::Initialize()
{
    const auto season = ContributionEvents::GetCurrentContributionRankSetting();
    // The name is set before the early return, because it is shown in the off state too.
    UIUtil::SetText(_playerNameText, Hub<Belongings>()->GetUserName());
    if (!season)
        return Disable();
    _event = GetCurrentContributionEventRecord();
    _remainDays = GetLongParam(Master(), MstCommonSettingTypeEnum::DispContributionRankPeriodRemainDay, 0, 0);
    UIUtil::SetColor(_playerNameText,
        _nameColors->GetColor(std::string_view(GetContributionRankUserNameColorContainerName(season->Rank))));
    UIUtil::SetText(_rankNameText, GetRankTitleName(season->Rank));
    UIUtil::SetDisplay(_rankOnRoot, true);
    UIUtil::SetDisplay(_rankOffRoot, false);
    UIUtil::SetButtonInteractable(_button, true);
    _rankIcon->Initialize(season->Rank);
    SetBadge();
    ShowRemainTime();
}

void ContributionEventInfoBanner::Disable()
{
    // Cleared first, so that the badge and the time left go out below and EachFrame has nothing
    // more to do.
    _event = nullptr;
    UIUtil::SetDisplay(_rankOnRoot, false);
    UIUtil::SetDisplay(_rankOffRoot, true);
    UIUtil::SetButtonInteractable(_button, false);
    UIUtil::SetText(_rankNameText,
        Message::Get(MstMessageTypeEnum::Aggregating, {Message::Get(MstMessageTypeEnum::ContributionPoint)}));
    SetBadge();
    ShowRemainTime();
}

void ContributionEventInfoBanner::SetBadge()
{
    _badge->SetSimpleBadge(_event && CanReceiveRankReward(_event).has_value());
}

void ContributionEventInfoBanner::EachFrame()
{
    if (!_event)
        return;
    // End itself no longer belongs to the event.
    if (TimeUtil::ServerTime() >= _event->End)
        Disable();
    else
        ShowRemainTime();
}

void ContributionEventInfoBanner::ShowRemainTime()
{
    // The division drops the part of a day. With _remainDays at 3, a time of 3 days and 23 hours
    // gives 3 and is shown, while exactly 4 days gives 4 and isn't.
    const bool isShown = _event && (_event->End - TimeUtil::ServerTime()).Ticks / TicksPerDay <= _remainDays;
    UIUtil::SetDisplay(_remainTimeBase, isShown);
    if (isShown)
        UIUtil::SetText(_remainTimeText,
            Message::Get(MstMessageTypeEnum::RemainTimeRankBonus, {AppTimeUtil::GetRemainingString(_event->End)}));
}

} // namespace App
