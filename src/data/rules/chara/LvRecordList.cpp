/*
 * Answers how much experience a level needs from a sparse table, and spends experience on levels.
 * GetNeedExp takes differences of totals, and CalcLvUtil::Run uses it to price each next level.
 */
#include "data/rules/chara/LvRecordList.hpp"

#include "data/rules/common/MstRecordExtensions.hpp"

namespace Shared
{

LvRecordList::LvRecordList(std::vector<Record> records) : _records(std::move(records))
{
    // Interpolate relies on rising levels; of rows with equal levels, the first given counts.
    std::stable_sort(_records.begin(), _records.end(), [](const Record& a, const Record& b) { return a.Lv < b.Lv; });
}

int64_t LvRecordList::Interpolate(int32_t level) const
{
    const auto upper =
        std::find_if(_records.begin(), _records.end(), [&](const Record& row) { return row.Lv >= level; });
    if (upper == _records.end())
        return 0;
    if (upper->Lv == level)
        return upper->TotalPoint;
    if (upper == _records.begin())
        return 0;
    const Record& under = *(upper - 1);
    return CalcLinerValue(under.TotalPoint, upper->TotalPoint, upper->Lv - under.Lv, level - under.Lv);
}

int64_t LvRecordList::GetTotalExp(int32_t level) const
{
    if (level < 2)
        return 0;
    const int32_t maxLv = GetMaxLv();
    if (level <= maxLv)
        return Interpolate(level);
    // With totals of 0 at level 1 and 900 at level 10, the last step is 100, so level 12 needs 900
    // + 100 * 2 = 1100.
    return Interpolate(maxLv) + GetNeedExp(level) * (level - maxLv);
}

int64_t LvRecordList::GetNeedExp(int32_t level) const
{
    const int32_t maxLv = GetMaxLv();
    if (level > maxLv)
        return Interpolate(maxLv) - Interpolate(maxLv - 1);
    return GetTotalExp(level) - GetTotalExp(level - 1);
}

std::optional<CalcLvData> CalcLvUtil::Run(const LvRecordList& expRecordList, const CalcLvData& curLvData)
{
    if (expRecordList.IsEmpty() || curLvData.MaxLv < 1)
        return std::nullopt;
    CalcLvData data = curLvData;
    data.RealAddExp = 0;
    if (data.IsLvMax())
        return data;

    int64_t left = data.RequestAddExp + data.DispExp;
    int64_t taken = 0;
    while (left >= data.NextExp)
    {
        left -= data.NextExp;
        taken += data.NextExp;
        ++data.Lv;
        // Set before the cap test, so even at the cap it holds the step beyond.
        data.NextExp = expRecordList.GetNeedExp(data.Lv + 1);
        if (data.IsLvMax())
        {
            left = 0;
            break;
        }
    }
    data.DispExp = left;
    taken += left;
    // The experience already held went into the sum and comes off again: 30 held and 250 requested
    // make 280 taken, 250 real.
    data.RealAddExp = taken < curLvData.DispExp ? taken : taken - curLvData.DispExp;
    return data;
}

} // namespace Shared
