#pragma once
#include "server/game/GameServer.hpp"

namespace Server
{

// The pages "InfoUpdate", "InfoEvent" and "InfoBug": what hangs on the harbour's notice board now.
HttpServer::Answer ShowNotices(GameServer& game, std::string_view page);

} // namespace Server
