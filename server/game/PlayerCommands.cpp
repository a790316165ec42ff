#include "records/protocol/player.hpp"
#include "server/game/GameServer.hpp"

namespace Server
{

namespace
{

void GetData(Command& command, const ProtocolUserPlayerDataRequest&, ProtocolUserPlayerDataResponse& response)
{
    response.UserData = command.Account->UserData;
    response.LoginBonusDataList = List<Ref<LoginBonusData>>::Empty();
}

} // namespace

void AddPlayerCommands(GameServer& game) { game.On(GameServer::Access::Player, GetData); }

} // namespace Server
