/*
 * Draws a skill's area as a glowing shape on the ground and moves a separate mark towards whatever
 * the skill would strike. The outline comes from SkillShape, and Build turns it into a mesh
 * whenever shape, colour or usability changes. Initialize has to come first, because Build takes
 * the rim colour from it, and EachFrame the user and the mark.
 */
#include "battle/figures/SkillDamageCollision.hpp"

#include "battle/figures/CharacterActor.hpp"
#include "engine/Clock.hpp"

namespace App
{

void SkillDamageCollision::Initialize(const CharacterActor* characterActor, SceneObject* skillTarget)
{
    constexpr Colour OfPlayer(1, 0.78f, 0.4f, 0.9f), OfEnemy(1, 0.3f, 0.22f, 0.9f);
    _rim = characterActor->Group == ActorGroup::Player ? OfPlayer : OfEnemy;
    Stands = Kind::Mark;
    CastsShadow = false;
    _characterActor = characterActor;
    _skillTarget = skillTarget;
    _startTime = Clock::GameTime();
}

void SkillDamageCollision::SetShape(const SkillShape& shape, Colour colour)
{
    // Without a mesh it builds even for an unchanged shape, so the first call isn't skipped.
    if (GetMesh() && _shape == shape && _colour == colour)
        return;
    _shape = shape;
    _colour = colour;
    Build();
}

void SkillDamageCollision::SetTransform(Vector3 position, Quaternion rotation)
{
    const bool isEverywhere = _shape.Form == SkillShape::Kind::All;
    GetTransform()->SetPosition(isEverywhere ? Vector3(0, position.Y, 0) : position);
    GetTransform()->SetRotation(rotation);
}

void SkillDamageCollision::SetVisible(bool isVisible, bool isDrawn)
{
    Paint.Tint.A = isVisible && isDrawn ? 1 : 0;
    // Only a change restarts the mark's glide; calls that repeat the same state leave it running.
    if (std::exchange(_isVisible, isVisible) != isVisible)
        _startTime = Clock::GameTime();
}

// Over the target's head; as long as that is out of reach, where the skill would strike.
Vector3 SkillDamageCollision::GetSkillTargetPlace() const
{
    constexpr float Above = 0.25f;
    const EntityActor* target = _characterActor->LockOnTarget();
    if (_isVisible && IsAlive(_characterActor) && IsAlive(target))
        return target->GetTransform()->Position() + Up * (target->BattleModelHeight() + Above);
    return GetTransform()->World().Point({0, 0, _shape.TargetZ()});
}

void SkillDamageCollision::EachFrame()
{
    if (!_skillTarget || !_characterActor)
        return;
    _skillTarget->SetActive(_isActiveSkillTarget && _characterActor->GetIsTurn());
    Transform* mark = _skillTarget->GetTransform();
    // The share grows from 0 to 1 in half a second, 0.5 after 0.25 s, and applies to the way still
    // left; from then on the mark sticks to its goal, even a moving one.
    const float share = std::min(float(Clock::GameTime() - _startTime) * 2, 1.0f);
    mark->SetPosition(Lerp(mark->Position(), GetSkillTargetPlace(), share));
}

void SkillDamageCollision::SetEnable(bool isEnabled)
{
    // The colours are baked into the mesh, so a switch needs a new one.
    if (std::exchange(_isUsable, isEnabled) != isEnabled)
        Build();
}

void SkillDamageCollision::Build()
{
    constexpr float Lift = 0.03f, Inner = 0.96f, Fill = 0.3f;
    constexpr Colour Dimmed(0, 0, 0, 0.5f);
    const Colour rim = _isUsable ? _rim : Dimmed, ground = _isUsable ? _colour : Dimmed;
    Mesh mesh;
    MeshBuilder builder(mesh, {});
    const std::vector<Vector3> outline = _shape.Outline();
    const Vector3 centre(0, Lift, _shape.CentreZ());
    const auto shrink = [&](Vector3 corner) { return centre + (corner - centre) * Inner; };
    for (size_t i = 0; i < outline.size(); ++i)
    {
        // The remainder joins the last corner to the first.
        const Vector3 from = outline[i] + Up * Lift, to = outline[(i + 1) % outline.size()] + Up * Lift;
        builder.AddFace(0, {shrink(from), from, to, shrink(to)}, rim).IsGlowing = true;
        builder.AddFace(0, {centre, shrink(from), shrink(to)}, ground.WithAlpha(ground.A * Fill)).IsGlowing = true;
    }
    mesh.Finish();
    SetMesh(MakeRef<const Mesh>(std::move(mesh)));
}

} // namespace App
