#pragma once

namespace App
{

void JoinMissions(); // the home leads to the contribution event, from start-up on

} // namespace App
