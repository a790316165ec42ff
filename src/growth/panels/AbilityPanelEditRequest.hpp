#pragma once
#include "gear/WorkshopRequest.hpp"

namespace App
{

// The board of one coat over another screen. The screen that shows it forgets the request when it ends.
struct AbilityPanelEditRequest
{
    static constexpr const char* Canvas = "growth/AbilityPanelEdit";

    struct CustomOpenSetting : WorkshopRequest
    {
        int64_t TargetStyleId = 0;
        bool EnableHeader = true;
    };
    static inline Ref<CustomOpenSetting> CustomSetting; // none: it is a scene of its own
    static bool IsCustom() { return bool(CustomSetting); }
};

namespace AbilityPanelUtil
{

// Tells whoever can't be helped yet, and is over then. `whenLeft` hears whether points were confirmed.
Routine ShowCanvas(WorkshopRoots roots, int64_t styleId, Callback<void(bool isChanged)> whenLeft = nullptr);

} // namespace AbilityPanelUtil

} // namespace App
