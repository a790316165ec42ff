#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "records/master/ability_names.hpp"
#include "records/user/gear_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// An ability of a spirit, or a place for one that it doesn't have yet.
class SpiritInfoAbilityButton final : public QelComponent
{
public:
    Callback<void(Ref<const MstAbilityRecord>)> OnTap;

    void Initialize(int64_t abilityId, bool isOpen); // hidden without an ability

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<Label> _abilityNameText, _abilityParamText;
    Handle<SceneObject> _percent, _nullOpen, _nullClose;
    Handle<AppButton> _button;
    Handle<AttributionIcon> _attributionIcon;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Ref<const MstAbilityRecord> _abilityRecord;
};

// What a spirit's evolutions bring: the first one and the second one.
void ShowEvolutionAbilities(const SpiritData& spirit, SpiritInfoAbilityButton* first, SpiritInfoAbilityButton* second);

} // namespace App
