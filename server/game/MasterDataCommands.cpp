/*
 * Answers two requests for design data, the hashes of the tables and the packed tables themselves,
 * both in the language of the command's game.
 */
#include "server/game/GameServer.hpp"

#include <set>

namespace Server
{

namespace
{

void GetHashes(Command& command, const ProtocolCmdMasterHashRequest&, ProtocolCmdMasterHashResponse& response)
{
    response.MasterHashList = command.Game.Design().Hashes(command.Game.Language());
}

void GetTables(Command& command, const ProtocolCmdMasterDataRequest& request, ProtocolCmdMasterDataResponse& response)
{
    response.MasterTableCollection = List<Ref<PackedMasterTable>>::Empty();
    // A name without a table is left out, so the answer can be shorter than the request.
    for (const Text& name : std::set<Text>(request.NameList.begin(), request.NameList.end())) // each once
        if (const auto table = command.Game.Design().Table(command.Game.Language(), name))
            response.MasterTableCollection.push_back(table);
}

} // namespace

void AddMasterDataCommands(GameServer& game) { game.ForAnybody(GetHashes, GetTables); }

} // namespace Server
