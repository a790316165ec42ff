/*
 * Fills one row of the history, either for a ranking or for a contribution event. The list calls
 * `Setup` whenever a cell gets a row, so the same item may serve different rows in turn, and what
 * one kind shows has to be switched off for the other. The tap goes through a stored callback that
 * `Setup` replaces.
 */
#include "rankings/RankingHistoryListItem.hpp"

#include "core/time/AppTimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "hub/event/EventWindows.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RankingHistoryListItem)

void RankingHistoryListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_bannerImage, _button, _escapeMark, _rescueMark, _wallDefenseMark, _seasonChallengeMark,
        _contributionMark, _titleText, _periodText, _rankingNumber, _contributionRankIcon));
}

void RankingHistoryListItem::WhenCreated()
{
    // Registered once and reading `_onClick` at the time of the tap, so repeated calls of `Setup`
    // don't pile up listeners.
    UIUtil::AddListener(_button, {this, [this] { _onClick(); }});
}

void RankingHistoryListItem::Setup(const Setting& setting, const Callback<void()>& onClick)
{
    _onClick = onClick;
    // An empty callback locks the button, which keeps the listener from calling it.
    UIUtil::SetButtonInteractable(_button, bool(onClick));
    using enum MstEventTypeEnum;
    // Bound by position, in the order `Setting` declares its fields. Swapping two of the same type
    // there, such as `EventId` and `Order`, would compile and mix up their values.
    const auto& [isContribution, eventId, eventType, order, rankType, contributionRank, point] = setting;
    // At most one of the four lights up. For a contribution all four go dark, whatever its unused
    // `EventType` holds.
    for (const auto& [mark, type] : {std::pair(_escapeMark, Escape), {_rescueMark, Rescue},
             {_wallDefenseMark, WallDefense}, {_seasonChallengeMark, SeasonChallenge}})
        UIUtil::SetDisplay(mark, !isContribution && eventType == type);
    UIUtil::SetDisplay(_contributionMark, isContribution);
    UIUtil::SetDisplay(_rankingNumber, !isContribution);
    _contributionRankIcon->Initialize(isContribution ? contributionRank : MstContributionRankEnum::None);
    if (!isContribution)
        _rankingNumber->Setup(order, rankType, eventType);

    // Looked up for rankings too, where the id belongs to another table; so `event` is used only
    // behind `isContribution`.
    const auto event = Master().Get<MstContributionEventRecord>().Get(eventId);
    const auto [start, end] = isContribution ? ContributionEvents::GetContributionEventPeriod(eventId)
                                             : EventWindows::GetEventPeriod(eventType, eventId);
    UIUtil::SetText(_periodText, AppTimeUtil::GetYmdString(start) + "～" + AppTimeUtil::GetYmdString(end));
    UIUtil::SetText(_titleText,
        isContribution ? std::string(FieldOf(event, &MstContributionEventRecord::Title))
                       : EventWindows::GetEventTitle(eventType, eventId));

    // Hidden first, so a reused cell doesn't keep the banner of its former row. It stays hidden
    // for a contribution whose record isn't found.
    UIUtil::SetDisplay(_bannerImage, false);
    if (!isContribution)
        SpriteManager::SetEventBannerImage(
            _bannerImage, eventType, eventId, EventWindows::GetBannerName(eventType, eventId), _loadInfo);
    else if (event)
        SpriteManager::SetContributionBannerImage(_bannerImage, eventId, event->BannerPath, _loadInfo);
}

} // namespace App
