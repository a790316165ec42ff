/*
 * Answers whether a piece of gear is in use, and by which style, across the main, wall defense,
 * rescue and season challenge parties. A GearPiece carries a unique index and the unit member to
 * compare it with, so one search serves weapons, accessories and spirits. The checks build on
 * IsEquipParty for units and on IsMainSpirit for the spirit that belongs to the party itself.
 */
#include "data/queries/user/PartyEquipExtensions.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Comparing the slot keeps a weapon with the same index from passing as the spirit. An index of 0
// means no gear and must not match a party whose spirit is unset.
bool IsMainSpirit(const GearPiece& piece, const PartyData& party)
{
    return piece.Slot == &PartyUnitData::SpiritUniqueIdx && piece.UniqueIdx >= 1
        && party.MainSpiritUniqueIdx == piece.UniqueIdx;
}

bool IsInParty(const GearPiece& piece, const PartyData* party)
{
    return IsEquipParty(piece, party) || (party && IsMainSpirit(piece, *party));
}

// Only parties with units count here.
bool IsInOtherParty(const GearPiece& piece, int32_t partyNo, const Parties& partys)
{
    return std::any_of(partys.begin(), partys.end(), [&](const auto& party)
        { return party && party->PartyNo != partyNo && !party->Units.empty() && IsInParty(piece, party); });
}

} // namespace

bool IsEquip(const GearPiece& piece, const EventTimeInfoList* events, const QueryContext& context)
{
    const Parties& partys = context.Player->Partys();
    if (std::any_of(partys.begin(), partys.end(), [&](const auto& party) { return IsInParty(piece, party); }))
        return true;
    // Without an event list only the main parties count, since no event is then taken as playable.
    const auto isPlayable = [&](MstEventTypeEnum eventType)
    { return events && events->GetPlayable(eventType, context); };
    return (isPlayable(MstEventTypeEnum::WallDefense) && IsEquipWallDefenseParty(piece, context))
        || (isPlayable(MstEventTypeEnum::Rescue) && IsEquipRescueParty(piece, context))
        || (isPlayable(MstEventTypeEnum::SeasonChallenge) && IsEquipSeasonChallengeParty(piece, context));
}

bool IsEquipWallDefenseParty(const GearPiece& piece, const QueryContext& context)
{
    return IsEquipOtherWallDefenseParty(piece, 0, context);
}

bool IsEquipRescueParty(const GearPiece& piece, const QueryContext& context)
{
    return IsInParty(piece, context.Player->RescueParty());
}

bool IsEquipSeasonChallengeParty(const GearPiece& piece, const QueryContext& context)
{
    const Parties& partys = context.Player->SeasonChallengePartys();
    return std::any_of(partys.begin(), partys.end(), [&](const auto& party) { return IsInParty(piece, party); });
}

bool IsEquipOtherParty(const GearPiece& piece, int32_t currentPartyNo, const QueryContext& context)
{
    return IsEquipOtherParty(piece, currentPartyNo, context.Player->Partys(), context);
}

bool IsEquipOtherParty(
    const GearPiece& piece, int32_t currentPartyNo, const Parties& partys, const QueryContext& context)
{
    return IsInOtherParty(piece, currentPartyNo == 0 ? context.Player->GetCurrentPartyNo() : currentPartyNo, partys);
}

// The number is used as given: 0 isn't swapped for the current party as in IsEquipOtherParty, so
// passing 0 leaves out no party with another number.
bool IsEquipOtherWallDefenseParty(const GearPiece& piece, int32_t currentPartyNo, const QueryContext& context)
{
    return IsInOtherParty(piece, currentPartyNo, context.Player->WallDefensePartys());
}

// Looks at units only. A spirit worn just as the party's own has no style to name and gives 0.
int64_t GetEquipStyleId(const GearPiece& piece, const Parties& partys)
{
    for (const auto& party : partys)
        if (const auto styleId = IsEquipParty(piece, party))
            return *styleId;
    return 0;
}

// Units without a style are skipped, so a style id that is returned is at least 1 and can't be
// confused with the 0 of GetEquipStyleId.
std::optional<int64_t> IsEquipParty(const GearPiece& piece, const PartyData* party)
{
    if (party && piece.UniqueIdx >= 1)
        for (const auto& unit : party->Units)
            if (unit && unit->StyleId >= 1 && unit.get()->*piece.Slot == piece.UniqueIdx)
                return unit->StyleId;
    return std::nullopt;
}

bool IsEquipProtectionParty(const SpiritData* spirit, const PartyData* party)
{
    // The spirit turns into a GearPiece here; a null one gets index 0 and so never matches.
    return party && IsMainSpirit(spirit, *party);
}

} // namespace App
