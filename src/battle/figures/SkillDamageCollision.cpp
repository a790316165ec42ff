#include "battle/figures/SkillDamageCollision.hpp"

namespace App
{

void SkillDamageCollision::Initialize(const SkillShape& shape, Colour tint)
{
    if (_shape == shape && _tint == tint)
        return;
    _shape = shape;
    _tint = tint;
    Build();
}

void SkillDamageCollision::SetTransform(Vector3 position, Quaternion rotation)
{
    GetTransform()->SetPosition(position);
    GetTransform()->SetRotation(rotation);
}

void SkillDamageCollision::Build()
{
    constexpr float Lift = 0.03f, Inner = 0.96f, Fill = 0.3f;
    Mesh mesh;
    MeshBuilder builder(mesh, {});
    const std::vector<Vector3> outline = _shape->Outline();
    const Vector3 centre(0, Lift, _shape->CentreZ());
    const auto shrink = [&](Vector3 corner) { return centre + (corner - centre) * Inner; };
    for (size_t i = 0; i < outline.size(); ++i)
    {
        const Vector3 from = outline[i] + Up * Lift, to = outline[(i + 1) % outline.size()] + Up * Lift;
        builder.AddFace(0, {shrink(from), from, to, shrink(to)}, _tint).IsGlowing = true;
        builder.AddFace(0, {centre, shrink(from), shrink(to)}, _tint.WithAlpha(_tint.A * Fill)).IsGlowing = true;
    }
    mesh.Finish();
    Stands = Kind::Mark;
    SetMesh(MakeRef<const Mesh>(std::move(mesh)));
}

} // namespace App
