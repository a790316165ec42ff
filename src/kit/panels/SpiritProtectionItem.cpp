/*
 * Shows what one place of the formation gains from a spirit: status lines, an ability, and the
 * weapon type or element it is meant for. Initialize keeps the spirit and the protection record,
 * and SetLevelEffectStatus works out the lines from these two again for whatever level is asked.
 * Initialize therefore has to come first, and without a protection record a change of level does
 * nothing.
 */
#include "kit/panels/SpiritProtectionItem.hpp"

#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "kit/panels/SpiritTarget.hpp"
#include "records/master/ability.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritProtectionItemStatus)
HOVRA_COMPONENT(SpiritProtectionItem)

void SpiritProtectionItemStatus::Initialize(
    const SpiritData* spirit, const MstSpiritStatusUpRecord* status, int32_t level, bool lvUp)
{
    // Works on a copy, so trying another level leaves the player's own data alone. Level 0 counts
    // as a level; only a negative one keeps the spirit's own.
    SpiritData shown = *spirit;
    if (level >= 0)
        shown.Lv = level;
    const int64_t value = GetSpiritLvStatusValue(&shown, status, Master());
    UIUtil::SetText(_statusText, GetDisplayName(status->TargetParam));
    UIUtil::SetDisplay(_paramText, !lvUp);
    UIUtil::SetDisplay(_paramUpText, lvUp);
    UIUtil::SetText(lvUp ? _paramUpText : _paramText, std::to_string(value));
}

void SpiritProtectionItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_empty, _nullInfo, _spiritProtectionItem, _spiritProtectionItemStatus, _abilityText,
        _ablityParamText, _formationPositionIcon, _protectionAblityButton));
    fields.BindOptional(NAMED(_weaponTypeIcon, _attributionIcon));
}

void SpiritProtectionItem::WhenCreated()
{
    // The record is read at the tap, so the listener is added once and still follows later calls
    // of Initialize.
    UIUtil::AddListener(_protectionAblityButton, {this, [this] { OnTapProtectionAbility(_abilityRecord); }});
}

void SpiritProtectionItem::Initialize(const Ref<SpiritData>& spirit,
    const Ref<const MstSpiritProtectionRecord>& protection, MstPartyUnitPositionEnum unitPos)
{
    _spiritData = spirit;
    _protectionRecord = protection;
    _formationPositionIcon->Initialize(int(unitPos));
    UIUtil::SetDisplay(_empty, !protection);
    // In spite of its name this object is on when there is a protection, the reverse of _empty.
    UIUtil::SetDisplay(_nullInfo, bool(protection));
    if (!protection)
        return;
    ShowTarget(
        _weaponTypeIcon, _attributionIcon, protection->TargetWeaponCategoryId, protection->TargetMagicAttributionId);
    // -1 asks for the spirit's own level. The call reads _spiritData and _protectionRecord, so
    // both must be set by now.
    SetLevelEffectStatus(-1);

    const auto ability = Master().Get<MstAbilityRecord>().Get(protection->AbilityId);
    _abilityRecord = ability && ability->Id > 0 ? ability : nullptr;
    UIUtil::SetDisplay(_spiritProtectionItem, bool(_abilityRecord));
    UIUtil::SetText(_abilityText, _abilityRecord ? _abilityRecord->DisplayName : Text::Empty());
    UIUtil::SetText(_ablityParamText, _abilityRecord ? GetAbilityParamText(_abilityRecord) : "");
}

void SpiritProtectionItem::SetLevelEffectStatus(int32_t spiritLevel)
{
    if (!_protectionRecord)
        return;
    const auto statusUps = Master().Get<MstSpiritStatusUpRecord>().GetSet(_protectionRecord->StatusUpId);
    // The number of lines is fixed by what is bound. With four lines and two statuses, the last
    // two lines are hidden; statuses beyond the last line are not shown.
    for (size_t i = 0; i < _spiritProtectionItemStatus.size(); ++i)
    {
        const auto& line = _spiritProtectionItemStatus[i];
        UIUtil::SetDisplay(line, i < statusUps.size());
        // A spirit at level 10 shows the plain value for -1 or 10, and the raised one for 20.
        if (i < statusUps.size())
            line->Initialize(_spiritData, statusUps[i], spiritLevel, _spiritData->Lv < spiritLevel);
    }
}

Ref<const MstSpiritProtectionRecord> FindProtection(const MstSpiritRecord* spirit, MstPartyUnitPositionEnum position)
{
    const auto& table = Master().Get<MstSpiritProtectionRecord>();
    return spirit ? GetSpiritProtectionRecord(table, spirit->ProtectionKeyId, position) : nullptr;
}

} // namespace App
