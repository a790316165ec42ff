#pragma once

namespace App
{

void JoinDungeon(); // answers what figures and the hub ask of a dungeon, from start-up on

} // namespace App
