#include "battle/figures/SkillDamageCollision.hpp"

#include "battle/figures/CharacterActor.hpp"

namespace App
{

void SkillDamageCollision::Initialize(const CharacterActor* characterActor)
{
    constexpr Colour OfPlayer(1, 0.78f, 0.4f, 0.9f), OfEnemy(1, 0.3f, 0.22f, 0.9f);
    _tint = characterActor->Group == ActorGroup::Player ? OfPlayer : OfEnemy;
    Stands = Kind::Mark;
    SetEnabled(false);
}

void SkillDamageCollision::SetShape(const SkillShape& shape)
{
    if (GetMesh() && _shape == shape)
        return;
    _shape = shape;
    Build();
}

void SkillDamageCollision::SetTransform(Vector3 position, Quaternion rotation)
{
    const bool isEverywhere = _shape.Form == SkillShape::Kind::All;
    GetTransform()->SetPosition(isEverywhere ? Vector3(0, position.Y, 0) : position);
    GetTransform()->SetRotation(rotation);
}

void SkillDamageCollision::SetVisible(bool isVisible)
{
    if (std::exchange(_isVisible, isVisible) != isVisible)
        SetEnabled(isVisible);
}

void SkillDamageCollision::SetEnable(bool isEnabled)
{
    if (std::exchange(_isUsable, isEnabled) != isEnabled)
        Build();
}

void SkillDamageCollision::Build()
{
    constexpr float Lift = 0.03f, Inner = 0.96f, Fill = 0.3f;
    constexpr Colour Dimmed(0, 0, 0, 0.5f);
    const Colour tint = _isUsable ? _tint : Dimmed;
    Mesh mesh;
    MeshBuilder builder(mesh, {});
    const std::vector<Vector3> outline = _shape.Outline();
    const Vector3 centre(0, Lift, _shape.CentreZ());
    const auto shrink = [&](Vector3 corner) { return centre + (corner - centre) * Inner; };
    for (size_t i = 0; i < outline.size(); ++i)
    {
        const Vector3 from = outline[i] + Up * Lift, to = outline[(i + 1) % outline.size()] + Up * Lift;
        builder.AddFace(0, {shrink(from), from, to, shrink(to)}, tint).IsGlowing = true;
        builder.AddFace(0, {centre, shrink(from), shrink(to)}, tint.WithAlpha(tint.A * Fill)).IsGlowing = true;
    }
    mesh.Finish();
    SetMesh(MakeRef<const Mesh>(std::move(mesh)));
}

} // namespace App
