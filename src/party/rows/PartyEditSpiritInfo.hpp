#pragma once
#include "kit/skills/CharaInfoAbilityButton.hpp"
#include "records/user/gear_names.hpp"

namespace App
{

// What the party's own spirit does for everybody in it.
class PartyEditSpiritInfo final : public QelComponent
{
public:
    Callback<void(Ref<const MstAbilityRecord>)> OnTap;

    void Initialize(const SpiritData* spirit);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_nullAbility, _nullNone, _abilityButton)); }

    Handle<SceneObject> _nullAbility, _nullNone; // one of them is shown
    Handle<CharaInfoAbilityButton> _abilityButton;
};

} // namespace App
