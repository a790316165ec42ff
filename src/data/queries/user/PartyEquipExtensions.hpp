// Who wears a piece of gear, in the parties of all modes.
#pragma once
#include "core/App.hpp"
#include "data/queries/event/EventTimeInfoList.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/user/gear.hpp"
#include "records/user/party.hpp"

#include <concepts>
#include <optional>

namespace App
{

using Parties = PlayerView::Parties;

// A weapon, an accessory or a spirit, as parties name it. One that is none is worn by nobody.
struct GearPiece
{
    template <class T>
        requires std::convertible_to<T, const WeaponData*>
    GearPiece(const T& weapon) : GearPiece(static_cast<const WeaponData*>(weapon), &PartyUnitData::WeaponUniqueIdx)
    {
    }
    template <class T>
        requires std::convertible_to<T, const AccessoryData*>
    GearPiece(const T& accessory)
        : GearPiece(static_cast<const AccessoryData*>(accessory), &PartyUnitData::AccessoryUniqueIdx)
    {
    }
    template <class T>
        requires std::convertible_to<T, const SpiritData*>
    GearPiece(const T& spirit) : GearPiece(static_cast<const SpiritData*>(spirit), &PartyUnitData::SpiritUniqueIdx)
    {
    }

    GearPiece(int64_t uniqueIdx, int64_t PartyUnitData::* slot) : UniqueIdx(uniqueIdx), Slot(slot) {}

    int64_t UniqueIdx = 0;
    int64_t PartyUnitData::* Slot;

private:
    template <class Record>
    GearPiece(const Record* piece, int64_t PartyUnitData::* slot) : UniqueIdx(piece ? piece->UniqueIdx : 0),
                                                                    Slot(slot)
    {
    }
};

// In a main party, or in one of the events that can be played now.
bool IsEquip(const GearPiece& piece, const EventTimeInfoList* events = nullptr, const QueryContext& context = {});
bool IsEquipWallDefenseParty(const GearPiece& piece, const QueryContext& context = {});
bool IsEquipRescueParty(const GearPiece& piece, const QueryContext& context = {});
bool IsEquipSeasonChallengeParty(const GearPiece& piece, const QueryContext& context = {});

// In another party than this one; 0 stands for the current one.
bool IsEquipOtherParty(const GearPiece& piece, int32_t currentPartyNo, const QueryContext& context = {});
bool IsEquipOtherParty(
    const GearPiece& piece, int32_t currentPartyNo, const Parties& partys, const QueryContext& context = {});
bool IsEquipOtherWallDefenseParty(const GearPiece& piece, int32_t currentPartyNo, const QueryContext& context = {});

// The style that wears it, the first one in the order of parties and units.
int64_t GetEquipStyleId(const GearPiece& piece, const Parties& partys); // 0 for none
std::optional<int64_t> IsEquipParty(const GearPiece& piece, const PartyData* party);
bool IsEquipProtectionParty(const SpiritData* spirit, const PartyData* party); // as the party's own spirit

} // namespace App
