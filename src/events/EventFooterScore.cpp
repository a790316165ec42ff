/*
 * Fills the foot of an event with the player's place and best result, either as a time or as
 * points. ShowTime and ShowPoint pick which of the two blocks is seen and keep the tap callback.
 * UpdateRankingOrder later rewrites only the texts, so one of the two has to run first.
 */
#include "events/EventFooterScore.hpp"

#include "base/Format.hpp"
#include "records/master/common.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EventFooterScore)

namespace
{

constexpr const char* Nothing = "-------";
constexpr const char* PointUnit = "pt";

} // namespace

void EventFooterScore::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_textPointTitle, _textPoint, _textTime, _objEscape, _objRescue, _objRankingInfo, _button, _combineText));
}

void EventFooterScore::WhenCreated()
{
    // The member is read at the tap, so one listener serves whichever callback was stored last.
    UIUtil::AddListener(_button, {this, [this] { _onClickInfoCallback(); }});
}

void EventFooterScore::ShowTime(int64_t ranking, Span time, const Callback<void()>& onClickInfo)
{
    _onClickInfoCallback = onClickInfo;
    UIUtil::SetDisplay(_objEscape, true);
    UIUtil::SetDisplay(_objRescue, false);
    SetRanking(ranking);
    UIUtil::SetText(_textTime, GetTimeText(time));
}

void EventFooterScore::ShowPoint(int64_t ranking, int64_t point, const Callback<void()>& onClickInfo,
    const std::string& unit, const std::string& title)
{
    _onClickInfoCallback = onClickInfo;
    UIUtil::SetDisplay(_objEscape, false);
    UIUtil::SetDisplay(_objRescue, true);
    SetRanking(ranking);
    UIUtil::SetText(_textPoint, GetPointText(point, unit));
    if (!title.empty())
        UIUtil::SetText(_textPointTitle, title);
}

void EventFooterScore::UpdateRankingOrder(MstEventTypeEnum eventType, int64_t order, int64_t score)
{
    using enum MstEventTypeEnum;
    SetRanking(order);
    // The score of an escape is in milliseconds. Multiplying before dividing keeps the fraction:
    // 65250 becomes 65.25 seconds' worth of ticks. Types named in neither branch change only the
    // place.
    if (eventType == Escape)
        UIUtil::SetText(_textTime, GetTimeText({score * TicksPerSecond / 1000}));
    else if (eventType == Rescue || eventType == WallDefense || eventType == SeasonChallenge)
        UIUtil::SetText(_textPoint, GetPointText(score, eventType == Rescue ? PointUnit : ""));
}

void EventFooterScore::SetRanking(int64_t ranking)
{
    const bool isRanked = ranking >= 1;
    UIUtil::SetDisplay(_objRankingInfo, isRanked);
    _combineText->SetText(isRanked ? Format("{0:N0}", {ranking}) : Nothing, false, isRanked);
}

std::string EventFooterScore::GetTimeText(Span time)
{
    const int64_t milliseconds = time.Ticks / (TicksPerSecond / 1000);
    if (milliseconds <= 0)
        return "--'--\"--";
    // 65250 milliseconds give 01'05"250. Only the minutes are capped: 100 full minutes read
    // 99'00"000.
    return Format("{0:D2}'{1:D2}\"{2:D3}",
        {std::min<int64_t>(milliseconds / 60000, 99), milliseconds / 1000 % 60, milliseconds % 1000});
}

std::string EventFooterScore::GetPointText(int64_t point, const std::string& unit)
{
    return point < 1 ? Nothing : Format("{0:N0}{1}", {point, unit});
}

} // namespace App
