#pragma once

namespace App
{

void JoinRankings(); // the home plays their results and has their history, from start-up on

} // namespace App
