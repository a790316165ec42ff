/*
 * Answers what lies in a cell and converts between world positions and cells. IndexCells must run
 * first: it turns the scene's records into maps and a sorted list, which the lookups then read
 * without changing them. Cells count south along Y while world Z falls that way, hence the minus
 * signs in the conversions.
 */
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonGameObjectCtrl.hpp"

#include <algorithm>

namespace App
{

void DungeonMap::IndexCells()
{
    // GetMapPosition divides by this size, so zero or less must not remain.
    if (_dungeonGridSize <= 0)
        _dungeonGridSize = DefaultGridSize;
    // try_emplace keeps the first record when a cell is listed twice; the attributes below do the
    // same.
    for (const auto& [x, y, area] : _walkableAreaCell)
        _areaByCell.try_emplace({x, y}, area);
    for (const auto& [x, y, effect] : _cellAttributeList)
        _attributeByCell.try_emplace({x, y}, effect);
    for (const auto& [x, y] : _enemyBlockAreaList)
        _enemyBlocks.push_back({x, y});
    // IsEnemyBlock uses a binary search, which needs this order: by X, then by Y.
    std::ranges::sort(_enemyBlocks);
    for (const auto& [area, guids] : _walkableAreaObjectData)
    {
        // The entry arises even if none of the GUIDs is found, so such an area has an empty list
        // rather than none.
        auto& objects = _objectsByArea[area];
        for (const std::string& guid : guids)
            if (const auto* named = GetDungeonObject(guid))
                if (const auto isIt = [named](const auto& object) { return object == named->GetSceneObject(); };
                    std::ranges::none_of(objects, isIt))
                    objects.push_back(named->GetSceneObject());
    }
}

Vector2 DungeonMap::GetMapPosition(Vector3 worldPos) const
{
    // With no offset and a size of 3, the point X 7.5, Z -4 becomes about (2.5, 1.33), and
    // GetMapGridPosition cuts that to cell (2, 1).
    const Vector3 away = worldPos - _dungeonModelOffset;
    const float cells = 1 / _dungeonGridSize;
    return {away.X * cells, -(away.Z * cells)};
}

DungeonMap::Cell DungeonMap::GetMapGridPosition(Vector3 worldPos) const
{
    const Vector2 place = GetMapPosition(worldPos);
    return {int32_t(place.X), int32_t(place.Y)};
}

Vector3 DungeonMap::GetCanvasToWorldPos(Vector2 canvasPos) const
{
    // The height is 0 and the model's offset is not added: (2.5, 2) at size 3 gives X 7.5, Z -6.
    return {canvasPos.X * _dungeonGridSize, 0, -(canvasPos.Y * _dungeonGridSize)};
}

Vector3 DungeonMap::GetGridCenter(Vector3 leftTopPos) const
{
    // Half a cell east and south of the corner: X 6, Z -3 becomes X 7.5, Z -4.5 at size 3.
    return leftTopPos + Vector3(_dungeonGridSize / 2, 0, -_dungeonGridSize / 2);
}

Vector3 DungeonMap::GetGridCenter(const Transform& transform) const
{
    // The half step turns with the object, so the centre is right for a rotated one as well.
    return transform.Position() + transform.Rotation() * Vector3(_dungeonGridSize / 2, 0, -_dungeonGridSize / 2);
}

int32_t DungeonMap::GetPositionToAreaNo(Cell cell) const
{
    const auto found = _areaByCell.find(cell);
    return found == _areaByCell.end() ? 0 : found->second;
}

MstDungeonAreaEffectEnum DungeonMap::GetPositionToCellAttribute(Cell cell) const
{
    const auto found = _attributeByCell.find(cell);
    return found == _attributeByCell.end() ? MstDungeonAreaEffectEnum::None : found->second;
}

const std::vector<Handle<SceneObject>>* DungeonMap::GetAreaGameObjectList(int32_t area) const
{
    const auto found = _objectsByArea.find(area);
    return found == _objectsByArea.end() ? nullptr : &found->second;
}

DungeonDefine::DungeonStratumEnum DungeonMap::GetGridStratum(Cell cell) const
{
    // Cells lie row by row: in a map 64 wide, cell (3, 2) is entry 131. Outside the map the index
    // would hit another row or leave the list.
    const bool isInside = cell.X >= 0 && cell.Y >= 0 && cell.X < _dungeonMapSize.X && cell.Y < _dungeonMapSize.Y;
    return isInside && !_stratumData.empty() ? _stratumData[size_t(cell.X) + size_t(cell.Y) * size_t(_dungeonMapSize.X)]
                                             : DungeonDefine::DungeonStratumEnum::F1;
}

bool DungeonMap::IsEnemyBlock(Cell cell) const { return std::ranges::binary_search(_enemyBlocks, cell); }

} // namespace App
