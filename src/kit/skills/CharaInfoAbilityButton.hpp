#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/ability_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// An ability as a row. A tap goes to OnTap, or else to the parent's ICharacterInformation.
class CharaInfoAbilityButton final : public QelComponent
{
public:
    Callback<void(Ref<const MstAbilityRecord>)> OnTap;

    void Initialize(const Handle<SceneObject>& parent, const Ref<const MstAbilityRecord>& ability);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_abilityName, _abilityParam, _button)); }
    void OnTapButton();

    Handle<Label> _abilityName, _abilityParam;
    Handle<AppButton> _button;
    Handle<SceneObject> _parent;
    Ref<const MstAbilityRecord> _ability;
};

} // namespace App
