#pragma once
#include "server/game/GameServer.hpp"

namespace Server
{

// What went of the player's Pearls with an answer, and what came, are a line each in their history: what for, how many.
void NoteGems(const ServerAccount& before, Command& command, std::string_view path);
// The player's history, the latest first, in the language that is asked for now.
List<Ref<GemHistoryData>> TellGemHistory(const Command& command);

} // namespace Server
