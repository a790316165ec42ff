/*
 * Builds the members and parties that fight out of stored, sent or borrowed records, and adds up
 * their strength. The player's own members pass through MakeUnit, which clones chara, status and
 * style; the GetClientPartyUnitData overloads then add gear, Hp and skills, and the party builders
 * file the members by position. Borrowed members are put together directly from the lender's
 * records. CreateNpcClientPartyUnitData and CreateStyle write to the live user data, where
 * MakeUnit has to find a character and style before it builds anybody. The might and Hp sums run
 * each member through CharacterParameter.
 */
#include "hub/party/ClientParties.hpp"

#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/party/FixedParty.hpp"
#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "data/rules/player/NewCast.hpp"
#include "data/user/Clone.hpp"
#include "data/user/PartyDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/DataManager.hpp"
#include "hub/party/CharacterParameter.hpp"
#include "records/master/battle.hpp"
#include "records/master/drama.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Position = MstPartyUnitPositionEnum;

constexpr int64_t DefaultBonusCoefficient = 111; // hundredths of a hundredth

// The maximum is worked out from the whole unit, so gear has to be in place before this is called.
void Heal(ClientPartyUnitData& unit) { unit.Status->Hp = DataManager::CalcMaxHp(unit); }

bool IsCounted(Position position, bool isContainExtra) { return isContainExtra || !IsExtra(position); }

} // namespace

// ---- members

Ref<ClientPartyUnitData> ClientParties::MakeUnit(Position position, int64_t charaId, int64_t styleId) const
{
    // Returns null when the user has no such character or style; callers leave that member out.
    // Chara, status and style are cloned, because healing and battle values are written to the
    // member and mustn't reach the user's records. Gear starts as blank records rather than null,
    // for the caller to replace.
    const auto hub = Hub<PlayingQuest>();
    const auto chara = Shared::GetCharaData(&User(), charaId);
    const auto style = GetStyleData(&User(), styleId);
    if (!chara || !style)
        return nullptr;
    return MakeRef<ClientPartyUnitData>(ClientPartyUnitData{.Position = position,
        .UserId = GetUserId(),
        .Chara = Clone(chara),
        .Status = Clone(hub->GetCharaStatusData(GetUserId(), charaId, styleId)),
        .Style = Clone(style),
        .Weapon = MakeRef<WeaponData>(),
        .Accessory = MakeRef<AccessoryData>(),
        .BlessingSpirit = MakeRef<SpiritData>(),
        .ProtectionMainSpirit = MakeRef<SpiritData>(),
        .AbilityPanels = Hub<AbilityPanels>()->GetAbilityPanelList(styleId, true).GetPanelDatas()});
}

// The base for stored units, rescue units and NPC guests alike. A style id of 0 or less yields
// nobody, and a gear index that finds nothing leaves a blank record.
Ref<ClientPartyUnitData> ClientParties::GetClientPartyUnitData(
    const PartyUnitData* unit, const Ref<SpiritData>& protectionMainSpirit) const
{
    const int64_t styleId = GetStyleId(unit);
    const auto member = styleId > 0 ? MakeUnit(unit->PositionIdx, unit->CharaId, styleId) : nullptr;
    if (!member)
        return nullptr;
    member->Weapon = CloneOrBlank(GetWeaponData(unit->WeaponUniqueIdx));
    member->Accessory = CloneOrBlank(Shared::GetAccessoryData(&User(), unit->AccessoryUniqueIdx));
    member->BlessingSpirit = CloneOrBlank(Shared::GetSpiritData(&User(), unit->SpiritUniqueIdx));
    member->ProtectionMainSpirit = CloneOrBlank(protectionMainSpirit);
    member->DisableSpiritSkill = unit->DisableSpiritSkill;
    // During a dungeon run the Hp from the stored status is kept, so wounds last from battle to
    // battle. Elsewhere the member starts at full Hp, worked out once the gear above is set.
    if (!Hub<PlayingQuest>()->IsValidDungeonExploring())
        Heal(*member);
    // Comes after the gear and DisableSpiritSkill are set, so that the skills are drawn from the
    // finished member.
    member->UpdateSkillData();
    return member;
}

// Repacks the sent record as a PartyUnitData so that the overload above can build the member, then
// settles the status, which here depends on what was sent and not on whether a dungeon is being
// explored.
Ref<ClientPartyUnitData> ClientParties::GetClientPartyUnitData(const PartyCharaData* partyCharaData,
    const CharaStatusData* charaStatusData, const Ref<SpiritData>& protectionMainSpirit) const
{
    if (!partyCharaData)
        return nullptr;
    const PartyUnitData unit{.WeaponUniqueIdx = partyCharaData->WeaponUniqueIdx,
        .SpiritUniqueIdx = partyCharaData->SpiritUniqueIdx,
        .AccessoryUniqueIdx = partyCharaData->AccessoryUniqueIdx,
        .CharaId = partyCharaData->CharaId,
        .StyleId = partyCharaData->StyleId,
        .PositionIdx = partyCharaData->PositionIdx,
        .DisableSpiritSkill = partyCharaData->DisableSpiritSkill};
    const auto member = GetClientPartyUnitData(&unit, protectionMainSpirit);
    if (!member)
        return nullptr;
    const auto status = Hub<PlayingQuest>()->GetCharaStatusData(GetUserId(), unit.CharaId, unit.StyleId);
    // The sent values win over the Hp that the overload above has set. The member gets a clone, so
    // damage to it later doesn't change the record behind it.
    if (charaStatusData)
    {
        status->Hp = charaStatusData->Hp;
        status->OverDrivePoint = charaStatusData->OverDrivePoint;
        status->MaxHpPenalty = charaStatusData->MaxHpPenalty;
        status->MaxHpPenaltyRatio = charaStatusData->MaxHpPenaltyRatio;
        status->ExtraPoints = charaStatusData->ExtraPoints;
        member->Status = Clone(status);
    }
    else
    {
        // With no status sent, the member starts fresh: no overdrive, penalties or extra points.
        // Heal comes last, so that it sees the unit with the penalties already cleared.
        member->Status->OverDrivePoint = 0;
        member->Status->MaxHpPenalty = member->Status->MaxHpPenaltyRatio = 0;
        member->Status->ExtraPoints.clear();
        Heal(*member);
    }
    return member;
}

// Takes chara, style and gear from the lender's record and not from the player's data, so the
// player needn't own any of them. The status is looked up under the lender's user id, which keeps
// it apart from the player's own character of the same id. The place is Extra, whatever the party
// looks like.
Ref<ClientPartyUnitData> ClientParties::GetClientPartyUnitData(
    const RentalPartyUnitData* rental, const Ref<SpiritData>& protectionMainSpirit) const
{
    if (!rental || !rental->Chara || !rental->Style)
        return nullptr;
    const auto hub = Hub<PlayingQuest>();
    const auto member = MakeRef<ClientPartyUnitData>(ClientPartyUnitData{.Position = Position::Extra,
        .UserId = rental->UserId,
        .Chara = Clone(rental->Chara),
        .Status = Clone(hub->GetCharaStatusData(rental->UserId, rental->Chara->CharaId, rental->Style->StyleId)),
        .Style = Clone(rental->Style),
        .Weapon = CloneOrBlank(rental->Weapon),
        .Accessory = CloneOrBlank(rental->Accessory),
        .BlessingSpirit = CloneOrBlank(rental->BlessingSpirit),
        .ProtectionMainSpirit = CloneOrBlank(protectionMainSpirit),
        .AbilityPanels =
            rental->AbilityPanels.IsAbsent() ? List<Ref<AbilityPanelData>>::Empty() : rental->AbilityPanels,
        .DisableSpiritSkill = rental->DisableSpiritSkill});
    member->ClearUniqueIdxStatus();
    if (!hub->IsValidDungeonExploring())
        Heal(*member);
    member->UpdateSkillData();
    return member;
}

Ref<WeaponData> ClientParties::GetWeaponData(int64_t uniqueIndex) const
{
    return Shared::GetWeaponData(&User(), uniqueIndex);
}

// ---- parties

Ref<ClientPartyData> ClientParties::GetClientPartyData() const
{
    return GetClientPartyData(PartyStore::GetCurrentPartyNo());
}

// Returns null for a party that isn't stored or has no unit list. A party whose units all fail to
// build still comes back, with no members in it.
Ref<ClientPartyData> ClientParties::GetClientPartyData(int32_t partyNo) const
{
    const auto stored = Hub<PartyStore>()->GetPartyData(partyNo);
    if (!stored || stored->Units.IsAbsent())
        return nullptr;
    const auto party = MakeRef<ClientPartyData>();
    // Settled before the units, since each of them receives it as its protection spirit. A missing
    // one becomes a blank record, so MainSpirit is never null here.
    party->MainSpirit = Shared::GetSpiritData(&User(), stored->MainSpiritUniqueIdx);
    if (!party->MainSpirit)
        party->MainSpirit = MakeRef<SpiritData>();
    // Filed by position: of two units with the same position, the later one stays.
    for (const auto& unit : stored->Units)
        if (const auto member = GetClientPartyUnitData(unit, party->MainSpirit))
            party->Units[member->Position] = member;
    const auto hub = Hub<PlayingQuest>();
    // Support items belong to the current dungeon run; outside one the party has none.
    if (hub->IsValidDungeonExploring())
        for (const auto& item : hub->DungeonExploring->PartySupportItems)
            party->SupportItem.UpdateItem(item);
    return party;
}

Ref<ClientPartyData> ClientParties::GetClientPartyData(const List<Ref<PartyCharaData>>& partyCharaDatas,
    const List<Ref<CharaStatusData>>& statusDatas, const PartyExtraData* partyExtraData) const
{
    if (partyCharaDatas.empty())
        return nullptr;
    const auto party = MakeRef<ClientPartyData>();
    party->MainSpirit = partyExtraData ? Shared::GetSpiritData(&User(), partyExtraData->SpiritUniqueIdx) : nullptr;
    if (!party->MainSpirit)
        party->MainSpirit = MakeRef<SpiritData>();
    for (const auto& record : partyCharaDatas)
    {
        // A status has to match in character, style and user, because the list may also hold the
        // same character of another player. Without a match a null goes on, and the member starts
        // at full Hp.
        const auto status = std::ranges::find_if(statusDatas,
            [&](const auto& one)
            {
                return one->CharaId == record->CharaId && one->UserId == GetUserId() && one->StyleId == record->StyleId;
            });
        const auto member = GetClientPartyUnitData(
            record.get(), status == statusDatas.end() ? nullptr : status->get(), party->MainSpirit);
        if (member)
            party->Units[member->Position] = member;
    }
    // Has to wait until all members are in, since it pairs the fallen in front with those standing
    // behind. Whether anybody had fallen isn't needed here.
    SwapClientPartyData(*party);
    return party;
}

// Gathers the places first and swaps afterwards, so that a member who has just moved isn't looked
// at again. Pairs are made in the order of party.Units until either list runs out. With Main1 and
// Main3 down, Sub1 down and Sub2 standing, Main1 swaps with Sub2, and Main3 stays down for want of
// another.
bool ClientParties::SwapClientPartyData(ClientPartyData& party)
{
    std::vector<Position> fallen, standing;
    bool hasFallen = false;
    for (const auto& [position, unit] : party.Units)
    {
        if (!unit || !unit->IsValid())
            continue;
        const bool isDown = unit->Status->Hp < 1;
        if (IsMain(position) && isDown)
        {
            // A fallen guest counts for the result but isn't put on the list, so nobody takes the
            // extra place.
            hasFallen = true;
            if (!IsExtra(position))
                fallen.push_back(position);
        }
        else if (IsSub(position) && !isDown)
            standing.push_back(position);
    }
    // Swaps the units and not their Position fields, which is why CorrectPosition runs after the
    // last move.
    for (size_t i = 0; i < std::min(fallen.size(), standing.size()); ++i)
        std::swap(party.Units[fallen[i]], party.Units[standing[i]]);

    // Looks places up with find, as operator[] would add empty entries to the party.
    const auto stands = [&](Position position)
    {
        const auto found = party.Units.find(position);
        return found != party.Units.end() && found->second && found->second->Status && found->second->Status->Hp >= 1;
    };
    // Covers what the swaps can't, such as front places with nobody in them at all. The first sub
    // who stands moves to Main1, replacing whatever was there, and the old place is erased so that
    // the same unit isn't in the party twice. One move is enough, hence the break.
    if (std::ranges::none_of(std::array{Position::Main1, Position::Main2, Position::Main3, Position::Main4}, stands))
        for (const Position sub : {Position::Sub1, Position::Sub2})
            if (stands(sub)) // somebody has to stand in front
            {
                party.Units[Position::Main1] = party.Units[sub];
                party.Units.erase(sub);
                break;
            }
    party.CorrectPosition();
    return hasFallen;
}

// ---- who fights without belonging to the player's parties

Ref<ClientPartyData> ClientParties::CreateFixedClientPartyData(int64_t fixedPartyId) const
{
    // An unknown or empty fixed party gives null. Members who can't be built are left out, so the
    // party may be smaller than the design data say.
    const auto sent = GetFixedParty(fixedPartyId, Master());
    if (sent.empty())
        return nullptr;
    const auto party = MakeRef<ClientPartyData>();
    for (const FixedMember& one : sent)
        if (const auto member = CreateDummyClientPartyUnitData(one.Position, one.StyleId, one.WeaponId))
            party->Units[one.Position] = member;
    return party;
}

Ref<ClientPartyUnitData> ClientParties::CreateDummyClientPartyUnitData(
    Position position, int64_t styleId, int64_t weaponId) const
{
    // The character follows from the style's master record, but MakeUnit still needs both in the
    // user's data; CreateStyle can put them there.
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    const auto member = styleId > 0 && style ? MakeUnit(position, style->CharaId, styleId) : nullptr;
    if (!member)
        return nullptr;
    // The weapon is made up from its id, with no upgrades and no limit breaks, and the rest of the
    // gear stays blank. Healing follows the weapon and happens even during a dungeon run.
    member->Weapon = CreateDummyWeaponData(weaponId, true, 0, 0);
    Heal(*member);
    member->UpdateSkillData();
    return member;
}

ClientParties::NpcGuest ClientParties::CreateNpcClientPartyUnitData(
    int64_t partyEditId, const MstQuestRecord* quest, const Ref<SpiritData>& protectionMainSpirit)
{
    const MasterdataAccessor& master = Master();
    const auto edit = master.Get<MstPartyEditRecord>().Get(partyEditId);
    const auto style = edit ? master.Get<MstPlayerStyleRecord>().Get(edit->StyleId) : nullptr;
    // Stops before anything is written to the user's data, so an incomplete row leaves no trace
    // and gives a guest without a unit.
    if (!edit || edit->Id <= 0 || !style || style->Id <= 0)
        return {};
    // Asked before the unit is built, because building it goes through the status lookup for the
    // same character and style.
    NpcGuest guest{.IsNewStatus = !Hub<PlayingQuest>()->ExistCharaStatusData(GetUserId(), style->CharaId, style->Id)};
    // From here on the live user data change. The guest's records have to exist before
    // GetClientPartyUnitData, which would otherwise find no character or style and return null.
    CreateGuestData(LiveUser(), master, *style, FieldOf(quest, &MstQuestRecord::QuestDifficultyType));
    CreateCharaBondData(LiveUser(), style->CharaId);
    // Has to precede the unit as well, since MakeUnit copies the panel list into it.
    if (!IsJoined(GetStyleData(&User(), style->Id).get())) // the Lining was that of somebody unknown, or less grown
        Hub<AbilityPanels>()->UpdateClientAbilityPanel(style->Id, false);
    const PartyUnitData unit{.CharaId = style->CharaId, .StyleId = style->Id, .PositionIdx = Position::Extra};
    guest.Unit = GetClientPartyUnitData(&unit, protectionMainSpirit);
    if (guest.Unit)
    {
        // The guest was built without a weapon index and so holds a blank one. The skills are
        // updated a second time because the first pass saw that blank weapon.
        guest.Unit->Weapon = CreateDummyWeaponData(
            edit->WeaponId, true, int32_t(edit->WeaponUpgradeCnt), int32_t(edit->WeaponLimitBreakCnt));
        guest.Unit->UpdateSkillData();
    }
    return guest;
}

// Adds character, style and bond to the live user data, after which MakeUnit can build the style.
// An unknown style changes nothing.
void ClientParties::CreateStyle(int64_t styleId, PlayerStyleData::JoinStatus joinStatus)
{
    const MasterdataAccessor& master = Master();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    if (!style)
        return;
    CreateCharaData(LiveUser(), master, style->CharaId);
    CreateStyleData(LiveUser(), master, styleId, joinStatus);
    CreateCharaBondData(LiveUser(), style->CharaId);
}

Ref<ClientPartyData> ClientParties::CreateQuestClientPartyData(
    const MstQuestRecord* quest, const MstQuestElementRecord* questElement)
{
    // A fixed party replaces the player's own entirely, and no NPC guest is added to it.
    if (quest && quest->FixedPartyId > 0)
        return CreateFixedClientPartyData(quest->FixedPartyId);
    const auto current = GetClientPartyData();
    if (!current)
        return nullptr;
    const auto party = current->Clone();
    // Everybody enters the quest at full Hp, even where the current party carries wounds from a
    // dungeon run.
    for (const auto& [position, unit] : party->Units)
        Heal(*unit);

    const auto key =
        questElement ? Master().Get<MstQuestBattleSetKeyRecord>().Get(questElement->BattleSetKeyId) : nullptr;
    // Creating the guest writes to the user's data even if the guest is then turned away below.
    const auto guest = key && key->NpcPartyEditId > 0
        ? CreateNpcClientPartyUnitData(key->NpcPartyEditId, quest, party->MainSpirit).Unit
        : nullptr;
    // The same character mustn't fight twice, so a guest whom the player already has in the party
    // stays out. Otherwise the guest takes the extra place from whoever held it.
    if (guest && !party->ExistOwnerChara(guest->Chara->CharaId))
    {
        // The weapon was put in after the guest's Hp had been set, so the Hp is worked out again.
        Heal(*guest);
        party->Units[Position::Extra] = guest;
    }
    return party;
}

// ---- how strong they are

std::vector<Ref<ClientPartyUnitData>> ClientParties::UnitsOf(const PartyData* party, bool isContainExtra) const
{
    // Builds members afresh from the stored records, skipping empty places and, unless asked for,
    // extras. Null gives an empty list, which the sums above it turn into zeros.
    std::vector<Ref<ClientPartyUnitData>> units;
    if (!party)
        return units;
    const auto protection = Shared::GetSpiritData(&User(), party->MainSpiritUniqueIdx);
    for (const auto& unit : party->Units)
        if (unit && unit->CharaId && IsCounted(unit->PositionIdx, isContainExtra))
            if (const auto member = GetClientPartyUnitData(unit, protection))
                units.push_back(member);
    return units;
}

// A number below 1 means the current party. An unknown number gives zeros here, because a null
// handed to the overload below would be taken for the current party instead.
ClientParties::PartyMight ClientParties::GetPartyMight(
    int32_t partyNo, const MightSetting* mightSetting, bool isContainExtra) const
{
    const auto store = Hub<PartyStore>();
    const auto party = partyNo < 1 ? store->GetCurrentPartyData() : store->GetPartyData(partyNo);
    return party ? GetPartyMight(party, mightSetting, isContainExtra) : PartyMight();
}

ClientParties::PartyMight ClientParties::GetPartyMight(
    const PartyData* party, const MightSetting* mightSetting, bool isContainExtra) const
{
    // Held in a variable of its own so that the party stays alive while the loop uses the bare
    // pointer.
    const auto current = party ? nullptr : Hub<PartyStore>()->GetCurrentPartyData();
    PartyMight sum;
    for (const auto& unit : UnitsOf(party ? party : current.get(), isContainExtra))
    {
        const CharacterParameter parameter(*unit, mightSetting);
        sum.Might += parameter.GetStatusParam().Might();
        sum.BaseMight += parameter.GetStatusParam().BaseMight();
    }
    return sum;
}

// Adds up a party that is already built, with its members as they are now. Whether a member is an
// extra is decided by the place in the map, not by the unit's own Position.
ClientParties::PartyMight ClientParties::GetClientPartyMight(
    const ClientPartyData* party, const MightSetting* mightSetting, bool isContainExtra)
{
    PartyMight sum;
    if (party)
        for (const auto& [position, unit] : party->Units)
            if (unit && IsCounted(position, isContainExtra))
            {
                const CharacterParameter parameter(*unit, mightSetting);
                sum.Might += parameter.GetStatusParam().Might();
                sum.BaseMight += parameter.GetStatusParam().BaseMight();
            }
    return sum;
}

ClientParties::HpAtk ClientParties::GetPartyTotalHpAtk(const List<Ref<PartyData>>& partys, bool isContainExtra) const
{
    HpAtk sum;
    // An absent list stands for all stored parties, while an empty one gives zeros. A character
    // who is in two parties counts twice.
    for (const auto& party : partys.IsAbsent() ? Hub<PartyStore>()->Partys() : partys)
        for (const auto& unit : UnitsOf(party, isContainExtra))
        {
            const CharacterParameter parameter(*unit);
            sum.Hp += parameter.GetStatusParam().GetParam(MstCharaStatusTypeEnum::MaxHitPoint);
            sum.Atk += parameter.GetStatusParam().GetParam(MstCharaStatusTypeEnum::Attack);
        }
    return sum;
}

ClientParties::HpAtk ClientParties::GetPartyBonusHpAtk(const List<Ref<PartyData>>& partys) const
{
    const auto bonusOf = [](int64_t total, MstBattleSystemTypeEnum type)
    {
        const auto row = GetBattleSystemTypeParamRecord(Master().Get<MstBattleSystemTypeParamRecord>(), type);
        // The coefficient is divided by 100 twice: by OfHundredths and at the end. With the
        // default of 111, a total of 20000 gives 20000 * 1.11 / 100 = 222. The default applies
        // when the master data have no row for the type.
        return int64_t(FixedValueInt64(total)
            * FixedValueInt64::OfHundredths(row ? row->Param : DefaultBonusCoefficient) / FixedValueInt64(100));
    };
    const HpAtk total = GetPartyTotalHpAtk(partys, false);
    return {bonusOf(total.Hp, MstBattleSystemTypeEnum::WdPartyAdditionalCoefHp),
        bonusOf(total.Atk, MstBattleSystemTypeEnum::WdPartyAdditionalCoefAtk)};
}

} // namespace App
