#pragma once
#include "records/master/player_names.hpp"
#include "server/game/GameServer.hpp"

namespace Server
{

// Breath and its like. False when the player has less than is to be spent.
bool ChangeStamina(Command& command, MstStaminaTypeEnum type, int64_t change);
// The Breath that a quest has cost raises the player once the quest is won.
void AddPlayerExp(Command& command, int64_t exp);
int64_t StaminaOf(const Command& command, MstStaminaTypeEnum type);
// Whatever the clock has gone back too far for, since it was used, is full.
void MendStaminas(Command& command);
// They are counted by the day, free ones from its first login on.
void ForgetOldRecoveries(Command& command);

} // namespace Server
