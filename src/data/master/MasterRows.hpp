#pragma once
#include "base/Record.hpp"

#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <vector>

namespace Shared
{

// The rows of one design table in one version, as they were delivered. Never changed: a newer version is another
// object, and whoever holds a row keeps its table alive.
class MasterRows
{
public:
    // Nothing when the bytes are not packed rows of this record.
    static std::shared_ptr<const MasterRows> Unpack(
        const RecordInfo& record, std::string_view packed, std::string version);
    static std::shared_ptr<const MasterRows> FromJson(const RecordInfo& record, std::string_view json);

    MasterRows(const RecordInfo& record, std::shared_ptr<void> rows, size_t count, std::string version);

    const RecordInfo& Record() const { return _record; }
    const std::string& Version() const { return _version; }
    size_t Count() const { return _count; }
    const void* At(size_t index) const { return static_cast<const char*>(_rows.get()) + index * _record.Size; }
    int64_t IdAt(size_t index) const;

    // The rows with this id, in table order: positions in Sorted().
    std::pair<size_t, size_t> Range(int64_t id) const;
    size_t Sorted(size_t position) const { return _order.empty() ? position : _order[position]; }

    using Order = std::vector<uint32_t>; // which row comes where
    const Order& ById() const { return _order; } // empty when the rows came in that order
    // By a field that stands at this offset; `sort` is asked once.
    const Order& By(size_t offset, const std::function<void(Order&)>& sort) const;

    std::string Pack() const; // the packed array, compressed

private:
    const RecordInfo& _record;
    std::shared_ptr<void> _rows;
    size_t _count;
    std::string _version;
    Order _order;
    mutable std::mutex _mutex; // for the next
    mutable std::map<size_t, Order> _orders;
};

} // namespace Shared
