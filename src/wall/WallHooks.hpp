#pragma once

namespace App
{

void JoinWall(); // the hub and the cards of gear ask the storm's model while it is there, from start-up on

} // namespace App
