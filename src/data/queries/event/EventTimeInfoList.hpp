// When the timed events can be seen, played and collected from.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/common.hpp"
#include "records/user/item_names.hpp"

#include <vector>

namespace App
{

struct EventTimeInfo
{
    MstEventTypeEnum EventType{};
    int64_t EventId = 0;
    std::string TitleName;
    Time InfoStartTime, StartTime, EndTime, RewardEndTime;
    Ref<Shared::StaminaData> StaminaData; // what playing it costs; none for story tours

    // An end no longer belongs to its phase.
    bool IsInfoToPlay(const QueryContext& context = {}) const;
    bool IsPlayable(const QueryContext& context = {}) const;
    bool IsPlayToRewardEnd(const QueryContext& context = {}) const;
    bool IsPlayEndToRewardEnd(const QueryContext& context = {}) const;
    bool IsInfoToRewardEnd(const QueryContext& context = {}) const;
};

struct EventTimeInfoList
{
    std::vector<EventTimeInfo> Infos;

    const EventTimeInfo* GetPlayable(MstEventTypeEnum eventType, const QueryContext& context = {}) const;
    const EventTimeInfo* GetPlayableSerialEvent(const QueryContext& context = {}) const;
    std::vector<EventTimeInfo> GetInfoToRewardEndList(
        MstEventTypeEnum eventType, const QueryContext& context = {}) const;
};

// All that are announced and whose rewards can still be had: of each kind the latest, of season challenges each. Locks
// don't count here.
EventTimeInfoList GetEventTimeInfoList(const QueryContext& context = {});

} // namespace App
