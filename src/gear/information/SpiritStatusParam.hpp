/*
 * Declares the spirit panel, which shows one spirit at a time and reports taps through two
 * callbacks that its owner sets.
 */
#pragma once
#include "kit/panels/ParamText.hpp"
#include "kit/panels/SpiritInfoAbilityButton.hpp"
#include "kit/skills/CharaInfoSkillButton.hpp"

namespace App
{

// What a spirit gives its wearer.
class SpiritStatusParam final : public QelComponent
{
public:
    // Set it before Initialize, which hands it to the three ability buttons.
    Callback<void(Ref<const MstAbilityRecord>)> OnTapAbilityButton;
    // Looked up through the panel at the moment of the tap, so it may also be set after
    // Initialize.
    Callback<void(Ref<const MstSpiritEvolutionRecord>)> OnTapSkillButton;

    void Initialize(const Ref<SpiritData>& spirit);

private:
    void Bind(SceneFields& fields) override;
    void ShowSkill(const SpiritData& spirit);

    Handle<AttributionIcon> _attributionIcon;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<Label> _targetConditionNameText;
    std::vector<Handle<CharaEditSpiritInfoParamText>> _spiritParamTexts;
    Handle<SpiritInfoAbilityButton> _spiritBlessingAbility, _spiritEvolutionAbility1, _spiritEvolutionAbility2;
    Handle<CharaInfoSkillButton> _spiritSkillButton;
    Handle<SceneObject> _nullSkill;
};

} // namespace App
