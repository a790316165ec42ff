#pragma once

namespace App
{

void JoinGrowth(); // opens what makes coats stronger over whichever screen asks for it, from start-up on

} // namespace App
