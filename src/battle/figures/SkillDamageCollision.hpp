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
    void Initialize(const CharacterActor* characterActor, SceneObject* skillTarget); // the mark may be none
    void SetShape(const SkillShape& shape, Colour colour);
    void SetTransform(Vector3 position, Quaternion rotation); // of its user
    void SetVisible(bool isVisible, bool isDrawn); // its target stands in it; one for a single target isn't drawn
    void SetSkillTargetActive(bool isActive) { _isActiveSkillTarget = isActive; } // the mark may be seen
    void SetEnable(bool isEnabled); // dimmed while the skill can't be used

private:
    void Build();
    void EachFrame() override;
    Vector3 GetSkillTargetPlace() const;

    SkillShape _shape;
    Colour _colour, _rim; // the skill's, and its user's side's
    bool _isVisible = false, _isUsable = true, _isActiveSkillTarget = false;
    Handle<const CharacterActor> _characterActor;
    Handle<SceneObject> _skillTarget; // glides to whatever the skill will strike
    double _startTime = 0; // of its way there
};

} // namespace App
