/*
 * Builds one flat mesh from rectangles of cells when the component is created. Rows, Height and
 * Tone must be bound by then, as later changes do not reach the mesh.
 */
#include "dungeon/map/MapFloor.hpp"

#include "dungeon/map/DungeonMap.hpp"

namespace App
{

HOVRA_COMPONENT(MapFloor)

void MapFloor::Bind(SceneFields& fields)
{
    MeshRenderer::Bind(fields);
    fields.Bind(NAMED(Rows, Height, Tone));
}

void MapFloor::WhenCreated()
{
    constexpr float size = DungeonMap::DefaultGridSize;
    Mesh mesh;
    MeshBuilder builder(mesh, {});
    for (const Rect& row : Rows)
    {
        // Rows count southwards while Z falls to the south: x 2, y 1, width 3, height 2 gives X 6
        // to 15 and Z -3 to -9.
        const float west = row.X * size, east = west + row.Width * size, north = -row.Y * size,
                    south = north - row.Height * size;
        builder
            .AddFace(
                0, {{west, Height, north}, {east, Height, north}, {east, Height, south}, {west, Height, south}}, Tone)
            .IsGlowing = true;
    }
    mesh.Finish();
    CastsShadow = false;
    SetMesh(MakeRef<const Mesh>(std::move(mesh)));
}

} // namespace App
