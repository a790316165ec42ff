/*
 * Groups the rows by Id into one curve each and sorts it by level in the constructor, so that
 * later sums can walk it from its start. A difference in points comes from two such sums. GetLevel
 * works on a list from the caller, which must be ascending too.
 */
#include "data/rules/panel/PointTable.hpp"
#include "data/rules/common/Sorted.hpp"

#include <cstdlib>

namespace Shared
{

namespace
{

// From level 0; below 0 for a level that the curve doesn't have.
int64_t TotalNeedPoint(const List<Ref<const MstAbilityPanelPointRecord>>& curve, int32_t lv)
{
    // With needs of 10 and 20 for levels 1 and 2, level 2 gives 30.
    int64_t total = 0;
    for (const auto& row : curve)
    {
        total += row->NeedPoint;
        if (row->Lv == lv)
            return total;
    }
    return lv == 0 ? 0 : -1;
}

} // namespace

PointTable::PointTable(const MasterTable<MstAbilityPanelPointRecord>& table)
{
    for (const MstAbilityPanelPointRecord& row : table)
        if (row.Id > 0)
            _curves[row.Id].push_back(table.Of(row));
    for (auto& [id, curve] : _curves)
        curve = Sorted(std::move(curve), &MstAbilityPanelPointRecord::Lv);
}

const List<Ref<const MstAbilityPanelPointRecord>>& PointTable::GetPointRecords(int64_t pointId) const
{
    // Static, so that the reference returned for an unknown curve stays valid.
    static const auto None = List<Ref<const MstAbilityPanelPointRecord>>::Empty();
    const auto curve = _curves.find(pointId);
    return curve == _curves.end() ? None : curve->second;
}

int64_t PointTable::GetDiffNeedPoint(int64_t pointId, int32_t curLv, int32_t checkLv) const
{
    const auto& curve = GetPointRecords(pointId);
    if (curve.empty())
        return -1;
    const int64_t cur = TotalNeedPoint(curve, curLv), check = TotalNeedPoint(curve, checkLv);
    return cur < 0 || check < 0 ? -1 : std::abs(check - cur);
}

int32_t GetLevel(
    const List<Ref<const MstAbilityPanelPointRecord>>& ascendingPointRecords, int64_t usedPoint, int32_t initLv)
{
    int32_t level = 0;
    int64_t sum = 0;
    for (const auto& row : ascendingPointRecords)
    {
        // Levels up to initLv skip the sum. With initLv 1, needs of 10 and 20 for levels 2 and 3
        // and 25 points, the sum stops at 30 and the level is 2.
        if (row->Lv > initLv && (sum += row->NeedPoint) > usedPoint)
            break;
        level = row->Lv;
    }
    return level;
}

int32_t GetPanelLevel(const MstAbilityPanelSetRecord& panel,
    const List<Ref<const MstAbilityPanelPointRecord>>& ascendingPointRecords, int64_t usedPoint)
{
    return GetLevel(ascendingPointRecords, usedPoint, panel.InitLv);
}

} // namespace Shared
