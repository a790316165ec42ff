/*
 * Looks up what a lesson says about the unit at a given position, and binds the dungeon lesson's
 * fields as optional ones.
 */
#include "kit/tutorial/TutorialSettings.hpp"

#include "engine/ComponentClass.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(TutorialBattleSetting)
HOVRA_COMPONENT(TutorialDungeonSetting)

const TutorialBattleSetting::UnitSetting* TutorialBattleSetting::GetUnitSetting(MstPartyUnitPositionEnum position) const
{
    const auto found = std::ranges::find(UnitSettings, position, &UnitSetting::UnitPos);
    // The first entry with that position wins. The pointer leads into UnitSettings and is good
    // only until that vector changes.
    return found == UnitSettings.end() ? nullptr : &*found;
}

void TutorialDungeonSetting::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(HideMinimap, IsAutoMove, ReleaseAutoMoveDramaSceneId, OverrideIdleSubId, OverrideRunSubId,
        OverrideRunSpdRate, IsPlayMiasmaEffect, IsPlayRippleEffect, IsDisableActionButton, DispIconOnlyGuestStyleId,
        GuestHpRate, GuestIconTemplateName));
}

} // namespace App
