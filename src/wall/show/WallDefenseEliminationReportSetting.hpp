#pragma once
#include "hub/event/WallDefenses.hpp"
#include "records/master/item.hpp"
#include "records/master/mission.hpp"

namespace App
{

// How far the storm was driven back when the player last looked, and now; with the points on the way.
struct WallDefenseEliminationReportSetting
{
    struct PointParam
    {
        int64_t Level = 0; // that was driven off to come there
        int64_t ItemId = 0; // and what it brings
        MstItemTypeEnum ItemType{};
        Ref<const MstWdEnemyRecord> EnemyRecord; // who waits there
    };
    using Points = List<PointParam>;

    static constexpr size_t MaxPoints = 10;

    int64_t BeforeLevel = 0, CurrentLevel = 0; // not beyond the last point
    int BeforeIndex = -1, CurrentIndex = -1; // of the last point reached
    int64_t MaxLevel = 0; // 0: there is nothing to report
    Points PointParams; // by rising levels

    static WallDefenseEliminationReportSetting Of(int64_t wdId, int64_t beforeLevel, int64_t currentLevel);
    static Points CreatePointParams(int64_t wdId); // ends at the first foe that brings nothing

    int64_t GetLevel(int index) const { return index < 0 ? 0 : PointParams[size_t(index)].Level; }
    bool IsPoint(int index) const { return 0 <= index && size_t(index) < PointParams.size(); }
};

} // namespace App
