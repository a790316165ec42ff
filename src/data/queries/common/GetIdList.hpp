#pragma once
#include "core/App.hpp"
#include "data/master/MasterTable.hpp"

namespace App
{

// What a filter offers to choose from: the ids of a table without the row for "none".
template <class T>
List<int64_t> GetIdList(const MasterTable<T>& table)
{
    auto ids = List<int64_t>::Empty();
    for (const T& row : table)
        if (row.Id > 0)
            ids.push_back(row.Id);
    return ids;
}

} // namespace App
