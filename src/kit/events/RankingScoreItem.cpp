/*
 * Shows a score in the block that belongs to the event type, in that event's own unit. Setup hides
 * all six blocks, then picks one, writes any extra label and passes the text to Show, which makes
 * the block visible.
 */
#include "kit/events/RankingScoreItem.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RankingScoreItem)

namespace
{

constexpr int64_t LastEventOfMvps = 2; // later storms count damage

std::string GetEscapeTime(int64_t milliseconds)
{
    const int64_t seconds = milliseconds / 1000;
    // 83456 milliseconds are 83 whole seconds, which gives 1, 23 and 456 for minutes, seconds and
    // the rest.
    return Message::Get(MstMessageTypeEnum::RankingScoreEscape, {seconds / 60 % 60, seconds % 60, milliseconds % 1000});
}

} // namespace

void RankingScoreItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_walldefence, _escape, _rescue, _seasonTotal, _seasonDaily, _seasonDailyShort));
}

void RankingScoreItem::Show(const ScoreData& block, const std::string& score)
{
    UIUtil::SetDisplay(block._root, true);
    UIUtil::SetText(block._textScore, score);
}

void RankingScoreItem::Setup(const Setting& setting)
{
    using enum MstMessageTypeEnum;
    // An item can be set up again for another event, so the block of the last call has to go
    // first.
    for (const auto* block : {&_walldefence, &_escape, &_rescue, &_seasonTotal, &_seasonDaily, &_seasonDailyShort})
        UIUtil::SetDisplay(block->_root, false);
    const std::string number = StringExtensions::WithComma(setting.Score);
    switch (setting.EventType)
    {
    case MstEventTypeEnum::Rescue: return Show(_rescue, Message::Get(RankingScoreRescue, {setting.Score}));
    // A time of 0 means no result here and gives a dash instead of a time.
    case MstEventTypeEnum::Escape: return Show(_escape, setting.Score > 0 ? GetEscapeTime(setting.Score) : "-");
    case MstEventTypeEnum::WallDefense:
    {
        // Ids 1 and 2 count MVPs; 0, the default, and ids from 3 count damage. Title and number
        // format both follow this flag, so they can't disagree.
        const bool isMvp = setting.EventId >= 1 && setting.EventId <= LastEventOfMvps;
        UIUtil::SetText(
            _walldefence._textTitle, Message::Get(isMvp ? WdRankingScoreTitleMvp : WdRankingScoreTitleDamage));
        return Show(_walldefence, isMvp ? Message::Get(RankingScoreWalldefense, {setting.Score}) : number);
    }
    case MstEventTypeEnum::SeasonChallenge:
        // 0 is a valid day, so only a negative value leads to the total, the one block that also
        // shows rank points.
        if (setting.DayOfWeek >= 0)
            return Show(setting.IsShortPattern ? _seasonDailyShort : _seasonDaily, number);
        UIUtil::SetText(_seasonTotal._textRankPoint, StringExtensions::WithComma(setting.RankPoint));
        return Show(_seasonTotal, number);
    // For other event types all blocks stay hidden.
    default: return;
    }
}

} // namespace App
