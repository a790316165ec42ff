#pragma once
#include "battle/figures/SkillShape.hpp"
#include "engine/space/MeshRenderer.hpp"

namespace App
{

// Shows on the ground what a skill will cover, before whoever aims.
class SkillDamageCollision final : public MeshRenderer
{
public:
    void Initialize(const SkillShape& shape, Colour tint); // again only when something has changed
    void SetTransform(Vector3 position, Quaternion rotation);

private:
    void Build();

    std::optional<SkillShape> _shape;
    Colour _tint;
};

} // namespace App
