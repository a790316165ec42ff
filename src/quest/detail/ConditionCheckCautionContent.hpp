#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// What the player should know before the crew goes, with a way to mend it: quest/ConditionCheckCautionContent.json
class ConditionCheckCautionContent final : public DialogContent
{
public:
    enum class Type
    {
        Might, // too little of it
        Style, // somebody can't come along
        AbilityPanelGuest // the guest's lining is still plain
    };
    struct Setting
    {
        Type CautionType = Type::Might;
        int64_t RecommendMight = 0, CurrentMight = 0;
        bool IsFixedParty = false; // which can't be changed
        Callback<void()> OnTapPartyEdit, OnTapAbilityPanel; // the dialog closes then
    };
    void Initialize(Setting setting);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _might;
    Handle<Label> _recommendMightText, _currentMightText, _cautionTitle, _cautionMessage;
    Handle<AppButton> _partyEditButton, _abilityPanelButton;
};

} // namespace App
