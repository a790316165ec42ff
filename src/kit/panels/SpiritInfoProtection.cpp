/*
 * Fills the panel that tells what a spirit gives to the party it protects: one ability for all,
 * then one SpiritProtectionItem for each of the four main places. Initialize rebuilds those items
 * from nothing, and SetLevelEffect later goes over the same items to show their values at another
 * level.
 */
#include "kit/panels/SpiritInfoProtection.hpp"

#include "data/rules/spirit/SpiritGrowth.hpp"
#include "records/master/ability.hpp"
#include "records/master/spirit.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritInfoProtection)

void SpiritInfoProtection::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_protectionItem, _protectionList, _protectionNameText));
    fields.BindOptional(NAMED(_emptyText, _commonAbilityButton, _formationInfoButton));
}

void SpiritInfoProtection::WhenCreated()
{
    UIUtil::AddListener(_formationInfoButton, {this, [this] { OnTapFormationInfo(); }});
}

void SpiritInfoProtection::Clear()
{
    // The member is emptied before the first Destroy, so a later SetLevelEffect cannot reach an
    // item that is gone.
    for (const auto& item : std::exchange(_protectionItems, {}))
        item->GetSceneObject()->Destroy();
}

void SpiritInfoProtection::Initialize(const Ref<SpiritData>& spirit)
{
    Clear();
    const auto& master = Master();
    const auto record = GetSpiritRecord(spirit);
    // A record missing at one step leaves the next ones null too. An ability with an Id of 0 or
    // less counts as none.
    const auto key = record ? master.Get<MstSpiritProtectionKeyRecord>().Get(record->ProtectionKeyId) : nullptr;
    const auto ability = key ? master.Get<MstAbilityRecord>().Get(key->CommonAbilityId) : nullptr;
    const bool isForAll = ability && ability->Id > 0;
    UIUtil::SetText(_protectionNameText, key ? key->DisplayName : Text::Empty());
    UIUtil::SetDisplay(_emptyText, !isForAll);
    UIUtil::SetDisplay(_commonAbilityButton, isForAll);
    if (_commonAbilityButton && isForAll)
    {
        // Handed on here, like the callback of the items below, so both must be set before
        // Initialize. OnTapFormationInfo is read only at the tap.
        _commonAbilityButton->OnTap = OnTapPartyProtectionAbility;
        _commonAbilityButton->Initialize(GetSceneObject(), ability);
    }

    for (const auto position : {MstPartyUnitPositionEnum::Main1, MstPartyUnitPositionEnum::Main2,
             MstPartyUnitPositionEnum::Main3, MstPartyUnitPositionEnum::Main4})
    {
        // A place without a protection still gets its item, which then shows its empty state.
        const auto item = Instantiate<SpiritProtectionItem>(_protectionItem, _protectionList);
        item->OnTapProtectionAbility = OnTapProtectionAbility;
        item->Initialize(spirit, FindProtection(record, position), position);
        _protectionItems.push_back(item);
    }
}

void SpiritInfoProtection::SetLevelEffect(int32_t level)
{
    for (const auto& item : _protectionItems)
        item->SetLevelEffectStatus(level);
}

} // namespace App
