#pragma once
#include "data/user/CompareRecords.hpp"

namespace Server
{

template <class T>
void Command::Change(List<Ref<T>> UserData::*list, const Ref<T>& record, Ref<UserData>& update) const
{
    if (!update)
        update = MakeRef<UserData>();
    PutRecord(User().*list, record);
    PutRecord(update.get()->*list, record);
}

} // namespace Server
