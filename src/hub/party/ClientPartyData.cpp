#include "hub/party/ClientPartyData.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "data/user/Clone.hpp"
#include "hub/HubBase.hpp"
#include "hub/party/CharacterParameter.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/player_style.hpp"

#include <algorithm>

namespace App
{

namespace
{

template <class T>
List<Ref<T>> CloneAll(const List<Ref<T>>& records)
{
    List<Ref<T>> copies = records; // keeps whether there is a list at all
    for (auto& record : copies)
        record = Clone(record);
    return copies;
}

bool HasFallen(const ClientPartyUnitData& unit) { return unit.Status->Hp <= 0; }

} // namespace

// ---- a member

bool ClientPartyUnitData::IsValid() const
{
    return Chara && Status && Style && Weapon && Accessory && BlessingSpirit && !AbilityPanels.IsAbsent()
        && Chara->CharaId > 0;
}

bool ClientPartyUnitData::IsOwner() const { return UserId == (Hub() ? Hub()->GetUserId() : 0); }

bool ClientPartyUnitData::IsSame(const ClientPartyUnitData* other) const
{
    return other && UserId == other->UserId && (!Style || !other->Style || Style->StyleId == other->Style->StyleId);
}

void ClientPartyUnitData::UpdateSkillData()
{
    ClientSkillData.ClientSkillRecords = ClientSkillData::GetSkillList(
        Style ? Style->StyleId : 0, BlessingSpirit, AbilityPanels, false, DisableSpiritSkill);
}

std::pair<MstPlayerSkillSlotEnum, ClientSkillRecord> ClientPartyUnitData::GetSpiritSkill() const
{
    const auto skills =
        ClientSkillData::GetSkillList(Style ? Style->StyleId : 0, BlessingSpirit, AbilityPanels, false, false);
    const auto found = std::ranges::find_if(skills, [](const auto& skill) { return skill.second.SpiritId >= 1; });
    return found == skills.end() ? std::pair<MstPlayerSkillSlotEnum, ClientSkillRecord>() : *found;
}

std::optional<ClientSkillRecord> ClientPartyUnitData::GetStyleSkill(MstPlayerSkillSlotEnum slot) const
{
    const App::ClientSkillData skills{
        ClientSkillData::GetSkillList(Style ? Style->StyleId : 0, BlessingSpirit, AbilityPanels, false, true)};
    const ClientSkillRecord* skill = skills.GetSkillRecord(slot);
    return skill ? std::optional(*skill) : std::nullopt;
}

int64_t ClientPartyUnitData::GetMight(const MightSetting* mightSetting) const
{
    return CharacterParameter(*this, mightSetting).GetStatusParam().Might();
}

Ref<ClientPartyUnitData> ClientPartyUnitData::Clone() const
{
    const auto copy = MakeRef<ClientPartyUnitData>(*this);
    copy->Chara = Shared::Clone(Chara);
    copy->Status = Shared::Clone(Status);
    copy->Style = Shared::Clone(Style);
    copy->Weapon = Shared::Clone(Weapon);
    copy->Accessory = Shared::Clone(Accessory);
    copy->BlessingSpirit = Shared::Clone(BlessingSpirit);
    copy->ProtectionMainSpirit = Shared::Clone(ProtectionMainSpirit);
    copy->AbilityPanels = CloneAll(AbilityPanels);
    return copy;
}

void ClientPartyUnitData::ClearUniqueIdxStatus()
{
    if (Chara)
        Chara->CurCharaStatus = CharaData::CharaStatus::Normal;
    if (Style)
    {
        Style->CurJoinStatus = PlayerStyleData::JoinStatus::Temporary;
        Style->KingSignCnt = 0;
    }
    if (Weapon)
        Weapon->UniqueIdx = -1;
    if (Accessory)
        Accessory->UniqueIdx = -1;
    if (BlessingSpirit)
        BlessingSpirit->UniqueIdx = -1;
}

Ref<RentalPartyUnitData> ClientPartyUnitData::CreateRentalPartyUnitData() const
{
    const auto lent = Clone();
    lent->ClearUniqueIdxStatus();
    return MakeRef<RentalPartyUnitData>(RentalPartyUnitData{.UserId = lent->UserId,
        .Chara = CloneOrBlank(lent->Chara),
        .Style = CloneOrBlank(lent->Style),
        .Weapon = CloneOrBlank(lent->Weapon),
        .Accessory = CloneOrBlank(lent->Accessory),
        .BlessingSpirit = CloneOrBlank(lent->BlessingSpirit),
        .AbilityPanels = lent->AbilityPanels.IsAbsent() ? List<Ref<AbilityPanelData>>::Empty() : lent->AbilityPanels,
        .DisableSpiritSkill = lent->DisableSpiritSkill});
}

// ---- what helps on a run

Ref<PartySupportItemData> ClientPartySupportItem::GetItem(int64_t id) const
{
    const auto found = std::ranges::find_if(Items, [&](const auto& item) { return item->Id == id; });
    return found == Items.end() ? nullptr : *found;
}

void ClientPartySupportItem::UpdateItem(const PartySupportItemData* item)
{
    if (!item)
        return;
    const auto copy = MakeRef<PartySupportItemData>(*item);
    const auto held = std::ranges::find_if(Items, [&](const auto& other) { return other->Id == item->Id; });
    if (held == Items.end())
        Items.push_back(copy);
    else
        *held = copy;
}

int32_t ClientPartySupportItem::GetItemTotalNum() const
{
    int32_t sum = 0;
    for (const auto& item : Items)
        sum += item->Current;
    return sum;
}

Ref<PartySupportItemData> ClientPartySupportItem::GetFirstType(
    MstItemPartySupportTypeEnum type, const MasterdataAccessor& master) const
{
    const auto found = std::ranges::find_if(Items,
        [&](const auto& item)
        {
            const auto row = master.Get<MstItemPartySupportRecord>().Get(item->Id);
            return row && row->SupportType == type;
        });
    return found == Items.end() ? nullptr : *found;
}

ClientPartySupportItem ClientPartySupportItem::Clone() const { return {CloneAll(Items)}; }

// ---- a party

std::vector<Ref<ClientPartyUnitData>> ClientPartyData::ValidUnits() const
{
    std::vector<Ref<ClientPartyUnitData>> units;
    for (const auto& [position, unit] : Units)
        if (unit && unit->IsValid())
            units.push_back(unit);
    return units;
}

Ref<ClientPartyUnitData> ClientPartyData::GetUnit(MstPartyUnitPositionEnum position) const
{
    const auto found = Units.find(position);
    return found != Units.end() && found->second && found->second->IsValid() ? found->second : nullptr;
}

Ref<ClientPartyUnitData> ClientPartyData::GetFirstMainUnit() const
{
    for (const auto& [position, unit] : Units)
        if (IsMain(position) && unit && unit->IsValid())
            return unit;
    return nullptr;
}

MstPartyUnitPositionEnum ClientPartyData::GetUnitPos(int64_t userId, int64_t styleId) const
{
    for (const auto& [position, unit] : Units)
        if (unit && unit->IsValid() && unit->UserId == userId && unit->Style->StyleId == styleId)
            return position;
    return MstPartyUnitPositionEnum::Max;
}

bool ClientPartyData::ExistOwnerChara(int64_t charaId) const
{
    return std::ranges::any_of(
        ValidUnits(), [&](const auto& unit) { return unit->IsOwner() && unit->Chara->CharaId == charaId; });
}

List<int64_t> ClientPartyData::GetCharaIds() const
{
    auto ids = List<int64_t>::Empty();
    for (const auto& unit : ValidUnits())
        if (std::ranges::find(ids, unit->Chara->CharaId) == ids.end())
            ids.push_back(unit->Chara->CharaId);
    return ids;
}

int32_t ClientPartyData::GetPartyLv() const
{
    const auto units = ValidUnits();
    int64_t sum = 0;
    for (const auto& unit : units)
        sum += unit->Chara->Lv;
    return units.empty() ? 0 : int32_t(sum / int64_t(units.size()));
}

void ClientPartyData::TakeDefaultWeapons()
{
    const MasterdataAccessor& master = Master();
    for (const auto& [position, unit] : Units)
        if (unit && unit->Style && unit->Weapon && !unit->Weapon->WeaponId)
        {
            const auto style = master.Get<MstPlayerStyleRecord>().Get(unit->Style->StyleId);
            unit->Weapon->WeaponId = GetDefaultWeaponId(style, master);
            unit->Weapon->UpgradeCnt = 0;
            unit->Weapon->Grade = 1;
        }
}

void ClientPartyData::CorrectPosition()
{
    for (const auto& [position, unit] : Units)
        if (unit)
            unit->Position = position;
}

Ref<ClientPartyData> ClientPartyData::Clone() const
{
    const auto copy = MakeRef<ClientPartyData>(*this);
    for (auto& [position, unit] : copy->Units)
        unit = unit ? unit->Clone() : nullptr;
    copy->MainSpirit = Shared::Clone(MainSpirit);
    copy->SupportItem = SupportItem.Clone();
    return copy;
}

Ref<ClientPartyData> ClientPartyData::CloneBattlePartyData() const
{
    const auto party = Clone();
    std::vector<MstPartyUnitPositionEnum> fallen, standing; // in front, and behind
    for (const auto& [position, unit] : Units)
    {
        if (!unit || !unit->IsValid())
            continue;
        if (IsSub(position) && !HasFallen(*unit))
            standing.push_back(position);
        else if (IsMain(position) && !IsExtra(position) && HasFallen(*unit))
            fallen.push_back(position);
        else if (HasFallen(*unit)) // a guest, or somebody behind: nobody steps in
            party->Units.erase(position);
    }
    for (size_t i = 0; i < fallen.size(); ++i)
        if (i < standing.size())
        {
            party->Units[fallen[i]] = party->Units[standing[i]];
            party->Units.erase(standing[i]);
        }
        else
            party->Units.erase(fallen[i]);
    party->CorrectPosition();
    return party;
}

} // namespace App
