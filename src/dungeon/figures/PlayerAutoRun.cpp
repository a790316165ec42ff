/*
 * Keeps the list of places an automatic run heads for and picks the next one. SetGoalPath fills it
 * from the map's objects in running order with the exit last, SetAutoToGoal chooses an entry and
 * starts the move, and the Get methods with a number strike out what has been reached. Removing an
 * entry only asks for a retry; it does not choose a new target itself. Pointers handed out by the
 * search methods point into the list and hold only until it changes.
 */
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonAreaEvent.hpp"
#include "dungeon/things/DungeonLocatorObject.hpp"
#include "dungeon/things/DungeonSwitchObject.hpp"
#include "dungeon/things/DungeonTreasureObject.hpp"

#include <algorithm>

namespace App
{

namespace
{

using PathData = DungeonPlayerCtrlManual::GoalAndKeyPathData;
using PathType = DungeonPlayerCtrlManual::PathType;

// Exit runs go by one flag, every other type by the other, so the same object can be a stop for
// one kind of run and be passed over by the other.
bool IsStop(const PathData& path, AutoMoveType type)
{
    return type == AutoMoveType::Exit ? path.IsAutoTarget : path.IsSearchTarget;
}

template <class T>
PathData PathOf(const T& object, PathType type, bool fallsBackToSymbol)
{
    // With the fallback, AutoRunNo 0 and SymbolNo 12 give 12, while AutoRunNo 3 gives 3. The
    // choice is made at run time, so T needs a SymbolNo even where the fallback is off.
    const int64_t number = fallsBackToSymbol && object.AutoRunNo < 1 ? object.SymbolNo : object.AutoRunNo;
    return {object.GetCenter(), number, type, object.IsAutoTarget, object.IsSearchTarget};
}

bool IsAutoTarget(const DungeonLocatorObject* locator)
{
    return locator && locator->IsActiveAndEnabled() && locator->Type == DungeonLocatorObject::LocatorType::AutoTarget;
}

} // namespace

void DungeonPlayerCtrlManual::SetGoalPath()
{
    const auto ways = Dungeon<FieldWays>();
    if (!ways)
        return;
    _goalPathDatas.clear();
    const auto add = [this](const auto& object, PathType type, bool fallsBackToSymbol = false)
    {
        // Locators go in even with neither flag set; they are then no stops, but GetAutoTarget
        // still finds them.
        if (object->IsAutoTarget || object->IsSearchTarget || type == PathType::Locator)
            _goalPathDatas.push_back(PathOf(*object, type, fallsBackToSymbol));
    };
    if (const DungeonMap* map = ways->GetDungeonMap())
    {
        for (const auto& object : map->SwitchObjectList)
            if (object && !object->IsSwitchOn())
                add(object, PathType::Key, true);
        for (const auto& treasure : map->GetAllTreasureObjects())
            if (treasure && treasure->IsRemain())
                add(treasure, PathType::Treasure);
        for (const auto& area : map->AreaEventList)
            if (area && area->IsActiveAndEnabled())
                add(area, PathType::EventArea);
        for (const auto& locator : map->LocatorObjectList)
            if (IsAutoTarget(locator))
                add(locator, PathType::Locator, true);
    }
    // Equal numbers keep the order they were added in: key 2, treasure 1 and locator 2 become
    // treasure 1, key 2, locator 2. The exit is added after sorting, because its -1 would put it
    // first. Both its flags are set, so it ends either kind of run.
    std::ranges::stable_sort(_goalPathDatas, {}, &PathData::AutoRunNo);
    _goalPathDatas.push_back({ways->GetExitPos(), -1, PathType::Goal, true, true});
}

// ---- where next

const PathData* DungeonPlayerCtrlManual::GetGoalData() const
{
    const auto found = std::ranges::find(_goalPathDatas, PathType::Goal, &PathData::Type);
    return found == _goalPathDatas.end() ? nullptr : &*found;
}

const PathData* DungeonPlayerCtrlManual::GetReachablePathData() const
{
    // Takes the first reachable stop in running order, not the nearest, and calculates no further
    // paths once it has one.
    const auto found = std::ranges::find_if(_goalPathDatas,
        [this](const PathData& path) { return path.IsSearchTarget && _actor->CalculatePath(path.Position); });
    return found == _goalPathDatas.end() ? nullptr : &*found;
}

const PathData* DungeonPlayerCtrlManual::GetNearestPathData(AutoMoveType autoMoveType) const
{
    const PathData* nearest = nullptr;
    float least = 1e8f;
    for (const PathData& path : _goalPathDatas)
    {
        // Measures the way to be walked, not the straight line. Paths are calculated for stops
        // only, and of two equal ways the earlier entry wins.
        const auto way = IsStop(path, autoMoveType) ? _actor->CalculatePath(path.Position) : std::nullopt;
        if (!way || way->Length() >= least)
            continue;
        least = way->Length();
        nearest = &path;
    }
    return nearest;
}

void DungeonPlayerCtrlManual::SetAutoToGoal(bool isDash, AutoMoveType autoMoveType)
{
    if (_goalPathDatas.empty() || !_actor)
        return;
    _autoRevertCount = 0;
    _autoMoveType = autoMoveType;
    _moveType = MoveType::AutoToGoal;
    _reserveAutoToGoal = true;
    _autoMoveDash = isDash;

    const auto ways = Dungeon<FieldWays>();
    const DungeonMap* map = ways ? ways->GetDungeonMap() : nullptr;
    const PathData* target = nullptr;
    // Only an escape dungeon tests whether a stop can be reached. Elsewhere the first stop in
    // running order is taken as it is.
    if (map && map->IsDungeonEscape())
    {
        target = autoMoveType == AutoMoveType::Search ? GetReachablePathData() : GetNearestPathData(autoMoveType);
        // This erases from the list, which is harmless to target only because it is null here.
        if (!target)
            ClearAutoTarget();
    }
    else
    {
        const auto found =
            std::ranges::find_if(_goalPathDatas, [=](const PathData& path) { return IsStop(path, autoMoveType); });
        target = found == _goalPathDatas.end() ? nullptr : &*found;
    }
    // In an escape dungeon the exit may have had no path either; the figure is still sent towards
    // it.
    if (!target)
        target = GetGoalData();
    if (target)
        Move(target->Position, {.IsDash = isDash});
}

// ---- what has been reached

void DungeonPlayerCtrlManual::RetryAutoToGoal()
{
    if (IsAutoToGoal())
        _calcRetryCount = 1;
}

// The number must be the one PathOf stored: a switch with AutoRunNo 0 and SymbolNo 7 is found by
// 7, not by 0. One entry goes at most, and the retry is asked for even if none matched.
void DungeonPlayerCtrlManual::RemovePath(PathType type, int64_t autoRunNo)
{
    const auto found = std::ranges::find_if(
        _goalPathDatas, [=](const PathData& path) { return path.Type == type && path.AutoRunNo == autoRunNo; });
    if (found != _goalPathDatas.end())
        _goalPathDatas.erase(found);
    RetryAutoToGoal();
}

void DungeonPlayerCtrlManual::GetDoorKey(int64_t autoRunNo) { RemovePath(PathType::Key, autoRunNo); }
void DungeonPlayerCtrlManual::GetTreasure(int64_t autoRunNo) { RemovePath(PathType::Treasure, autoRunNo); }
void DungeonPlayerCtrlManual::GetAreaEvent(int64_t autoRunNo) { RemovePath(PathType::EventArea, autoRunNo); }

void DungeonPlayerCtrlManual::GetAutoTarget(int64_t autoRunNo)
{
    const auto ways = Dungeon<FieldWays>();
    const DungeonMap* map = ways ? ways->GetDungeonMap() : nullptr;
    // Reaching a locator also counts those before it as passed: of 2, 5 and 9, reaching 5 drops 2
    // and 5. Keys and treasures with lower numbers stay.
    const auto isPassed = [=](const PathData& path)
    { return path.Type == PathType::Locator && path.AutoRunNo <= autoRunNo; };
    // Hiding comes before erasing, as the entries supply the numbers to look for.
    for (const PathData& path : _goalPathDatas)
        if (isPassed(path) && map)
            for (const auto& locator : map->LocatorObjectList)
                if (IsAutoTarget(locator) && locator->AutoRunNo == path.AutoRunNo)
                    locator->SetDisplay(false);
    std::erase_if(_goalPathDatas, isPassed);
    RetryAutoToGoal();
}

void DungeonPlayerCtrlManual::ClearAutoTarget()
{
    std::erase_if(_goalPathDatas, [](const PathData& path) { return path.Type == PathType::Locator; });
    RetryAutoToGoal();
}

} // namespace App
