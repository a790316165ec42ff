/*
 * Shows a button with one coat and a time limit, or hides itself when there is no coat. The tap
 * listener looks up OnTapButton at the tap, so an owner may set it after creation.
 */
#include "coast/trial/WorldMapTrialPlayButton.hpp"

#include "data/queries/event/MstTrialPlaySetRecordExtensions.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapTrialPlayButton)

void WorldMapTrialPlayButton::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTapButton(); }});
}

void WorldMapTrialPlayButton::UpdateUi()
{
    const int64_t styleId = GetDisplayStyleId();
    UIUtil::SetDisplay(this, styleId > 0);
    // Ids count from 1: with 0 the button is hidden and its picture and time stay untouched.
    if (styleId < 1)
        return;
    SpriteManager::SetStyleStrip(_styleImage, styleId, _loadInfo);
    _commonInfoTimeLimit->SetTimeDisp(GetPlayableTrialPlayEarliestTime());
}

} // namespace App
