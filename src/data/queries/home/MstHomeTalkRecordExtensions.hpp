// The home screen: its background, what the favourite character says there, balloons and events.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/home_names.hpp"
#include "records/user/profile.hpp"

namespace App
{

Ref<const MstHomeBackgroundRecord> GetMatchHomeBackgroundRecord(
    const List<Ref<const MstHomeBackgroundSetRecord>>& set, const QueryContext& context = {});
bool IsMatchTime(const MstHomeBackgroundSetRecord& row, Time now); // on the clock's own reading
bool IsMatchEvent(
    const MstHomeBackgroundSetRecord& row, OptionData::WDHomeBgType wdHomeBg, const QueryContext& context = {});

// The lines that can be said now, the first one first. Whoever asks is greeted at most once a game day.
List<Ref<const MstHomeTalkRecord>> GetCondMatchRecords(
    int64_t talkSetId, int64_t styleId, int64_t backgroundId, const QueryContext& context = {});
// The day's greeting is given away by asking for it.
bool IsMatchCondition(
    const MstHomeTalkConditionSetRecord& condition, int64_t styleId, const QueryContext& context = {});

List<Ref<const MstHomeBalloonRecord>> GetCurrentBalloon(const QueryContext& context = {});
List<Ref<const MstHomeEventRecord>> GetCurrentHomeEvent(const QueryContext& context = {}); // the most urgent first

} // namespace App
