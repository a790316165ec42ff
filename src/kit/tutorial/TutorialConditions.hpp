// When a tutorial is due.
#pragma once
#include "core/App.hpp"
#include "records/master/tutorial_names.hpp"

namespace App::TutorialConditions
{

// Whether it may still play: nobody has seen it, none of its quests has ended it, and there is something to show.
bool IsEnable(MstTutorialTypeEnum type);
// Besides, one of its conditions holds while this quest is played, or has just been cleared.
bool IsDue(MstTutorialTypeEnum type, int64_t playQuestId = 0);
// The first of the screen's tutorials that is due.
MstTutorialTypeEnum FindNeeded(MstTutorialSceneTypeEnum sceneType, int64_t playQuestId);

} // namespace App::TutorialConditions
