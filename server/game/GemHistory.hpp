#pragma once
#include "server/game/AccountStore.hpp"

#include <string_view>

namespace Server
{

// Every answer that changes the player's Pearls leaves a line in their history: what for, and how many.
void NoteGems(const ServerAccount& before, ServerAccount& after, std::string_view path, bool isJapanese, Time now);

} // namespace Server
