#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/marks/FormationInfo.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/common.hpp"
#include "records/master/spirit_names.hpp"
#include "records/user/gear_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A status that a place of the formation gains.
class SpiritProtectionItemStatus final : public QelComponent
{
public:
    // At another level than the spirit's own, if one is given; `lvUp` says so.
    void Initialize(const SpiritData* spirit, const MstSpiritStatusUpRecord* status, int32_t level, bool lvUp);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_statusText, _paramText, _paramUpText)); }

    Handle<Label> _statusText, _paramText, _paramUpText;
};

// What a spirit gives to whoever stands at one place of the formation.
class SpiritProtectionItem final : public QelComponent
{
public:
    Callback<void(Ref<const MstAbilityRecord>)> OnTapProtectionAbility;

    void Initialize(const Ref<SpiritData>& spirit, const Ref<const MstSpiritProtectionRecord>& protection,
        MstPartyUnitPositionEnum unitPos);
    void SetLevelEffectStatus(int32_t spiritLevel); // below 0: the spirit's own

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _empty, _nullInfo, _spiritProtectionItem;
    std::vector<Handle<SpiritProtectionItemStatus>> _spiritProtectionItemStatus;
    Handle<Label> _abilityText, _ablityParamText;
    Handle<FormationPositionIcon> _formationPositionIcon;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<AttributionIcon> _attributionIcon;
    Handle<AppButton> _protectionAblityButton;

    Ref<SpiritData> _spiritData;
    Ref<const MstSpiritProtectionRecord> _protectionRecord;
    Ref<const MstAbilityRecord> _abilityRecord;
};

// None where it protects nobody.
Ref<const MstSpiritProtectionRecord> FindProtection(const MstSpiritRecord* spirit, MstPartyUnitPositionEnum position);

} // namespace App
