/*
 * Builds a mesh from the walkable ground, either one face per triangle or a thin quad along each
 * of its edges, and gives it to the base renderer. IsLineMode is read while MakeMesh runs, so a
 * changed mode shows after the next run.
 */
#include "art/navigation/DisplayNavMesh.hpp"

#include "engine/ground/NavigationMesh.hpp"

namespace App
{

HOVRA_COMPONENT(DisplayNavMesh)

void DisplayNavMesh::Bind(SceneFields& fields)
{
    MeshRenderer::Bind(fields);
    fields.BindOptional(NAMED(IsLineMode));
    fields.BindOperations(this, NAMED(&DisplayNavMesh::MakeMesh, &DisplayNavMesh::ToggleDisplay));
}

void DisplayNavMesh::MakeMesh()
{
    constexpr float lift = 0.03f, half = 0.02f; // metres: above the ground; of a line's width
    const Colour tint = Colour::Of(0x58B0FF).WithAlpha(IsLineMode ? 1 : 0.4f);
    const Triangles ground = NavigationMesh::All();
    if (ground.Corners.empty())
        return;
    // The ground's points are in world space; the inverse brings them into this object's own.
    const Matrix here = GetTransform()->World().Inverse();
    Mesh mesh;
    MeshBuilder builder(mesh, {});
    for (size_t i = 0; i < ground.Corners.size(); i += 3)
    {
        std::vector<Vector3> corners;
        for (const size_t corner : {i, i + 1, i + 2})
            corners.push_back(here.Point(ground.Points[size_t(ground.Corners[corner])] + Up * lift));
        if (!IsLineMode)
            builder.AddFace(0, corners, tint).IsGlowing = true;
        for (size_t edge = 0; IsLineMode && edge < 3; ++edge)
        {
            const Vector3 from = corners[edge], to = corners[(edge + 1) % 3];
            const Vector3 aside = Vector3::Cross(to - from, Up).Normalized() * half;
            builder.AddFace(0, {from - aside, from + aside, to + aside, to - aside}, tint).IsGlowing = true;
        }
    }
    mesh.Finish();
    SetMesh(MakeRef<const Mesh>(std::move(mesh)));
}

} // namespace App
