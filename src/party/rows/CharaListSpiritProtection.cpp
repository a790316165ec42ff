/*
 * Shows what the party's spirit gives to one place, and whether the member there meets its
 * conditions. Initialize finds the protection for the position, fills the ability and the rows of
 * values from it, and hands it to ShowConditions, which compares the weapon category and magic
 * attribution asked for with the member's style. Without a protection the same steps run with
 * null, so that nothing from an earlier call stays on show. The ability found is kept for a later
 * tap on its button.
 */
#include "party/rows/CharaListSpiritProtection.hpp"

#include "core/Message.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "records/master/spirit.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharaListSpiritProtectionParamText)
HOVRA_COMPONENT(CharaListSpiritProtection)

namespace
{

bool IsPercent(MstCharaStatusTypeEnum type)
{
    using Type = MstCharaStatusTypeEnum;
    // Types listed here get a "%" after their value; any other type is shown as a bare number.
    // With a value of 12, Critical reads "12%".
    constexpr Type types[] = {
        Type::Critical, Type::CriticalDamage, Type::Guard, Type::GuardEffect, Type::BarrierMaxRate, Type::SpellRate};
    return std::ranges::find(types, type) != std::end(types);
}

// Gives the first protection whose place matches, or null if there is no spirit, no master row or
// no match.
Ref<const MstSpiritProtectionRecord> FindProtection(const SpiritData* spirit, MstPartyUnitPositionEnum position)
{
    const auto row = spirit ? Master().Get<MstSpiritRecord>().Get(spirit->SpiritId) : nullptr;
    if (row)
        for (const auto& protection : GetProtection(row, Master()))
            if (protection->UnitPos == position)
                return protection;
    return nullptr;
}

} // namespace

void CharaListSpiritProtectionParamText::Initialize(const MstSpiritStatusUpRecord& statusUp, const SpiritData* spirit)
{
    UIUtil::SetText(_text, GetDisplayName(statusUp.TargetParam));
    UIUtil::SetText(_value,
        std::to_string(GetSpiritLvStatusValue(spirit, &statusUp, Master()))
            + (IsPercent(statusUp.TargetParam) ? "%" : ""));
}

void CharaListSpiritProtection::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_nullStatus, _nullNotOpen, _nullEmpty, _nullAttributionEffect, _nullWeaponTypeEffect, _textNotOpen,
            _abilityText, _abilityButton, _conditionWeapon, _conditionAttribution, _formationPosition, _paramText));
}

void CharaListSpiritProtection::WhenCreated()
{
    // Reads _ability at the time of the tap, so one listener serves whatever Initialize sets
    // later. The button is hidden while _ability is null.
    UIUtil::AddListener(_abilityButton, {this, [this] { OnTapAbility(_ability); }});
}

void CharaListSpiritProtection::Initialize(
    const PlayerStyleData* style, const SpiritData* spirit, MstPartyUnitPositionEnum position, bool isContainExtra)
{
    // Sub places are never shown. An extra place is shown only with isContainExtra, and the
    // remaining places in either case.
    const bool isProtected = !IsSub(position) && (isContainExtra || !IsExtra(position));
    UIUtil::SetDisplay(this, isProtected);
    if (isProtected)
        _formationPosition->Initialize(int(position));
    const auto protection = isProtected ? FindProtection(spirit, position) : nullptr;
    UIUtil::SetDisplay(_nullEmpty, !protection);
    // An id of 0 or less means that the protection has no ability, so none is looked up.
    _ability =
        protection && protection->AbilityId > 0 ? Master().Get<MstAbilityRecord>().Get(protection->AbilityId) : nullptr;
    UIUtil::SetDisplay(_abilityButton, bool(_ability));
    UIUtil::SetText(_abilityText, _ability ? _ability->DisplayName : Text());

    const auto statusUps = protection ? Master().Get<MstSpiritStatusUpRecord>().GetSet(protection->StatusUpId)
                                      : List<Ref<const MstSpiritStatusUpRecord>>();
    UIUtil::SetDisplay(_nullStatus, !statusUps.empty());
    _params.Show(_paramText, _nullStatus, statusUps,
        [spirit](auto* row, const auto& statusUp) { row->Initialize(*statusUp, spirit); });
    ShowConditions(protection, style);
}

void CharaListSpiritProtection::ShowConditions(
    const MstSpiritProtectionRecord* protection, const PlayerStyleData* style)
{
    // 0 stands for no weapon condition, both here and in the check for the effect below.
    const int64_t category = protection ? protection->TargetWeaponCategoryId : 0;
    const auto magic = protection && protection->TargetMagicAttributionId > 0
        ? Master().Get<MstMagicAttributionRecord>().Get(protection->TargetMagicAttributionId)
        : nullptr;
    UIUtil::SetDisplay(_conditionWeapon, category > 0);
    UIUtil::SetDisplay(_conditionAttribution, bool(magic));
    _conditionWeapon->Initialize(category);
    _conditionAttribution->Initialize(magic ? magic->Attribution : MstAttributionEnum::None, StatusType::None, true);

    const auto row = style ? Master().Get<MstPlayerStyleRecord>().Get(style->StyleId) : nullptr;
    // Needs a protection and a known style: for an empty place there is nobody to judge, so the
    // notice stays hidden.
    UIUtil::SetDisplay(_nullNotOpen, protection && row && !IsValid(protection, Master(), row));
    const auto elements =
        row ? Master().Get<MstMagicAttributionSetKeyRecord>().Get(row->MagicAttributionSetKeyId) : nullptr;
    // With no attribution asked for, this counts as met. The attribution goes first in the
    // message: a member who lacks it reads that one even if the weapon type is wrong too.
    const bool hasMagic = !magic || IsContain(elements, magic, Master());
    UIUtil::SetText(_textNotOpen,
        Message::Get(hasMagic ? MstMessageTypeEnum::NotMatchWeaponType : MstMessageTypeEnum::NotMatchAttribution));

    // Without a protection or a style row both effects are hidden, whatever isMet says. A met
    // condition starts its clip again on each call.
    const auto showMet = [isAsked = protection && row](ClipPlayer* effect, bool isMet)
    {
        UIUtil::SetDisplay(effect, isAsked && isMet);
        if (isAsked && isMet)
            UIUtil::Restart(effect, "Default");
    };
    showMet(_nullAttributionEffect, hasMagic);
    // Category 0 is met by any style. If the protection asks for category 3, only a style whose
    // WeaponCategoryId is 3 gets the effect.
    showMet(_nullWeaponTypeEffect, category == 0 || (row && row->WeaponCategoryId == category));
}

} // namespace App
