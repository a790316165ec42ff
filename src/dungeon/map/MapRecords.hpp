#pragma once
#include "engine/SceneFields.hpp"
#include "records/master/dungeon.hpp"

// What a map tells of its cells. x grows to the east, y to the south; both count from the map's corner.
namespace App::MapRecords
{

struct Cell
{
    int32_t X = 0, Y = 0;
    auto operator<=>(const Cell&) const = default;
    void Bind(SceneFields& fields) { fields.Bind(NAMED(X, Y)); }
};

struct EnemyBlockArea // no foe goes there
{
    int32_t x = 0, y = 0;
    void Bind(SceneFields& fields) { fields.Bind(NAMED(x, y)); }
};

struct WalkableAreaCell
{
    int32_t x = 0, y = 0, area = 0;
    void Bind(SceneFields& fields) { fields.Bind(NAMED(x, y, area)); }
};

struct WalkableAreaObjectData // what the small map shows of an area
{
    int32_t area = 0;
    std::vector<std::string> objectList; // GUIDs
    void Bind(SceneFields& fields) { fields.Bind(NAMED(area, objectList)); }
};

struct CellAttribute
{
    int32_t x = 0, y = 0;
    MstDungeonAreaEffectEnum AreaEffect{};
    void Bind(SceneFields& fields) { fields.Bind(NAMED(x, y, AreaEffect)); }
};

} // namespace App::MapRecords
