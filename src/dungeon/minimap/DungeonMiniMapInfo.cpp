/*
 * Keeps the data behind the small map: which areas were walked, as bits, and a table of icon
 * entries for each category, keyed by number. The icon setters go through Set, which creates or
 * overwrites the entry under its number, and some then add the fields that their kind needs. No
 * setter removes an entry; what shouldn't be seen stays in its table with Display off. The view
 * reads these tables and makes its icons match them.
 */
#include "dungeon/minimap/DungeonMiniMapInfo.hpp"

#include "dungeon/things/DungeonAreaEvent.hpp"
#include "dungeon/things/DungeonBlockObject.hpp"
#include "dungeon/things/DungeonSwitchObject.hpp"
#include "dungeon/things/DungeonTreasureObject.hpp"

namespace App
{

using IconType = MstDungeonMiniMapIconTypeEnum;

// ---- areas

void DungeonMiniMapInfo::AreaStatusInfo::SetWalked(int32_t areaNo)
{
    // A number without a detail is dropped. One whose detail has no floor objects still gets its
    // bit, but GetCount leaves it out.
    if (Details.contains(areaNo))
        _walkedAreaBits.Set(areaNo, true);
}

DungeonMiniMapInfo::AreaStatusInfo::Count DungeonMiniMapInfo::AreaStatusInfo::GetCount() const
{
    Count count;
    for (const auto& [areaNo, detail] : Details)
    {
        // The bools add up as 0 or 1. With areas 1, 2 and 3, where 3 has no floor and 1 and 3 are
        // walked, All is 2 and Walked is 1, so Walked can't exceed All.
        count.All += detail.IsValid();
        count.Walked += detail.IsValid() && IsWalked(areaNo);
    }
    return count;
}

FixedValueInt64 DungeonMiniMapInfo::AreaStatusInfo::GetWalkedRate() const
{
    const Count count = GetCount();
    // Both counts are converted before the division, so that the fraction survives: 1 of 2 gives a
    // half, not 0.
    return FixedValueInt64(count.Walked) / FixedValueInt64(count.All);
}

// ---- icons

namespace
{

IconType TypeOf(MstDungeonEnemyMapIconEnum kind)
{
    switch (kind)
    {
    case MstDungeonEnemyMapIconEnum::BA: return IconType::EnemyBA;
    case MstDungeonEnemyMapIconEnum::Boss: return IconType::EnemyBoss;
    case MstDungeonEnemyMapIconEnum::Normal: return IconType::EnemyNormal;
    case MstDungeonEnemyMapIconEnum::Rare: return IconType::EnemyRare;
    // SetEnemy takes None as a sign to make no entry.
    default: return IconType::None;
    }
}

IconType TypeOf(const DungeonDoorObject& door)
{
    // The keys are tested first, so a timed door that needs two keys becomes Door2Keys and is
    // sized like a plain door in SetDoor.
    return door.GetNeedKeys() > 1 ? IconType::Door2Keys : door.IsTime() ? IconType::TimeDoor : IconType::Door;
}

DungeonMiniMapInfo::MapIconInfo::IconStatus& Set(
    DungeonMiniMapInfo::MapIconInfo::Icons& icons, int32_t number, IconType type, bool isShown, Vector3 position)
{
    // Makes the entry on the first call and reuses it afterwards, so fields that aren't set again
    // keep their earlier value.
    auto& icon = icons[number];
    icon.IconType = type;
    icon.Display = isShown;
    icon.Position = position;
    return icon;
}

} // namespace

void DungeonMiniMapInfo::MapIconInfo::SetPlayerOwn(const Transform& player)
{
    Set(PlayerSelfs, PlayerFixSymbolNo, IconType::PlayerSelf, true, player.Position()).Angle =
        player.Rotation().ToEuler();
}

void DungeonMiniMapInfo::MapIconInfo::SetPlayerDest(std::optional<Vector3> destination)
{
    // Without a destination the entry stays but is hidden, so the view keeps its icon for the next
    // one.
    Set(PlayerDests, PlayerFixSymbolNo, IconType::PlayerDest, destination.has_value(), destination.value_or(Vector3()));
}

void DungeonMiniMapInfo::MapIconInfo::SetEnemy(
    int32_t symbolNo, MstDungeonEnemyMapIconEnum kind, Vector3 position, bool isShown)
{
    // For a kind without an icon, an entry already under this number is left as it was.
    if (const IconType type = TypeOf(kind); type != IconType::None)
        Set(Enemys, symbolNo, type, isShown, position);
}

void DungeonMiniMapInfo::MapIconInfo::SetDummyEnemy(int32_t symbolNo, Vector3 position)
{
    Set(DummyEnemys, symbolNo, IconType::EnemyBA, true, position);
}

void DungeonMiniMapInfo::MapIconInfo::SetTreasure(const DungeonTreasureObject& treasure, bool isWalked)
{
    const bool isShown = isWalked && treasure.GetSceneObject()->IsActiveInTree() && !treasure.IsOpenTreasure;
    Set(Treasures, treasure.SymbolNo, IconType::Treasure, isShown, treasure.GetCenter()).ContainerName =
        treasure.SpriteContainerName;
}

void DungeonMiniMapInfo::MapIconInfo::SetRockfall(const DungeonBlockObject& block, bool isWalked)
{
    Set(Blocks, block.SymbolNo, IconType::Rockfall, isWalked && !block.IsOpen(), block.GetCenter());
}

void DungeonMiniMapInfo::MapIconInfo::SetDoor(const DungeonDoorObject& door, bool isWalked)
{
    // A door stays on the map after it opens, unlike a rockfall or a switch that is on.
    auto& icon = Set(Doors, door.SymbolNo, TypeOf(door), isWalked, door.GetCenter());
    icon.Color = door.GetColor();
    icon.Angle = door.GetTransform()->Rotation().ToEuler();
    // The open state becomes 0 or 1 and picks the icon's state. Other doors carry their size
    // instead, with the depth Z moved to Y, because the map is flat.
    if (icon.IconType == IconType::TimeDoor)
        icon.IndexNo = door.IsOpen();
    else
        icon.Scale = {door.GetPassBounds().X, door.GetPassBounds().Z, 1};
}

void DungeonMiniMapInfo::MapIconInfo::SetGimmickSwitch(const DungeonSwitchObject& object, bool isWalked)
{
    Set(GimmickSwitchs, object.SymbolNo, IconType::GimmickSwitch, isWalked && !object.IsSwitchOn(), object.GetCenter())
        .Color = object.GetColor();
}

void DungeonMiniMapInfo::MapIconInfo::SetAreaEvent(
    int32_t place, const DungeonAreaEvent& area, IconType type, bool isWalked)
{
    // The key is the caller's place, not a symbol number, and the position is that of the event's
    // symbol node.
    Set(AreaEvents, place, type, isWalked && area.GetSceneObject()->IsActiveInTree(),
        area.EventSymbolNode()->GetTransform()->Position())
        .IndexNo = area.RescueeIndexNo;
}

void DungeonMiniMapInfo::MapIconInfo::SetEscapeLine(Vector3 position, float width)
{
    Set(EscapeLines, PlayerFixSymbolNo, IconType::EscapeLine, true, position).ImageWidth = width;
}

void DungeonMiniMapInfo::MapIconInfo::SetEscapeNextLine(Vector3 position, float width)
{
    Set(EscapeNextLines, PlayerFixSymbolNo, IconType::EscapeLineNext, true, position).ImageWidth = width;
}

} // namespace App
