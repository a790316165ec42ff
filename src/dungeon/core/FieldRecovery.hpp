#pragma once
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/hud/HpGaugeSetting.hpp"

namespace App
{

// How the crew gets well again. Rates are per ten thousand of a member's most hit points.
class FieldRecovery : public virtual FieldBase
{
public:
    std::optional<HpGaugeSetting> UseSupportItem(MstPartyUnitPositionEnum position); // a flask; none when all are empty
    std::optional<HpGaugeSetting> RecoverUnit(
        MstPartyUnitPositionEnum position, ClientPartyUnitData* unit, int64_t rate);
    MstPartyUnitPositionEnum RandomRevival(); // one of the fallen; Max when nobody has
    MstPartyUnitPositionEnum RecoverUnit(int64_t rate); // who needs it most; Max when nobody does
    void RecoverAllUnit(int64_t rate); // who stands

    int32_t GetPartyLv() const;
    List<int64_t> GetPartyCharaIds() const;
};

} // namespace App
