#pragma once

namespace App
{

void JoinFriends(); // what the folders below ask about other players

} // namespace App
