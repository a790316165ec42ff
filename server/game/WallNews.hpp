#pragma once
#include "records/user/wall_defense.hpp"
#include "server/game/Items.hpp"

#include <span>

namespace Server
{

// What a player is told of the foes before the wall, and what it brings.
using WallNews = Ref<WalldefenseHelpNotification>;

// Whether another player has found it: a foe of their storm, not of this player's.
bool IsOfAnother(const GameServer& game, const WalldefenseHelpDisplayData& foe, int64_t userId);

WallNews MakeCallForHelp(const Command& command, const WalldefenseHelpDisplayData& foe); // by whoever has found it

// Who has fought a foe, as the news tell it.
Ref<WalldefenseDamageInfo> MakeFighter(const ProfileDisplayData* who, int64_t damage = 0, int64_t chain = 0);

struct WallVictory
{
    int64_t FinisherUserId = 0;
    int64_t NeighbourId = 0; // who is seen beside the player; 0 for nobody
    int64_t Damage = 0, Chain = 0; // the player's
    List<Ref<WalldefenseDamageInfo>> Players; // others who were there; all else was the neighbour
};
WallNews MakeVictory(const Command& command, const WalldefenseHelpDisplayData& foe, const WallVictory& victory);

std::string Describe(const Command& command, std::span<const Ref<ItemModel>> gifts); // "Gun Salt ×30, Coppers ×300"

// Rewards and missions for whoever found it, ended it, did the most or came to help; and the storm's end is nearer.
void PayVictory(Command& command, const WalldefenseHelpDisplayData& foe, const WalldefenseHelpNotification& victory,
    int64_t eventId, Gifts& gifts);

} // namespace Server
