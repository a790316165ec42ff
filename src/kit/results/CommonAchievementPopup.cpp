/*
 * Shows a message with a rank icon and, if there is a style, a character's face. It runs either as
 * one routine up to its end or as separate calls for coming and going. An empty message is the
 * sign that there is nothing to show, and both ways in stop there. Setup sets _isShown and PlayOut
 * clears it, so a second PlayOut in a row does nothing.
 */
#include "kit/results/CommonAchievementPopup.hpp"

#include "data/queries/event/MstContributionEventRecordExtensions.hpp"
#include "data/rules/event/ContributionPoints.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonAchievementPopup)

CommonAchievementPopup::Setting CommonAchievementPopup::OfContribution(
    const MstContributionEventRecord* event, int64_t pointsBefore, int64_t points)
{
    // Takes a total, not a gain. If ranks began at 100 and 200 points, going from 90 to 120 would
    // bring a message, and from 120 to 150 none.
    const auto rankAt = [event](int64_t total)
    { return FieldOf(GetRankSettingRecordByPoint(event, Master(), total), &MstContributionRankSettingRecord::Rank); };
    if (!IsRankUp(rankAt(pointsBefore), rankAt(points)))
        return {};
    const int64_t guide = ContributionEvents::GetContributionNavigateStyle(event->Id);
    return {.StyleId = guide,
        .Message = FieldOf(GetNavigator(event->Id, guide), &MstContributionNavigateRecord::RankupMessage),
        .ContributionRank = rankAt(points)};
}

void CommonAchievementPopup::Setup(const Setting& setting)
{
    _isShown = true;
    UIUtil::SetText(_textMessage, setting.Message);
    UIUtil::SetDisplay(_iconChara, setting.StyleId > 0);
    if (setting.StyleId > 0)
        _iconChara->InitializeByStyleId(GetSceneObject(), setting.StyleId);
    _iconRank->Initialize(setting.ContributionRank);
}

// The setting is taken by value so that the coroutine keeps its own copy; a reference could dangle
// if the routine ran after the caller's object had gone.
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
    if (std::exchange(_isShown, false))
        UIUtil::PlaySafe(_anim, "Out");
}

} // namespace App
