#pragma once

namespace App
{

void JoinAlbum(); // the home's menu opens it, from start-up on

} // namespace App
