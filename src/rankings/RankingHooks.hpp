#pragma once

namespace App
{

void JoinRankings(); // the home plays their results, from start-up on

} // namespace App
