#pragma once
#include "battle/figures/SkillShape.hpp"
#include "engine/space/MeshRenderer.hpp"

namespace App
{

class CharacterActor;

// Shows on the ground what a skill will cover, before whoever aims.
class SkillDamageCollision final : public MeshRenderer
{
public:
    void Initialize(const CharacterActor* characterActor);
    void SetShape(const SkillShape& shape);
    void SetTransform(Vector3 position, Quaternion rotation); // of its user
    void SetVisible(bool isVisible); // else only the user knows of it
    void SetEnable(bool isEnabled); // dimmed while the skill can't be used

private:
    void Build();

    SkillShape _shape;
    Colour _tint;
    bool _isVisible = false, _isUsable = true;
};

} // namespace App
