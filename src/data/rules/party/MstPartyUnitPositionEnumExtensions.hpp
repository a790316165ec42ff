/*
 * Classifies a unit's position in a party by the order of the enum's values and maps it to a place
 * at the camp. The ranges include both ends, so the order of the enum's members must be kept.
 */
#pragma once
#include "records/master/camp.hpp"
#include "records/master/common.hpp"

namespace Shared
{

constexpr bool IsValid(MstPartyUnitPositionEnum position)
{
    return MstPartyUnitPositionEnum::Main1 <= position && position <= MstPartyUnitPositionEnum::Sub2;
}
// Extra passes both this and IsExtra; ask IsExtra to tell the guest from the others.
constexpr bool IsMain(MstPartyUnitPositionEnum position) // the guest's too
{
    return MstPartyUnitPositionEnum::Main1 <= position && position <= MstPartyUnitPositionEnum::Extra;
}
constexpr bool IsSub(MstPartyUnitPositionEnum position)
{
    return position == MstPartyUnitPositionEnum::Sub1 || position == MstPartyUnitPositionEnum::Sub2;
}
constexpr bool IsExtra(MstPartyUnitPositionEnum position) { return position == MstPartyUnitPositionEnum::Extra; }

// Where who fights there sits at the camp.
constexpr MstCampFieldPositionEnum GetCampFieldPosition(MstPartyUnitPositionEnum position)
{
    // Matched one by one, as the two enums needn't have the same order. A position without a place
    // gives Invalid.
    switch (position)
    {
    case MstPartyUnitPositionEnum::Main1: return MstCampFieldPositionEnum::PartyMain1;
    case MstPartyUnitPositionEnum::Main2: return MstCampFieldPositionEnum::PartyMain2;
    case MstPartyUnitPositionEnum::Main3: return MstCampFieldPositionEnum::PartyMain3;
    case MstPartyUnitPositionEnum::Main4: return MstCampFieldPositionEnum::PartyMain4;
    case MstPartyUnitPositionEnum::Extra: return MstCampFieldPositionEnum::Npc1;
    case MstPartyUnitPositionEnum::Sub1: return MstCampFieldPositionEnum::PartySub1;
    case MstPartyUnitPositionEnum::Sub2: return MstCampFieldPositionEnum::PartySub2;
    default: return MstCampFieldPositionEnum::Invalid;
    }
}

} // namespace Shared
