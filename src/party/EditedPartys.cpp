/*
 * Edits a set of parties held in _partys and keeps one piece of gear, spirit or character from
 * being used twice. The setters go through Edit, which changes a clone and puts it in the list.
 * When a change can claim something, TakeFromOthers follows, and with Pool::Shared it strips the
 * other parties of whatever the edited one now holds, so the last edit wins. The stored parties
 * are only read here: GetChanged compares against them, and Check runs the party rules over the
 * edited ones. DropMissing clears references to gear that the player no longer has.
 */
#include "party/EditedPartys.hpp"

#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/player_style.hpp"
#include "records/user/gear.hpp"

#include <algorithm>
#include <set>
#include <tuple>

namespace App
{

namespace
{

// Gives a raw pointer into the party, good only as long as that party keeps the unit, or null when
// it has no such place. Entries of party.Units are dereferenced unchecked, so they must not be
// null.
PartyUnitData* UnitAt(const PartyData& party, MstPartyUnitPositionEnum position)
{
    const auto found = std::ranges::find(party.Units, position, [](const auto& unit) { return unit->PositionIdx; });
    return found == party.Units.end() ? nullptr : found->get();
}

// The position survives because places are looked up by it; everything else returns to its
// default.
void Empty(PartyUnitData& unit) { unit = {.PositionIdx = unit.PositionIdx}; }

// Swaps the members but not their places: the whole units change over, then the positions change
// back. With A at 1 and B at 3, the result is B at 1 and A at 3.
void Swap(PartyUnitData& one, PartyUnitData& other)
{
    std::swap(one, other);
    std::swap(one.PositionIdx, other.PositionIdx);
}

// What a party keeps from those that fight beside it.
struct Claims
{
    std::set<int64_t> Charas, Styles, Weapons, Spirits, Accessories;

    // Null entries and places without a style claim nothing. The main spirit is claimed even if
    // the party has no members.
    Claims(const List<Ref<PartyUnitData>>& units, int64_t mainSpiritUniqueIdx)
    {
        for (const auto& unit : units)
        {
            if (!unit || unit->StyleId == 0)
                continue;
            Charas.insert(unit->CharaId);
            Styles.insert(unit->StyleId);
            Weapons.insert(unit->WeaponUniqueIdx);
            Spirits.insert(unit->SpiritUniqueIdx);
            Accessories.insert(unit->AccessoryUniqueIdx);
        }
        Spirits.insert(mainSpiritUniqueIdx);
        // Ids of 0 and below are no claim: {-5, 0, 12} becomes {12}. Otherwise an empty slot in
        // one party would match an empty slot in another, and WouldTakeFromOthers would report a
        // conflict where there is none.
        for (std::set<int64_t>* gear : {&Weapons, &Spirits, &Accessories}) // nothing, and what comes with a coat
            gear->erase(gear->begin(), gear->upper_bound(0));
    }
    bool HasGearOf(const PartyUnitData& unit) const
    {
        return Weapons.contains(unit.WeaponUniqueIdx) || Spirits.contains(unit.SpiritUniqueIdx)
            || Accessories.contains(unit.AccessoryUniqueIdx);
    }
};

// The skill switch belongs to the spirit, so it must not stay set for the next one.
void DropSpirit(PartyUnitData& unit)
{
    unit.SpiritUniqueIdx = 0;
    unit.DisableSpiritSkill = false;
}

// Tests against unit.StyleId, so the new style must be set first. Gear that can't be found for the
// player goes too, while the accessory is left as it is.
void DropWhatDoesNotSuit(PartyUnitData& unit)
{
    const auto weapon = GetWeaponData(&Hub()->User(), unit.WeaponUniqueIdx);
    if (!weapon || !IsCanEquip(weapon, unit.StyleId))
        unit.WeaponUniqueIdx = 0;
    const auto spirit = GetSpiritData(&Hub()->User(), unit.SpiritUniqueIdx);
    if (!spirit || !IsTarget(spirit, GetStyleData(&Hub()->User(), unit.StyleId), Master()))
        DropSpirit(unit);
}

} // namespace

Ref<PartyData> EditedPartys::Get(int32_t partyNo) const
{
    const auto found = std::ranges::find(_partys, partyNo, &PartyData::PartyNo);
    return found == _partys.end() ? nullptr : *found;
}

// The reference is to the party as it is now. Edit replaces the party, so fetch the unit again
// after any change.
Ref<PartyUnitData> EditedPartys::GetUnit(int32_t partyNo, Position position) const
{
    const auto party = Get(partyNo);
    if (!party)
        return nullptr;
    const auto found = std::ranges::find(party->Units, position, &PartyUnitData::PositionIdx);
    return found == party->Units.end() ? nullptr : *found;
}

// An id of 0 or below finds nobody, so that an empty place is not mistaken for a member.
std::optional<EditedPartys::Position> EditedPartys::FindChara(int32_t partyNo, int64_t charaId) const
{
    if (const auto party = Get(partyNo); party && charaId > 0)
        for (const auto& unit : party->Units)
            if (unit->CharaId == charaId)
                return unit->PositionIdx;
    return {};
}

// The change is made on a clone that replaces the entry only when it is complete, so a party
// obtained earlier from Get is not the one being edited. An unknown partyNo does nothing.
template <class F>
void EditedPartys::Edit(int32_t partyNo, F&& change)
{
    for (auto& party : _partys)
        if (party->PartyNo == partyNo)
        {
            const auto edited = Clone(party);
            change(*edited);
            party = edited;
        }
}

void EditedPartys::SetStyle(int32_t partyNo, Position position, int64_t styleId)
{
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    // Both lookups come before the edit: former is where the character stands in this party,
    // elsewhere is their unit in another one. TakeFromOthers empties that other unit at the end,
    // so its gear has to be copied before then.
    const auto former = style ? FindChara(partyNo, style->CharaId) : std::nullopt;
    const auto elsewhere = style ? FindElsewhere(partyNo, style->CharaId) : nullptr;
    Edit(partyNo,
        [&](PartyData& party)
        {
            PartyUnitData* place = UnitAt(party, position);
            if (!place)
                return;
            if (!style)
                return Empty(*place);
            // The character stands at another place here, so the two places trade. Gear comes
            // along unless the target was occupied and the style differs. Say place 1 has style 10
            // and place 3 has style 20, and style 21 of the same character is wanted at 1: after
            // the swap 3 holds 10, and 1 is emptied before it gets 21. Had place 1 been free, the
            // gear would have stayed.
            if (former && *former != position)
            {
                // Must be read before Swap, after which place holds the other member.
                const bool isExchange = place->StyleId != 0;
                Swap(*place, *UnitAt(party, *former));
                if (isExchange && place->StyleId != styleId)
                    Empty(*place);
            }
            else if (elsewhere)
                *place = *elsewhere;
            else if (!former)
                Empty(*place);
            // Needed after copying from another party, since that unit brings its own position
            // with it.
            place->PositionIdx = position;
            place->CharaId = style->CharaId;
            place->StyleId = styleId;
            DropWhatDoesNotSuit(*place);
        });
    TakeFromOthers(partyNo);
}

// The slot is a pointer to member, so one routine serves weapons, spirits and accessories. An id
// of 0 takes the piece off.
void EditedPartys::SetGear(int32_t partyNo, Position position, int64_t PartyUnitData::* slot, int64_t uniqueIdx)
{
    Edit(partyNo,
        [&](PartyData& party)
        {
            // Former wearers are cleared before the piece is put on; the other way round, the new
            // wearer would lose it as well.
            for (const auto& unit : party.Units)
                if (uniqueIdx > 0 && unit.get()->*slot == uniqueIdx)
                    unit.get()->*slot = 0;
            if (PartyUnitData* place = UnitAt(party, position))
                place->*slot = uniqueIdx;
        });
    TakeFromOthers(partyNo);
}

void EditedPartys::SetWeapon(int32_t partyNo, Position position, int64_t uniqueIdx)
{
    SetGear(partyNo, position, &PartyUnitData::WeaponUniqueIdx, uniqueIdx);
}

void EditedPartys::SetAccessory(int32_t partyNo, Position position, int64_t uniqueIdx)
{
    SetGear(partyNo, position, &PartyUnitData::AccessoryUniqueIdx, uniqueIdx);
}

void EditedPartys::SetSpirit(int32_t partyNo, Position position, int64_t uniqueIdx)
{
    SetGear(partyNo, position, &PartyUnitData::SpiritUniqueIdx, uniqueIdx);
    // SetGear moves only the id. This second pass frees the main slot if it held the same spirit,
    // and resets the skill switch for the new wearer and for anyone left without a spirit.
    Edit(partyNo,
        [&](PartyData& party)
        {
            if (uniqueIdx > 0 && party.MainSpiritUniqueIdx == uniqueIdx)
                party.MainSpiritUniqueIdx = 0;
            for (const auto& unit : party.Units)
                if (unit->SpiritUniqueIdx == 0 || unit->PositionIdx == position)
                    unit->DisableSpiritSkill = false;
        });
}

void EditedPartys::SetDisableSpiritSkill(int32_t partyNo, Position position, bool isDisabled)
{
    Edit(partyNo,
        [&](PartyData& party)
        {
            if (PartyUnitData* unit = UnitAt(party, position))
                unit->DisableSpiritSkill = isDisabled;
        });
}

// The counterpart of SetSpirit: a spirit is either the main one or worn by a member, so wearers in
// this party give it up. An id of 0 just empties the main slot.
void EditedPartys::SetMainSpirit(int32_t partyNo, int64_t uniqueIdx)
{
    Edit(partyNo,
        [&](PartyData& party)
        {
            for (const auto& unit : party.Units)
                if (uniqueIdx > 0 && unit->SpiritUniqueIdx == uniqueIdx)
                    DropSpirit(*unit);
            party.MainSpiritUniqueIdx = uniqueIdx;
        });
    TakeFromOthers(partyNo);
}

void EditedPartys::SetName(int32_t partyNo, const std::string& name)
{
    Edit(partyNo, [&](PartyData& party) { party.PartyName = name; });
}

// The party's own places decide: one with no match in units is emptied, and a unit for a place the
// party lacks is ignored. Null entries are skipped, and the first of two units for one place
// counts.
void EditedPartys::Replace(int32_t partyNo, const List<Ref<PartyUnitData>>& units, int64_t mainSpiritUniqueIdx)
{
    Edit(partyNo,
        [&](PartyData& party)
        {
            for (const auto& place : party.Units)
            {
                const auto chosen = std::ranges::find_if(
                    units, [&](const auto& unit) { return unit && unit->PositionIdx == place->PositionIdx; });
                if (chosen == units.end())
                    Empty(*place);
                else
                {
                    *place = **chosen;
                    place->WeaponUniqueIdx = std::max<int64_t>(place->WeaponUniqueIdx, 0); // below 0: the style's own
                    place->DisableSpiritSkill = false;
                }
            }
            party.MainSpiritUniqueIdx = mainSpiritUniqueIdx;
        });
    TakeFromOthers(partyNo);
}

// Tells who would lose the piece if next took it, or nothing if it is free or already theirs. With
// Pool::Own only next's own party is searched. A next without a style stands for the main spirit
// slot, and a result with only PartyNo filled in means that the piece is that party's main spirit.
std::optional<EditedPartys::Holder> EditedPartys::FindHolder(const GearPiece& piece, const Holder& next) const
{
    const bool isSpirit = piece.Slot == &PartyUnitData::SpiritUniqueIdx;
    for (const auto& party : _partys)
    {
        const bool isOwn = party->PartyNo == next.PartyNo;
        if (piece.UniqueIdx == 0 || (!isOwn && _pool == Pool::Own))
            continue;
        if (isSpirit && party->MainSpiritUniqueIdx == piece.UniqueIdx && !(isOwn && next.StyleId == 0))
            return Holder{.PartyNo = party->PartyNo};
        if (const auto wearer = IsEquipParty(piece, party); wearer && !(isOwn && *wearer == next.StyleId))
            return Holder{party->PartyNo, *wearer};
    }
    return std::nullopt;
}

// ---- parties that share what there is

Ref<PartyUnitData> EditedPartys::FindElsewhere(int32_t partyNo, int64_t charaId) const
{
    if (_pool == Pool::Shared)
        for (const auto& party : _partys)
            if (const auto position = party->PartyNo != partyNo ? FindChara(party->PartyNo, charaId) : std::nullopt)
                return GetUnit(party->PartyNo, *position);
    return nullptr;
}

// Can be asked before Replace with the same arguments, as it changes nothing.
bool EditedPartys::WouldTakeFromOthers(
    int32_t partyNo, const List<Ref<PartyUnitData>>& units, int64_t mainSpiritUniqueIdx) const
{
    const Claims claims(units, mainSpiritUniqueIdx);
    return _pool == Pool::Shared
        && std::ranges::any_of(_partys,
            [&](const auto& party)
            {
                return party->PartyNo != partyNo
                    && (claims.Spirits.contains(party->MainSpiritUniqueIdx)
                        || std::ranges::any_of(party->Units, [&](const auto& unit)
                            { return claims.Styles.contains(unit->StyleId) || claims.HasGearOf(*unit); }));
            });
}

// Call it after the edit is complete, because the claims are read from the party as it then
// stands. Only the other parties lose anything.
void EditedPartys::TakeFromOthers(int32_t partyNo)
{
    const auto party = Get(partyNo);
    if (_pool != Pool::Shared || !party)
        return;
    const Claims claims(party->Units, party->MainSpiritUniqueIdx);
    for (const auto& other : Parties(_partys))
        if (other->PartyNo != partyNo)
            Edit(other->PartyNo,
                [&claims](PartyData& edited)
                {
                    for (const auto& unit : edited.Units)
                    {
                        // The member goes with all their gear, even pieces that the edited party
                        // doesn't claim. The checks below then find only zeros, which no claim
                        // contains.
                        if (claims.Charas.contains(unit->CharaId))
                            Empty(*unit);
                        if (claims.Weapons.contains(unit->WeaponUniqueIdx))
                            unit->WeaponUniqueIdx = 0;
                        if (claims.Spirits.contains(unit->SpiritUniqueIdx))
                            DropSpirit(*unit);
                        if (claims.Accessories.contains(unit->AccessoryUniqueIdx))
                            unit->AccessoryUniqueIdx = 0;
                    }
                    if (claims.Spirits.contains(edited.MainSpiritUniqueIdx))
                        edited.MainSpiritUniqueIdx = 0;
                });
}

// ---- against what is stored

namespace
{

// The character is not compared; SetStyle takes it from the style's record, so the style already
// tells it.
bool IsSame(const PartyUnitData& one, const PartyUnitData& other)
{
    const auto told = [](const PartyUnitData& unit)
    {
        return std::tuple(
            unit.StyleId, unit.WeaponUniqueIdx, unit.SpiritUniqueIdx, unit.AccessoryUniqueIdx, unit.DisableSpiritSkill);
    };
    return told(one) == told(other);
}

// Units are paired by position, so their order in the list doesn't matter. A place that other
// lacks counts as a difference.
bool IsSame(const PartyData& one, const PartyData& other)
{
    return std::string(one.PartyName) == std::string(other.PartyName)
        && one.MainSpiritUniqueIdx == other.MainSpiritUniqueIdx
        && std::ranges::all_of(one.Units,
            [&other](const auto& unit)
            {
                const PartyUnitData* same = UnitAt(other, unit->PositionIdx);
                return same && IsSame(*unit, *same);
            });
}

} // namespace

// A party that was never stored counts as changed. With Pool::Shared it is all or nothing: if one
// of three parties differs, all three are returned, while Pool::Own gives just the one.
Parties EditedPartys::GetChanged() const
{
    Parties changed = Parties::Empty();
    for (const auto& party : _partys)
        if (const auto stored = Hub<PartyStore>()->GetPartyData(party->PartyNo); !stored || !IsSame(*party, *stored))
            changed.push_back(party);
    return _pool == Pool::Shared && !changed.empty() ? _partys : changed;
}

void EditedPartys::DropMissing()
{
    // Only ids above 0 can be gone; 0 is an empty slot, and a negative id is left alone.
    const auto isGone = [](int64_t uniqueIdx, const auto& found) { return uniqueIdx > 0 && !found; };
    const UserData* player = &Hub()->User();
    // Edit writes to _partys during the walk, so the loop goes over a list of its own.
    Parties partys = _partys;
    for (const auto& party : partys)
        Edit(party->PartyNo,
            [&](PartyData& edited)
            {
                for (const auto& unit : edited.Units)
                {
                    if (isGone(unit->WeaponUniqueIdx, GetWeaponData(player, unit->WeaponUniqueIdx)))
                        unit->WeaponUniqueIdx = 0;
                    if (isGone(unit->AccessoryUniqueIdx, GetAccessoryData(player, unit->AccessoryUniqueIdx)))
                        unit->AccessoryUniqueIdx = 0;
                    if (isGone(unit->SpiritUniqueIdx, GetSpiritData(player, unit->SpiritUniqueIdx)))
                        DropSpirit(*unit);
                }
                if (isGone(edited.MainSpiritUniqueIdx, GetSpiritData(player, edited.MainSpiritUniqueIdx)))
                    edited.MainSpiritUniqueIdx = 0;
            });
}

// The wall defense check runs only for Pool::Shared and only once the general check is Ok, so a
// general failure is the one reported.
CalcPartyEdit::CheckPartyResultEnum EditedPartys::Check() const
{
    const auto [members, extras] = Hub<PartyStore>()->CreateDataFromPartyData(_partys);
    const auto& master = Master();
    const auto result = CalcPartyEdit::CheckParty(master, Hub()->User(), members, extras);
    return result == CalcPartyEdit::CheckPartyResultEnum::Ok && _pool == Pool::Shared
        ? CalcPartyEdit::CheckPartyWallDefense(master, members, extras)
        : result;
}

} // namespace App
