/*
 * Takes a player's edited parties and either stores them whole or refuses them. The request is
 * tested for its shape, then joined with the stored members it doesn't mention, so that
 * CalcPartyEdit judges each party as it will stand. Members and extras then go through
 * Command::Change, one record at a time. The parties on the wall come last, because that check
 * reads the user data with the changes already in it. Missions are counted once nothing can refuse
 * any more.
 */
#include "data/rules/common/Find.hpp"
#include "data/rules/party/CalcPartyEdit.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/player_style.hpp"
#include "records/protocol/home.hpp"
#include "records/user/chara.hpp"
#include "records/user/party.hpp"
#include "records/user/user_data.hpp"
#include "server/game/Missions.hpp"

#include <algorithm>

namespace Server
{

namespace
{

bool IsKnown(MstPartyNoEnum partyNo)
{
    return IsNormalPartyNo(partyNo) || IsWdPartyNo(partyNo) || IsSeasonChallengePartyNo(partyNo);
}

bool AreParties(const List<Ref<PartyCharaData>>& members, const List<Ref<PartyExtraData>>& extras)
{
    // The number of parties times the number of positions in each; a longer list must name some
    // place twice.
    const size_t places = ValuesOf<MstPartyNoEnum>().size() * ValuesOf<MstPartyUnitPositionEnum>().size(); // of all
    // An extra is accepted only beside at least one member of the same party in this request. The
    // members are tested for null first, so this search can read their PartyNo.
    const auto hasMembers = [&members](const auto& extra)
    { return extra && FindFirst(members, [&](const auto& member) { return member.PartyNo == extra->PartyNo; }); };
    return !members.empty() && members.size() <= places
        && std::ranges::all_of(
            members, [](const auto& member) { return member && IsKnown(MstPartyNoEnum(member->PartyNo)); })
        && std::ranges::all_of(extras, hasMembers);
}

// The parties as they will be: also whoever stands at a place that the request leaves out.
List<Ref<PartyCharaData>> WithWhoStays(const UserData& user, List<Ref<PartyCharaData>> members)
{
    // The searches below look only at what the request gave, not at the list that grows meanwhile.
    const auto given = members;
    for (const auto& stored : user.PartyCharas)
    {
        const auto isOfParty = [&](const auto& member) { return member.PartyNo == stored->PartyNo; };
        const auto isReplacement = [&](const auto& member)
        { return isOfParty(member) && member.PositionIdx == stored->PositionIdx; };
        // If the request gives places 1 and 2 of party 1, whoever is stored at place 3 of party 1
        // is added. A stored party 2 that the request doesn't mention stays out.
        if (FindFirst(given, isOfParty) && !FindFirst(given, isReplacement))
            members.push_back(stored);
    }
    return members;
}

// The three on the wall as they are now. One that was never put together counts as empty.
bool IsWallInOrder(const Command& command)
{
    // Working lists: the empty parties put in below are for the check alone and are never handed
    // to Change.
    auto members = command.User().PartyCharas;
    auto extras = command.User().PartyExtras;
    for (const MstPartyNoEnum partyNo : GetWdPartyNos())
    {
        const auto isOfParty = [partyNo](const auto& record) { return record.PartyNo == int32_t(partyNo); };
        if (!FindFirst(members, isOfParty))
            members.push_back(MakeRef<PartyCharaData>(PartyCharaData{.PartyNo = int32_t(partyNo)}));
        if (!FindFirst(extras, isOfParty))
            extras.push_back(MakeRef<PartyExtraData>(PartyExtraData{.PartyNo = int32_t(partyNo)}));
    }
    return CalcPartyEdit::CheckPartyWallDefense(command.Master(), members, extras)
        == CalcPartyEdit::CheckPartyResultEnum::Ok;
}

// An emptied place comes as a unit of zeros, which takes the place of whoever stood there.
void SetParty(Command& command, const ProtocolSetPartyCharaRequest& request, ProtocolSetPartyCharaResponse&)
{
    using enum CalcPartyEdit::CheckPartyResultEnum;
    const auto& members = request.PartyCharaDataList;
    const auto& extras = request.PartyExtraDataList;
    if (!AreParties(members, extras))
        return command.Refuse("no such parties");
    const auto result =
        CalcPartyEdit::CheckParty(command.Master(), command.User(), WithWhoStays(command.User(), members), extras);
    if (result != Ok)
        return command.Refuse(
            std::string(NameOf(result)), result == InvalidPartyName ? ResCodeBadWord : ResCodeRefused);
    const auto isLent = [&command](const auto& member) // for its Lining alone
    {
        return FieldOf(GetStyleData(&command.User(), member->StyleId), &PlayerStyleData::CurJoinStatus)
            == PlayerStyleData::JoinStatus::Temporary;
    };
    if (std::ranges::any_of(members, isLent))
        return command.Refuse("somebody has not joined yet");
    // Taken before the first Change, so that every member is compared with the parties as they
    // stood before the request.
    const auto before = command.User().PartyCharas;
    int64_t newWeapons = 0, newSpirits = 0; // also of whoever comes along now, but not of who only moves
    for (const auto& member : members)
    {
        // Matched by party and style, not by place: who moves from place 1 to place 3 with the
        // same weapon counts for nothing.
        const auto held = FindFirst(before,
            [&member](const auto& unit) { return unit.PartyNo == member->PartyNo && unit.StyleId == member->StyleId; });
        // Gear 8 instead of 5 counts once; 0, which is no gear, never counts.
        const auto isNew = [&](auto gear)
        { return member.get()->*gear > 0 && FieldOf(held, gear) != member.get()->*gear; };
        newWeapons += isNew(&PartyCharaData::WeaponUniqueIdx);
        newSpirits += isNew(&PartyCharaData::SpiritUniqueIdx);
        // The character follows from the style, whatever the request says.
        member->CharaId = command.Master().Get<MstPlayerStyleRecord>().Get(member->StyleId)->CharaId;
        command.Change(&UserData::PartyCharas, member);
    }
    for (const auto& extra : extras)
        command.Change(&UserData::PartyExtras, extra);
    // Has to follow the changes above, since it reads the parties from the command's user data.
    if (!IsWallInOrder(command))
        return command.Refuse("the parties on the wall share somebody or something");
    // One for each request, however many parties it changes.
    CountMissions(command, MstMissionActionTypeEnum::ChangeParty, 1);
    CountMissions(command, MstMissionActionTypeEnum::WeaponEquip, newWeapons);
    CountMissions(command, MstMissionActionTypeEnum::SpiritEquip, newSpirits);
}

} // namespace

void AddPartyCommands(GameServer& game) { game.ForPlayers(SetParty); }

} // namespace Server
