#pragma once
#include "data/master/MasterTable.hpp"
#include "data/rules/chara/CalcLvData.hpp"

#include <optional>
#include <utility>
#include <vector>

namespace Shared
{

// How much experience the levels need. The table names some levels only; those between are interpolated, and beyond its
// end the last step repeats.
class LvRecordList
{
public:
    struct Record
    {
        int32_t Lv = 0;
        int64_t TotalPoint = 0; // from level 1 on
    };

    explicit LvRecordList(std::vector<Record> records); // in any order

    bool IsEmpty() const { return _records.empty(); }
    int32_t GetMaxLv() const { return IsEmpty() ? 0 : _records.back().Lv; }
    int64_t GetTotalExp(int32_t level) const;
    int64_t GetNeedExp(int32_t level) const; // from the level before

private:
    int64_t Interpolate(int32_t level) const;

    std::vector<Record> _records;
};

// The table of a set of experience rows.
template <class ExpRecord>
LvRecordList GetExpRecordList(const MasterTable<ExpRecord>& table, int64_t expId)
{
    std::vector<LvRecordList::Record> records;
    if (expId > 0)
        for (const ExpRecord& row : table.Each(expId))
            records.push_back({row.Lv, row.TotalPoint});
    return LvRecordList(std::move(records));
}

namespace CalcLvUtil
{

// Takes in what was requested, level by level up to the cap; the rest is lost. Nothing without a table or a cap.
std::optional<CalcLvData> Run(const LvRecordList& expRecordList, const CalcLvData& curLvData);

} // namespace CalcLvUtil
} // namespace Shared
