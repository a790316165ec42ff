/*
 * Plays the record of one escape step by step: the clock, what it brought, the mark of a new
 * record, a sheet for each new rank, and the ranking if the place got better. What was before
 * comes with the setting and what is now from the hub, so the hub must hold this escape's outcome
 * before Play starts. EscapeResultInfo reads the two flags while the routine runs.
 */
#include "escape/EscapeResultList.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "escape/EscapeResultGrade.hpp"
#include "escape/EscapeResultItem.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "kit/events/EscapeRankIcon.hpp"
#include "kit/events/EventCmnResultRanking.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(EscapeResultList)

using Rank = MstEscapeClearRankTypeEnum; // the smaller number is the better one

namespace
{

std::string GetTimeText(int64_t minutes, int64_t milliseconds)
{
    // With 1 minute, 83456 milliseconds give 01'23"456; whole minutes in the second argument fall
    // away by the remainder of 60.
    return Format("{0:D2}'{1:D2}\"{2:D3}", {minutes, milliseconds / 1000 % 60, milliseconds % 1000});
}

} // namespace

void EscapeResultList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_recordTimeText, _bestRecordText, _preBestTimeText, _clockRankIcon, _recordRankIcon, _clockAnim,
        _newRecordAnim, _item, _grade, _ranking));
}

void EscapeResultList::WhenCreated() { UIUtil::SetDisplay(_newRecordAnim, false); }

bool EscapeResultList::IsNewRecord(const EscapeData* before, const EscapeData* now)
{
    // A stored time of 0 means that there is none yet, not one that cannot be beaten. An equal
    // time is no record. Once there is an earlier time, now must not be null.
    return !before || before->ClearTimeIsMillisecond == 0
        || now->ClearTimeIsMillisecond < before->ClearTimeIsMillisecond;
}

std::vector<Rank> EscapeResultList::GetNewRanks(const EscapeData* before, const EscapeData* now)
{
    std::vector<Rank> ranks;
    // Without an earlier rank the count starts one past Brank, so that Brank itself can be new.
    const int32_t known = before && before->ClearRank > 0 ? before->ClearRank : int32_t(Rank::Brank) + 1;
    // Goes from the rank just better than the known one to the one reached: 3 before and 1 now
    // give 2, then 1. An equal or worse rank gives nothing.
    for (int32_t rank = known - 1; rank >= now->ClearRank && rank > 0; --rank)
        ranks.push_back(Rank(rank));
    return ranks;
}

void EscapeResultList::ShowTimes(const EscapeResultStartData& setting)
{
    const EscapeResultData& result = *setting.Result;
    const auto events = Hub<EscapeEvents>();
    const auto rankOf = [&](int64_t milliseconds)
    { return events->GetEscapeClearRank(result.EventId, result.DungeonId, milliseconds); };
    const auto time = int64_t(result.ClearTime * 1000);
    UIUtil::SetText(_recordTimeText, GetTimeText(time / 60'000, time));
    _clockRankIcon->Initialize(rankOf(std::llround(double(result.ClearTime) * 1000)), true);

    const auto& before = setting.PreEscapeData;
    const auto now = events->GetEscapeData(result.EventId, result.DungeonId);
    // After a new record the time beside it is the one that was beaten; otherwise the old best
    // still stands and is called the player's own.
    UIUtil::SetText(_bestRecordText,
        Message::Get(now && !IsNewRecord(before, now) ? MstMessageTypeEnum::MyBestRecord
                                                      : MstMessageTypeEnum::PreviousBestRecord));
    const int64_t best = before ? before->ClearTimeIsMillisecond : 0;
    // Without an earlier time there are dashes and no rank, since 0 would be ranked like a real
    // time.
    UIUtil::SetText(_preBestTimeText, best > 0 ? GetTimeText(best / 60'000 % 60, best) : "--'--\"--");
    _recordRankIcon->Initialize(best > 0 ? rankOf(best) : Rank::None, best > 0);
}

Routine EscapeResultList::Play(EscapeResultStartData setting)
{
    const int64_t eventId = setting.Result->EventId, dungeonId = setting.Result->DungeonId;
    ShowTimes(setting);
    co_yield UIUtil::WaitForPlayAnimation(_clockAnim, "Default");
    co_yield _item->Play(setting);

    const auto data = Hub<EscapeEvents>()->GetEscapeData(eventId, dungeonId);
    const auto info = Hub<EscapeEvents>()->GetEscapeInfo(eventId);
    if (data && IsNewRecord(setting.PreEscapeData, data))
    {
        UIUtil::SetDisplay(_newRecordAnim, true);
        AudioManager::PlaySe(SeMap::BundleCue::Se_New_01);
        co_yield UIUtil::WaitForPlayAnimation(_newRecordAnim, "Default");
        // Not waited for, so the mark goes on moving while the grades follow.
        UIUtil::PlaySafe(_newRecordAnim, "Loop");
    }
    // Raised before the grades, so the capture button already works while their sheets are up.
    _isShowClearRank = true;
    if (data)
        for (const Rank rank : GetNewRanks(setting.PreEscapeData, data))
            co_yield _grade->Play(eventId, dungeonId, rank);

    // Where the ranking is not permitted the place counts as 0, and nothing is shown of it.
    const int64_t place = info && info->RankingPermitted ? info->BestRanking : 0;
    const int64_t placeBefore = setting.PreEscapeInfo ? setting.PreEscapeInfo->BestRanking : 0;
    // The smaller place is the better one: 12 to 8 is shown, 8 to 8 is not, and any place is news
    // to somebody who had none.
    if (place > 0 && (!setting.PreEscapeData || placeBefore < 1 || place < placeBefore))
    {
        AudioManager::PlaySe(SeMap::BundleCue::Se_New_01);
        // Up only while the ranking plays, so that a picture shared meanwhile tells of the place
        // and not of the time.
        _isShowRanking = true;
        co_yield _ranking->Play(place, {});
        _isShowRanking = false;
    }
}

} // namespace App
