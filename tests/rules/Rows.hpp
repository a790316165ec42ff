/*
 * Builds the data that the rule tests run on: master tables, lists of player records, and the ids
 * of a result for short comparisons.
 */
#pragma once
#include "data/master/MasterdataAccessor.hpp"

#include <vector>

// Puts a design table into a test: Put<MstStaminaRecord>(master, {{.Id = 1, .StaminaMax = 100}});
template <class T>
void Put(Shared::MasterdataAccessor& master, std::vector<T> rows)
{
    // The array is filled before it is handed over, and the rows share its ownership, so it
    // outlives this call. T must be default constructible.
    const auto table = std::make_shared<T[]>(rows.size());
    std::move(rows.begin(), rows.end(), table.get());
    master.Set(std::make_shared<Shared::MasterRows>(Shared::RecordOf<T>::Info, table, rows.size(), ""));
}

// Records of the player: Records<CharaData>({{.CharaId = 3, .Lv = 10}})
template <class T>
Shared::List<Shared::Ref<T>> Records(std::vector<T> records)
{
    auto list = Shared::List<Shared::Ref<T>>::Empty();
    for (T& record : records)
        list.push_back(Shared::MakeRef<T>(std::move(record)));
    return list;
}

// Order and duplicates are kept, so a comparison checks both. No row may be null.
template <class T>
Shared::List<int64_t> Ids(const Shared::List<Shared::Ref<T>>& rows)
{
    auto ids = Shared::List<int64_t>::Empty();
    for (const auto& row : rows)
        ids.push_back(row->Id);
    return ids;
}
