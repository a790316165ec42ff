/*
 * Holds a table's rows as one block of memory, read through its record, and finds them by id. The
 * constructor builds _order only when the rows aren't sorted by id already, and Range searches
 * through Sorted, which hides the difference. Orders by other fields are made in By when first
 * asked for, and kept.
 */
#include "data/master/MasterRows.hpp"

#include "base/Codec.hpp"

#include <algorithm>
#include <numeric>

namespace Shared
{

MasterRows::MasterRows(const RecordInfo& record, std::shared_ptr<void> rows, size_t count, std::string version)
    : _record(record),
      _rows(std::move(rows)),
      _count(count),
      _version(std::move(version))
{
    bool isSorted = true;
    // Equal neighbours count as sorted: ids 1, 2, 2, 5 need no order, while 3, 1, 2 gets the order
    // 1, 2, 0.
    for (size_t i = 1; i < _count && isSorted; ++i)
        isSorted = IdAt(i - 1) <= IdAt(i);
    if (isSorted)
        return;
    _order.resize(_count);
    std::iota(_order.begin(), _order.end(), 0);
    // Stable, so that rows with the same id stay in table order.
    std::stable_sort(_order.begin(), _order.end(), [this](uint32_t a, uint32_t b) { return IdAt(a) < IdAt(b); });
}

int64_t MasterRows::IdAt(size_t index) const
{
    return *static_cast<const int64_t*>(_record.Fields[0].In(At(index))); // the id comes first in every table
}

std::pair<size_t, size_t> MasterRows::Range(int64_t id) const
{
    size_t low = 0, high = _count;
    while (low < high)
    {
        const size_t middle = low + (high - low) / 2;
        if (IdAt(Sorted(middle)) < id)
            low = middle + 1;
        else
            high = middle;
    }
    // Both bounds now stand at the first id that isn't smaller. For ids 1, 2, 2, 5, looking for 2
    // gives {1, 3}, and 3 gives the empty {3, 3}.
    while (high < _count && IdAt(Sorted(high)) == id)
        ++high;
    return {low, high};
}

const MasterRows::Order& MasterRows::By(size_t offset, const std::function<void(Order&)>& sort) const
{
    // Held while sorting too, so `sort` must not call By on this table. The reference outlives the
    // lock because a map's entries stay in place when others are added.
    const std::lock_guard lock(_mutex);
    const auto [order, isNew] = _orders.try_emplace(offset, _count);
    if (isNew)
    {
        std::iota(order->second.begin(), order->second.end(), 0);
        sort(order->second);
    }
    return order->second;
}

std::shared_ptr<const MasterRows> MasterRows::Unpack(
    const RecordInfo& record, std::string_view packed, std::string version)
{
    const std::optional<std::string> plain = Expand(packed);
    size_t count = 0;
    std::shared_ptr<void> rows = plain ? UnpackRows(record, *plain, count) : nullptr;
    return rows ? std::make_shared<MasterRows>(record, std::move(rows), count, std::move(version)) : nullptr;
}

std::shared_ptr<const MasterRows> MasterRows::FromJson(const RecordInfo& record, std::string_view json)
{
    size_t count = 0;
    std::shared_ptr<void> rows = RowsFromJson(record, json, count);
    return rows ? std::make_shared<MasterRows>(record, std::move(rows), count, "") : nullptr;
}

std::string MasterRows::Pack() const { return Compress(PackRows(_record, _rows.get(), _count)); }

} // namespace Shared
