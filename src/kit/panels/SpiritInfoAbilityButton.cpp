/*
 * Fills a button with one ability of a spirit and sends taps on it to OnTap. Initialize looks the
 * record up and keeps it for the listener; a closed button shows neither name nor condition and
 * can't be pressed. ShowEvolutionAbilities applies this to the two evolution steps.
 */
#include "kit/panels/SpiritInfoAbilityButton.hpp"

#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "kit/panels/AbilityValue.hpp"
#include "kit/panels/SpiritTarget.hpp"
#include "records/master/ability.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritInfoAbilityButton)

void SpiritInfoAbilityButton::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_abilityNameText, _abilityParamText, _percent, _nullOpen, _nullClose, _button));
    fields.BindOptional(NAMED(_attributionIcon, _weaponTypeIcon));
}

void SpiritInfoAbilityButton::WhenCreated()
{
    UIUtil::AddListener(_button,
        {this, [this]
            {
                if (_abilityRecord)
                    OnTap(_abilityRecord);
            }});
}

void SpiritInfoAbilityButton::Initialize(int64_t abilityId, bool isOpen)
{
    _abilityRecord = abilityId > 0 ? Master().Get<MstAbilityRecord>().Get(abilityId) : nullptr;
    UIUtil::SetDisplay(this, bool(_abilityRecord));
    if (!_abilityRecord)
        return;
    // At most one condition is shown, and the element goes before the weapon: the weapon category
    // counts only when the element is below 1. A closed button passes 0 for both.
    const int64_t element = isOpen ? _abilityRecord->ConditionMagicAttribution : 0;
    const int64_t weapon = isOpen && element < 1 ? _abilityRecord->ConditionWeaponCategory : 0;
    ShowTarget(_weaponTypeIcon, _attributionIcon, weapon, element);
    UIUtil::SetButtonInteractable(_button, isOpen);
    UIUtil::SetDisplay(_nullOpen, isOpen);
    UIUtil::SetDisplay(_nullClose, !isOpen);
    UIUtil::SetText(_abilityNameText, isOpen ? _abilityRecord->DisplayName : Text::Empty());
    AbilityValue(isOpen ? GetAbilityParamText(_abilityRecord) : "").ShowOn(_abilityParamText, _percent);
}

void ShowEvolutionAbilities(const SpiritData& spirit, SpiritInfoAbilityButton* first, SpiritInfoAbilityButton* second)
{
    int step = 0;
    for (SpiritInfoAbilityButton* button : {first, second})
    {
        // The step rises even when a button is null, so the second button keeps step 2. With an
        // EvolutionCnt of 1, the first button is open and the second closed.
        const auto evolution = GetEvolutionOfStep(spirit, Master(), ++step);
        if (button)
            button->Initialize(FieldOf(evolution, &MstSpiritEvolutionRecord::AbilityId), spirit.EvolutionCnt >= step);
    }
}

} // namespace App
