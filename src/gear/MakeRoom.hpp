#pragma once
#include "gear/WorkshopRequest.hpp"
#include "records/master/common.hpp"

namespace App
{

// Where the player gets rid of weapons, spirits or accessories, over the screen until they are back.
Routine ShowDismantling(WorkshopRoots roots, MstItemTypeEnum kind);

} // namespace App
