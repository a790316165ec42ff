#pragma once

namespace App
{

void JoinMissions(); // the home leads to the contribution event and tells of the last one, from start-up on

} // namespace App
