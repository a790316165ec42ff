#include "data/user/UserDataExtensions.hpp"
#include "records/protocol/home.hpp"
#include "records/user/party.hpp"
#include "server/game/Missions.hpp"

namespace Server
{

namespace
{

bool IsOwned(const UserData& user, const PartyCharaData& unit)
{
    return (!unit.StyleId || GetStyleData(&user, unit.StyleId))
        && (!unit.WeaponUniqueIdx || GetWeaponData(&user, unit.WeaponUniqueIdx))
        && (!unit.SpiritUniqueIdx || GetSpiritData(&user, unit.SpiritUniqueIdx))
        && (!unit.AccessoryUniqueIdx || GetAccessoryData(&user, unit.AccessoryUniqueIdx));
}

// An emptied place comes as a unit of zeros, which takes the place of whoever stood there.
void SetParty(Command& command, const ProtocolSetPartyCharaRequest& request, ProtocolSetPartyCharaResponse& response)
{
    for (const auto& unit : request.PartyCharaDataList)
    {
        if (!unit || !IsOwned(command.User(), *unit.get()))
            return command.Refuse();
        command.Change(&UserData::PartyCharas, unit, response.UpdateUserData);
    }
    for (const auto& extra : request.PartyExtraDataList)
    {
        if (!extra || (extra->SpiritUniqueIdx && !GetSpiritData(&command.User(), extra->SpiritUniqueIdx)))
            return command.Refuse();
        command.Change(&UserData::PartyExtras, extra, response.UpdateUserData);
    }
    CountMissions(command, MstMissionActionTypeEnum::ChangeParty, 1, response.UpdateUserData);
}

} // namespace

void AddPartyCommands(GameServer& game) { game.On(GameServer::Access::Player, SetParty); }

} // namespace Server
