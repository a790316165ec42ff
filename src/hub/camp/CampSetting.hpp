#pragma once
#include "core/App.hpp"
#include "records/user/progress.hpp"

namespace App
{

// The camp that the player has come to.
struct CampSetting
{
    Ref<CampData> Camp;
    int64_t TotalBondPoint = 0; // of the crew, in the camp's world layer
    int64_t FindFoodNum = 0; // brought from the run that has just ended
    List<int64_t> UnlockDramaSceneIds = List<int64_t>::Empty(); // by that run
};

} // namespace App
