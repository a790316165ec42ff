#include "hub/party/PartyStore.hpp"

#include "core/Message.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/event/EventWindows.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/protocol/home.hpp"
#include "records/user/gear.hpp"
#include "records/user/rescue.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr int Places = int(MstPartyUnitPositionEnum::Max);

// Of a party that the player never named.
std::string DefaultNameOf(MstPartyNoEnum partyNo)
{
    switch (partyNo)
    {
    case MstPartyNoEnum::WdLeftteam: return Message::Get(MstMessageTypeEnum::LeftDefaultPartyName);
    case MstPartyNoEnum::WdCenterteam: return Message::Get(MstMessageTypeEnum::CenterDefaultPartyName);
    case MstPartyNoEnum::WdRightteam: return Message::Get(MstMessageTypeEnum::RightDefaultPartyName);
    case MstPartyNoEnum::SeasonChallnegeMonday: return Message::Get(MstMessageTypeEnum::MondayParty);
    case MstPartyNoEnum::SeasonChallnegeTuesday: return Message::Get(MstMessageTypeEnum::TuesdayParty);
    case MstPartyNoEnum::SeasonChallnegeWednesday: return Message::Get(MstMessageTypeEnum::WednesdayParty);
    case MstPartyNoEnum::SeasonChallnegeThursday: return Message::Get(MstMessageTypeEnum::ThursdayParty);
    case MstPartyNoEnum::SeasonChallnegeFriday: return Message::Get(MstMessageTypeEnum::FridayParty);
    case MstPartyNoEnum::SeasonChallnegeSaturday: return Message::Get(MstMessageTypeEnum::SaturdayParty);
    case MstPartyNoEnum::SeasonChallnegeSunday: return Message::Get(MstMessageTypeEnum::SundayParty);
    default: return {};
    }
}

} // namespace

PartyStore::PartyStore()
{
    _onMerged.Add({this, [this](const UserData*) { CreatePartyData(); }});
    _onClearWorkData.Add({this, [this]
        {
            for (Parties* partys : {&_partys, &_wallDefensePartys, &_seasonChallengePartys})
                partys->clear();
        }});
}

void PartyStore::CreatePartyData()
{
    const auto fill = [this](Parties& partys, const List<MstPartyNoEnum>& partyNos)
    {
        partys.clear();
        for (const MstPartyNoEnum partyNo : partyNos)
            partys.push_back(CreatePartyData(partyNo));
    };
    fill(_partys, GetNormalPartyNos());
    fill(_wallDefensePartys, GetWdPartyNos());
    fill(_seasonChallengePartys, GetSeasonChallengePartyNos());
    _rescueParty = CreateRescuePartyData();
}

Ref<PartyData> PartyStore::CreatePartyData(MstPartyNoEnum partyNo) const
{
    const auto isOfParty = [partyNo](const auto& record) { return record->PartyNo == int32_t(partyNo); };
    auto units = List<Ref<PartyCharaData>>::Empty();
    std::ranges::copy_if(User().PartyCharas, std::back_inserter(units), isOfParty);
    const auto extra = std::ranges::find_if(User().PartyExtras, isOfParty);
    const bool isKnown = extra != User().PartyExtras.end();
    const auto party = CreatePartyData(units, isKnown ? extra->get() : nullptr, int32_t(partyNo));
    if (!isKnown)
        party->PartyName = DefaultNameOf(partyNo);
    return party;
}

Ref<PartyData> PartyStore::CreatePartyData(
    const List<Ref<PartyCharaData>>& charaDatas, const PartyExtraData* extraData, int32_t partyNo)
{
    const auto party = MakeRef<PartyData>();
    party->PartyNo = partyNo;
    party->PartyName = extraData && !extraData->PartyName.IsAbsent() ? extraData->PartyName : Text::Empty();
    party->MainSpiritUniqueIdx = extraData ? extraData->SpiritUniqueIdx : 0;
    for (int place = 0; place < Places; ++place)
    {
        const auto unit = MakeRef<PartyUnitData>();
        unit->PositionIdx = MstPartyUnitPositionEnum(place);
        const auto member =
            std::ranges::find(charaDatas, unit->PositionIdx, [](const auto& m) { return m->PositionIdx; });
        if (member != charaDatas.end())
        {
            unit->StyleId = (*member)->StyleId;
            unit->CharaId = CharaOf(unit->StyleId);
            unit->WeaponUniqueIdx = (*member)->WeaponUniqueIdx;
            unit->SpiritUniqueIdx = (*member)->SpiritUniqueIdx;
            unit->AccessoryUniqueIdx = (*member)->AccessoryUniqueIdx;
            unit->DisableSpiritSkill = (*member)->DisableSpiritSkill;
        }
        party->Units.push_back(unit);
    }
    return party;
}

Ref<PartyData> PartyStore::CreateRescuePartyData() const
{
    const Ref<RescuePlayingData> playing = User().RescuePlayingData;
    if (!playing || !playing->ChallengeFloorId || !playing->ChallengeLayerId)
        return nullptr;
    const auto events = EventWindows::GetEventTimeInfoList(true);
    const EventTimeInfo* event = events.GetPlayable(MstEventTypeEnum::Rescue);
    if (!event || event->EventId != playing->EventId)
        return nullptr;
    const Ref<RescueChallengeInfo> challenge = playing->RescueChallengeInfo;
    return challenge ? CreatePartyData(challenge->PartyCharaDatas, challenge->PartyExtraData, 0)
                     : CreatePartyData({}, nullptr, 0);
}

Ref<PartyExtraData> PartyStore::CreateDefaultPartyExtraData(int32_t partyNo)
{
    const auto extra = MakeRef<PartyExtraData>();
    extra->PartyNo = partyNo;
    extra->PartyName = Message::Get(MstMessageTypeEnum::DefaultPartyNameFormat, {partyNo});
    return extra;
}

List<Ref<PartyCharaData>> PartyStore::CreateDefaultPartyCharaDataList(int32_t partyNo)
{
    auto styles = Master().Get<MstPlayerStyleRecord>().FindAll(
        [](const MstPlayerStyleRecord& style) { return style.DefaultMember > 0; });
    std::ranges::stable_sort(styles, {}, [](const auto& style) { return style->Id; });
    auto members = List<Ref<PartyCharaData>>::Empty();
    for (const auto& style : styles)
        if (members.size() < size_t(Places))
            members.push_back(MakeRef<PartyCharaData>(PartyCharaData{.PartyNo = partyNo,
                .PositionIdx = MstPartyUnitPositionEnum(members.size()),
                .CharaId = style->CharaId,
                .StyleId = style->Id}));
    return members;
}

std::pair<List<Ref<PartyCharaData>>, List<Ref<PartyExtraData>>> PartyStore::CreateDataFromPartyData(
    const Parties& partys)
{
    std::pair records(List<Ref<PartyCharaData>>::Empty(), List<Ref<PartyExtraData>>::Empty());
    for (const auto& party : partys)
    {
        for (const auto& unit : party->Units)
            if (unit)
                records.first.push_back(MakeRef<PartyCharaData>(PartyCharaData{.PartyNo = party->PartyNo,
                    .PositionIdx = unit->PositionIdx,
                    .CharaId = unit->CharaId,
                    .StyleId = unit->StyleId,
                    .WeaponUniqueIdx = unit->WeaponUniqueIdx,
                    .AccessoryUniqueIdx = unit->AccessoryUniqueIdx,
                    .SpiritUniqueIdx = unit->SpiritUniqueIdx,
                    .DisableSpiritSkill = unit->DisableSpiritSkill}));
        records.second.push_back(MakeRef<PartyExtraData>(PartyExtraData{
            .PartyNo = party->PartyNo, .PartyName = party->PartyName, .SpiritUniqueIdx = party->MainSpiritUniqueIdx}));
    }
    return records;
}

AnswerTo<ProtocolSetPartyCharaRequest> PartyStore::SendPartyData(Parties partys)
{
    if (partys.empty())
        return nullptr;
    ProtocolSetPartyCharaRequest request;
    std::tie(request.PartyCharaDataList, request.PartyExtraDataList) = CreateDataFromPartyData(partys);
    return Ask(std::move(request));
}

// ---- which one

int32_t PartyStore::GetPartyMaxNum() { return StockDef::GetPartyMaxNum(); }
int32_t PartyStore::GetCurrentPartyNo() { return AppPrefs::GetCurrentPartyNo(int32_t(MstPartyNoEnum::Normal1)); }
int32_t PartyStore::GetCurrentWdPartyNo() { return AppPrefs::GetCurrentWdPartyNo(int32_t(MstPartyNoEnum::WdLeftteam)); }

void PartyStore::SetCurrentPartyNo(int32_t partyNo)
{
    if (1 <= partyNo && partyNo <= GetPartyMaxNum())
        AppPrefs::SetCurrentPartyNo(partyNo);
}

void PartyStore::SetCurrentWdPartyNo(int32_t partyNo)
{
    if (IsWdPartyNo(MstPartyNoEnum(partyNo)))
        AppPrefs::SetCurrentWdPartyNo(partyNo);
}

void PartyStore::ClearCurrentPartyNo()
{
    AppPrefs::DeleteCurrentPartyNo(false);
    AppPrefs::DeleteCurrentWdPartyNo(true);
}

Ref<PartyData> PartyStore::GetPartyData(int64_t partyNo) const
{
    for (const Parties* partys : {&_partys, &_wallDefensePartys, &_seasonChallengePartys})
        for (const auto& party : *partys)
            if (party->PartyNo == partyNo)
                return party;
    return nullptr;
}

// ---- who is in it

int64_t PartyStore::GetStyleIdPartyEquipWeapon(int64_t weaponUniqueIdx, const PartyData* party) const
{
    return IsEquipParty({weaponUniqueIdx, &PartyUnitData::WeaponUniqueIdx}, OrCurrent(party)).value_or(0);
}

int64_t PartyStore::GetStyleIdPartyEquipSpirit(int64_t spiritUniqueIdx, const PartyData* party) const
{
    return IsEquipParty({spiritUniqueIdx, &PartyUnitData::SpiritUniqueIdx}, OrCurrent(party)).value_or(0);
}

int64_t PartyStore::GetStyleIdPartyEquipAccessory(int64_t accessoryUniqueIdx, const PartyData* party) const
{
    return IsEquipParty({accessoryUniqueIdx, &PartyUnitData::AccessoryUniqueIdx}, OrCurrent(party)).value_or(0);
}

int32_t PartyStore::GetPartySpiritLimitBreakCount(int64_t spiritId, const PartyData* party, bool ignoreMain) const
{
    return CountWithLimitBreaks(GetPartySpirits(party, ignoreMain), spiritId);
}

List<Ref<SpiritData>> PartyStore::GetPartySpirits(const PartyData* party, bool ignoreMain) const
{
    List<Ref<SpiritData>> spirits;
    const PartyData* searched = OrCurrent(party);
    if (!searched)
        return spirits;
    const auto add = [&](int64_t uniqueIdx)
    {
        if (const auto spirit = uniqueIdx > 0 ? GetSpiritData(&User(), uniqueIdx) : nullptr)
            spirits.push_back(spirit);
    };
    if (!ignoreMain)
        add(searched->MainSpiritUniqueIdx);
    for (const auto& unit : searched->Units)
        add(unit ? unit->SpiritUniqueIdx : 0);
    return spirits;
}

Ref<SpiritData> PartyStore::GetSpiritProtection(const PartyData* party) const
{
    const PartyData* searched = OrCurrent(party);
    return searched && searched->MainSpiritUniqueIdx > 0 ? GetSpiritData(&User(), searched->MainSpiritUniqueIdx)
                                                         : nullptr;
}

bool PartyStore::IsPartyMemberByCharaId(const PartyData* party, int64_t charaId)
{
    return party
        && std::ranges::any_of(party->Units, [charaId](const auto& unit) { return unit && unit->CharaId == charaId; });
}

PartyStore::Parties PartyStore::GetPartyDatasByCharaId(const Parties& partys, int64_t charaId)
{
    Parties found;
    for (const auto& party : partys)
        if (IsPartyMemberByCharaId(party, charaId))
            found.push_back(party);
    return found;
}

PartyStore::Parties PartyStore::GetPartyDatasBySpiritIndex(const Parties& partys, int64_t spiritUniqueIdx)
{
    Parties found = Parties::Empty();
    for (const auto& party : partys)
        if (party->MainSpiritUniqueIdx == spiritUniqueIdx)
            found.push_back(party);
        else
            for (const auto& unit : party->Units)
                if (unit && unit->SpiritUniqueIdx > 0 && unit->SpiritUniqueIdx == spiritUniqueIdx)
                    found.push_back(party);
    return found;
}

} // namespace App
