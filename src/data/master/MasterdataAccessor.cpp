/*
 * Keeps the current rows of each table in a vector, at the index that the record's Table gives,
 * and hands them out by record or by name. Set replaces them, until Remove marks the place; from
 * then on Set has no effect on that table.
 */
#include "data/master/MasterdataAccessor.hpp"

#include "records/Tables.hpp"

#include <algorithm>
#include <cctype>

namespace Shared
{

MasterdataAccessor::MasterdataAccessor() : _tables(Tables.size()) {}

std::shared_ptr<const MasterRows> MasterdataAccessor::Rows(const RecordInfo& record) const
{
    return _tables[size_t(record.Table)].Rows;
}

std::shared_ptr<const MasterRows> MasterdataAccessor::Rows(std::string_view recordTypeName) const
{
    const RecordInfo* record = FindRecord(recordTypeName);
    return record ? Rows(*record) : nullptr;
}

// The rows must not be null, as their record tells where they belong.
void MasterdataAccessor::Set(std::shared_ptr<const MasterRows> rows)
{
    Place& place = _tables[size_t(rows->Record().Table)];
    if (!place.IsRemoved)
        place.Rows = std::move(rows);
}

void MasterdataAccessor::Remove(const RecordInfo& record) { _tables[size_t(record.Table)] = {nullptr, true}; }

std::vector<std::string> MasterdataAccessor::GetRecordTypeNames() const
{
    std::vector<std::string> names;
    // Places and Tables share their index. A table that isn't loaded is listed too, a removed one
    // isn't.
    for (size_t i = 0; i < _tables.size(); ++i)
        if (!_tables[i].IsRemoved)
            names.emplace_back(Tables[i].Record->Name);
    // The cast matters: std::tolower is undefined for a negative char.
    const auto isBefore = [](char a, char b) { return std::tolower(uint8_t(a)) < std::tolower(uint8_t(b)); };
    std::stable_sort(names.begin(), names.end(), [&](const std::string& a, const std::string& b)
        { return std::lexicographical_compare(a.begin(), a.end(), b.begin(), b.end(), isBefore); });
    return names;
}

const RecordInfo* MasterdataAccessor::FindRecord(std::string_view recordTypeName)
{
    // Built on the first call and kept; the keys only view the records' names.
    static const auto byName = []
    {
        std::map<std::string_view, const RecordInfo*> names;
        for (const TableInfo& table : Tables)
            names.emplace(table.Record->Name, table.Record);
        return names;
    }();
    const auto found = byName.find(recordTypeName);
    return found == byName.end() ? nullptr : found->second;
}

} // namespace Shared
