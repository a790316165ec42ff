/*
 * Follows a spirit's record to its protection key and on to the key's common ability, then shows
 * either that ability's button or the sign for none.
 */
#include "party/rows/PartyEditSpiritInfo.hpp"

#include "data/rules/common/FieldOf.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "records/master/ability.hpp"
#include "records/master/spirit.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(PartyEditSpiritInfo)

void PartyEditSpiritInfo::Initialize(const SpiritData* spirit)
{
    const auto& master = Master();
    const auto key = master.Get<MstSpiritProtectionKeyRecord>().Get(
        FieldOf(GetSpiritRecord(spirit, master), &MstSpiritRecord::ProtectionKeyId));
    const auto ability =
        master.Get<MstAbilityRecord>().Get(FieldOf(key, &MstSpiritProtectionKeyRecord::CommonAbilityId));
    // A record with an id below 1 counts as no ability.
    const bool hasAbility = ability && ability->Id >= 1;
    UIUtil::SetDisplay(_nullAbility, hasAbility);
    UIUtil::SetDisplay(_nullNone, !hasAbility);
    // The handler is passed on here, so OnTap must be set before Initialize.
    _abilityButton->OnTap = OnTap;
    if (hasAbility)
        _abilityButton->Initialize(GetSceneObject(), ability);
}

} // namespace App
