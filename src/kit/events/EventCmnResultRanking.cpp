#include "kit/events/EventCmnResultRanking.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EventCmnResultRanking)

void EventCmnResultRanking::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _objOrder, _objRank, _btnOk, _anim, _rankIcon, _textRankingNum, _textRankingNumEff,
        _textUpdateOrder, _textUpdateRank, _textCaution));
}

void EventCmnResultRanking::WhenCreated()
{
    UIUtil::AddListener(_btnOk, {this, &EventCmnResultRanking::OnClickOk});
    UIUtil::SetButtonInteractable(_btnOk, false);
    UIUtil::SetDisplay(_root, false);
}

Routine EventCmnResultRanking::Play(int64_t rankingNum, Callback<void()> onClick)
{
    ShowOrder(rankingNum, MstMessageTypeEnum::UpdateRankingOrder);
    ShowCaution(false);
    return PlayImpl(std::move(onClick));
}

Routine EventCmnResultRanking::PlayTemporaryOrder(int64_t rankingNum, Callback<void()> onClick)
{
    ShowOrder(rankingNum, MstMessageTypeEnum::TemporaryOrder);
    ShowCaution(true);
    return PlayImpl(std::move(onClick));
}

Routine EventCmnResultRanking::PlayTemporaryRank(MstSeasonChallengeRankTypeEnum rank, Callback<void()> onClick)
{
    UIUtil::SetDisplay(_objOrder, false);
    UIUtil::SetDisplay(_objRank, true);
    UIUtil::SetText(_textUpdateRank, Message::Get(MstMessageTypeEnum::TemporaryRank));
    _rankIcon->Setup(rank);
    ShowCaution(true);
    return PlayImpl(std::move(onClick));
}

void EventCmnResultRanking::ShowOrder(int64_t rankingNum, MstMessageTypeEnum heading)
{
    UIUtil::SetDisplay(_objOrder, true);
    UIUtil::SetDisplay(_objRank, false);
    UIUtil::SetText(_textUpdateOrder, Message::Get(heading));
    const std::string place = Message::Get(MstMessageTypeEnum::RankingNum, {StringExtensions::WithComma(rankingNum)});
    UIUtil::SetText(_textRankingNum, place);
    UIUtil::SetText(_textRankingNumEff, place);
}

void EventCmnResultRanking::ShowCaution(bool isShown)
{
    UIUtil::SetDisplay(_textCaution, isShown);
    UIUtil::SetText(_textCaution, Message::Get(MstMessageTypeEnum::CautionTotalingTiming));
}

Routine EventCmnResultRanking::PlayImpl(Callback<void()> onClick)
{
    UIUtil::SetDisplay(_root, true);
    _close = false;
    _onClickCallback = std::move(onClick);
    AudioManager::PlaySe(SeMap::BundleCue::Se_New_02);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Default");
    UIUtil::PlaySafe(_anim, "Loop");
    UIUtil::SetButtonInteractable(_btnOk, true);
    while (!_close)
        co_yield Frame();
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
    UIUtil::SetDisplay(_root, false);
}

void EventCmnResultRanking::OnClickOk()
{
    if (!std::exchange(_close, true))
        _onClickCallback();
}

} // namespace App
