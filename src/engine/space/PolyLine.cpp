#include "engine/space/PolyLine.hpp"

#include <array>

namespace Engine
{

HOVRA_COMPONENT(PolyLine)

void PolyLine::Bind(SceneFields& fields)
{
    MeshRenderer::Bind(fields);
    fields.BindOptional(NAMED(Width, Tint));
}

void PolyLine::SetPoints(const std::vector<Vector3>& points)
{
    constexpr int Sides = 3; // so that it is as thick from everywhere
    const Matrix toOwn = GetTransform()->World().Inverse();
    using Ring = std::array<Vector3, Sides + 1>; // its first corner closes it
    std::vector<Ring> rings(points.size());
    for (size_t point = 0; point < points.size(); ++point)
    {
        const Vector3 way = points[std::min(point + 1, points.size() - 1)] - points[point > 0 ? point - 1 : 0];
        const Vector3 right = Vector3::Cross(Up, way).Normalized(), up = Vector3::Cross(way, right).Normalized();
        for (int side = 0; side <= Sides; ++side)
        {
            const float turn = 2 * Pi * float(side) / Sides;
            rings[point][side] =
                toOwn.Point(points[point] + (right * std::sin(turn) + up * std::cos(turn)) * (Width / 2));
        }
    }
    Mesh mesh;
    MeshBuilder builder(mesh, {});
    for (size_t point = 1; point < rings.size(); ++point)
        for (int side = 0; side < Sides; ++side)
            builder
                .AddFace(0,
                    {rings[point - 1][side], rings[point - 1][side + 1], rings[point][side + 1], rings[point][side]},
                    Tint)
                .IsGlowing = true;
    mesh.Finish();
    CastsShadow = false;
    SetMesh(Shared::MakeRef<const Mesh>(std::move(mesh)));
}

} // namespace Engine
