#pragma once
#include "gear/WorkshopRequest.hpp"

namespace App::WeaponCustomUtil
{

// Opens a tab of the Mending Bench over a screen, with no weapon in mind; ends when the player is back.
inline Routine ShowCanvas(WorkshopRoots roots, WeaponCustomRequest::CustomOpenSetting::CustomMode mode,
    Callback<void(bool isChanged)> callback = nullptr)
{
    const auto request = MakeRef<WeaponCustomRequest::CustomOpenSetting>();
    request->CustomOpenMode = mode;
    return ShowWorkshop<WeaponCustomRequest>(std::move(roots), request, std::move(callback));
}

} // namespace App::WeaponCustomUtil
