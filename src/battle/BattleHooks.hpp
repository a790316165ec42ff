#pragma once

namespace App
{

void JoinBattle(); // answers what figures and fingers ask of a battle, from start-up on

} // namespace App
