/*
 * Fills the result sheet with either a place or a rank and hands it to the base class to play
 * until the player confirms. The two parts exclude each other, and temporary results also bring a
 * note of caution. The widgets are set before PlayUntilOk is called, which takes over the click
 * callback.
 */
#include "kit/events/EventCmnResultRanking.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EventCmnResultRanking)

void EventCmnResultRanking::Bind(SceneFields& fields)
{
    // The base class binds fields of its own, which would stay unbound without this call.
    EventResultSheet::Bind(fields);
    fields.Bind(NAMED(_objOrder, _objRank, _rankIcon, _textRankingNum, _textRankingNumEff, _textUpdateOrder,
        _textUpdateRank, _textCaution));
}

Routine EventCmnResultRanking::Play(int64_t rankingNum, Callback<void()> onClick)
{
    ShowOrder(rankingNum, MstMessageTypeEnum::UpdateRankingOrder);
    ShowCaution(false);
    return PlayUntilOk(std::move(onClick));
}

Routine EventCmnResultRanking::PlayTemporaryOrder(int64_t rankingNum, Callback<void()> onClick)
{
    ShowOrder(rankingNum, MstMessageTypeEnum::TemporaryOrder);
    ShowCaution(true);
    return PlayUntilOk(std::move(onClick));
}

Routine EventCmnResultRanking::PlayTemporaryRank(MstSeasonChallengeRankTypeEnum rank, Callback<void()> onClick)
{
    // Undoes what ShowOrder may have left if the same sheet showed a place before.
    UIUtil::SetDisplay(_objOrder, false);
    UIUtil::SetDisplay(_objRank, true);
    UIUtil::SetText(_textUpdateRank, Message::Get(MstMessageTypeEnum::TemporaryRank));
    _rankIcon->Setup(rank);
    ShowCaution(true);
    return PlayUntilOk(std::move(onClick));
}

void EventCmnResultRanking::ShowOrder(int64_t rankingNum, MstMessageTypeEnum heading)
{
    UIUtil::SetDisplay(_objOrder, true);
    UIUtil::SetDisplay(_objRank, false);
    UIUtil::SetText(_textUpdateOrder, Message::Get(heading));
    // Built once for both labels, which must read the same; 12345 is set with a comma as 12,345.
    const std::string place = Message::Get(MstMessageTypeEnum::RankingNum, {StringExtensions::WithComma(rankingNum)});
    UIUtil::SetText(_textRankingNum, place);
    UIUtil::SetText(_textRankingNumEff, place);
}

void EventCmnResultRanking::ShowCaution(bool isShown)
{
    UIUtil::SetDisplay(_textCaution, isShown);
    UIUtil::SetText(_textCaution, Message::Get(MstMessageTypeEnum::CautionTotalingTiming));
}

} // namespace App
