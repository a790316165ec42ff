#pragma once
#include "data/user/CompareRecords.hpp"

#include <algorithm>

namespace Server
{

template <class T>
void Command::Change(List<Ref<T>> UserData::*list, const Ref<T>& record, Ref<UserData>& update) const
{
    const auto place = [&](List<Ref<T>>& records)
    {
        const auto same = std::find_if(records.begin(), records.end(),
            [&](const Ref<T>& held) { return CompareTo(*held.get(), *record.get()) == 0; });
        if (same != records.end())
            *same = record;
        else
            records.push_back(record);
    };
    if (!update)
        update = MakeRef<UserData>();
    place(User().*list);
    place(update.get()->*list);
}

} // namespace Server
