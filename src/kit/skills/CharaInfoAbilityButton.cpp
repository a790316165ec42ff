/*
 * Fills a row with an ability's name and parameters and passes a tap on with that ability, either
 * to a callback or to the parent object.
 */
#include "kit/skills/CharaInfoAbilityButton.hpp"

#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "kit/skills/CharaInfoSkillButton.hpp"
#include "records/master/ability.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharaInfoAbilityButton)

void CharaInfoAbilityButton::Initialize(const Handle<SceneObject>& parent, const Ref<const MstAbilityRecord>& ability)
{
    _parent = parent;
    _ability = ability;
    // No ability, or one with an id of 0 or less, gives an empty row that can't be tapped.
    const bool isThere = ability && ability->Id > 0;
    UIUtil::AddListener(_button, {this, &CharaInfoAbilityButton::OnTapButton});
    UIUtil::SetText(_abilityName, isThere ? ability->DisplayName : Text::Empty());
    UIUtil::SetText(_abilityParam, isThere ? GetAbilityParamText(ability) : "");
    UIUtil::SetButtonInteractable(_button, isThere);
}

void CharaInfoAbilityButton::OnTapButton()
{
    // A set callback takes the tap alone; the parent hears of it only without one.
    if (OnTap)
        OnTap(_ability);
    else if (_parent)
        _parent->Send(&ICharacterInformation::OnTapAbilityInfo, _ability);
}

} // namespace App
