#include "growth/GrowthHooks.hpp"

#include "crew/CrewHooks.hpp"
#include "growth/panels/AbilityPanelEditRequest.hpp"
#include "growth/stars/RarityBreakUtil.hpp"

namespace App
{

namespace
{

// Beside everything else in the scene, which stays as it is.
Routine ShowAbilityPanels(int64_t styleId)
{
    const Handle<SceneObject> root = new SceneObject("Board");
    co_yield AbilityPanelUtil::ShowCanvas({.CanvasRoot = root}, styleId);
    if (root)
        root->Destroy();
}

} // namespace

void JoinGrowth()
{
    CrewHooks::ShowAbilityPanels = {Always, &ShowAbilityPanels};
    CrewHooks::ShowRarityBreak = {
        Always, [](int64_t styleId) { return RarityBreakUtil::ShowCanvas({.StyleId = styleId}); }};
}

} // namespace App
