#pragma once
#include "gear/WorkshopRequest.hpp"

namespace App
{

// The board of one coat, in its scene or over another screen. Without a request the player picks one.
struct AbilityPanelEditRequest
{
    static constexpr const char* Canvas = "growth/AbilityPanelEdit";

    struct CustomOpenSetting : WorkshopRequest
    {
        static constexpr auto Scene = SceneDefine::StaticScene::AbilityPanelEdit;
        int64_t TargetStyleId = 0;
        bool EnableHeader = true;
    };
};

namespace AbilityPanelUtil
{

// Tells whoever can't be helped yet, and is over then. `whenLeft` hears whether points were confirmed.
Routine ShowCanvas(WorkshopRoots roots, int64_t styleId, Callback<void(bool isChanged)> whenLeft = nullptr);

} // namespace AbilityPanelUtil

} // namespace App
