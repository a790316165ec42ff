#pragma once
#include "base/Record.hpp"
#include "base/Ref.hpp"
#include "base/Text.hpp"

#include <algorithm>

namespace Shared
{

// By the keys that the record type is merged and sorted by: below 0, 0 or above. Equal ones are the same record in two
// versions. `held` stands first: it says whether a mission's last key counts.
int CompareRecords(const RecordInfo& info, const void* held, const void* other);

template <class T>
int CompareTo(const T& held, const T& other)
{
    return CompareRecords(RecordOf<T>::Info, &held, &other);
}

template <class Records, class T>
auto FindVersion(Records& records, const T& record)
{
    return std::find_if(
        records.begin(), records.end(), [&record](const Ref<T>& held) { return CompareTo(*held, record) == 0; });
}

// The version that the list holds; none without one.
template <class T>
Ref<T> FindSame(const List<Ref<T>>& records, const T& record)
{
    const auto same = FindVersion(records, record);
    return same == records.end() ? nullptr : *same;
}

// In place of the version that the list holds, or at its end.
template <class T>
void PutRecord(List<Ref<T>>& records, const Ref<T>& record)
{
    const auto same = FindVersion(records, *record);
    if (same != records.end())
        *same = record;
    else
        records.push_back(record);
}

} // namespace Shared
