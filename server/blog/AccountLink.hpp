#pragma once
#include "server/game/GameServer.hpp"

namespace Server
{

// Two pages, over which a player's account comes to know the one on the microblog: "Link" asks, "Linked" has done it.
// The session comes as a cookie.
HttpServer::Answer AnswerLink(GameServer& game, std::string_view page, std::string_view headers);

} // namespace Server
