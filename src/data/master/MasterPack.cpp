/*
 * Keeps tables by name and turns the whole set into bytes, back again, or into JSON. Pack and
 * ToJson go through the registered tables, not the stored ones, so an absent table still gets its
 * entry, as nil or null. Unpack goes by the names it reads and looks each one up.
 */
#include "data/master/MasterPack.hpp"

#include "base/Codec.hpp"
#include "base/PackReader.hpp"
#include "base/PackWriter.hpp"
#include "records/Tables.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

const TableInfo* Find(std::string_view name)
{
    const auto found =
        std::find_if(Tables.begin(), Tables.end(), [&](const TableInfo& table) { return table.Name == name; });
    return found == Tables.end() ? nullptr : &*found;
}

} // namespace

std::shared_ptr<const MasterRows> MasterPack::Get(std::string_view name) const
{
    const auto found = _tables.find(name);
    return found == _tables.end() ? nullptr : found->second;
}

void MasterPack::Set(std::string_view name, std::shared_ptr<const MasterRows> rows)
{
    const TableInfo* table = Find(name);
    if (!table)
        return;
    // Records are compared by address, so the rows must refer to the very record that is
    // registered. Null rows pass and read like an absent table.
    if (rows && &rows->Record() != table->Record)
        throw std::invalid_argument("rows of another table than " + std::string(name));
    _tables[std::string(name)] = std::move(rows);
}

std::string MasterPack::Pack() const
{
    PackWriter to;
    to.MapHead(Tables.size());
    for (const TableInfo& table : Tables)
    {
        to.Text(table.Name);
        // A table with no rows is still written as rows, not as nil; At(0) is avoided, as there is
        // no first row to point to.
        if (const auto rows = Get(table.Name))
            to.Raw(PackRows(rows->Record(), rows->Count() ? rows->At(0) : nullptr, rows->Count()));
        else
            to.Nil();
    }
    return to.Take();
}

MasterPack MasterPack::Unpack(std::string_view bytes)
{
    MasterPack pack;
    PackReader from(bytes);
    for (size_t count = from.MapHead(); count; --count)
    {
        const std::string_view name = from.Text();
        // Left() before and after Skip marks out the value. Of 100 bytes with 60 left before and
        // 25 after, it starts at 40 and is 35 long.
        const std::string_view before = bytes.substr(bytes.size() - from.Left());
        const bool isNil = from.Peek() == 0xc0;
        from.Skip();
        // The value has been skipped by now, so passing over an unknown or nil table leaves the
        // reader at the next name.
        const TableInfo* table = Find(name);
        if (!table || isNil)
            continue;
        size_t rowCount = 0;
        auto rows = UnpackRows(*table->Record, before.substr(0, before.size() - from.Left()), rowCount);
        if (!rows)
            throw PackError("damaged rows of " + std::string(name));
        pack._tables[std::string(name)] = std::make_shared<MasterRows>(*table->Record, std::move(rows), rowCount, "");
    }
    return pack;
}

std::string MasterPack::ToJson() const
{
    std::string json;
    for (const TableInfo& table : Tables)
    {
        const auto rows = Get(table.Name);
        json += json.empty() ? "{\n\"" : ",\n\"";
        json.append(table.Json).append("\": ");
        json += rows ? RowsToJson(rows->Record(), rows->Count() ? rows->At(0) : nullptr, rows->Count()) : "null";
    }
    return json + "\n}";
}

} // namespace Shared
