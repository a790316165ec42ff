#pragma once

namespace App
{

void JoinProfiles(); // whoever lists players can show who they are, from start-up on

} // namespace App
