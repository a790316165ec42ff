#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/marks/FormationInfo.hpp"
#include "kit/Rows.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/common_names.hpp"
#include "records/master/spirit_names.hpp"
#include "records/user/chara_names.hpp"
#include "records/user/gear_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A value that a party's spirit adds.
class CharaListSpiritProtectionParamText final : public QelComponent
{
public:
    void Initialize(const MstSpiritStatusUpRecord& statusUp, const SpiritData* spirit);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_text, _value)); }

    Handle<Label> _text, _value;
};

// What the party's spirit does for whoever stands in one place, and whether it works for this member.
class CharaListSpiritProtection final : public QelComponent
{
public:
    Callback<void(const Ref<const MstAbilityRecord>&)> OnTapAbility;

    // `isContainExtra`: a fifth stands in front, too. It is hidden for everybody behind.
    void Initialize(
        const PlayerStyleData* style, const SpiritData* spirit, MstPartyUnitPositionEnum position, bool isContainExtra);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowConditions(const MstSpiritProtectionRecord* protection, const PlayerStyleData* style);

    Handle<SceneObject> _nullStatus, _nullNotOpen, _nullEmpty;
    Handle<ClipPlayer> _nullAttributionEffect, _nullWeaponTypeEffect; // "Default": this member has what is asked for
    Handle<Label> _textNotOpen, _abilityText;
    Handle<AppButton> _abilityButton;
    Handle<WeaponTypeIcon> _conditionWeapon;
    Handle<AttributionIcon> _conditionAttribution;
    Handle<FormationPositionIcon> _formationPosition;
    Ref<const Template> _paramText;

    Rows<CharaListSpiritProtectionParamText> _params;
    Ref<const MstAbilityRecord> _ability;
};

} // namespace App
