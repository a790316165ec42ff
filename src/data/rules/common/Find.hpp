// Searches in tables and in the lists of the player's data. The first match counts; where the data can hold only one,
// a second match throws.
#pragma once
#include "data/master/MasterTable.hpp"
#include "data/rules/common/RuleError.hpp"

#include <type_traits>

namespace Shared
{

// The first row whose field has this value: FindBy(table, &MstStaminaRecord::StaminaType, MstStaminaTypeEnum::Main)
template <class T, class Value>
Ref<const T> FindBy(const MasterTable<T>& table, Value T::* field, std::type_identity_t<Value> value)
{
    const auto rows = table.Each(field, value);
    return rows.IsEmpty() ? nullptr : table.Of(*rows.begin());
}

template <class T, class Value>
List<Ref<const T>> FindAllBy(const MasterTable<T>& table, Value T::* field, std::type_identity_t<Value> value)
{
    auto found = List<Ref<const T>>::Empty();
    for (const T& row : table.Each(field, value))
        found.push_back(table.Of(row));
    return found;
}

// For callers to whom a list without rows means that there is none.
template <class T>
List<Ref<const T>> AbsentIfEmpty(List<Ref<const T>> rows)
{
    return rows.empty() ? List<Ref<const T>>() : rows;
}

template <class T, class F>
Ref<const T> FindSingle(const MasterTable<T>& table, F&& isWanted)
{
    const T* found = nullptr;
    for (const T& row : table)
    {
        if (!isWanted(row))
            continue;
        if (found)
            throw RuleError("two rows where only one can be");
        found = &row;
    }
    return found ? table.Of(*found) : nullptr;
}

// Valid as long as the table is.
template <class T, class F>
const T* FindSingle(const MasterRowSet<T>& rows, F&& isWanted)
{
    const T* found = nullptr;
    for (const T& row : rows)
    {
        if (!isWanted(row))
            continue;
        if (found)
            throw RuleError("two rows where only one can be");
        found = &row;
    }
    return found;
}

template <class T, class Value>
Ref<const T> FindSingleBy(const MasterTable<T>& table, Value T::* field, std::type_identity_t<Value> value)
{
    const auto rows = table.Each(field, value);
    const T* row = FindSingle(rows, [](const T&) { return true; });
    return row ? table.Of(*row) : nullptr;
}

// A row without which a rule can't go on.
template <class T>
Ref<const T> GetRequired(const MasterTable<T>& table, int64_t id)
{
    Ref<const T> row = table.Get(id);
    if (!row)
        throw RuleError(std::string(RecordOf<T>::Info.Name) + " " + std::to_string(id) + " is missing");
    return row;
}

template <class T, class F>
T* FindFirst(const List<Ref<T>>& records, F&& isWanted)
{
    for (const Ref<T>& record : records)
        if (record && isWanted(*record))
            return record;
    return nullptr;
}

template <class T, class F>
T* FindSingle(const List<Ref<T>>& records, F&& isWanted)
{
    T* found = nullptr;
    for (const Ref<T>& record : records)
    {
        if (!record || !isWanted(*record))
            continue;
        if (found)
            throw RuleError("two records where only one can be");
        found = record;
    }
    return found;
}

} // namespace Shared
