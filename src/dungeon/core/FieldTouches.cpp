/*
 * Handles what happens when the player touches a switch or a locator, and finds touchable things
 * by their numbers. A switch sets a flag in the gimmick info, which goes on to the exploring data
 * and the doors and is then saved; after that the manual controller learns which number was
 * reached. A touch that comes while the run has callbacks disabled is cancelled on the switch, and
 * the Resume methods pass over the map's objects and the enemies once play goes on.
 */
#include "dungeon/core/FieldTouches.hpp"

#include "audio/AudioManager.hpp"
#include "dungeon/core/FieldLottery.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonDoorObject.hpp"
#include "dungeon/things/DungeonHpObject.hpp"
#include "dungeon/things/DungeonLocatorObject.hpp"
#include "dungeon/things/DungeonStairsObject.hpp"
#include "dungeon/things/DungeonSwitchObject.hpp"
#include "dungeon/things/DungeonTreasureObject.hpp"
#include "hub/quest/PlayingQuest.hpp"

#include <algorithm>

namespace App
{

namespace
{

// The number reported to the player's controller: AutoRunNo if it is 1 or more, otherwise
// SymbolNo. With SymbolNo 7, an AutoRunNo of 0 gives 7 and one of 3 gives 3.
template <class T>
int64_t GetAutoRunNo(const T& object)
{
    return object.AutoRunNo < 1 ? object.SymbolNo : object.AutoRunNo;
}

} // namespace

// ---- switches

void FieldTouches::OnTouchGimmickSwitch(DungeonSwitchObject* object)
{
    if (!object)
        return;
    // Leaves before the switch is set, so a cancelled touch changes no flag and saves nothing.
    if (Dungeon<FieldRun>()->IsDisableCallback())
        return object->TouchCancel();
    object->SetSwitch(true, true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_DoorKey);
    // Has to come before the save: it writes the new bits into the exploring data, and a save made
    // earlier would lack this switch.
    SetSwitchFlag(object->SwitchFlag);
    Hub<PlayingQuest>()->SaveDungeonData();
    const auto ways = Dungeon<FieldWays>();
    // There may be no manual controller at this moment. The switch has taken effect by then; just
    // the report is left out.
    if (auto* hand = ways ? ways->GetPlayerController() : nullptr)
        hand->GetDoorKey(GetAutoRunNo(*object));
}

void FieldTouches::SetSwitchFlag(int64_t switchFlag)
{
    // Flags add up in GimmickInfo, and both the exploring data and the doors get the whole mask,
    // not just the new flag. A door that waits for several switches can thus be judged by one
    // call.
    DungeonGimmickInfo& gimmicks = Dungeon<FieldLottery>()->GimmickInfo;
    gimmicks.AddGimmickSwitch(switchFlag);
    Hub<PlayingQuest>()->SetDungeonExploringGimmickSwitchBit(gimmicks.GimmickSwitchBit);
    if (_dungeonMap)
        for (const auto& door : _dungeonMap->DoorObjectList)
            if (door)
                door->AddFlag(gimmicks.GimmickSwitchBit, true);
}

void FieldTouches::OnTouchGimmickLocator(DungeonLocatorObject* object)
{
    const auto run = Dungeon<FieldRun>();
    // Unlike a switch, a locator touched at a bad moment is dropped without a cancel. Locators of
    // other types are ignored here.
    if (!object || !run || run->IsDisableCallback() || object->Type != DungeonLocatorObject::LocatorType::AutoTarget)
        return;
    const auto ways = Dungeon<FieldWays>();
    if (auto* hand = ways ? ways->GetPlayerController() : nullptr)
        hand->GetAutoTarget(GetAutoRunNo(*object));
}

// ---- back at play: whoever still stands there touches it once more

void FieldTouches::ResumeTreasureTouchCancel()
{
    for (const auto& treasure : GetTreasureObjects())
        if (treasure)
            treasure->ResumeTouchCancel();
}

void FieldTouches::ResumeSwitchTouchCancel()
{
    if (_dungeonMap)
        for (const auto& object : _dungeonMap->SwitchObjectList)
            if (object)
                object->ResumeTouchCancel();
}

void FieldTouches::ResumeStairsTouchCancel()
{
    if (_dungeonMap)
        for (const auto& stairs : _dungeonMap->StairsList)
            if (stairs)
                stairs->ResumeTouchCancel();
}

void FieldTouches::ResumeEnemyEncountCancel()
{
    // The list holds more than foes; GetEnemyActor() gives null for the others, and they are
    // skipped.
    for (const auto& entity : ActorEntityList.Entitys())
        if (auto* enemy = entity->GetEnemyActor())
            enemy->ResumeEncountCancel();
}

// ---- by their numbers

std::vector<Handle<DungeonTreasureObject>> FieldTouches::GetTreasureObjects() const
{
    return _dungeonMap ? _dungeonMap->GetAllTreasureObjects() : std::vector<Handle<DungeonTreasureObject>>();
}

std::vector<Handle<DungeonHpObject>> FieldTouches::GetHpObjects() const
{
    return _dungeonMap ? _dungeonMap->HpItemObjectList : std::vector<Handle<DungeonHpObject>>();
}

namespace
{

template <class T>
T* FindSymbol(const std::vector<Handle<T>>& all, int32_t symbolNo)
{
    // Empty handles are passed over and the first match wins; without one the result is null. The
    // pointer leads to the object itself, not into the list, so it stays good after the callers'
    // temporary vector is gone.
    const auto found =
        std::ranges::find_if(all, [symbolNo](const auto& object) { return object && object->SymbolNo == symbolNo; });
    return found == all.end() ? nullptr : *found;
}

} // namespace

DungeonTreasureObject* FieldTouches::GetTreasureObject(int32_t symbolNo) const
{
    return FindSymbol(GetTreasureObjects(), symbolNo);
}

DungeonHpObject* FieldTouches::GetHpObject(int32_t symbolNo) const { return FindSymbol(GetHpObjects(), symbolNo); }

} // namespace App
