#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Stands on the model of a weapon.
class WeaponModelController final : public QelComponent
{
public:
    bool AdjustCenter(); // puts its "Weapon_Center" where its parent is; false when it has none
    void SetHighEffectEnable(bool isEnabled); // shows what only a weapon does that suits whoever carries it

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_nullHighEffects)); }

    std::vector<Handle<SceneObject>> _nullHighEffects;
};

} // namespace App
