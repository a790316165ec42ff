/*
 * Shows the switch between a town's two maps if the Another map is open, with the label that fits
 * the current difficulty, and passes taps to OnTapChangeDifficulty.
 */
#include "map/widgets/DifficultyChangeButton.hpp"

#include "core/util/SceneObjectExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/map/StoryMaps.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DifficultyChangeButton)

void DifficultyChangeButton::WhenCreated()
{
    // The callback is looked up at the tap, so its owner can set it after this object is created.
    UIUtil::AddListener(_button, {this, [this] { OnTapChangeDifficulty(); }});
}

void DifficultyChangeButton::Initialize(int64_t mapId, MstQuestDifficultyEnum difficulty)
{
    SetSceneObjectActive(this, Hub<StoryMaps>()->IsOpenMap(mapId, MstQuestDifficultyEnum::Another));
    SetSceneObjectActive(_origin, difficulty == MstQuestDifficultyEnum::Origin);
    SetSceneObjectActive(_another, difficulty == MstQuestDifficultyEnum::Another);
}

} // namespace App
