#pragma once
#include "base/Record.hpp"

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

} // namespace Shared
