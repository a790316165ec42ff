#include "party/EditedPartys.hpp"

#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/player_style.hpp"
#include "records/user/gear.hpp"

#include <algorithm>
#include <tuple>

namespace App
{

namespace
{

const UserData& Player() { return Hub()->User(); }

PartyUnitData* UnitAt(const PartyData& party, MstPartyUnitPositionEnum position)
{
    const auto found = std::ranges::find(party.Units, position, [](const auto& unit) { return unit->PositionIdx; });
    return found == party.Units.end() ? nullptr : found->get();
}

void Empty(PartyUnitData& unit) { unit = {.PositionIdx = unit.PositionIdx}; }

void Swap(PartyUnitData& one, PartyUnitData& other)
{
    std::swap(one, other);
    std::swap(one.PositionIdx, other.PositionIdx);
}

void DropWhatDoesNotSuit(PartyUnitData& unit)
{
    const auto weapon = GetWeaponData(&Player(), unit.WeaponUniqueIdx);
    if (!weapon || !IsCanEquip(weapon, unit.StyleId))
        unit.WeaponUniqueIdx = 0;
    const auto spirit = GetSpiritData(&Player(), unit.SpiritUniqueIdx);
    if (!spirit || !IsTarget(spirit, GetStyleData(&Player(), unit.StyleId), MasterdataAccessor::Instance()))
    {
        unit.SpiritUniqueIdx = 0;
        unit.DisableSpiritSkill = false;
    }
}

} // namespace

Ref<PartyData> EditedPartys::Get(int32_t partyNo) const
{
    const auto found = std::ranges::find(_partys, partyNo, &PartyData::PartyNo);
    return found == _partys.end() ? nullptr : *found;
}

Ref<PartyUnitData> EditedPartys::GetUnit(int32_t partyNo, Position position) const
{
    const auto party = Get(partyNo);
    if (!party)
        return nullptr;
    const auto found = std::ranges::find(party->Units, position, &PartyUnitData::PositionIdx);
    return found == party->Units.end() ? nullptr : *found;
}

std::optional<EditedPartys::Position> EditedPartys::FindChara(int32_t partyNo, int64_t charaId) const
{
    if (const auto party = Get(partyNo); party && charaId > 0)
        for (const auto& unit : party->Units)
            if (unit->CharaId == charaId)
                return unit->PositionIdx;
    return {};
}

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
    const auto style = MasterdataAccessor::Instance().Get<MstPlayerStyleRecord>().Get(styleId);
    const auto former = style ? FindChara(partyNo, style->CharaId) : std::nullopt;
    Edit(partyNo,
        [&](PartyData& party)
        {
            PartyUnitData* place = UnitAt(party, position);
            if (!place)
                return;
            if (!style)
                return Empty(*place);
            if (former && *former != position)
                Swap(*place, *UnitAt(party, *former));
            place->CharaId = style->CharaId;
            place->StyleId = styleId;
            DropWhatDoesNotSuit(*place);
        });
}

void EditedPartys::SetGear(int32_t partyNo, Position position, int64_t PartyUnitData::* slot, int64_t uniqueIdx)
{
    Edit(partyNo,
        [&](PartyData& party)
        {
            for (const auto& unit : party.Units)
                if (uniqueIdx > 0 && unit.get()->*slot == uniqueIdx)
                    unit.get()->*slot = 0;
            if (PartyUnitData* place = UnitAt(party, position))
                place->*slot = uniqueIdx;
        });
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

void EditedPartys::SetMainSpirit(int32_t partyNo, int64_t uniqueIdx)
{
    Edit(partyNo,
        [&](PartyData& party)
        {
            for (const auto& unit : party.Units)
                if (uniqueIdx > 0 && unit->SpiritUniqueIdx == uniqueIdx)
                {
                    unit->SpiritUniqueIdx = 0;
                    unit->DisableSpiritSkill = false;
                }
            party.MainSpiritUniqueIdx = uniqueIdx;
        });
}

void EditedPartys::SetName(int32_t partyNo, const std::string& name)
{
    Edit(partyNo, [&](PartyData& party) { party.PartyName = name; });
}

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
                }
            }
            party.MainSpiritUniqueIdx = mainSpiritUniqueIdx;
        });
}

namespace
{

bool IsSame(const PartyUnitData& one, const PartyUnitData& other)
{
    const auto told = [](const PartyUnitData& unit)
    {
        return std::tuple(
            unit.StyleId, unit.WeaponUniqueIdx, unit.SpiritUniqueIdx, unit.AccessoryUniqueIdx, unit.DisableSpiritSkill);
    };
    return told(one) == told(other);
}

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

Parties EditedPartys::GetChanged() const
{
    Parties changed = Parties::Empty();
    for (const auto& party : _partys)
        if (const auto stored = Hub<PartyStore>()->GetPartyData(party->PartyNo); !stored || !IsSame(*party, *stored))
            changed.push_back(party);
    return changed;
}

void EditedPartys::DropMissing()
{
    const auto isGone = [](int64_t uniqueIdx, const auto& found) { return uniqueIdx > 0 && !found; };
    const UserData* player = &Player();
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
                    if (!isGone(unit->SpiritUniqueIdx, GetSpiritData(player, unit->SpiritUniqueIdx)))
                        continue;
                    unit->SpiritUniqueIdx = 0;
                    unit->DisableSpiritSkill = false;
                }
                if (isGone(edited.MainSpiritUniqueIdx, GetSpiritData(player, edited.MainSpiritUniqueIdx)))
                    edited.MainSpiritUniqueIdx = 0;
            });
}

CalcPartyEdit::CheckPartyResultEnum EditedPartys::Check() const
{
    const auto [members, extras] = Hub<PartyStore>()->CreateDataFromPartyData(_partys);
    return CalcPartyEdit::CheckParty(MasterdataAccessor::Instance(), Player(), members, extras);
}

} // namespace App
