#pragma once
#include "base/Ref.hpp"
#include "base/Text.hpp"
#include "data/master/MasterRows.hpp"

#include <algorithm>
#include <functional>
#include <iterator>
#include <type_traits>

namespace Shared
{

using NotFoundCallback = std::function<void(const RecordInfo& record, int64_t id)>;

// Rows that share an id or the value of a field, in table order.
template <class T>
class MasterRowSet
{
public:
    class Iterator
    {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = T;
        using difference_type = std::ptrdiff_t;
        using pointer = const T*;
        using reference = const T&;

        Iterator(const MasterRows* rows, const MasterRows::Order* order, size_t position)
            : _rows(rows),
              _order(order),
              _position(position)
        {
        }
        const T& operator*() const
        {
            return *static_cast<const T*>(_rows->At(_order->empty() ? _position : (*_order)[_position]));
        }
        Iterator& operator++()
        {
            ++_position;
            return *this;
        }
        bool operator==(const Iterator& other) const { return _position == other._position; }

    private:
        const MasterRows* _rows;
        const MasterRows::Order* _order;
        size_t _position;
    };

    MasterRowSet() = default;
    MasterRowSet(std::shared_ptr<const MasterRows> rows, const MasterRows::Order& order, size_t first, size_t last)
        : _rows(std::move(rows)),
          _order(&order),
          _first(first),
          _last(last)
    {
    }

    Iterator begin() const { return {_rows.get(), _order, _first}; }
    Iterator end() const { return {_rows.get(), _order, _last}; }
    bool IsEmpty() const { return _first == _last; }

private:
    std::shared_ptr<const MasterRows> _rows;
    const MasterRows::Order* _order = nullptr;
    size_t _first = 0, _last = 0;
};

// One version of a design table, as the accessor gives it; empty while the table was never loaded.
//   for (const MstQuestRecord& quest : master.Get<MstQuestRecord>()) ...
template <class T>
class MasterTable
{
public:
    using Row = Ref<const T>;

    MasterTable() = default;
    MasterTable(std::shared_ptr<const MasterRows> rows, const NotFoundCallback* onMissing)
        : _rows(std::move(rows)),
          _onMissing(onMissing)
    {
    }

    bool IsLoaded() const { return _rows != nullptr; }
    size_t Count() const { return _rows ? _rows->Count() : 0; }
    std::string_view Version() const { return _rows ? std::string_view(_rows->Version()) : ""; }

    const T* begin() const { return _rows ? static_cast<const T*>(_rows->At(0)) : nullptr; }
    const T* end() const { return begin() + Count(); }
    Row At(size_t index) const { return Row(std::shared_ptr<const T>(_rows, begin() + index)); }
    Row Of(const T& row) const { return Row(std::shared_ptr<const T>(_rows, &row)); } // of a row met in a loop

    // The first row with this id; a miss is reported, a table that was never loaded is none.
    Row Get(int64_t id) const
    {
        if (!_rows)
            return nullptr;
        const auto [first, last] = _rows->Range(id);
        if (first != last)
            return At(_rows->Sorted(first));
        Report(id);
        return nullptr;
    }

    // The rows that share this id, in table order. Absent while the table was never loaded, empty on a miss.
    List<Row> GetSet(int64_t id) const
    {
        if (!_rows)
            return {};
        const auto [first, last] = _rows->Range(id);
        if (first == last)
        {
            Report(id);
            return List<Row>::Empty();
        }
        List<Row> rows;
        rows.reserve(last - first);
        for (size_t i = first; i < last; ++i)
            rows.push_back(At(_rows->Sorted(i)));
        return rows;
    }

    // The same rows, to be looked at in a loop: for (const T& row : table.Each(id)) …
    MasterRowSet<T> Each(int64_t id) const
    {
        if (!_rows)
            return {};
        const auto [first, last] = _rows->Range(id);
        if (first == last)
            Report(id);
        return {_rows, _rows->ById(), first, last};
    }

    // The same for a field that isn't the id: master.Get<MstQuestSetRecord>().Each(&MstQuestSetRecord::QuestId, quest)
    template <class Value>
    MasterRowSet<T> Each(Value T::* field, std::type_identity_t<Value> value) const
    {
        if (Count() == 0)
            return {};
        const T* const rows = begin();
        const auto valueOf = [&](uint32_t index) { return rows[index].*field; };
        const auto offset = reinterpret_cast<const char*>(&(rows->*field)) - reinterpret_cast<const char*>(rows);
        const auto& order = _rows->By(
            size_t(offset), [&](MasterRows::Order& unsorted) { std::ranges::stable_sort(unsorted, {}, valueOf); });
        const auto found = std::ranges::equal_range(order, value, {}, valueOf);
        return {_rows, order, size_t(found.begin() - order.begin()), size_t(found.end() - order.begin())};
    }

    // The first row, in table order, for which the condition holds.
    template <class F>
    Row Find(F&& isWanted) const
    {
        for (const T& row : *this)
            if (isWanted(row))
                return Of(row);
        return nullptr;
    }
    template <class F>
    List<Row> FindAll(F&& isWanted) const
    {
        List<Row> found = List<Row>::Empty();
        for (const T& row : *this)
            if (isWanted(row))
                found.push_back(Of(row));
        return found;
    }

private:
    void Report(int64_t id) const
    {
        if (_onMissing && *_onMissing)
            (*_onMissing)(_rows->Record(), id);
    }

    std::shared_ptr<const MasterRows> _rows;
    const NotFoundCallback* _onMissing = nullptr;
};

} // namespace Shared
