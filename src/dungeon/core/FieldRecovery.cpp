#include "dungeon/core/FieldRecovery.hpp"

namespace App
{

std::optional<HpGaugeSetting> FieldRecovery::UseSupportItem(MstPartyUnitPositionEnum) { return {}; } // to come
std::optional<HpGaugeSetting> FieldRecovery::RecoverUnit(MstPartyUnitPositionEnum, ClientPartyUnitData*, int64_t)
{
    return {};
} // to come
MstPartyUnitPositionEnum FieldRecovery::RandomRevival() { return {}; } // to come
MstPartyUnitPositionEnum FieldRecovery::RecoverUnit(int64_t) { return {}; } // to come
void FieldRecovery::RecoverAllUnit(int64_t) {} // to come
int32_t FieldRecovery::GetPartyLv() const
{
    const auto party = OnGetClientPartyData();
    return party ? party->GetPartyLv() : 0;
}
List<int64_t> FieldRecovery::GetPartyCharaIds() const { return {}; } // to come

} // namespace App
