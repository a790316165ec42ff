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

// The lines that can be said now. One of them may greet the player, once a game day: `isGreeting` tells whether to.
struct HomeTalks
{
    List<Ref<const MstHomeTalkRecord>> Lines;
    bool HasGreeting = false;
};
HomeTalks GetCondMatchRecords(
    int64_t talkSetId, int64_t styleId, int64_t backgroundId, bool isGreeting, const QueryContext& context = {});
// The same for the home screen, which remembers the greeting.
List<Ref<const MstHomeTalkRecord>> GetHomeTalks(
    int64_t talkSetId, int64_t styleId, int64_t backgroundId, const QueryContext& context = {});

List<Ref<const MstHomeBalloonRecord>> GetCurrentBalloon(const QueryContext& context = {});
List<Ref<const MstHomeEventRecord>> GetCurrentHomeEvent(const QueryContext& context = {}); // the most urgent first

} // namespace App
