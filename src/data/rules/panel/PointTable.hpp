#pragma once
#include "data/master/MasterTable.hpp"
#include "records/master/ability_panel.hpp"

#include <map>
#include <vector>

namespace Shared
{

// What the levels of ability panels cost. Each panel follows one of a few curves.
class PointTable
{
public:
    explicit PointTable(const MasterTable<MstAbilityPanelPointRecord>& table);

    // The rows of a curve by their level; empty for none.
    const List<Ref<const MstAbilityPanelPointRecord>>& GetPointRecords(int64_t pointId) const;
    // Points between two levels, up or down; -1 for a curve or a level that doesn't exist.
    int64_t GetDiffNeedPoint(int64_t pointId, int32_t curLv, int32_t checkLv) const;

private:
    std::map<int64_t, List<Ref<const MstAbilityPanelPointRecord>>> _curves;
};

// The level that the points spent have reached. Levels up to the first one are free.
int32_t GetLevel(
    const List<Ref<const MstAbilityPanelPointRecord>>& ascendingPointRecords, int64_t usedPoint, int32_t initLv);
int32_t GetPanelLevel(const MstAbilityPanelSetRecord& panel,
    const List<Ref<const MstAbilityPanelPointRecord>>& ascendingPointRecords, int64_t usedPoint);

} // namespace Shared
