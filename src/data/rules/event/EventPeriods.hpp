// The windows of the timed events, alike for all of them: shown from InfoStart, played from Start until End, rewards
// until RewardEnd. An end is no longer part of its window.
#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common_names.hpp"

#include <algorithm>
#include <optional>
#include <utility>

namespace Shared
{

// All that the home screen shows, the latest first.
template <class T>
List<Ref<const T>> GetInfoStartToRewardEndList(const MasterTable<T>& table, Time time)
{
    auto rows = table.FindAll([&](const T& row) { return row.InfoStart <= time && time < row.RewardEnd; });
    std::stable_sort(
        rows.begin(), rows.end(), [](const auto& a, const auto& b) { return a->InfoStart > b->InfoStart; });
    return rows;
}

template <class T>
Ref<const T> GetPeriodHomeDisplayableLatestOrDefault(const MasterTable<T>& table, Time time)
{
    const auto rows = GetInfoStartToRewardEndList(table, time);
    return rows.empty() ? nullptr : rows.front();
}

template <class T>
Ref<const T> GetPeriodDisplayable(const MasterTable<T>& table, Time time) // the one with the lowest id
{
    return table.Find([&](const T& row) { return row.InfoStart <= time && time < row.RewardEnd; });
}

template <class T>
Ref<const T> GetPeriodPlayable(const MasterTable<T>& table, Time time)
{
    return table.Find([&](const T& row) { return row.Start <= time && time < row.End; });
}

template <class T>
List<Ref<const T>> GetPeriodRewardReceivable(const MasterTable<T>& table, Time time)
{
    return table.FindAll([&](const T& row) { return row.Start <= time && time < row.RewardEnd; });
}

// From the start to the end of an event; nothing for an event that doesn't exist.
std::optional<std::pair<Time, Time>> GetEventPeriod(
    const MasterdataAccessor& master, MstEventTypeEnum eventType, int64_t eventId);

} // namespace Shared
