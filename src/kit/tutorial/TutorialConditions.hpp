// When a tutorial is due.
#pragma once
#include "core/App.hpp"
#include "records/master/tutorial_names.hpp"

namespace App::TutorialConditions
{

// Whether it may still play: nobody has seen it, none of its quests has ended it, and there is something to show.
bool IsEnable(MstTutorialTypeEnum type);
// The first of the screen's tutorials whose conditions hold while this quest is played, or has just been cleared.
MstTutorialTypeEnum FindNeeded(MstTutorialSceneTypeEnum sceneType, int64_t playQuestId);

} // namespace App::TutorialConditions
