/*
 * Builds the dialog about the formation that a spirit protects, titled with the spirit's name, and
 * fills it with the formation and the protection of each place. MakeSetting passes the spirit on
 * to Initialize.
 */
#include "gear/information/SpiritInfoFormationDialogContent.hpp"

#include "data/rules/spirit/SpiritGrowth.hpp"
#include "records/master/battle.hpp"
#include "records/master/spirit.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritInfoFormationDialogContent)

Ref<Dialog::Setting> SpiritInfoFormationDialogContent::MakeSetting(const Ref<SpiritData>& spirit)
{
    const auto setting =
        MakeRef<Dialog::Setting>(std::string(FieldOf(GetSpiritRecord(spirit), &MstSpiritRecord::DisplayName)),
            "gear/SpiritInfoFormationDialogContent");
    setting->InitializeContent<SpiritInfoFormationDialogContent>(spirit);
    return setting;
}

void SpiritInfoFormationDialogContent::Initialize(const Ref<SpiritData>& spirit)
{
    const auto& master = Master();
    const auto record = GetSpiritRecord(spirit);
    // The way leads from the spirit's record over its protection key to the formation; if a link
    // is missing, the formation panel is left as it is.
    const auto key = record ? master.Get<MstSpiritProtectionKeyRecord>().Get(record->ProtectionKeyId) : nullptr;
    if (const auto formation = key ? master.Get<MstBattleFormationRecord>().Get(key->FormationId) : nullptr)
        _formationInfo->Initialize(formation);
    for (size_t place = 0; place < _spiritProtections.size(); ++place)
    {
        // The index is the position's value, so the scene must list the items in the order of the
        // enum, beginning with value 0.
        const auto position = MstPartyUnitPositionEnum(int32_t(place));
        _spiritProtections[place]->Initialize(spirit, FindProtection(record, position), position);
    }
}

} // namespace App
