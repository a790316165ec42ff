#pragma once
#include "server/game/GameServer.hpp"

namespace Server
{

// Breath and its like. False when the player has less than is to be spent. Spent Breath also raises the player's level.
bool ChangeStamina(Command& command, MstStaminaTypeEnum type, int64_t change, Ref<UserData>& update);
int64_t StaminaOf(const Command& command, MstStaminaTypeEnum type);

} // namespace Server
